#include "tests/game/ui/battle/battle_played.h"

#include "engine/app/frame.h"
#include "engine/app/script.h"
#include "engine/base/log.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/data/game_data_hub.h"
#include "game/flow/game_logic_manager.h"
#include "game/ui/battle/battle_screen.h"
#include "game/ui/framework/battle_ui_helper.h"
#include "tests/game/ui/framework/played.h"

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
  log(Severity::Plain, "levels " + std::to_string(levels) + ", gold " + std::to_string(battle->rewards->GetGoldTotal()) +
                           (GameDataHub::IsPaused() ? ", paused" : ""));
}
const bool known = word("tell", tell);

Routine enter(std::function<void(Battle&)> atStart) {
  co_await until([] { return GameLogicManager::Instance().GetCurrentState() == GameLogicState::Outside; });
  BattleManager::EnterGame({}, std::make_unique<BattleScreen>());
  BattleUIHelper::OpenBattleUI();
  BattleManager::Current()->StartBattle();
  if (atStart) atStart(*BattleManager::Current());
}

}  // namespace

std::string playedInBattle(const std::string& script, const std::function<void(Battle&)>& atStart) {
  return played("until InGameBattle 20\n" + script, [&] { start(enter(atStart)); });
}
