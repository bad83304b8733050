// Activities that reward spending while they last: money in one, diamonds in the other. No server offers one yet, so
// nothing sets Data, and only developers see the panels.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/data/item_data.h"
#include "game/data/server_clock.h"
#include "game/framework/format.h"
#include "game/framework/singleton.h"
#include "game/tables/constants.h"
#include "game/tables/window_id.h"

namespace game {

enum class IapRewardItemState { eLocked, eUnlocked, eReceived };

struct IAPRewardDataItem {
  int Id = 0;
  std::string Target, Rest;  // the amount to spend, and what is left of it, as shown
  std::vector<DropItemData> RewardList;
  IapRewardItemState ItemState = IapRewardItemState::eLocked;
};

struct IAPRewardData {
  int ActivityID = 0;
  int64_t StartTimeStamp = 0, EndTimeStamp = 0;  // in seconds
  float CurrentIap = 0;                          // spent so far
  std::string PriceSignal = "$";                 // the player's currency; empty: diamonds
  bool IfPriceForward = true;                    // the symbol stands before the number
  std::vector<IAPRewardDataItem> ItemList;

  std::string FakeLocalTotalIap() const {  // "$ 12.5"
    const std::string number = Utils::FormatString("{0:0.##}", CurrentIap);
    if (PriceSignal.empty()) return number;
    return IfPriceForward ? PriceSignal + " " + number : number + " " + PriceSignal;
  }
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

struct IapSeason {  // a seasonal version of the activity
  int ActivityID;
  WindowID Panel;
  const char *Talk, *News;  // keys of texts
};

class IapRewardManager : public PlayersOwn<IapRewardManager>, public SpendingActivity {
 public:
  const IapSeason& Season() const {
    static constexpr IapSeason seasons[] = {
        {0, WindowID::IAPRewardPanel, "IAPReward_GirlTalk", "IAPReward_AdDesc"},
        {Const::ActivityID::ChristmasIap, WindowID::ChristmasIAPRewardPanel, "IAPReward_Christmas_GirlTalk",
         "IAPReward_Christmas_AdDesc"},
        {Const::ActivityID::SpringFestivalIap, WindowID::SpringFestivalIAPRewardPanel,
         "IAPReward_SpringFestival_AdDesc", "IAPReward_SpringFestival_AdDesc"},
        {Const::ActivityID::HydraIap, WindowID::HydraIAPRewardPanel, "IAPReward_Hydra_GirlTalk",
         "IAPReward_Hydra_AdDesc"}};
    const auto season = std::ranges::find(seasons, Data ? Data->ActivityID : 0, &IapSeason::ActivityID);
    return season == std::end(seasons) ? seasons[0] : *season;
  }
  WindowID Panel() const { return Season().Panel; }
};
class AccumulateGemsManager : public PlayersOwn<AccumulateGemsManager>, public SpendingActivity {
 public:
  static WindowID Panel() { return WindowID::AccumulateGemsPanel; }
};

}  // namespace game
