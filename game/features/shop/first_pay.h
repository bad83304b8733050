// The gift for a player's first purchase.
#pragma once

#include <functional>
#include <vector>

#include "game/data/shop_records.h"
#include "game/framework/singleton.h"

namespace game {

class FirstPayManager : public PlayersOwn<FirstPayManager> {
 public:
  bool IsPaid = false, IsReceived = false;
  bool HasServerInfo = false;  // false: nothing is known yet, and nothing is shown
  std::vector<DropItemData> RewardList;

  void SetRewards(const Repeated<Proto::Common::RewardDto>& rewards) { RewardList = toDropItems(rewards); }
  void SetServerData(bool paid, bool received);
  void MarkPaid();  // call it after a purchase

  bool CanReceive() const { return IsPaid && !IsReceived; }
  bool HasRewards() const { return !RewardList.empty(); }
  bool IsShowEntry() const;

  int CountdownPeriod = 0;  // in seconds, repeated while the gift is on offer; 0: no countdown
  int GetCountdown() const;

  void RequestShopReceiveFirstPayGift(std::function<void()> onSuccess = {});

 private:
  static void NotifyChanged();
};

}  // namespace game
