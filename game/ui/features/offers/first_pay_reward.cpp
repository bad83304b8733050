// The gift for a player's first purchase: its content, and a button that leads to the shop.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/first_pay.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

FirstPayManager& gift() { return FirstPayManager::Instance(); }

// The confirm button has two roles, chosen by CanReceive: it claims the gift, or it leads to the
// shop page.
class FirstPayRewardPanelUICtrl : public UIBase {
 public:
  static void describe(Fields<FirstPayRewardPanelUICtrl>& f) {
    f.also<UIBase>().need(FIELDS(FirstPayRewardPanelUICtrl, ConfirmBtnText, Button_Mask, Button_Close, ConfirmBtn,
                                 RewardRoot, RewardOne));
  }
  void OnInit() override {
    Button_Mask->onClick = Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ConfirmBtn->onClick = Delegate<>::to<&FirstPayRewardPanelUICtrl::OnConfirmClick>(this);
  }
  void OnShow() override { ShowContents(*RewardRoot, *RewardOne, gift().RewardList); }
  // The label uses the same test as OnConfirmClick, so the two must change together. The tap asks
  // CanReceive again and goes by the answer at that moment.
  void OnLanguageChange() override {
    ConfirmBtnText->set(say(gift().CanReceive() ? "FirstPayReward_ClaimReward" : "FirstPayReward_GoToShop"));
  }

 private:
  void OnConfirmClick() {
    // A claim closes the panel from the request's callback, not at the tap. That callback captures
    // this, so it is wrapped in whileOpen.
    if (gift().CanReceive()) return gift().RequestShopReceiveFirstPayGift(whileOpen([this] { CloseSelf(); }));
    // The event carries the page index as a plain int. This path has no answer to wait for, so the
    // panel closes at once.
    EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(MainPageIndex::eShop));
    CloseSelf();
  }

  Ref<Text> ConfirmBtnText;
  Ref<ButtonCtrl> Button_Mask, Button_Close, ConfirmBtn;
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardOne;  // copied for each
};

AT_START(registerComponent<FirstPayRewardPanelUICtrl>("FirstPayRewardPanelUICtrl"));

}  // namespace
}  // namespace game
