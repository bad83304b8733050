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
    offer = gift->PackRow;
    tier = gift->ExtraInfo->index;
    product = CsvAssistant::GetShopCsv().GetRowByKey(offer.ShopId[size_t(tier)][1]);
    const IntGroups* tiers[] = {&offer.Reward1, &offer.Reward2, &offer.Reward3, &offer.Reward4};
    const std::vector<DropItemData> rewards = GameUtils::Item::ToDropItemDataList(*tiers[tier]);
    if (!rewards.empty()) {
      ShowContents(*SuperRewardRoot, *RewardCopyOne, {rewards.front()});
      ShowContents(*RewardRoot, *RewardCopyOne, {rewards.begin() + 1, rewards.end()});
    }
    TimeCount->ShowTimeCountDown(gift->BeginTimestamp + offer.LimitTime, [this] { CloseSelf(); });
  }

  void OnLanguageChange() override {
    if (!product) return;
    const LanguageManager& language = LanguageManager::Instance();
    TitleDesc->set(language.GetLanguageByTID(offer.NameID));
    TitleRight->set(language.GetLanguageByTID("LimitGift_TextRight", offer.Discount * 100));
    PriceText->set(game::PriceText(*product));
  }

  void OnClose() override {
    EventManager::Dispatcher().PushEventDelay(EventType::MainLimitGiftCheck);  // the next offer may open
    EventManager::Dispatcher().PushEventDelay(EventType::MainUIIcon_Refresh);
  }

 private:
  void Buy() {
    if (!product) return;
    const auto bought = [leave = whileOpen([this] { CloseSelf(); })](const PurchaseResponse& answer) {
      showRewards(answer.commondata());
      leave();
    };
    BuyForMoney(*product, bought, Utils::FormatString("{0}_{1}", offer.ID, tier));
  }

  Ref<ButtonCtrl> CloseBtn, PurchaseBtn;
  Ref<TimeCountDownCtrl> TimeCount;
  Ref<Text> TitleRight, TitleDesc, PriceText;  // its worth, name and price
  Ref<RewardItemCtrl> RewardCopyOne;           // copied for each
  Ref<Object> SuperRewardRoot, RewardRoot;     // for the best reward, and for the others
  LimitGiftPackRow offer;
  int tier = 0;
  const ShopRow* product = nullptr;
};

AT_START(registerComponent<LimitGiftPackagePanelCtrl>("LimitGiftPackagePanelCtrl"));

}  // namespace
}  // namespace game
