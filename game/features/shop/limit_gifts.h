// Offers that open once, at a moment that suits them: on reaching a level, on a certain day, after lost battles. Then
// they stay for some hours, at a price that goes by what the player usually spends.
//
// One offer of each trigger is on show at a time, and one check opens at most one. How far each has come is kept.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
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
  eThanksGiving = 201,  // from here on offers that other pages show
  eDayGiftPack = 301,
  eWeekGiftPack = 302,
  eMonthGiftPack = 303
};

class LimitGiftItem {
 public:
  explicit LimitGiftItem(const LimitGiftPackRow& row);  // as it was kept

  LimitGiftPackRow PackRow;
  int64_t BeginTimestamp = 0;  // in seconds of the server's clock; 0: it has not opened yet
  double IapAvg = 0;           // what the player spent a day by then
  bool IsFinished = false;
  std::optional<LimitGiftExtraInfo> ExtraInfo;  // its price

  LimitGiftTrigger TriggerType() const;
  bool IsActive() const;  // on offer now
  void Show();            // opens it when it has not been open

  // What has happened: the level before and now, or the day. Lost battles have keys, and 0 stands for any.
  void UpdateCondition(int from, int to);
  bool CheckCondition() const;
  std::string WhatIsMissing() const;  // for that
  void Finish();                      // bought

 private:
  void chooseTier();
  void keep() const;
  int progress = 0;
};

class LimitGiftManager : public CInstance<LimitGiftManager> {
 public:
  LimitGiftManager();

  void DispatchTriggerEvent(LimitGiftTrigger trigger, int from, int to);
  bool TryShowLimitGift();  // on MainLimitGiftCheck; not while a battle waits to go on

  LimitGiftItem* TryGetShowing(LimitGiftTrigger trigger);  // its icon stands on the main screen
  bool IsGiftActive(int id) const;
  void OnBought(int shopId);  // it is over
  void ResetAll();
  std::string GetDebugInfo() const;

 private:
  static std::string whyClosed(const LimitGiftItem& item);  // empty: it can open

  std::vector<LimitGiftItem> LimitItems;  // in table order
  std::map<LimitGiftTrigger, size_t> ShowingItems;
};

}  // namespace game
