// What scripts of developers can do with battles:
//
//   battle 1       from home into a chapter; 103 is a trial, 4001 a daily run
//   play 200       lets it go on for so many seconds, or to its end: the hero can't be hurt and takes any card
//   present 151    finds what a row of BattleItem is
//   hurt 500       costs the hero as much health
//   teach 30       teaches him so many skills, whatever comes
//   choice         lets him choose one
//   enemy 20103    calls one in
//   notice 1       says that many come; 2: that a boss does
//   finish won     or lost
#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/script.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/session/game_mode_data.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/framework/app_build_config.h"
#include "game/tables/challenge.h"
#include "game/tables/drop.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_screen_util.h"

namespace game {

namespace {

void needDevelopers() {
  if (!AppBuildConfig::IsDebugBuild()) throw std::runtime_error("this is for developers");
}

Routine enter(int id) {
  needDevelopers();
  co_await until([] { return UIManager::Instance().TryGetUI(WindowID::MainUIPanel) != nullptr; });
  const auto& daily = CsvAssistant::GetDailyConfigCsv().GetTable();
  const auto run = std::ranges::find_if(daily, [=](const DailyConfigRow& row) {
    return std::ranges::count(row.DailyMissionID, id) > 0;  // which draws one of them
  });
  if (run != daily.end()) {
    GameModeData::SetMode(GameMode::Daily, run->ID);
  } else {
    const bool isTrial = CsvAssistant::GetchallengeCsv().GetRowByKey(id);
    GameModeData::SetMode(isTrial ? GameMode::Challenge : GameMode::MainMission, id);
  }
  UIScreenUtil::PlayTransition([] { GameModeData::EnterBattle(); });
  co_await until([] { return BattleManager::State() == BattleState::InGame; });
}

Routine play(float seconds) {
  needDevelopers();
  constexpr double Patience = 10;  // seconds
  UIManager& panels = UIManager::Instance();
  const auto isChoosing = [&] { return panels.TryGetUI(WindowID::InGameSkillLearn) != nullptr; };
  double last = -1, since = 0;
  for (const double end = now().time + seconds; now().time < end || isChoosing(); co_await frames(10)) {
    if (BattleManager::State() != BattleState::InGame) co_return;  // it is over
    if (std::exchange(last, now().time) != now().time) since = now().realTime;
    if (now().realTime - since > Patience) throw std::runtime_error("something keeps the battle paused");
    runningBattle().player->SetInvincible(1);
    if (panels.TryGetUI(WindowID::InGameLottery)) panels.CloseUI(WindowID::InGameLottery);
    feedKey(keys::Gamepad, isChoosing());
    feedKey(keys::Gamepad, false);
  }
}

Routine findPresent(int item) {
  needDevelopers();
  const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(item);
  if (!row) throw std::runtime_error("there is no such present");
  runningBattle().choices->QueueLottery(*row);
  co_return;
}

Routine hurt(int damage) {
  needDevelopers();
  runningBattle().player->Invincible = false;
  runningBattle().player->TakeDamage(damage, 0, DamageSource::Bullet);
  co_return;
}

Routine teach(int count) {
  needDevelopers();
  BattleSkillManager& skills = *runningBattle().skills;
  while (count-- > 0) {
    const std::vector<int> offers = skills.GetLevelUpLearnableSkills(3);
    skills.LearnSkill(offers[size_t(count) % offers.size()]);
  }
  co_return;
}

Routine choose() {
  needDevelopers();
  runningBattle().choices->QueueLevelUpChoice();
  co_return;
}

Routine call(int enemy) {
  constexpr vec2 Ahead{0, 6};
  needDevelopers();
  Battle& battle = runningBattle();
  if (!battle.factory->CreateCharacterEntity(enemy, battle.player->Position + Ahead,
                                             EntityBehaviourType::EnemyFollow)) {
    throw std::runtime_error("there is no such enemy");
  }
  co_return;
}

Routine announce(int notice) {
  needDevelopers();
  runningBattle().listener.Broadcast("InGame_Event_FlushNotice", notice, 0, 0);
  co_return;
}

Routine finish(std::string how) {
  needDevelopers();
  co_await until([] { return BattleManager::State() == BattleState::InGame; });
  runningBattle().GameOver(how == "won", false);
  co_return;
}

const bool known = word("battle", enter) && word("play", play) && word("present", findPresent) && word("hurt", hurt) &&
                   word("teach", teach) && word("choice", choose) && word("enemy", call) && word("notice", announce) &&
                   word("finish", finish);

}  // namespace
}  // namespace game
