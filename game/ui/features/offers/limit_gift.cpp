// An offer for a few hours: its content, its price and the remaining time. Open it with the offer's trigger.
#include "game/data/rules/item_lists.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/limit_gifts.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/pay.pb.h"
#include "game/tables/shop.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"

namespace game {

namespace {

// OnShow looks up the offer and keeps what the price, the texts and the purchase need later.
// OnLanguageChange and Buy work from these fields and don't ask the manager again.
class LimitGiftPackagePanelCtrl : public UIBase {
 public:
  static void describe(Fields<LimitGiftPackagePanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(LimitGiftPackagePanelCtrl, CloseBtn, PurchaseBtn, TimeCount, TitleRight, TitleDesc,
                                 PriceText, RewardCopyOne, SuperRewardRoot, RewardRoot));
  }

  void OnInit() override {
    CloseBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    PurchaseBtn->onClick = Delegate<>::to<&LimitGiftPackagePanelCtrl::Buy>(this);
  }

  void OnShow() override {
    const auto* trigger = Data<LimitGiftTrigger>();
    const LimitGiftItem* gift = trigger ? LimitGiftManager::Instance().TryGetShowing(*trigger) : nullptr;
    if (!gift || !gift->ExtraInfo) return GLog::LogError("LimitData is Null!!!");
    // A copy, so that later steps don't depend on the manager's entry. The pointer to the gift is
    // used within OnShow only.
    offer_ = gift->PackRow;
    tier_ = gift->ExtraInfo->index;
    // The tier selects a group in ShopId, and the second number of that group is the key of the
    // shop row. Each group in use needs at least two numbers.
    product_ = CsvAssistant::GetShopCsv().GetRowByKey(offer_.ShopId[size_t(tier_)][1]);
    // The tier counts from 0, so tier 2 takes Reward3. It has to be from 0 to 3 to stay within
    // this array.
    const IntGroups* tiers[] = {&offer_.Reward1, &offer_.Reward2, &offer_.Reward3, &offer_.Reward4};
    const std::vector<DropItemData> rewards = GameUtils::Item::ToDropItemDataList(*tiers[tier_]);
    if (!rewards.empty()) {
      // The first reward goes to its own place and the rest to the other: of three rewards, one is
      // set apart and two are listed. The test above is needed for front() and begin() + 1; a
      // single reward leaves the second list empty.
      ShowContents(*SuperRewardRoot, *RewardCopyOne, {rewards.front()});
      ShowContents(*RewardRoot, *RewardCopyOne, {rewards.begin() + 1, rewards.end()});
    }
    // The countdown gets the moment of the end, not a duration: a start at 1000 with a LimitTime
    // of 3600 gives 4600.
    TimeCount->ShowTimeCountDown(gift->BeginTimestamp + offer_.LimitTime);
  }

  void OnLanguageChange() override {
    if (!product_) return;
    TitleDesc->set(say(offer_.NameID));
    // Discount is a factor that the text shows as a percentage: 5 becomes 500.
    TitleRight->set(say("LimitGift_TextRight", offer_.Discount * 100));
    // The member PriceText hides the function of the same name, so the call needs the namespace.
    PriceText->set(game::PriceText(*product_));
  }

  // Runs after a purchase as well as after a plain close, since both end in CloseSelf.
  void OnClose() override {
    EventManager::Dispatcher().PushEventDelay(EventType::MainLimitGiftCheck);  // the next offer may open
    EventManager::Dispatcher().PushEventDelay(EventType::MainUIIcon_Refresh);
  }

 private:
  void Buy() {
    if (!product_) return;
    // The rewards are shown first, and apart from whileOpen, so a purchase that completes after
    // the panel was closed still shows them.
    const auto bought = [leave = whileOpen([this] { CloseSelf(); })](const PurchaseResponse& answer) {
      showRewards(answer.commondata());
      leave();
    };
    // The purchase also carries the offer and its tier as text: offer 12 at tier 2 gives "12_2",
    // with the tier counted from 0.
    BuyForMoney(product_->IapId, bought, Utils::FormatString("{0}_{1}", offer_.ID, tier_));
  }

  Ref<ButtonCtrl> CloseBtn, PurchaseBtn;
  Ref<TimeCountDownCtrl> TimeCount;
  Ref<Text> TitleRight, TitleDesc, PriceText;  // its worth, name and price
  Ref<RewardItemCtrl> RewardCopyOne;           // copied for each
  Ref<Object> SuperRewardRoot, RewardRoot;     // for the best reward, and for the others
  LimitGiftPackRow offer_;
  int tier_ = 0;
  const ShopRow* product_ = nullptr;
};

AT_START(registerComponent<LimitGiftPackagePanelCtrl>("LimitGiftPackagePanelCtrl"));

}  // namespace
}  // namespace game
