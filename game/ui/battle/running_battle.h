// The current battle, for panels that belong to it. The battle opens these panels and outlives them. If a developer
// opens one outside a battle, this throws, which only ends the panel's hook.
#pragma once

#include <stdexcept>

#include "game/battle/core/battle_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/framework/times.h"
#include "game/localisation/language_manager.h"

namespace game {

inline Battle& runningBattle() {
  if (Battle* battle = BattleManager::Current()) return *battle;
  throw std::logic_error("this panel needs a battle");
}

inline std::string sayWhenLastBossComes() {
  const std::string time = Utils::GetSecond2String(int(runningBattle().waves->TotalTime));
  return say("T2956", "", time);
}

}  // namespace game
