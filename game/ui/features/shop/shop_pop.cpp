// A small shop above a paused battle: offers and diamonds, for players who want to revive.
#include <optional>

#include "game/data/game_data_hub.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

class ShopPopUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ShopPopUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(ShopPopUIPanelCtrl, Stack, Button_Close));
  }

  void OnInit() override { Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    // The hold lives as long as the optional has a value, so it also ends if the window is
    // destroyed without OnClose.
    pause_.emplace();
    UIManager::Instance().ShowCurrency();
    // Passes the function itself, not its result, since the stack calls it again on each refresh.
    Stack->Show(&ShopManager::GetShopPopItems);
  }
  void OnUpdate() override { Stack->UpdateUI(); }
  void OnLanguageChange() override { Stack->LanguageChange(); }
  void OnClose() override {
    // Undoes OnShow in the opposite order: the sections close first, and the pause is released
    // last, after the event has been pushed.
    Stack->Close();
    UIManager::Instance().HideCurrency();
    EventManager::Dispatcher().PushEvent(EventType::BuyRebronResetTime);
    pause_.reset();
  }

 private:
  Ref<ShopStack> Stack;
  Ref<ButtonCtrl> Button_Close;
  std::optional<PauseHold> pause_;
};

AT_START(registerComponent<ShopPopUIPanelCtrl>("ShopPopUIPanelCtrl"));

}  // namespace

}  // namespace game
