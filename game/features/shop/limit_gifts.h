// Offers that open once, at a fitting moment: on reaching a level, on a certain day, after lost battles. They then stay
// for some hours, at a price that depends on the player's average spending.
//
// Each trigger shows one offer at a time, and each check opens at most one. The progress of each offer is stored.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/data/shop_records.h"
#include "game/framework/singleton.h"
#include "game/tables/gift.h"

namespace game {

enum class LimitGiftTrigger {
  eNone = 0,
  eBattleLose = 101,
  eUserLevel = 102,
  eLoginTotal = 103,
  eThanksGiving = 201,  // from here on, other pages show the offers
  eDayGiftPack = 301,
  eWeekGiftPack = 302,
  eMonthGiftPack = 303
};

class LimitGiftItem {
 public:
  explicit LimitGiftItem(const LimitGiftPackRow& row);  // restores its stored state

  LimitGiftPackRow PackRow;
  int64_t BeginTimestamp = 0;  // in seconds of the server's clock; 0: not opened yet
  double IapAvg = 0;           // the player's average spending a day when it opened
  bool IsFinished = false;
  std::optional<LimitGiftExtraInfo> ExtraInfo;  // its price tier

  LimitGiftTrigger TriggerType() const;
  bool IsActive() const;  // on offer now
  void Show();            // opens it if it hasn't opened yet

  // Reports progress: the old and the new level, or the day. For lost battles `to` is a key; 0 stands for any battle.
  void UpdateCondition(int from, int to);
  bool CheckCondition() const;
  std::string WhatIsMissing() const;  // for CheckCondition, for developers
  void Finish();                      // when it was bought

 private:
  void chooseTier();
  void keep() const;
  int progress_ = 0;
};

class LimitGiftManager : public PlayersOwn<LimitGiftManager> {
 public:
  LimitGiftManager();

  void DispatchTriggerEvent(LimitGiftTrigger trigger, int from, int to);
  bool TryShowLimitGift();  // on MainLimitGiftCheck; not while a battle can be resumed

  LimitGiftItem* TryGetShowing(LimitGiftTrigger trigger);  // the offer whose icon is on the main screen
  bool IsGiftActive(int id) const;
  void OnBought(std::string_view order);  // ends the offer that the order names, as "offer_tier"
  std::string GetDebugInfo() const;

 private:
  static std::string whyClosed(const LimitGiftItem& item);  // empty: it can open

  std::vector<LimitGiftItem> limitItems_;  // in table order
  std::map<LimitGiftTrigger, size_t> showingItems_;
};

}  // namespace game
