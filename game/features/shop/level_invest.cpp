/*
 * Runs the level fund: a product that, once bought, lets the player claim a reward for each step
 * of level reached. The constructor reads the steps and the price from the tables; the server
 * supplies the purchase state and the mask of claimed steps through ApplyServerData. A purchase
 * ends in RefreshServerData, and a claim updates the mask itself. Both then check what is left to
 * claim and sort the steps again.
 */
#include "game/features/shop/level_invest.h"

#include <algorithm>
#include <tuple>

#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/item_lists.h"
#include "game/data/rules/player_rules.h"
#include "game/data/shop_records.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/purchase_manager.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/growth_fund.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/tables/constants.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"

namespace game {

using Proto::GrowthFund::GrowthFundDto;

namespace {

void takeFund(const Proto::Activity::ActivityGetListResponse& answer) {
  // A list without the fund's data leaves the state as it is, so onUnlocked can still ask for it.
  if (answer.has_growthfunddto()) LevelInvestManager::Instance().ApplyServerData(answer.growthfunddto());
}

void onUnlocked(const Event&) {  // its data usually came with the login
  LevelInvestManager& fund = LevelInvestManager::Instance();
  if (!fund.HasServerData()) fund.RefreshServerData();
}

AT_START(audience().activities += Delegate<const Proto::Activity::ActivityGetListResponse&>::to<&takeFund>(),
         EventManager::Dispatcher().AddReceiver(EventType::LevelInvest_TryOpen, EventDelegate::to<&onUnlocked>()));

}  // namespace

int LevelInvestReward::GetDiamondCount() const {
  const auto found = std::find_if(Rewards.begin(), Rewards.end(),
                                  [](const DropItemData& item) { return item.DropId == Constant::ItemDiamondId; });
  // Counts only the first diamond entry; a reward without diamonds gives 0.
  return found == Rewards.end() ? 0 : found->DropCount;
}

LevelInvestManager::LevelInvestManager() {
  for (const GrowthFundRow& row : CsvAssistant::GetGrowthFundCsv().GetTable()) {
    steps_.push_back({uint32_t(row.ID), row.Level, GameUtils::Item::ToDropItemDataList(row.Rewards)});
  }
  const ShopRow* row = CsvAssistant::GetShopCsv().GetRowByKey(Product);
  // Without steps or the product's row there is nothing to sell, so product_ and price_ stay
  // unset.
  if (steps_.empty() || !row) {
    curState_ = LevelInvestState::GetDataFailed;
    GLog::LogError("TableLevelInvestReward Data Is None");
    return;
  }
  product_ = row->IapId;
  price_ = row->Price;
}

void LevelInvestManager::ApplyServerData(const GrowthFundDto& data) {
  receivedMask_ = data.log();
  // Set before CheckNothingToClaim, which may change the state to Off; the other way round,
  // Purchased would overwrite that.
  curState_ = data.isbuy() ? LevelInvestState::Purchased : LevelInvestState::NotPurchased;
  if (data.isbuy()) PlayerPrefsMgr::SetLevelInvestRedDot(!CheckNothingToClaim());
  SortRewardsAll();
}

// Goes by the current order of steps_. After SortRewardsAll, this is the unclaimed step with the
// lowest level.
const LevelInvestReward* LevelInvestManager::GetFirstUnreceived() const {
  const auto found =
      std::find_if(steps_.begin(), steps_.end(), [this](const auto& step) { return !IsRewardReceived(step.Id); });
  return found == steps_.end() ? nullptr : &*found;
}

// Once the last step is claimed, the fund is over.
bool LevelInvestManager::CheckNothingToClaim() {
  // Reaching the level exactly is enough: with the next step at 15, level 14 has nothing to claim
  // and level 15 does. Beyond this line the call changes the state, so it is more than a query.
  if (const LevelInvestReward* next = GetFirstUnreceived()) return VornethOutside::GetUserLevel() < next->Level;
  curState_ = LevelInvestState::Off;
  EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
  return true;
}

void LevelInvestManager::SortRewardsAll() {
  // Unclaimed steps come first, those within reach before the others, then by level. At level 20,
  // with step 10 claimed, the steps 10, 20, 30 become 20, 30, 10. The level is read once, so the
  // order can't change during the sort.
  const auto order = [this, level = VornethOutside::GetUserLevel()](const LevelInvestReward& step) {
    return std::tuple(IsRewardReceived(step.Id), step.Level > level, step.Level);
  };
  std::stable_sort(steps_.begin(), steps_.end(),
                   [&](const auto& one, const auto& other) { return order(one) < order(other); });
}

// False also after an error and once the fund is Off, not only before the first data.
bool LevelInvestManager::HasServerData() const {
  return curState_ == LevelInvestState::NotPurchased || curState_ == LevelInvestState::Purchased;
}

// Needs no purchase, so the offer is visible too; the entry goes away once all steps are claimed.
bool LevelInvestManager::ShouldShowEntry() const {
  return neighbours().isUnlocked(SystemType::LevelInvest) && GetFirstUnreceived();
}

void LevelInvestManager::OpenPanel() {
  // Before the purchase the dot only points to the offer, so opening the panel clears it. After
  // it, the dot depends on what can be claimed.
  if (curState_ == LevelInvestState::NotPurchased) PlayerPrefsMgr::SetLevelInvestRedDot(false);
  UIManager::Instance().OpenUI(WindowID::LevelInvestPanel);
}

// The callback runs after an answer, even one without the fund's data, but not after an error,
// which only sets ConnectError.
void LevelInvestManager::RefreshServerData(Done callback) {
  const auto came = [=, this](const Proto::GrowthFund::GrowthFundGetInfoResponse& answer) {
    if (answer.has_growthfunddto()) ApplyServerData(answer.growthfunddto());
    if (callback) callback();
  };
  NetworkManager::RequestGrowthFundGetInfo(came, [this](int code) {
    curState_ = LevelInvestState::ConnectError;
    GLog::LogError("the level fund can't be read: {0}", code);
  });
}

void LevelInvestManager::TryPurchaseLevelInvest(Done callback) {
  PurchaseManager::Instance().OnPurchaseClicked(product_, price_, [=, this](const PurchaseResponse* answer) {
    // No answer means that the purchase failed; the callback isn't run then.
    if (!answer) {
      curState_ = LevelInvestState::ConnectError;
      return GLog::LogError("Purchase LevelInvest Failed");
    }
    showRewards(answer->commondata());
    // The state becomes Purchased only with the data fetched here, and the callback waits for it.
    RefreshServerData(callback);
  });
}

void LevelInvestManager::TryGetReward(uint32_t id, Done onSuccess, std::function<void(int)> onError) {
  // Before the purchase, or once the fund is Off, the call ends here and neither callback runs.
  if (curState_ != LevelInvestState::Purchased) return;
  const auto came = [=, this](const Proto::GrowthFund::GrowthFundReceiveRewardResponse& answer) {
    if (answer.has_growthfunddto()) receivedMask_ = answer.growthfunddto().log();
    showRewards(answer.commondata());
    // Only turns the dot off. If another step is within reach, the dot stays as it was.
    if (CheckNothingToClaim()) PlayerPrefsMgr::SetLevelInvestRedDot(false);
    // The claimed step moves behind the open ones before onSuccess runs, so a panel can redraw
    // from the sorted steps.
    SortRewardsAll();
    if (onSuccess) onSuccess();
  };
  NetworkManager::RequestGrowthFundReceiveReward(int(id), came, onError);
}

}  // namespace game
