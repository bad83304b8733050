/*
 * Gathers facts while a battle runs and reports them as analytics events. The hook registered at
 * the program's start drives it: when a battle is chosen the records are cleared, when it begins
 * the start values are noted and the battle's own events are subscribed to, and at the end
 * everything is summed up in "game_end". In between, each new wave reports the one before it, and
 * panels add skill choices, presents and revivals. The records are shared by all functions here,
 * so they describe one battle at a time.
 */
#include "game/services/analytics/battle_events.h"

#include "engine/base/at_start.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/data/rules/daily_play.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/game_mode_data.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/services/analytics/tga_manager.h"
#include "game/tables/challenge.h"

namespace game {

using TGAManager::Track;

namespace {

enum class EGameEndType { PlayerDead, Finish, KillApp, PauseQuit };
// Indexed by EGameEndType, so both lists need the same order.
constexpr const char* endNames[] = {"PlayerDead", "Finish", "KillApp", "PauseQuit"};

// Outlives the battle: battlePlace hands it out until forgetBattlePlace or the next OnChosen
// clears it.
BattlePlace place;

struct {                      // about the battle, in addition to its own data
  int attack = 0, maxHp = 0;  // the hero's values at the start
  std::vector<int> revives;   // EReviveType
  EReviveType lastAsked{};
  Json choices = Json::array(), presents = Json::array();
  int presentCount = 0;
} told;

// Totals of the running wave. OnWave starts them afresh, and goldBefore is the battle's gold at
// that moment.
struct {
  float harm = 0, healed = 0;
  int hits = 0, goldBefore = 0;
} wave;

// Needs a current battle, as the pointer isn't checked.
Battle& battle() { return *BattleManager::Current(); }

Properties where() {
  return {{"source", place.source},
          {"chapter", place.chapter},
          {"difficulty", place.difficulty},
          {"wave", place.wave},
          {"wave_type", place.waveType}};
}

// The common part of the three skill events. Learned skills and level are those at the moment of
// the call.
Properties choice(const std::vector<int>& offered) {
  return {ifAny("skill_already_learn", battle().skills->GetLearnedSkillIds()),
          {"user_level", battle().player->Level},
          {"skill_show", offered}};
}

// ---- events that are reported automatically

void OnChosen() {
  const GameStartData& start = GameModeData::Start();
  // Both are cleared first, so that nothing is carried over from the last battle and a mode not
  // handled below keeps the default place.
  told = {};
  place = {};
  place.chapter = start.missionId;
  if (start.mode == GameMode::MainMission) place.source = "主線關卡";
  if (start.mode == GameMode::Challenge) {
    const ChallengeRow* trial = CsvAssistant::GetChallengeCsv().GetRowByKey(start.challengeId);
    // Here chapter holds the number of the challenge, and difficulty is 0 if the table has no row
    // for it.
    place = {.source = "挑戰關卡", .chapter = start.challengeId, .difficulty = trial ? trial->Level : 0};
  }
  if (start.mode == GameMode::Daily) {
    // Reports the chapter the player has reached, not the mission in the start data.
    place = {.source = "打金本", .chapter = VekGame::User()->MissionInfo.GetCurChapter()};
  }
}

bool wasWonBefore(const GameStartData& start) {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  if (start.mode == GameMode::Challenge) return progress.IsChallengeFinish(start.challengeId);
  // Main missions count as won below the current chapter: if that is 7, mission 6 was won before
  // and 7 wasn't. Modes other than these two give false.
  return start.mode == GameMode::MainMission && start.missionId < progress.GetCurChapter();
}

void Track_Wave_End() {
  // The total covers the whole battle, so the wave's share is a difference: 150 now and 120 at the
  // start of the wave report 30.
  const int gold = battle().rewards->GetGoldTotal();
  Track("wave_end", {where(),
                     {"chapter_level", battle().player->Level},
                     {"harm_num", int(wave.harm)},
                     {"times", wave.hits},
                     {"recover_num", int(wave.healed)},
                     {"hpmax_now", battle().player->MaxHp},
                     {"blood_left", battle().player->GetHpCeil()},
                     {"coin_num", gold - wave.goldBefore},
                     {"atk", told.attack},
                     {"atk_now", int(battle().stats->PlayerGroup.GetAp())},
                     {"hpmax", told.maxHp}});
}

void OnWave(const EventArgs& args) {
  // Wave 0 means that none has begun yet. The report has to come before the changes below, because
  // it reads both the totals and the place of the wave that is over.
  if (place.wave != 0) Track_Wave_End();
  wave = {.goldBefore = battle().rewards->GetGoldTotal()};
  place.waveType = args.GetInt(0);
  place.wave = args.GetInt(2);
}
void OnDamaged(DamageSource, float damage) {
  if (damage <= 0) return;  // a shield has absorbed it
  wave.harm += damage;
  ++wave.hits;
}
void OnHealed(HealSource, float healed) { wave.healed += healed; }
void OnRevived(int byWeapon) {
  // A weapon is recognised by its number. Otherwise the type is the one last passed to
  // Track_Revive, so that call has to come before the hero revives.
  const EReviveType type = byWeapon != 0 ? EReviveType::EQUIP : told.lastAsked;
  told.revives.push_back(int(type));
  SdkAnalytics::Track_Revive(type, SdkAnalytics::Const_Result, SdkAnalytics::Const_Success);
}

void Track_InGame_GameStart() {
  const GameStartData& start = battle().start;
  // Noted once, because every "wave_end" sends these start values beside the current ones.
  told.attack = int(battle().stats->PlayerGroup.GetAp());
  told.maxHp = battle().player->MaxHp;
  // From here on the battle feeds the wave totals and the list of revivals.
  battle().listener.Add("InGame_Event_FlushNotice", Listener::Callback::to<&OnWave>());
  battle().player->OnDamaged += Delegate<DamageSource, float>::to<&OnDamaged>();
  battle().player->OnHealed += Delegate<HealSource, float>::to<&OnHealed>();
  battle().player->OnRevived += Delegate<int>::to<&OnRevived>();

  constexpr int GoldRun = 1;
  const int runsLeft = DailyPlayManager::Instance().GetChallengeCount(GoldRun);
  // Only a main mission that isn't resumed reports a vitality cost; everything else sends 0.
  const bool isNewChapter = start.mode == GameMode::MainMission && !start.isResume;
  Track("game_start", {TGAManager::gear(),
                       start.mode == GameMode::Daily ? Properties{{"times", runsLeft}} : Properties(),
                       {"source", place.source},
                       {"chapter", place.chapter},
                       {"difficulty", place.difficulty},
                       {"power_num", isNewChapter ? Constant::VitalityCostMainMission : 0},
                       TGAManager::wallet(),
                       {"step", start.isResume ? "1" : "0"},
                       {"atk", told.attack},
                       {"hpmax", told.maxHp},
                       {"if_old", wasWonBefore(start)}});
}

float bossHealth() {
  const auto bosses = battle().bosses->GetBossHpInfo();
  // The share of health that the bosses have left: 300 of 1200 gives 0.25. The divisor is at least
  // 1 to avoid a division by zero, and without boss data the result is 0.
  return bosses ? float(bosses->remainingHp) / float(std::max(bosses->totalMaxHp, 1)) : 0;
}

// Combines three sources: told has what was gathered since the battle was chosen, over has the
// result, and where() still names the last wave. The source of the last hurt is sent only if the
// hero is dead, otherwise 0.
void Track_Game_End(EGameEndType how) {
  const GameOverData& over = battle().over;
  Items found;
  for (const auto& [item, count] : battle().items->CollectedCounts) found.push_back({item, count});
  Track("game_end", {TGAManager::gear(),
                     ifAny("skill_already_learn_list", told.choices),
                     where(),
                     {"duration", int(battle().waves->RealTime)},
                     {"duration_noboss", int(battle().waves->CurrentTime)},
                     {"boss_harm", bossHealth()},
                     {"chapter_level", battle().player->Level},
                     {"monster_num", battle().killCount},
                     {"kill_source", battle().player->IsDead() ? battle().player->LastHurtBy : 0},
                     {"slot_times", told.presentCount},
                     {"result", endNames[int(how)]},
                     {"revive", told.revives},
                     {"new_record", over.isNewRecord},
                     {"first_clear_times", over.firstClearTimes},
                     TGAManager::wallet(),
                     ifAny("items_list", listOf(found)),
                     ifAny("slot_list", told.presents),
                     found.empty() ? Properties() : byKind({}),
                     {"coin_num", over.coin},
                     {"exp_num", over.exp}});
}

// Moments other than Chosen and Begins are taken as the end of the battle. The order of the tests
// decides the result: finished wins over immediatelyExit, and if neither is set the hero is
// reported as dead.
AT_START(battleNeighbours().track = [](BattleNeighbours::Moment moment) {
  if (moment == BattleNeighbours::Chosen) return OnChosen();
  if (moment == BattleNeighbours::Begins) return Track_InGame_GameStart();
  const GameOverData& over = battle().over;
  Track_Game_End(over.finished          ? EGameEndType::Finish
                 : over.immediatelyExit ? EGameEndType::PauseQuit
                                        : EGameEndType::PlayerDead);
});

}  // namespace

const BattlePlace& battlePlace() { return place; }
void forgetBattlePlace() { place = {}; }

void giveUpBattle() {
  // The state is tested first because the report reads the current battle. This only sends the
  // event and doesn't end the battle itself.
  if (BattleManager::State() == BattleState::InGame) Track_Game_End(EGameEndType::KillApp);
}

// ---- events that panels report

void TGAManager::send_game_skill_panel_pop(const std::vector<int>& offered) {
  Track("game_skill_panel_pop", choice(offered));
}
void TGAManager::send_game_skill_panel_refresh(const std::vector<int>& offered) {
  Track("game_skill_panel_refresh", choice(offered));
}

void SdkAnalytics::Track_Game_Learn_Skill(int chosen, const std::vector<int>& offered) {
  // Kept as well as sent, since "game_end" repeats all choices of the battle in one list.
  told.choices.push_back({{"show_skill", offered}, {"select_skill", chosen}});
  Track("game_learn_skill", {choice(offered), where(), {"skill_select", chosen}});
}

void SdkAnalytics::AddSlot(const LotteryPanelData& present) {
  // Has to be taken before the first item is added, as the list grows with each one. A first
  // present with 50 gold and two skills makes three entries numbered 1; the entries of the next
  // present then carry 4.
  const size_t times = told.presents.size() + 1;  // all items of one present share this number
  const auto add = [&](int id, int count) {
    told.presents.push_back({{"id", id}, {"times", times}, {"count", count}});
  };
  if (present.gold > 0) add(Constant::ItemGoldId, present.gold);
  for (const int skill : present.skills) add(skill, 1);
  // Counts presents, whereas the list has an entry for each item; "game_end" sends both.
  ++told.presentCount;
}

void SdkAnalytics::Track_Revive(EReviveType type, std::string_view step, std::string_view result) {
  // Remembered at every step, whatever its result, for OnRevived to use.
  told.lastAsked = type;
  Track("revive", {where(), {"revive_type", int(type)}, {"step", step}, {"result", result}});
}

}  // namespace game
