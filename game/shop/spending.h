// Activities that reward what a player spends while they last: money in one, diamonds in the other. No server has one
// yet, so nobody fills Data, and only developers see their panels.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/data/item_data.h"
#include "game/data/server_clock.h"
#include "game/framework/singleton.h"

namespace game {

enum class IapRewardItemState { eLocked, eUnlocked, eReceived };

struct IAPRewardDataItem {
  int Id = 0;
  std::string Target, Rest;  // what has to be spent, and what is missing of it, as it is shown
  std::vector<DropItemData> RewardList;
  IapRewardItemState ItemState = IapRewardItemState::eLocked;
};

struct IAPRewardData {
  int ActivityID = 0;
  int64_t StartTimeStamp = 0, EndTimeStamp = 0;  // in seconds
  std::string Total;                             // spent so far
  std::vector<IAPRewardDataItem> ItemList;
};

class SpendingActivity {
 public:
  std::optional<IAPRewardData> Data;

  bool IsRunning() const { return Data && Data->EndTimeStamp >= GameUtils::TimeMgr::FakeServeUTC(); }
  bool HasClaimable() const {
    return IsRunning() &&
           std::ranges::count(Data->ItemList, IapRewardItemState::eUnlocked, &IAPRewardDataItem::ItemState);
  }
};

class IapRewardManager : public CInstance<IapRewardManager>, public SpendingActivity {};
class AccumulateGemsManager : public CInstance<AccumulateGemsManager>, public SpendingActivity {};

}  // namespace game
