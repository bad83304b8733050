// Asks the player to rate the game. With four or more hearts, the store's page opens; with fewer, the page for feedback
// if this build has a host.
#include "engine/app/device.h"
#include "game/data/player_prefs.h"
#include "game/features/shop/store.h"
#include "game/net/network_global_define.h"
#include "game/panels/ui_base.h"
#include "game/panels/web_view.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/constants.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

using namespace SdkAnalytics;

class ScoreUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ScoreUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(ScoreUIPanelCtrl, Button_Close, Button_Sure, Hearts, HeartIcons));
  }

  void OnInit() override {
    Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    Button_Sure->onClick = Delegate<>::to<&ScoreUIPanelCtrl::Rate>(this);
    // Each handler captures its own index by value; the first heart has index 0 and stands for a
    // rating of 1.
    for (size_t i = 0; i < Hearts.size(); ++i) {
      Hearts[i]->onClick = Delegate<>::with(this, [this, i] { Choose(int(i) + 1); });
    }
  }
  void OnShow() override {
    Track_Rate(Const_Show, 0);
    // Clears the stored request to show this panel, even if the player closes it without rating.
    PlayerPrefsMgr::ScoreIsOpen.Set(false);
    // Starts without hearts, which also disables Button_Sure until one is chosen.
    Choose(0);
  }
  void OnClose() override {
    Track_Rate(Const_Close, 0);
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::Rating);
  }

 private:
  // Fills the hearts up to the chosen one: a count of 3 activates the icons 0, 1 and 2 and hides
  // the rest. A lower choice later takes hearts away again.
  void Choose(int count) {
    chosen_ = count;
    for (size_t i = 0; i < HeartIcons.size(); ++i) HeartIcons[i]->setActive(int(i) < chosen_);
    Button_Sure->SetEnable(chosen_ > 0);
  }

  void Rate() {
    constexpr int Happy = 4;
    // 4 hearts lead to the store, 3 to the feedback page.
    const bool isHappy = chosen_ >= Happy;
    const std::string page = isHappy ? storePage() : NetworkGlobalDefine::PageUrl(Const::Url::FeedBack_Url);
    // Stored before the page is checked, so the rating counts as given even if there is no page to
    // open.
    PlayerPrefsMgr::ScoreIsAlreadyOpen.Set(true);
    Track_Rate(Const_Click, chosen_);
    CloseSelf();
    // Without an address, the panel simply closes.
    if (page.empty()) return;
    isHappy ? openPage(page) : GameUtils::UI::OpenFeedBackWebView(page);
  }

  Ref<ButtonCtrl> Button_Close, Button_Sure;
  std::vector<Ref<ButtonCtrl>> Hearts;
  std::vector<Ref<Object>> HeartIcons;  // the filled hearts
  int chosen_ = 0;
};

AT_START(registerComponent<ScoreUIPanelCtrl>("ScoreUIPanelCtrl"));

}  // namespace
}  // namespace game
