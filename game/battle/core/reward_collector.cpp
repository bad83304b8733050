/*
 * Adds up gold and dropped items while a battle runs, and turns them into the reward lists and
 * report text of its GameOverData. The running totals live in the BattleResumeProgress base, so
 * saving copies that part out and OnEntered copies it back for a resumed battle.
 * CollectGameOverReward then reads the totals without changing them, merges equal items through
 * CombineGameOverItemRepeatId and adds the text from BuildRewardsReport.
 */
#include "game/battle/core/reward_collector.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "game/battle/core/battle.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/item_components.h"
#include "game/tables/constants.h"
#include "game/tables/drop.h"
#include "game/tables/mission.h"

namespace game {

namespace {

int kindOf(int item) {  // 0: it never lies on a battlefield
  const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(item);
  return row ? row->item_type : 0;
}

void add(ItemCounts& items, int item, int count) {
  const auto same = std::ranges::find(items, item, &ItemCounts::value_type::first);
  same == items.end() ? void(items.emplace_back(item, count)) : void(same->second += count);
}

}  // namespace

void BattleRewardCollector::OnEntered() {
  if (!battle_.start.isResume) return;
  // Replaces just the base part. EquipDropCount and ScrollDropCount lie outside it, so they are
  // counted again from the restored ids; this must run once, as the counts add up.
  static_cast<BattleResumeProgress&>(*this) = battle_.start.resume.Progress;
  for (const int item : SpecialDropIds) countSpecialDrop(item);
}

void BattleRewardCollector::AddGold(int amount, bool applyGoldRate, bool ordinary) {
  const float rate = applyGoldRate ? battle_.stats->PlayerGroup.GetStat(StatsGroup::GoldPlusRate) : 1;
  (ordinary ? Gold : TalentDropGold) += rate * float(amount);
  battle_.listener.Broadcast("InGame_Event_GoldChange");
}

void BattleRewardCollector::AddSpecialDrop(int itemId) {
  SpecialDropIds.push_back(itemId);
  countSpecialDrop(itemId);
}

void BattleRewardCollector::countSpecialDrop(int itemId) {
  EquipDropCount += kindOf(itemId) == BattleItemType::Equipment;
  ScrollDropCount += kindOf(itemId) == BattleItemType::Scroll;
}

// After a defeat, chapters pay a part of their reward.
void BattleRewardCollector::CollectGameOverReward(GameOverData& over) const {
  ItemCounts found, paid, reported;
  if (GetGoldTotal() > 0) found.emplace_back(Constant::ItemGoldId, GetGoldTotal());
  // Gold from the day's share is left out here, because BuildRewardsReport lists it, as it does
  // the ids in ScrollDropIds and EquipDropIds.
  if (int(Gold) > 0) reported.emplace_back(Constant::ItemGoldId, int(Gold));
  for (const auto* drops : {&ScrollDropIds, &EquipDropIds, &SpecialDropIds}) {
    for (const int item : *drops) found.emplace_back(item, 1);
  }
  for (const int item : SpecialDropIds) reported.emplace_back(item, 1);
  if (battle_.start.mode == GameMode::MainMission) {
    for (const std::vector<int>& reward : battle_.mission.FinishReward) {
      // A defeat rounds down: with a rate of 30, a reward of 55 pays 55 * 30 / 100 = 16. Each
      // reward needs two values, item and count.
      paid.emplace_back(reward[0], over.finished ? reward[1] : reward[1] * Constant::mission_fail_reward / 100);
    }
  }
  // Works on a copy, since displayItems still needs the found items without the mission's pay.
  ItemCounts all = found;
  all.insert(all.end(), paid.begin(), paid.end());
  over.rewardItems = CombineGameOverItemRepeatId(all);
  over.displayItems = CombineGameOverItemRepeatId(found);
  over.collectedItems = std::move(paid);
  over.reportItems = CombineGameOverItemRepeatId(reported);
  over.rewardsReport = BuildRewardsReport();
}

// What dropped from the day's share, and how much of it could have.
std::string BattleRewardCollector::BuildRewardsReport() const {
  nlohmann::ordered_json report;
  ItemCounts items;
  report["items"] = nlohmann::ordered_json::array();  // keeps this key first in the text
  const GameStartData& start = battle_.start;
  // Without a plan both threshold lists are empty, so the keys for their sizes are left out.
  const KillDropPlan plan = start.killDropPlan.value_or(KillDropPlan());
  if (start.isResume) {
    report["isResume"] = 1;
    report["coinCntStartR"] = start.resume.StartInfo.CoinCntAtStart;
    report["meatCntStartR"] = start.resume.StartInfo.MeatCntAtStart;
  }
  if (CoinDropCount > 0) {
    items.emplace_back(Constant::ItemGoldId, int(TalentDropGold));
    report["coinCnt"] = CoinDropCount;
    if (!plan.goldThresholds.empty()) report["coinCntStart"] = plan.goldThresholds.size();
  }
  if (MeatDropCount > 0) {
    report["meatCnt"] = MeatDropCount;
    if (!plan.meatThresholds.empty()) report["meatCntStart"] = plan.meatThresholds.size();
  }
  for (const int item : ScrollDropIds) add(items, item, 1);
  for (const int item : EquipDropIds) items.emplace_back(item, 1);
  // Fills the placeholder; an ordered_json key keeps its place when its value is replaced.
  report["items"] = items;
  return report.dump();
}

ItemCounts CombineGameOverItemRepeatId(const ItemCounts& items) {
  ItemCounts combined;
  for (const auto& [item, count] : items) {
    if (kindOf(item) == BattleItemType::Equipment) {
      combined.emplace_back(item, 1);
    } else {
      add(combined, item, count);
    }
  }
  // Sorts by item type, then by id. Items without a battle row count as type 0.
  std::ranges::stable_sort(combined, {}, [](const auto& entry) { return std::pair(kindOf(entry.first), entry.first); });
  return combined;
}

}  // namespace game
