/*
 * Turns game events into one-time offers and follows them until they are bought. Events reach the
 * items through DispatchTriggerEvent, which merely updates and stores their progress. Opening
 * waits for TryShowLimitGift, which looks for an item whose condition is met and whose trigger has
 * no offer showing. The item then fixes its start and the player's average spending, from which
 * its price tier follows. PurchaseManager passes paid orders to OnBought, which ends the offer
 * they name. The items sit in a vector that grows only in the constructor, and showingItems_
 * refers to them by index.
 */
#include "game/features/shop/limit_gifts.h"

#include <algorithm>

#include "engine/base/strings.h"
#include "game/data/battle_data.h"
#include "game/data/kept_offers.h"
#include "game/data/neighbours.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/net/audience.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/shop.h"

namespace game {

namespace {

constexpr size_t Tiers = 4;

LimitGiftManager& gifts() { return LimitGiftManager::Instance(); }

// Reports key 0, so a lost battle counts for rows whose first parameter is 0.
void onBattleEnd(bool won) {
  if (!won) gifts().DispatchTriggerEvent(LimitGiftTrigger::eBattleLose, 0, 0);
}

AT_START(
    neighbours().levelChanges = [](int from,
                                   int to) { gifts().DispatchTriggerEvent(LimitGiftTrigger::eUserLevel, from, to); },
    neighbours().loginDaysChange =
        [](int days) { gifts().DispatchTriggerEvent(LimitGiftTrigger::eLoginTotal, 0, days); },
    audience().battleEnds += Delegate<bool>::to<&onBattleEnd>());

}  // namespace

// Progress is read first, as an offer can have some before it opens; the second record,
// "start,average,finished", may still be missing then. The tier isn't in that record but is worked
// out again from the kept average, so later spending doesn't move it.
LimitGiftItem::LimitGiftItem(const LimitGiftPackRow& row) : PackRow(row) {
  progress_ = GameTools::ParseToInt(PlayerPrefsMgr::GetLimitGiftParam(row.ID), 0);
  const std::string kept = PlayerPrefsMgr::GetLimitGiftShow(row.ID);
  const auto parts = split(kept, ',');
  if (parts.size() < 3) return;
  GameTools::TryParseToLong(parts[0], BeginTimestamp);
  GameTools::TryParseToDouble(parts[1], IapAvg);
  IsFinished = parts[2] == "1";
  chooseTier();
}

LimitGiftTrigger LimitGiftItem::TriggerType() const { return LimitGiftTrigger(PackRow.TriggerType); }

bool LimitGiftItem::IsActive() const {
  // LimitTime is in seconds: an offer opened at 1000 with a limit of 3600 is active up to and
  // including 4599.
  return BeginTimestamp != 0 && !IsFinished && GameUtils::TimeMgr::FakeServeUTC() - BeginTimestamp < PackRow.LimitTime;
}

void LimitGiftItem::Show() {
  if (BeginTimestamp == 0) {
    const UserInfoData& user = VekGame::User()->UserInfo;
    BeginTimestamp = GameUtils::TimeMgr::FakeServeUTC();
    // At least one day is counted, which rules out a division by zero. 30 spent over 10 days gives
    // 3.
    IapAvg = user.TotalRechargeAmount / std::max(user.LoginTotalDays, 1);
    keep();
    chooseTier();
  }
  if (ExtraInfo) GLog::Log("LimitGift == OnShowPage : {0} {1}", PackRow.ID, ExtraInfo->index);
}

// Takes the first price whose limit isn't below the player's average spending; a negative limit means none.
void LimitGiftItem::chooseTier() {
  const IntGroups& tiers = PackRow.ShopId;
  if (tiers.size() != Tiers) return GLog::LogError("LimitGift == GetIapIndex Error!!!");
  for (size_t i = 0; i < tiers.size(); ++i) {
    // Each group is a limit and the key of a Shop row. With limits 1, 5, 20 and -1, an average of
    // 5 passes over the first and takes the second, so i is 1; an average of 50 ends at -1. The
    // first fit wins, so the limits must rise and the negative one must come last.
    if (tiers[i][0] >= 0 && IapAvg > tiers[i][0]) continue;
    const ShopRow* product = CsvAssistant::GetShopCsv().GetRowByKey(tiers[i][1]);
    ExtraInfo = {PackRow.ID, int(i), product ? product->IapId : ""};
    return;
  }
}

void LimitGiftItem::UpdateCondition(int from, int to) {
  const std::vector<int>& param = PackRow.TriggerParam;
  const int before = progress_;
  switch (TriggerType()) {
    case LimitGiftTrigger::eUserLevel:
      // Tests for crossing the level, as one report may span several: with 10 as the target, 8 to
      // 12 counts, but 10 to 11 doesn't.
      if (from < param[0] && to >= param[0]) progress_ = param[0];
      break;
    case LimitGiftTrigger::eLoginTotal:
      // Just the report for this very day counts, but the progress stays, so the offer can still
      // open later.
      if (to == param[0]) progress_ = param[0];
      break;
    case LimitGiftTrigger::eBattleLose:
      if (to == param[0]) ++progress_;
      break;
    default:
      break;
  }
  // Events that change nothing cause no write to the preferences.
  if (progress_ == before) return;
  GLog::Log("LimitGift == UpdateCondition {0} change to {1}", PackRow.ID, progress_);
  PlayerPrefsMgr::SetLimitGiftParam(PackRow.ID, std::to_string(progress_));
}

bool LimitGiftItem::CheckCondition() const {
  // With parameters 0 and 3, the third lost battle meets the condition. The other triggers set
  // their progress in one step, so a value other than 0 is enough.
  return TriggerType() == LimitGiftTrigger::eBattleLose ? progress_ >= PackRow.TriggerParam[1] : progress_ != 0;
}

std::string LimitGiftItem::WhatIsMissing() const {
  const std::vector<int>& param = PackRow.TriggerParam;
  switch (TriggerType()) {
    case LimitGiftTrigger::eUserLevel:
      return Utils::FormatString("Not Trigger as userLevel not change between {0}", param[0]);
    case LimitGiftTrigger::eLoginTotal:
      return Utils::FormatString("Not Trigger as not loginTotal {0} days", param[0]);
    default:
      return Utils::FormatString("Not Trigger as loseTimes:{0} < triggerTimes:{1}", progress_, param[1]);
  }
}

void LimitGiftItem::Finish() {
  IsFinished = true;
  keep();
}

void LimitGiftItem::keep() const {
  PlayerPrefsMgr::SetLimitGiftShow(PackRow.ID,
                                   Utils::FormatString("{0},{1},{2}", BeginTimestamp, IapAvg, int(IsFinished)));
}

LimitGiftManager::LimitGiftManager() {
  for (const LimitGiftPackRow& row : CsvAssistant::GetLimitGiftPackCsv().GetTable()) {
    // Lost battles need a key and a count, the other triggers one number. Rows that don't fit are
    // dropped below, which lets the items index TriggerParam without checking its size.
    const size_t numbers = row.TriggerType == int(LimitGiftTrigger::eBattleLose) ? 2 : 1;
    if (row.TriggerType >= 200 && row.TriggerType < 400) continue;  // offers that other pages show
    if (row.TriggerType < 101 || row.TriggerType > 103 || row.TriggerParam.size() != numbers) {
      GLog::LogError("LimitGift == Cannot find limit handler {0}", row.ID);
      continue;
    }
    const LimitGiftItem& item = limitItems_.emplace_back(row);
    // Offers still running after a restart take their trigger again. If two share one, the first
    // in the table keeps it.
    if (item.IsActive()) showingItems_.try_emplace(item.TriggerType(), limitItems_.size() - 1);
  }
}

void LimitGiftManager::DispatchTriggerEvent(LimitGiftTrigger trigger, int from, int to) {
  for (LimitGiftItem& item : limitItems_) {
    if (item.TriggerType() == trigger) item.UpdateCondition(from, to);
  }
}

bool LimitGiftManager::TryShowLimitGift() {
  if (VekGame::BattleData()->CanResume()) return false;
  for (size_t i = 0; i < limitItems_.size(); ++i) {
    LimitGiftItem& item = limitItems_[i];
    // The order of the two tests matters: try_emplace already occupies the trigger, so it may run
    // only for an item that can open. If the trigger is taken, the search goes on with the next
    // item.
    if (!whyClosed(item).empty() || !showingItems_.try_emplace(item.TriggerType(), i).second) continue;
    GLog::Log("LimitGift == TryGetValid: Success: {0}", item.PackRow.ID);
    item.Show();
    EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
    return true;
  }
  return false;
}

std::string LimitGiftManager::whyClosed(const LimitGiftItem& item) {
  if (item.IsFinished || item.BeginTimestamp) return "Already showed";
  return item.CheckCondition() ? "" : item.WhatIsMissing();
}

LimitGiftItem* LimitGiftManager::TryGetShowing(LimitGiftTrigger trigger) {
  const auto showing = showingItems_.find(trigger);
  // The pointer stays good as long as the manager, since limitItems_ no longer grows after the
  // constructor.
  return showing == showingItems_.end() ? nullptr : &limitItems_[showing->second];
}

bool LimitGiftManager::IsGiftActive(int id) const {
  return std::any_of(limitItems_.begin(), limitItems_.end(),
                     [=](const LimitGiftItem& item) { return item.PackRow.ID == id && item.IsActive(); });
}

void LimitGiftManager::OnBought(std::string_view order) {
  std::erase_if(showingItems_, [&](const auto& showing) {
    LimitGiftItem& item = limitItems_[showing.second];
    // The underscore is part of the match; without it, an order "12_0" would also end offer 1.
    if (!order.starts_with(Utils::FormatString("{0}_", item.PackRow.ID))) return false;
    item.Finish();
    return true;
  });
}

std::string LimitGiftManager::GetDebugInfo() const {
  const auto stateOf = [this](const LimitGiftItem& item) -> std::string {
    if (const std::string why = whyClosed(item); !why.empty()) return why;
    // "Valid By Order" marks an item that could open but has to wait, because its trigger already
    // has an entry.
    return showingItems_.contains(item.TriggerType()) ? "Valid By Order" : "Valid";
  };
  std::string lines;
  for (const LimitGiftItem& item : limitItems_) {
    lines += Utils::FormatString("{0} {1}\n", item.PackRow.ID, stateOf(item));
  }
  return lines;
}

}  // namespace game
