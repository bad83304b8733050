// The moments in which a boss comes and in which he or an elite falls, as they are seen and heard.
//
// He breaks out of the earth, and it shakes; then time stands still for a blink, and all but him is dark, so that
// nobody overlooks who it is. As he falls it does so again: he flashes, trembles and flashes while the music is gone,
// and bursts. It is the clock of the game that stands: a battle takes the same steps whether anybody looks or not.
#pragma once

#include <vector>

#include "engine/anim/skeleton.h"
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
  using Figures = std::vector<Ref<Skeleton>>;

 private:
  Object& eye_;
  Run still_, shaking_;
  Figures risen_;  // who come up together
};

}  // namespace game
