/*
 * Adds the word "tell" to the scripts and runs a script inside a battle. playedInBattle puts "wait
 * 1" and "battle 1" before the script, hands the whole to played and drops the log lines from what
 * comes back. The routine begin waits until the state is InGame before it calls atStart, so the
 * callback gets a battle that is under way.
 */
#include "tests/game/ui/battle/battle_played.h"

#include <sstream>

#include "engine/app/script.h"
#include "engine/base/log.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/data/game_data_hub.h"
#include "tests/game/panels/played.h"

using namespace game;

namespace {

Routine tell() {
  const Battle* battle = BattleManager::Current();
  if (!battle) {
    log(Severity::Plain, "no battle");
    co_return;
  }
  int levels = 0;
  for (const int id : battle->skills->GetLearnedWeaponIds()) levels += SkillLevel(id);
  for (const int id : battle->skills->GetLearnedSupplyIds()) levels += SkillLevel(id);
  log(Severity::Plain, "levels " + std::to_string(levels) + ", gold " +
                           std::to_string(battle->rewards->GetGoldTotal()) +
                           (GameDataHub::IsPaused() ? ", paused" : ""));
}
AT_START(word("tell", tell));

// atStart is taken by value because the routine goes on after the call that started it, and a
// reference might be dangling by then.
Routine begin(std::function<void(Battle&)> atStart) {
  co_await until([] { return BattleManager::State() == BattleState::InGame; });
  atStart(*BattleManager::Current());
}

}  // namespace

std::string playedInBattle(const std::string& script, const std::function<void(Battle&)>& atStart) {
  std::istringstream all(played("wait 1\nbattle 1\n" + script, [&] {
    if (atStart) start(begin(atStart));
  }));
  std::string printed;
  for (std::string line; std::getline(all, line);) {
    if (!line.starts_with('[')) printed += line + "\n";  // else the game's own log
  }
  return printed;
}
