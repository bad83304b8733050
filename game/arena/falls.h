// The moment in which a boss or elite falls, as it is seen and heard.
//
// Time stands still for a blink while he flashes white, the picture shakes and the music is gone; then he bursts. It is
// the clock of the game that stands: a battle takes the same steps whether anybody looks or not.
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
  void show(ActorFigure& who, FallSize size);

 private:
  Object& eye_;
  Run still_, shaking_;
};

}  // namespace game
