// The moments in which a boss comes and in which he or an elite falls, as they are seen and heard.
//
// He breaks out of the earth, and it shakes. As he falls, time stands still for a blink while he flashes white and the
// music is gone; then he bursts. It is the clock of the game that stands: a battle takes the same steps whether anybody
// looks or not.
#pragma once

#include "engine/app/routine.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle_view.h"

namespace game {

class ActorFigure;

class Falls {
 public:
  explicit Falls(Object& eye) : eye_(eye) {}  // what it shakes; all that is seen goes with it
  ~Falls();
  void rise(ActorFigure& who, FallSize size);
  void show(ActorFigure& who, FallSize size);

 private:
  Object& eye_;
  Run still_, shaking_;
};

}  // namespace game
