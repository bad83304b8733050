// Invites the player to recommend the game to a friend: copies the address of its page to the clipboard. The icon is
// only visible if this build has a host.
#include "engine/app/device.h"
#include "game/data/player_prefs.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/main/feature_icons.h"

namespace game {

namespace {

class ShareLinkPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ShareLinkPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(ShareLinkPanelCtrl, GemCount, InviteBtn, CloseBtn, CloseMask));
  }

  void OnInit() override {
    constexpr int Reward = 200;  // diamonds
    GemCount->set(std::to_string(Reward));
    CloseBtn->onClick = CloseMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    InviteBtn->onClick = Delegate<>::with(this, [] {
      setClipboard(SharePage());
      GameUtils::Tips::Show(ETips::Tips_CopySuccessfully);
    });
  }
  void OnShow() override {
    PlayerPrefsMgr::SetShareRedNode(false);
    InviteBtn->SetEnable(!SharePage().empty());  // developers can open it without a host
  }

 private:
  Ref<Text> GemCount;
  Ref<ButtonCtrl> InviteBtn, CloseBtn, CloseMask;
};

AT_START(registerComponent<ShareLinkPanelCtrl>("ShareLinkPanelCtrl"));

}  // namespace
}  // namespace game
