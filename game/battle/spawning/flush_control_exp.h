// Dew and other pickups that appear in the arena without any kill.
#pragma once

#include <optional>

#include "game/battle/spawning/flush_control_monster.h"

namespace game {

class FlushControl_Exp {
 public:
  explicit FlushControl_Exp(Battle& battle);  // places the first ones
  void Update(float deltaTime);               // call it while the waves' clock runs

 private:
  std::optional<FlushTypeInterval> interval_;
};

}  // namespace game
