// The shop page of the main screen.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/ui/features/shop/shop_stack.h"
#include "game/ui/main/main_page.h"

namespace game {

namespace {

class MainUIPageShop : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageShop>& f) { f.also<MainUIPageBase>().need(FIELDS(MainUIPageShop, Stack)); }

  void OnShow() override {
    hearWhileOpen(EventType::UIMain_GotoShop_Shop, EventDelegate::to<&MainUIPageShop::OnGoto>(this));
    Stack->Show(&ShopManager::GetShopPageItems);
    if (ShopManager::Instance().IsDailyStoreExpired()) ShopManager::Instance().RequestShopGetInfo(false);
  }
  void OnUpdate() override { Stack->UpdateUI(); }
  void OnLanguageChange() override { Stack->LanguageChange(); }
  void OnClose() override { Stack->Close(); }

 private:
  void OnGoto(const Event& event) { Stack->ScrollTo(std::string(event.GetString(0))); }

  Ref<ShopStack> Stack;
};

AT_START(registerComponent<MainUIPageShop>("MainUIPageShop"));

}  // namespace

}  // namespace game
