// Script commands for developers that concern battles:
//
//   battle 1       starts a chapter from the main screen and unlocks it; 103 is a trial, 4001 a daily run. With
//                  "battle 12 grown", the hero is as strong as expected there
//   play 200       runs the battle for this many seconds, or to its end: the hero can't be hurt and takes any card
//   present 151    places a row of BattleItem at the hero's feet
//   hurt 500       takes this much health from the hero; heal 50 restores 50 percent
//   boost Ap 20    changes one of the hero's stats (stats_group.h) for the rest of the battle
//   arm 10113      teaches the hero a weapon or a supply; disarm 10113 removes it
//   teach 30       teaches the hero this many random skills
//   choice         opens the choice of a skill
//   enemy 20103    summons one
//   crowd 500      keeps this many enemies around the hero
//   fell           defeats all enemies
//   boss           summons the next boss at once
//   weaken         leaves the boss with so little health that the next hit defeats it
//   camera 30      changes the visible area
//   notice 1       announces a crowd; 2: a boss
//   finish won     ends the battle; or: finish lost
#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/script.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/chapter_plan.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/game_mode_data.h"
#include "game/framework/app_build_config.h"
#include "game/net/account.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "game/tables/challenge.h"
#include "game/tables/drop.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

void needDevelopers() {
  if (!AppBuildConfig::IsDebugBuild()) throw std::runtime_error("this is for developers");
}

// The server gives no rewards for locked chapters.
void open(int chapter) {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  if (chapter <= progress.GetCurChapter()) return;
  GameUtils::Develop::DoRequestTools(fmt::format("chapter {}", chapter));
  progress.SetCurChapter(chapter);
}

Routine enter(int id, std::optional<std::string> how) {
  needDevelopers();
  if (how && (how != "grown" || id < 1 || id > PlannedChapters)) throw std::runtime_error("there is no such battle");
  constexpr double Patience = 30;  // seconds
  const auto isOpen = [](WindowID window) { return UIManager::Instance().TryGetUI(window) != nullptr; };
  const auto comes = [=, since = now().realTime](WindowID window) {
    return isOpen(window) || isOpen(WindowID::MainUIPanel) || now().realTime - since > Patience;
  };
  co_await until([=] { return comes(WindowID::VideoPanel); });
  if (isOpen(WindowID::VideoPanel)) co_await done(engine::start(readLine("veteran")()));  // it shows the story first
  co_await until([=] { return comes(WindowID::MainUIPanel); });
  if (!isOpen(WindowID::MainUIPanel)) throw std::runtime_error("the main screen doesn't come");
  const auto& daily = CsvAssistant::GetDailyConfigCsv().GetTable();
  const auto run = std::ranges::find_if(daily, [=](const DailyConfigRow& row) {
    return std::ranges::count(row.DailyMissionID, id) > 0;  // one of its missions is chosen at random
  });
  if (run != daily.end()) {
    GameModeData::SetMode(GameMode::Daily, run->ID);
  } else {
    const bool isTrial = CsvAssistant::GetChallengeCsv().GetRowByKey(id);
    if (!isTrial) open(id);
    GameModeData::SetMode(isTrial ? GameMode::Challenge : GameMode::MainMission, id);
  }
  if (how) {
    GameStartData& start = GameModeData::Start();
    start.playerAttributes = plannedHero(planOf(id).quality, planOf(id).strength);
    start.killDropPlan = plannedDrops(start.playerAttributes);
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
    if (BattleManager::State() != BattleState::InGame) co_return;  // the battle is over
    if (std::exchange(last, now().time) != now().time) since = now().realTime;
    if (now().realTime - since > Patience) throw std::runtime_error("something keeps the battle paused");
    runningBattle().player->SetInvincible(1);
    if (panels.TryGetUI(WindowID::InGameLottery)) panels.CloseUI(WindowID::InGameLottery);
    feedKey('1', isChoosing());
    feedKey('1', false);
  }
}

Routine findPresent(int item) {
  needDevelopers();
  const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(item);
  if (!row) throw std::runtime_error("there is no such present");
  runningBattle().factory->CreateItemEntity(runningBattle().player->Position, *row);
  co_return;
}

Routine hurt(int damage) {
  needDevelopers();
  runningBattle().player->Invincible = false;
  runningBattle().player->TakeDamage(damage, 0, DamageSource::Bullet);
  co_return;
}

Routine heal(int percent) {
  needDevelopers();
  runningBattle().player->Heal(float(percent), HealSource::Skill);
  co_return;
}

Routine boost(std::string stat, float value) {
  needDevelopers();
  const std::optional<int> index = StatsGroup::TryGetStatIndex(stat);
  if (!index) throw std::runtime_error("there is no stat " + stat);
  StatsRegistry& stats = *runningBattle().stats;
  stats.AddPlayerModifier(*index, value);
  stats.RefreshPlayerStats();
  co_return;
}

Routine arm(int id) {
  needDevelopers();
  Battle& battle = runningBattle();
  const std::vector<int> known = battle.skills->GetLearnedWeaponIds();
  const bool isSkill = battle.skills->GetSkill(id).Kind != SkillKind::None && !std::ranges::count(known, id);
  if (isSkill) battle.skills->LearnSkill(id);
  if (!isSkill && !battle.weapons->AddWeapon(id, true)) throw std::runtime_error("the hero has that, or can't have it");
  co_return;
}

Routine disarm(int id) {
  needDevelopers();
  Battle& battle = runningBattle();
  const bool isSupply = battle.skills->GetSkill(id).Kind == SkillKind::Supply;
  isSupply ? battle.skills->RemoveSupply(id) : battle.weapons->RemoveWeapon(id);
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

Routine keepCrowd(int count) {
  constexpr int Dummy = 10002, MostAtOnce = 50;
  for (; BattleManager::State() == BattleState::InGame; co_await nextFrame()) {
    const Battle& battle = runningBattle();
    const int missing = std::min(count - battle.go->EnemyCount, MostAtOnce);
    if (missing <= 0) continue;
    const auto places = FlushPosCircle(battle, 4, 25).GetFlushPos(battle.player->Position, missing, false);
    battle.factory->CreateCharacterEntities(Dummy, places, EntityBehaviourType::EnemyFollow, 0);
  }
}

Routine crowd(int count) {
  static Run keeping;
  needDevelopers();
  runningBattle();
  keeping.stop();
  keeping = start(keepCrowd(count));
  co_return;
}

Routine fell() {
  needDevelopers();
  runningBattle().world.each<CEntityEnemy, CDestroy>(ecs::None<CDestroyDelay>{},
                                                     [](CDestroy& mark) { mark.Destroy = true; });
  co_return;
}

Routine hurryBoss() {
  needDevelopers();
  if (!runningBattle().waves->SkipToBoss()) throw std::runtime_error("no boss is left");
  co_return;
}

Routine weaken() {
  needDevelopers();
  if (!runningBattle().bosses->GetBossHpInfo()) throw std::runtime_error("there is no boss");
  runningBattle().world.each<CBoss, CId, CHp>([](CId& id, CHp& health) {
    runningBattle().meter->AddTargetDamage(id.Index, std::exchange(health.Value, 1) - 1);
  });
  co_return;
}

Routine look(float size) {
  needDevelopers();
  runningBattle().camera->SetSizeImmediately(std::clamp(size, 5.f, 100.f));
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

AT_START(word("battle", enter) && word("play", play) && word("present", findPresent) && word("hurt", hurt) &&
         word("teach", teach) && word("choice", choose) && word("enemy", call) && word("notice", announce) &&
         word("finish", finish) && word("heal", heal) && word("boost", boost) && word("arm", arm) &&
         word("disarm", disarm) && word("crowd", crowd) && word("fell", fell) && word("boss", hurryBoss) &&
         word("weaken", weaken) && word("camera", look));

}  // namespace
}  // namespace game
