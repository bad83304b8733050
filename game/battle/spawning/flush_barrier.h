// The arena that closes around the bosses of a wave. The hero can't leave it, and the bosses choose their paths and
// targets inside it.
//
// On a closed map, the map itself is the arena. Elsewhere the boss with the largest arena brings it along: an outline
// announces it, and the walls appear a moment later.
#pragma once

#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;
struct EntityRow;

class FlushBarrier {
 public:
  FlushBarrier(Battle& battle, const std::vector<const EntityRow*>& bosses);

  vec2 BossBornPos{0};
  void Update(float deltaTime);

  // Positions of walls that stand side by side.
  static std::vector<vec2> GetCirclePos(vec2 center, float radius);
  static std::vector<vec2> GetRectanglePos(vec2 center, float width, float height);
  static std::vector<vec2> GetTopBottomPos(vec2 center, float width, float height);

 private:
  void close(int wallId, vec2 center, std::vector<float> size);
  void clearRing(vec2 center, float from, float to) const;
  void showOutline() const;

  Battle& battle_;
  float waitFlushBarrierCounter_ = 0;  // until the walls appear; 0: none are due
  int barrierId_ = 0;                  // Entity row of a wall
  std::vector<vec2> barrierPosArray_;
};

}  // namespace game
