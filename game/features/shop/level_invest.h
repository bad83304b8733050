// The level fund: the player buys it once, and it pays diamonds as the account reaches each of its levels.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "game/data/item_data.h"
#include "game/framework/singleton.h"

namespace Proto::GrowthFund {
class GrowthFundDto;
}

namespace game {

enum class LevelInvestState {
  Invalid,
  NotConnect,
  NotPurchased,
  Purchased,
  GetDataFailed,
  ConnectError,
  Off,
  Locked,
  unLocking
};

struct LevelInvestReward {  // a step
  uint32_t Id = 0;
  int Level = 0;  // account level from which it can be claimed
  std::vector<DropItemData> Rewards;
  int GetDiamondCount() const;
};

class LevelInvestManager : public PlayersOwn<LevelInvestManager> {
 public:
  using Done = std::function<void()>;
  static constexpr int Product = 5001;  // its row in the Shop table

  LevelInvestManager();  // reads the steps from their table
  void ApplyServerData(const Proto::GrowthFund::GrowthFundDto& data);
  void RefreshServerData(Done callback = {});
  void TryPurchaseLevelInvest(Done callback = {});  // the callback runs once the server's data have been fetched again
  void TryGetReward(uint32_t id, Done onSuccess = {}, std::function<void(int code)> onError = {});
  void OpenPanel();

  LevelInvestState State() const { return curState_; }
  bool HasServerData() const;
  bool ShouldShowEntry() const;
  bool IsRewardReceived(uint32_t id) const { return receivedMask_ >> (id & 63) & 1; }
  const std::vector<LevelInvestReward>& RewardSteps() const { return steps_; }  // in display order
  const LevelInvestReward* GetFirstUnreceived() const;

 private:
  bool CheckNothingToClaim();
  void SortRewardsAll();

  LevelInvestState curState_ = LevelInvestState::Invalid;
  uint64_t receivedMask_ = 0;  // a bit for each step, by the last six bits of its id
  std::vector<LevelInvestReward> steps_;
  std::string product_, price_;
};

}  // namespace game
