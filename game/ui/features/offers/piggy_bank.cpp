// A bank that fills as the player plays chapters. It is first announced, then it can be bought, and then it breaks and
// pays. Open each panel with a PiggyBankItemData. No server offers one yet, so only developers see them.
#include "game/data/player_prefs.h"
#include "game/data/shop_records.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/login_activities.h"
#include "game/features/shop/purchase_manager.h"
#include "game/localisation/language_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

// Used for both steps forward, from the announcement to the offer and from the purchase to the
// breaking, so the next panel works on the same bank as the one before.
void openNext(WindowID window, const PiggyBankItemData& piggy) {
  UIManager::Instance().TryOpenPopDelayFirst({.WindowId = window, .Data = piggy});
}

class PiggyUnlockPanel : public UIBase {
 public:
  static void describe(Fields<PiggyUnlockPanel>& f) {
    f.also<UIBase>().need(FIELDS(PiggyUnlockPanel, CloseBtn, SureBtn));
  }
  void OnInit() override {
    // Both buttons lead on, so closing the announcement still brings up the next panel. The bank
    // itself names that window. Without data, the panel only closes.
    CloseBtn->onClick = SureBtn->onClick = Delegate<>::with(this, [this] {
      if (const auto* piggy = Data<PiggyBankItemData>()) openNext(WindowID(piggy->GetPanelWindowId()), *piggy);
      CloseSelf();
    });
  }
  // Cleared when the panel appears, not when the player answers, so the announcement counts as
  // seen even if he leaves the game here.
  void OnShow() override { PlayerPrefsMgr::PiggyUnlockToShow.Set(false); }

 private:
  Ref<ButtonCtrl> CloseBtn, SureBtn;
};

class PiggyBankPurchasePanel : public UIBase {
 public:
  static void describe(Fields<PiggyBankPurchasePanel>& f) {
    f.also<UIBase>().need(FIELDS(PiggyBankPurchasePanel, CloseBtn, BgBtn, PurchaseBtn, Progress, ProgressMinText,
                                 ProgressMaxText, DescText, DiscountText, PriceText, CountText));
  }
  void OnInit() override {
    CloseBtn->onClick = BgBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    PurchaseBtn->onClick = Delegate<>::to<&PiggyBankPurchasePanel::Buy>(this);
  }
  // Break() reads this flag to decide whether to announce another bank. After this line, it does
  // so only if the flag has been set again in the meantime.
  void OnShow() override { PlayerPrefsMgr::PiggyNewToShow.Set(false); }
  void OnLanguageChange() override {
    const auto* piggy = Data<PiggyBankItemData>();
    if (!piggy) return GLog::LogError("Cannot find PiggyData!!!");
    std::string price;
    const bool isSold = PurchaseManager::Instance().GetProductLocalPriceString(piggy->IapId, price);
    if (!isSold) GLog::LogError("PiggyBankData Error! cannot find shopId {0}", piggy->Id);
    PriceText->set(isSold ? price : "???");
    DescText->set(say(piggy->IsFull() ? "PiggyItem_Desc_1_Full" : "PiggyItem_Desc_1"));
    // A factor with one decimal, despite the method's name: 3 is shown as "x 3.0".
    DiscountText->set(Utils::FormatString("x {0:0.0}", piggy->DiscountPercent()));
    CountText->set(piggy->IsFull() ? say("PiggyTips_Full") : std::to_string(piggy->CurrentRewardCount));
    ProgressMinText->set(std::to_string(piggy->InitRewardCount));
    ProgressMaxText->set(std::to_string(piggy->MaxRewardCount));
    Progress->SetValue(piggy->RewardPercent());
  }
  void OnClose() override { EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh); }

 private:
  void Buy() {
    const auto* piggy = Data<PiggyBankItemData>();
    if (!piggy) return;
    // The answer comes through a callback, perhaps after this panel has closed. So the callback
    // holds its own copy of the bank, and only the closing is tied to the open panel. A purchase
    // that succeeds late still opens the breaking panel.
    const auto leave = whileOpen([this] { CloseSelf(); });
    const auto ended = [leave, piggy = *piggy](const PurchaseResponse* answer) {
      // Null means that nothing was bought; the offer stays open for another try.
      if (!answer) return;
      openNext(WindowID::PiggyBombPanel, piggy);
      leave();
    };
    PurchaseManager::Instance().OnPurchaseClicked(piggy->IapId, "", ended);
  }

  Ref<ButtonCtrl> CloseBtn, BgBtn, PurchaseBtn;
  Ref<TipsProgressCtrl> Progress;
  Ref<Text> ProgressMinText, ProgressMaxText, DescText, DiscountText, PriceText, CountText;
};

// Uses real time, since the game may be paused.
class PiggyBankBombPanel : public UIBase {
 public:
  static void describe(Fields<PiggyBankBombPanel>& f) {
    f.also<UIBase>().need(FIELDS(PiggyBankBombPanel, Piggy, Flash));
  }
  void OnShow() override { breaking_ = start(Break()); }
  void OnClose() override { breaking_.stop(); }

 private:
  // The clip starts at once, the sound and the flash come after 0.5 s, and the reward after 1.5 s.
  // Closing the panel earlier stops the routine, and the steps that are left don't run.
  Routine Break() {
    constexpr int BreakSound = 4085;
    Piggy->play("CanGet");
    co_await realSeconds(0.5f);
    SoundManager::Instance().PlayUI(BreakSound);
    Piggy->object().setActive(false);
    Flash->setActive(true);
    co_await realSeconds(1);
    // After a purchase, this is the count at the tap on the buy button, because Buy() copied the
    // bank then. What the bank gains later doesn't change it.
    if (const auto* piggy = Data<PiggyBankItemData>()) {
      UIManager::Instance().ShowRewardsQueued(UIScene::eMain,
                                              {.Rewards = {{piggy->RewardId, piggy->CurrentRewardCount}}});
    }
    // This is the manager's present bank, not the one that has just broken. It can be null.
    const auto& next = PiggyBankManager::Instance().current;
    if (next && PlayerPrefsMgr::PiggyNewToShow.Get()) {
      UIManager::Instance().TryOpenPopDelay({.WindowId = WindowID::PiggyUnlockPanel, .Data = *next});
    }
    // Must stay last: closing runs OnClose(), which stops this very routine.
    CloseSelf();
  }

  Ref<Clips> Piggy;
  Ref<Object> Flash;
  Run breaking_;
};

AT_START(registerComponent<PiggyUnlockPanel>("PiggyUnlockPanel") &&
         registerComponent<PiggyBankPurchasePanel>("PiggyBankPurchasePanel") &&
         registerComponent<PiggyBankBombPanel>("PiggyBankBombPanel"));

}  // namespace
}  // namespace game
