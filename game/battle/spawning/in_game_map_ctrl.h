// The arena: a tile that repeats without end, closed by edges at the sides, at the ends, or both.
//
// Where it has no end, the ground that can be walked on reaches so far that nobody gets to its border, and follows the
// hero. Obstacles repeat too; there are always enough of them around him.
#pragma once

#include "engine/nav/nav.h"
#include "game/engine.h"

namespace game {

struct BlockRow;
struct MissionRow;

class InGameMapCtrl {
 public:
  explicit InGameMapCtrl(const MissionRow& mission);

  float WalkableWidth, WalkableHeight;
  float EdgeWidth, EdgeHeight;  // beyond it, for those that pass through walls
  bool LockLR, LockUD;          // closed at the sides, at the ends
  nav::Ground ground;
  struct Block {
    const BlockRow* row;
    vec2 at;
  };
  std::vector<Block> blocks;  // obstacles, as far as anybody may see them
  vec2 FenceRoom{0};  // that the posts around a boss take, inwards: the hero glides along them, never between two

  void OnLateUpdate(vec2 playerPos);
  void ClearRing(vec2 centre, float from, float to);  // no obstacle reaches into it any more: a fence stands there

  vec2 GetGrid(vec2 pos) const;  // the tile, in whole numbers; 0, 0 is the one in which the hero begins

  vec2 ClampToNavBounds(vec2 position, int navArea) const;  // for newcomers: a little inside
  vec2 CorrectValuablePosInMap(vec2 pos, bool wallArea) const;
  bool ContainValuablePosInMap(vec2 pos, bool wallArea) const;

 private:
  void UpdateBlockPos(vec2 grid);

  struct Ring {
    vec2 centre;
    float from, to;
  };
  void clear(const Ring& ring);

  const MissionRow& mission_;
  std::vector<Ring> rings_;  // without obstacles
  vec2 _currentGrid{0};      // that the obstacles lie around
};

}  // namespace game
