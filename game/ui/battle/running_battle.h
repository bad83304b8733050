// The current battle, for panels that belong to it. The battle opens these panels and outlives them. If a developer
// opens one outside a battle, this throws, which only ends the panel's hook.
#pragma once

#include <stdexcept>

#include "game/battle/core/battle_manager.h"

namespace game {

inline Battle& runningBattle() {
  if (Battle* battle = BattleManager::Current()) return *battle;
  throw std::logic_error("this panel needs a battle");
}

}  // namespace game
