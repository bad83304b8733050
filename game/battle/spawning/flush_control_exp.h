// Dew and other finds that lie about in the arena whether anybody has fallen there or not.
#pragma once

#include <optional>

#include "game/battle/spawning/flush_control_monster.h"

namespace game {

class FlushControl_Exp {
 public:
  explicit FlushControl_Exp(Battle& battle);  // the first ones are there at once
  void Update(float deltaTime);               // while the clock of the waves runs

 private:
  std::optional<FlushTypeInterval> interval_;
};

}  // namespace game
