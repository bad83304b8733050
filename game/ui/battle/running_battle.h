// The battle that a panel stands over. It opens its panels and is gone only after them; elsewhere (a developer can open
// any panel anywhere) the call fails and ends the panel's hook.
#pragma once

#include <stdexcept>

#include "game/battle/core/battle_manager.h"

namespace game {

inline Battle& runningBattle() {
  if (Battle* battle = BattleManager::Current()) return *battle;
  throw std::logic_error("this panel needs a battle");
}

}  // namespace game
