/*
 * Holds the chosen battle and the result of the last one, and takes the player from a screen into
 * the battle and back. SetMode and ResumeBattle fill `start` through choose, EnterBattle hands it
 * to BattleManager, and the settlement of that battle fills `over`. A choice that fails leaves the
 * mode at None, which EnterBattle refuses. The revive rules combine the mode in `start` with the
 * revive count of the running battle.
 */
#include "game/features/battles/game_mode_data.h"

#include "game/battle/core/battle_manager.h"
#include "game/battle/util/game_assistant.h"
#include "game/data/battle_data.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/equipment/player_attributes.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/battle_record.h"
#include "game/features/battles/battle_stage.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"
#include "game/panels/battle_ui_helper.h"
#include "game/panels/ui_neighbours.h"
#include "game/panels/ui_screen_util.h"
#include "game/tables/challenge.h"
#include "game/tables/choices.h"
#include "game/tables/entity.h"
#include "game/tables/equip.h"
#include "game/tables/mission.h"

namespace game::GameModeData {

namespace {

GameStartData start{.mode = GameMode::None};
GameOverData over;

// A battle that is decided but not yet left still counts as being in battle, since only the state
// Outside is excluded.
AT_START(
    uiNeighbours().isInBattle = [] { return BattleManager::State() != BattleState::Outside; },
    uiNeighbours().isChallenge = [] { return start.mode == GameMode::Challenge; },
    onAnotherPlayer += Delegate<>::to<&Forget>());

MissionInfoData& progress() { return VekGame::User()->MissionInfo; }

// Plans which items of the daily share can drop. Only heroes with the talents for them find any.
std::optional<KillDropPlan> planDrops(const PlayerAttributes& hero, const BattleResume* before) {
  // A resumed battle plans from the totals saved at its own start and from what has dropped since
  // then. A new one takes a snapshot first and then reads the totals, with nothing passed yet.
  BattleResumeStart left;
  KillDropPlan::Before passed;
  if (before) {
    left = before->StartInfo;
    const BattleResumeProgress& fallen = before->Progress;
    passed = {before->Counters.KillCount, fallen.EquipDropIds.size(), size_t(fallen.CoinDropCount),
              size_t(fallen.MeatDropCount), fallen.ScrollDropIds.size()};
  } else {
    progress().TakeDropSnapshot();
    left.DropEquipIdsAtStart = progress().DropEquipIdsAtRefresh;
    left.CoinCntAtStart = progress().CoinDropCntAtRefresh;
    left.MeatCntAtStart = progress().MeatDropCntAtRefresh;
    left.ScrollCntAtStart = progress().ScrollDropCntAtRefresh;
  }
  // Without the matching talent, that kind gets an empty list or 0, whatever the daily share still
  // holds.
  return KillDropPlan::Create(hero.MonsterHunter ? left.DropEquipIdsAtStart : std::vector<int>(),
                              hero.MonsterPredator ? left.CoinCntAtStart : 0,
                              hero.MonsterDevourer ? left.MeatCntAtStart : 0,
                              hero.MonsterResearcher ? left.ScrollCntAtStart : 0, passed);
}

// An unknown trial leaves missionId at 0, so the check at the end of choose can turn the battle
// down. The id is remembered in either case.
void chooseTrial(int id) {
  const ChallengeRow* trial = CsvAssistant::GetChallengeCsv().GetRowByKey(id);
  start.missionId = trial ? trial->MissionID : 0;
  start.challengeId = lastChallengeId = id;
  if (trial) start.modifiers = ChallengeModifiers::Of(*trial);
}

// Each cleared chapter raises the gold of the daily run. Its enemies are as strong as the hero.
void chooseDailyRun(int id, int mission) {
  const DailyConfigRow* run = CsvAssistant::GetDailyConfigCsv().GetRowByKey(id);
  const bool isGoldRun = run && run->MissionType == DailyRunType::Gold && !run->DailyMissionID.empty();
  start.dailyConfigId = id;
  // A resumed run brings its saved mission, so the player returns to the same battle. With 0, one
  // is drawn at random from the row.
  start.missionId = !isGoldRun ? 0 : mission > 0 ? mission : GameAssistant::RandomOf(run->DailyMissionID);

  PlayerAttributes& hero = start.playerAttributes;
  // In chapter 4 the bonus is (4 - 1) * 0.1 = 0.3. In chapter 1 it is 0, and no stat is added.
  const float bonus = float(progress().GetCurChapter() - 1) * 0.1f;
  if (bonus > 0) hero.Stats.push_back({StatsGroup::GoldPlusRate, bonus});
  const StatsGroup strength = StatsGroup().MergeEntity(hero.PlayerRow ? hero.PlayerRow->ID : 0).Accumulate(hero.Stats);
  start.modifiers = ChallengeModifiers::AsStrongAs(strength.GetAp(), float(strength.GetMaxHp()));
}

// Builds `start` from nothing, so that no field of an earlier battle survives. The hero's
// attributes must be in place before planDrops and chooseDailyRun, which read them. `before` is
// null for a new battle; otherwise it is copied into `start.resume`.
void choose(GameMode mode, int id, const GameDataBattle* before) {
  start = {.mode = mode, .missionId = id, .weaponEquipId = EquipManager::Instance().GetShownEquipIds().front()};
  over = {};
  start.playerAttributes = VornethOutside::BuildPlayerAttributes();
  if (before) start.isResume = true, start.resume = *before;
  // In the first chapter offerRevive stays empty, so no revive is offered there.
  if (progress().GetCurChapter() > 1) start.offerRevive = battleNeighbours().openBuyRebornDialog;

  const auto& daily = start.resume.StartInfo.DailyPlayInfo;
  if (mode == GameMode::MainMission) start.killDropPlan = planDrops(start.playerAttributes, before);
  if (mode == GameMode::Challenge) chooseTrial(id);
  if (mode == GameMode::Daily) chooseDailyRun(id, daily ? daily->DailyMissionId : 0);

  // This check has to follow the choices above: for trials and daily runs the id isn't a mission,
  // and only those functions put the real mission into missionId.
  if (mode == GameMode::None || !CsvAssistant::GetMissionCsv().GetRowByKey(start.missionId)) {
    GLog::LogError("{0}.SetMode mode:{1} error. There is no battle {2}.", "GameModeData", int(mode), id);
    start.mode = GameMode::None;
  }
  battleNeighbours().track(BattleNeighbours::Chosen);
}

// EnterBattle passes this on as a callback. It looks the battle up again instead of keeping a
// pointer, because the battle may be gone by then.
void begin() {
  Battle* battle = BattleManager::Current();
  if (!battle) return;  // the player has left already
  battle->StartBattle();
  battleNeighbours().track(BattleNeighbours::Begins);
}

}  // namespace

GameStartData& Start() { return start; }
const GameOverData& Over() { return over; }

void Forget() {
  lastChallengeId = 0;
  start = {.mode = GameMode::None};  // otherwise home would open on the tab of the previous player's last battle
  over = {.finished = true};
}

void SetMode(GameMode mode, int id) {
  // The old battle is given up before its resume data are cleared in the next step.
  if (VekGame::BattleData()->HasResume) GiveUp();  // the player has closed the question whether to go on
  VekGame::BattleData()->ClearResume(false);
  choose(mode, id, nullptr);
}

void ResumeBattle() {
  PlayerPrefsMgr::AddResumeGameTimes();
  const GameDataBattle& before = *VekGame::BattleData();
  const BattleResumeStart& first = before.StartInfo;
  const int daily = first.DailyPlayInfo ? first.DailyPlayInfo->DailyId : 0;
  // choose expects the same kind of id as SetMode: the trial for a challenge, the DailyConfig row
  // for a daily run, otherwise the mission itself. The mission of a trial or daily run is worked
  // out again from that.
  choose(before.Mode,
         before.Mode == GameMode::Challenge ? first.ChallengeId
         : before.Mode == GameMode::Daily   ? daily
                                            : first.MissionId,
         &before);
}

void EnterBattle() {
  if (start.mode == GameMode::None || BattleManager::Current()) {
    GLog::LogError("There is no battle to enter.");
    // The screen is uncovered on failure too, or the player would be left behind the transition.
    return UIScreenUtil::HideTransitionUI();
  }
  services().goToBattle();
  if (!start.isResume) RecordStart(start);
  // Only the newest chapter is marked; replaying a cleared one leaves the progress alone.
  if (start.mode == GameMode::MainMission && start.missionId == progress().GetCurChapter()) progress().MarkEnter();
  const auto& view = battleNeighbours().view;
  BattleManager::EnterGame(start, view ? view() : std::make_unique<BattleStage>());
  Record(*BattleManager::Current());
  // Registered before begin can start the battle, so no result is missed. Settle gets the result
  // by reference and may change it, so it is copied to `over` afterwards, and tracking comes last
  // because it reads Over().
  BattleManager::Current()->Settling += Delegate<GameOverData&>::with({}, [](GameOverData& result) {
    Settle(*BattleManager::Current(), result);
    over = result;
    battleNeighbours().track(BattleNeighbours::Over);
  });
  BattleUIHelper::OpenBattleUI();
  UIScreenUtil::HideTransitionUI(begin);
}

void LeaveBattle() {
  // An undecided battle is ended first, because the callback below finishes only a battle in the
  // state GameOver.
  if (BattleManager::State() == BattleState::InGame) BattleManager::Current()->GameOver(false, true);
  UIScreenUtil::PlayTransition([] {
    if (BattleManager::State() != BattleState::GameOver) return UIScreenUtil::HideTransitionUI();  // called twice
    BattleManager::FinishBattle();
    services().goHome();  // this also uncovers the screen
  });
}

// ---- rules

bool HasBattleRewards() { return start.mode == GameMode::MainMission || start.mode == GameMode::Daily; }
MainPageIndex GetReturnTab() {
  return start.mode == GameMode::Challenge ? MainPageIndex::eChallenge : MainPageIndex::eBattle;
}

static constexpr int TrialRevives = Constant::diamond_revive_challenge_times, Unpayable = 9999;

static int revived() { return BattleManager::Current() ? BattleManager::Current()->reviveCount : 0; }

// Daily runs have no limit here. The other modes compare the revives used in the running battle
// with their own maximum.
bool CanOfferRevive() {
  if (start.mode == GameMode::None) return false;
  return start.mode == GameMode::Daily ||
         revived() < (start.mode == GameMode::Challenge ? TrialRevives : Constant::battle_revive_times);
}

// In trials each revive costs more than the last one.
static int reviveCost(int always, const int (&inTrials)[TrialRevives]) {
  // The number of revives used is the index of the next price, so the first revive in a trial
  // costs inTrials[0]. The parameter type fixes the array size at TrialRevives, so one comparison
  // keeps the index in range for both price tables.
  if (start.mode == GameMode::None) return Unpayable;
  if (start.mode != GameMode::Challenge) return always;
  if (revived() < TrialRevives) return inTrials[revived()];
  GLog::LogError("ReviveTime Error:UsedCount:{0} TotalCount :{1}", revived(), TrialRevives);
  return Unpayable;
}
int GetReviveDiamondCost() {
  return reviveCost(Constant::diamond_revive_cost, Constant::diamond_revive_challenge_cost);
}
int GetReviveCoinCost() { return reviveCost(Constant::coin_revive_cost, Constant::coin_revive_challenge); }
bool AcceptsReviveDiamonds() { return start.mode != GameMode::Daily; }
bool AcceptsReviveCoins() { return start.mode != GameMode::Daily; }
// In a chapter an ad must be loaded, and in a trial there is never one. A daily run accepts
// neither diamonds nor coins, so of the three ways to pay, the ad is the one left to it.
bool CanShowReviveAd() {
  return start.mode == GameMode::MainMission ? neighbours().isAdLoaded() : start.mode != GameMode::Challenge;
}

}  // namespace game::GameModeData
