// The arena: a tile that repeats without end, unless edges close it at the sides, at the ends, or both.
//
// Without edges, the walkable ground follows the hero and reaches so far that nobody gets to its border. Obstacles
// repeat too, so that there are always enough of them around the hero.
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
  float EdgeWidth, EdgeHeight;  // extra room for those that pass through walls
  bool LockLR, LockUD;          // closed at the sides, at the ends
  nav::Ground ground;
  struct Block {
    const BlockRow* row;
    vec2 at;
  };
  std::vector<Block> blocks;  // obstacles, at least as far as players can see
  vec2 FenceRoom{0};          // taken up inside a fence by its posts: the hero glides along them, never between two

  void OnLateUpdate(vec2 playerPos);
  void ClearRing(vec2 centre, float from, float to);  // removes obstacles that reach into it, for a fence

  vec2 GetGrid(vec2 pos) const;  // the tile, in whole numbers; 0, 0 is the one where the hero starts

  vec2 ClampToNavBounds(vec2 position, int navArea) const;  // for new monsters: a little inside the edge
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
  std::vector<Ring> rings_;  // kept free of obstacles
  vec2 currentGrid_{0};      // the tile around which the obstacles are laid out
};

}  // namespace game
