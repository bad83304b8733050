// The arena that closes around the bosses of a wave: the hero stays inside, and they choose their ways and targets
// there.
//
// Where the map itself is closed, that is the arena. Elsewhere the boss with the largest one has his around him: an
// outline shows it, and a moment later the walls stand.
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
  FlushBarrier(Battle& battle, int wallId, vec2 center, std::vector<float> size);  // it stands already

  vec2 BossBornPos{0};
  void Update(float deltaTime);
  void Open();  // the walls sink; where the map itself is the arena, there are none

  // Walls in a row, one beside the other.
  static std::vector<vec2> GetCirclePos(vec2 center, float radius);
  static std::vector<vec2> GetRectanglePos(vec2 center, float width, float height);
  static std::vector<vec2> GetTopBottomPos(vec2 center, float width, float height);

 private:
  void close(int wallId, vec2 center, std::vector<float> size);
  void clearRing(vec2 center, float from, float to) const;
  void showOutline() const;

  Battle& battle_;
  float WaitFlushBarrierCounter = 0;  // until the walls stand; 0: none are to come
  int BarrierId = 0;                  // Entity row of a wall
  std::vector<vec2> BarrierPosArray;
};

}  // namespace game
