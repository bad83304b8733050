// The moments in which a boss comes and in which he or an elite falls, as they are seen and heard.
//
// He breaks out of the earth, and it shakes; then time stands still for a blink, and all but him is dark, so that
// nobody overlooks who it is, and his name stands there large. As he falls it does so again: he flashes, trembles and
// flashes while the music is gone, and bursts. Meanwhile the eye goes on to where all of him is in the picture. It is
// the clock of the game that stands: a battle takes the same steps whether anybody looks or not.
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
  // The first is what it shakes; all that is seen goes with it.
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
  Figures risen_, fallen_;  // who come up together; who fall in the same frame, such as a body and its head
  uint64_t fellIn_ = 0;     // that frame
};

}  // namespace game
