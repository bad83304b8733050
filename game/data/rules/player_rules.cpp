/*
 * Answers what the player can afford, open or claim, from the player's record and the tables, and
 * applies changes to gold, diamonds and power. Nothing is cached: each call reads the current
 * record, so it must exist before any of this is used. The chest and trial rules build on the
 * current chapter, and ChallengePageData applies the trial rules to a whole page.
 */
#include "game/data/rules/player_rules.h"

#include <algorithm>

#include "game/data/rules/hang_up.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/tables/challenge.h"
#include "game/tables/mission.h"
#include "game/tables/talent.h"

namespace game {
namespace VornethOutside {

static GameDataUser& user() { return *VekGame::User(); }
static MissionInfoData& mission() { return user().MissionInfo; }

int GetUserLevel() { return user().UserInfo.Level; }

// Rewards with other ids are passed over. Power has no function that adds to it, so the new total
// is worked out here and set.
void ApplyRewards(const std::vector<ItemData>& rewards) {
  for (const ItemData& reward : rewards) {
    if (reward.ItemId == Constant::ItemDiamondId) Currency::AddDiamond(reward.Count);
    if (reward.ItemId == Constant::ItemGoldId) Currency::AddGold(reward.Count);
    if (reward.ItemId == Constant::ItemVitalityId) Currency::SetPower(Currency::GetPower() + reward.Count);
  }
}

namespace Currency {

int GetGold() { return user().UserInfo.Gold; }
int GetDiamond() { return user().UserInfo.Diamond; }
int GetPower() { return user().UserInfo.Power; }
bool AddGold(int delta) { return user().AddGold(delta); }
bool AddDiamond(int delta) { return user().AddDiamond(delta); }
void SetPower(int value) { user().SetPower(value); }

// The list of prices also sets the limit: there are as many purchases a day as it has entries.
static constexpr int Purchases = std::size(Constant::VitalityDiamondBuyCosts);

int GetPowerBuyLeft() { return std::max(Purchases - user().UserInfo.BuyPowerCount, 0); }
int GetPowerBuyCost() {
  const int bought = user().UserInfo.BuyPowerCount;
  // The purchases made so far are the index of the next price: after two, entry 2 applies, the
  // third. Beyond the list a price that can't be paid takes its place and keeps the index within
  // the array.
  return bought < Purchases ? Constant::VitalityDiamondBuyCosts[bought] : 99'999'999;
}

void ConsumeVitality(int amount) {
  if (GetPower() < amount) {
    GLog::LogError("Currency  ConsumeVitality Error:Current Vit Not Enough:{0} ", GetPower());
  }
  SetPower(GetPower() - amount);
  EventManager::Dispatcher().PushEvent(EventType::Currency_ConsumeVitality, amount);
}

}  // namespace Currency

int OfflineEarn::GetOfflineItemEarningsTime() {
  if (const OfflineEarnCfgRow* row = HangUpManager::Instance().GetOfflineConfigRow()) return row->time;
  GLog::LogError("VornethOutside.OfflineEarn.GetOfflineItemEarningsTime chapterId:{0} data == null",
                 mission().GetCurChapter());
  // Without a row a fixed interval of 600 seconds is used, so callers needn't handle a missing
  // value.
  return 600;
}

namespace MissionBoxRules {

static const MissionBoxRow* rowOf(int id) { return CsvAssistant::GetMissionBoxCsv().GetRowByKey(id); }

// Compares with the chest of the next id, so the ids of a chapter must follow one another without
// gaps. An unknown id counts as last too.
bool IsLastBoxOfChapter(int id) {
  const MissionBoxRow *row = rowOf(id), *next = rowOf(id + 1);
  return !row || !next || next->ChapterId != row->ChapterId;
}

bool CanOpenBox(int id) {
  const MissionBoxRow* row = rowOf(id);
  const int current = mission().GetCurChapter();
  if (!row || row->ChapterId > current) return false;
  // All chests of earlier chapters can be opened. In the current chapter the wave must be reached,
  // and the last chest waits: in chapter 4 its turn comes when the current chapter becomes 5.
  return row->ChapterId < current || (!IsLastBoxOfChapter(id) && mission().WaveId >= row->WaveId);
}

int CountOpenableBoxes() {
  const auto& boxes = CsvAssistant::GetMissionBoxCsv().GetTable();
  return int(std::count_if(boxes.begin(), boxes.end(), [](const MissionBoxRow& row) {
    // Chests below the next index are the ones opened already, so the ids must rise in the order
    // of opening.
    return row.ID >= mission().GetNextBoxIndex() && CanOpenBox(row.ID);
  }));
}

}  // namespace MissionBoxRules

namespace Challenge {

bool IsUnlock(int id) {
  enum { Chapter = 1, Trial = 2 };
  const ChallengeRow* row = CsvAssistant::GetChallengeCsv().GetRowByKey(id);
  // The cell holds a kind and a value. A missing row or a short cell gives kind 0, which matches
  // neither case and ends in the error below.
  const int kind = row && row->unlock.size() >= 2 ? row->unlock[0] : 0;
  if (kind == Trial) return mission().IsChallengeFinish(row->unlock[1]);
  // The chapter must be behind the player, not just reached: {1, 5} unlocks from chapter 6 on.
  if (kind == Chapter) return row->unlock[1] < mission().GetCurChapter();
  GLog::LogError("VornethOutside.Challenge.IsUnlock[id:{0}] type[{1}] error.", id, kind);
  return false;
}

// An id without a row is never finished, whatever the player's record says.
bool IsFinished(int id) { return CsvAssistant::GetChallengeCsv().GetRowByKey(id) && mission().IsChallengeFinish(id); }
bool IsChallengeRewarded(int id) { return mission().IsChallengeRewarded(id); }

}  // namespace Challenge
}  // namespace VornethOutside

using namespace VornethOutside::Challenge;

bool ChallengePageData::HasClaimable() const {
  return std::any_of(ChallengeIds.begin(), ChallengeIds.end(),
                     [](int id) { return IsFinished(id) && !IsChallengeRewarded(id); });
}
bool ChallengePageData::AllFinished() const {
  // A page without trials counts as all finished, while HasClaimable is false for it.
  return std::all_of(ChallengeIds.begin(), ChallengeIds.end(), IsFinished);
}

}  // namespace game
