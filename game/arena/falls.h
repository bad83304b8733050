// What players see and hear when a boss appears, and when a boss or elite dies.
//
// A boss breaks out of the ground, which shakes. Then time stands still for a moment, and all but the boss and its name
// is dark, so that nobody overlooks it. The same happens when it dies in view: the music stops, and the boss flashes,
// trembles, flashes again and bursts. Only the game's clock stops: a battle takes the same steps with or without a
// picture.
#pragma once

#include <vector>

#include "engine/anim/skeleton.h"
#include "engine/app/routine.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle_view.h"

namespace game {

class ActorFigure;
class Battle;
class WorldCanvas;

class Falls {
 public:
  // eye: what shakes, with everything that is seen.
  Falls(Object& eye, WorldCanvas& canvas, Battle& battle) : eye_(eye), canvas_(canvas), battle_(battle) {}
  ~Falls();
  void rise(ActorFigure& who, FallSize size);
  void show(ActorFigure& who, FallSize size);
  using Figures = std::vector<Ref<Skeleton>>;

 private:
  Object& eye_;
  WorldCanvas& canvas_;
  Battle& battle_;
  Run still_, shaking_;
  Figures risen_, fallen_;  // bosses that come up together; those that die in one frame, such as a body and its head
  uint64_t fellIn_ = 0;     // that frame
};

}  // namespace game
