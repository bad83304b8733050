// The shop page of the main screen.
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/ui/features/shop/shop_stack.h"
#include "game/ui/main/main_page.h"

namespace game {

namespace {

// Passes the page's opening, updates, language changes and closing on to its ShopStack, and
// scrolls the stack to the section named in a goto event. From OnShow to OnClose, day_ also holds
// a running task that asks for the shop's data again once the daily reset time has passed.
class MainUIPageShop : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageShop>& f) { f.also<MainUIPageBase>().need(FIELDS(MainUIPageShop, Stack)); }

  void OnShow() override {
    hearWhileOpen(EventType::UIMain_GotoShop_Shop, EventDelegate::to<&MainUIPageShop::OnGoto>(this));
    Stack->Show(&ShopManager::GetShopPageItems);
    const auto isOver = [] {  // a second late, or the server might still answer with the old day
      return GameUtils::TimeMgr::FakeServeUTC() > int64_t(ShopManager::Instance().DailyStore().SystemResetTime);
    };
    day_ = start(FollowDays(isOver, [] { ShopManager::Instance().RequestShopGetInfo(false); }));
  }
  void OnUpdate() override { Stack->UpdateUI(); }
  void OnLanguageChange() override { Stack->LanguageChange(); }
  void OnClose() override {
    // Ends the task started in OnShow, so that a closed page does not go on asking for the shop's
    // data.
    day_.stop();
    Stack->Close();
  }

 private:
  void OnGoto(const Event& event) { Stack->ScrollTo(std::string(event.GetString(0))); }

  Ref<ShopStack> Stack;
  Run day_;
};

AT_START(registerComponent<MainUIPageShop>("MainUIPageShop"));

}  // namespace

}  // namespace game
