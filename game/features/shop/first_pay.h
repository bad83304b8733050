// The gift for a player's first purchase.
#pragma once

#include <functional>
#include <vector>

#include "game/data/shop_records.h"
#include "game/framework/singleton.h"

namespace game {

class FirstPayManager : public CInstance<FirstPayManager> {
 public:
  bool IsPaid = false, IsReceived = false;
  bool HasServerInfo = false;  // before that nothing is known, and nothing shown
  std::vector<DropItemData> RewardList;

  void SetRewards(const Repeated<Proto::Common::RewardDto>& rewards) { RewardList = toDropItems(rewards); }
  void SetServerData(bool paid, bool received);
  void MarkPaid();  // he has just bought something

  bool CanReceive() const { return IsPaid && !IsReceived; }
  bool HasRewards() const { return !RewardList.empty(); }
  bool IsShowEntry() const;

  int CountdownPeriod = 0;  // in seconds, again and again while the gift is on offer; 0: nothing is counted
  int GetCountdown() const;

  void RequestShopReceiveFirstPayGift(std::function<void()> onSuccess = {});

 private:
  static void NotifyChanged();
};

}  // namespace game
