/*
 * Writes a battle's progress and outcome into the player's record. RecordStart() opens the record
 * under a new name, and Record() subscribes to the battle's events: waves save the state for
 * resuming, while victory and death replace it with a report. Settle() makes the final report,
 * sends it and credits the rewards. The name ties it together: when the audience says that a
 * report of this name is settled, it is cleared, and until then ReportLastBattle() passes it on
 * again. A filled Report therefore means that the battle is decided and its report not yet
 * settled.
 */
#include "game/features/battles/battle_record.h"

#include <algorithm>

#include "game/battle/actors/revived_health.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/systems/item_components.h"
#include "game/data/battle_data.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/net/audience.h"
#include "game/net/vorneth_network.h"

namespace game {

namespace {

GameDataBattle& record() { return *VekGame::BattleData(); }
MissionInfoData& progress() { return VekGame::User()->MissionInfo; }

std::string reportName;  // of the running battle; it stays valid if the record changes meanwhile

// Presents on the ground count as owed: the bosses that left them won't come again.
void save(int waveIndex) {
  Battle& battle = *BattleManager::Current();
  for (const BattleModule* module : battle.modules) module->SaveResume(record());
  battle.itemWorld.each<CId, CItemInfoData>([](CId& id, CItemInfoData& item) {
    if (BattleItemType::IsPresent(item.Type)) record().Player.OwedPresents.push_back(id.EntityId);
  });
  record().Counters = {.WaveIndex = waveIndex, .KillCount = battle.killCount};
  record().SetDirty();
}

void onWave(const EventArgs& args) {  // notice, index of the wave
  constexpr int lastSaved = 2;
  // Notices 0, 1 and 2 save the battle. A dead hero isn't saved, so the record can't resume with
  // one.
  if (args.GetInt(0) <= lastSaved && !BattleManager::Current()->player->IsDead()) save(args.GetInt(1));
}

// The battle resumes at its last saved wave. If a skill choice is open that was owed at that wave, it keeps its cards:
// closing the game doesn't draw others.
void onCutShort() {
  const Battle& battle = *BattleManager::Current();
  if (!battle.isInGame() || battle.player->IsDead()) return;
  // A scratch copy: the record must keep the state of the saved wave, and only the cards are taken
  // over.
  BattleResume now;
  battle.skills->SaveResume(now);
  BattleResumePlayer& saved = record().Player;
  // If the learned skills are the same as at the save, the owed choice hasn't been made yet, so
  // the open cards belong to it. After another skill has been learned they belong to a later
  // choice. The reroll count goes with the cards, so that rerolls already used stay used.
  if (saved.OwedChoices > 0 && saved.LearnedSkills == now.Player.LearnedSkills) {
    saved.Offers = now.Player.Offers, saved.RerollCount = now.Player.RerollCount;
    record().SetDirty();
  }
}

// Works on a copy of the result and returns it with the rewards added. Challenges collect none.
GameOverData withRewards(const Battle& battle, GameOverData over) {
  if (battle.start.mode != GameMode::Challenge) battle.rewards->CollectGameOverReward(over);
  return over;
}

// Can run several times in a battle: each call replaces the report under the same name. SaveData()
// comes last, so that what it saves has the report and no longer offers to resume.
void keepReport(const Battle& battle, const GameOverData& over) {
  record().SetHasResume(false);
  record().ReportName = reportName;
  record().Report = VornethNetwork::ReportOf(battle.start, over);
  record().SaveData();
}

void onDecided() {
  const Battle& battle = *BattleManager::Current();
  keepReport(battle, withRewards(battle, battle.Result()));
}
void onDeath(const EventArgs&) { onDecided(); }  // closing the game doesn't undo a defeat

void onGold(const EventArgs&) {  // gold can still be picked up after a victory
  // A report exists only once the battle is decided. Gold picked up before that changes nothing
  // here; gold picked up later renews the report with the new result.
  if (!record().Report.empty()) onDecided();
}

// Takes back what onDeath() did. If the report stayed, the next gold would count as picked up
// after the end, and the next start would send the defeat. The state is saved under the wave index
// that the record already has.
void onRevived(int) {
  record().SetHasResume(true);
  record().Report.clear();
  save(record().Counters.WaveIndex);
  record().SaveData();
}

void onEvolved(int weaponId) { progress().AddBreak(weaponId); }
// What is passed is the hero's level, not the index of a wave.
void onLevelUp() { progress().RaiseBestWave(BattleManager::Current()->player->Level); }

void onSettled(const std::string& name) {
  // The name is compared because word of an earlier battle may come while a newer one has its
  // report here; that one must stay.
  if (record().ReportName == name && !record().Report.empty()) record().Report.clear(), record().SetDirty();
}
// Subscribed from the program's start, not by Record(), so that a report from an earlier run is
// cleared even if no battle is begun.
AT_START(audience().settled += Delegate<const std::string&>::to<&onSettled>());

}  // namespace

void RecordStart(const GameStartData& start) {
  BattleResumeStart first{.MissionId = start.missionId, .ChallengeId = start.challengeId};
  if (start.mode == GameMode::Daily) first.DailyPlayInfo = {start.dailyConfigId, start.missionId};
  // Without a plan these fields keep their defaults. For scrolls, meat and gold only the number of
  // planned drops is kept: three gold thresholds give a CoinCntAtStart of 3.
  if (const auto& plan = start.killDropPlan) {
    first.DropEquipIdsAtStart = plan->equipItems;
    first.ScrollCntAtStart = int(plan->scrollThresholds.size());
    first.MeatCntAtStart = int(plan->meatThresholds.size());
    first.CoinCntAtStart = int(plan->goldThresholds.size());
  }
  record().RecordStart(start.mode, std::move(first), RequestCache::newName());
}

void Record(Battle& battle) {
  battle.listener.Add("InGame_Event_FlushNotice", Listener::Callback::to<&onWave>());
  battle.listener.Add("InGame_Event_PlayerDead", Listener::Callback::to<&onDeath>());
  battle.listener.Add("InGame_Event_GoldChange", Listener::Callback::to<&onGold>());
  battle.Decided += Delegate<>::to<&onDecided>();
  battle.CutShort += Delegate<>::to<&onCutShort>();
  battle.player->OnRevived += Delegate<int>::to<&onRevived>();
  battle.player->OnLevelUp += Delegate<>::to<&onLevelUp>();
  battle.skills->WeaponEvolved += Delegate<int>::to<&onEvolved>();
  if (record().ReportName.empty()) record().ReportName = RequestCache::newName();  // begun in an earlier version
  // Copied for the whole battle: keepReport() and Settle() use this name, so all reports of the
  // battle share it.
  reportName = record().ReportName;
  for (const int id : battle.skills->GetLearnedWeaponIds()) {  // evolved before the battle was cut short
    if (battle.skills->GetSkill(id).IsEvolved) onEvolved(id);
  }
  // A resumed battle isn't saved here, as that would set its wave index back to 0.
  if (!battle.start.isResume) save(0);  // it is paid for, so it can be resumed even before the first wave
}

void RecordRevival(EReviveType type) {
  const Battle& battle = *BattleManager::Current();
  record().Report.clear();
  record().SetHasResume(true);
  save(record().Counters.WaveIndex);
  // Set after save(), in which the modules write the battle's present state to the same record.
  // With a MaxHp of 1250 and 50 percent this gives 625; at least 1 is left, so the hero doesn't
  // resume dead. The product is taken in 64 bits, since a large MaxHp times the percentage may
  // exceed an int.
  record().Player.Hp = std::max(int(int64_t(battle.player->MaxHp) * revivedHealth(type) / 100), 1);
  ++record().Player.ReviveCount;
  record().SaveData();
}

// Anything but a clear counts as a loss, leaving early too. firstClearTimes is −1 for chapters
// before the current one; at a first clear it is the number of losses before it, so 2 after two
// defeats, and the count starts again. A loss in the current chapter leaves it unchanged.
static void settleChapter(const Battle& battle, GameOverData& over) {
  const int chapter = battle.start.missionId;
  if (!over.finished) progress().AddChapterLose(chapter);
  if (chapter < progress().GetCurChapter()) {
    over.firstClearTimes = -1;
  } else if (over.finished) {
    over.firstClearTimes = progress().ChapterLoseCount;
    progress().ResetChapterLoseCount();
    if (chapter == 1 || chapter == 3 || chapter == 5) PlayerPrefsMgr::ScoreIsOpen.Set(true);
  }
}

// Subtracts what has dropped in the battle from the daily share.
static void takeFromDay(const BattleRewardCollector& rewards) {
  MissionInfoData& left = progress();
  left.SetCoinDropCnt(left.CoinDropCnt - rewards.CoinDropCount);
  left.SetMeatDropCnt(left.MeatDropCnt - rewards.MeatDropCount);
  left.SetScrollDropCnt(left.ScrollDropCnt - int(rewards.ScrollDropIds.size()));
  // Removes one planned entry for each dropped piece, so duplicates count singly: from 7, 7, 9 a
  // dropped 7 leaves 7, 9. Pieces that weren't planned are passed over.
  for (const int piece : rewards.EquipDropIds) {
    const auto planned = std::ranges::find(left.DropEquipIds, piece);
    if (planned != left.DropEquipIds.end()) left.DropEquipIds.erase(planned);
  }
}

// Completes over for the caller: rewards, record, first clear, coins and experience. A player who
// leaves early gets no report and no rewards, but the best wave and the chapter's losses are still
// updated.
void Settle(const Battle& battle, GameOverData& over) {
  if (over.immediatelyExit) {
    GiveUp();
  } else {
    over = withRewards(battle, over);
    // Kept before it is sent, so that it isn't lost if the game ends while sending.
    keepReport(battle, over);
    VornethNetwork::DoGameEnd(battle.start, over, reportName);
  }

  constexpr int HardToBeat = 900;  // seconds; for chapters that are cleared
  const bool isCurrent = battle.start.missionId == progress().GetCurChapter();
  // Compared before settleChapter() changes the progress. In a chapter other than the current one,
  // 900 s is no record and 901 s is.
  over.isNewRecord = (isCurrent ? progress().GetSurvivalSeconds() : HardToBeat) < over.surviveSeconds;
  progress().RaiseBestWave(battle.player->Level);
  if (battle.start.mode == GameMode::MainMission) settleChapter(battle, over);
  if (over.immediatelyExit) return;

  if (battle.start.mode != GameMode::Challenge) takeFromDay(*battle.rewards);
  std::vector<ItemData> rewards;
  // The whole list is credited below; coin and exp only repeat two of its entries in over, and
  // stay as they were if the list lacks them.
  for (const auto& [item, count] : over.rewardItems) {
    rewards.push_back({.ItemId = item, .Count = count});
    if (item == Constant::ItemGoldId) over.coin = count;
    if (item == Constant::ItemExpId) over.exp = count;
  }
  VornethOutside::ApplyRewards(rewards);
  VekGame::User()->SaveData();
}

void GiveUp() { record().ClearResume(true); }

void ReportLastBattle() {
  // Passed on under its old name, so that onSettled() recognises it and clears it.
  if (!record().Report.empty()) VornethNetwork::KeepReport(record().Report, record().ReportName);
}

}  // namespace game
