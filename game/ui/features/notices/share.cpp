// Invites the player to tell a friend of the game: its address goes to the clipboard. Its icon is there while the game
// has a page in a store.
#include "engine/app/device.h"
#include "game/data/player_prefs.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"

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
      setClipboard(PlayerPrefsMgr::ShareUrl.Get());
      GameUtils::Tips::Show(ETips::Tips_CopySuccessfully);
    });
  }
  void OnShow() override { PlayerPrefsMgr::SetShareRedNode(false); }

 private:
  Ref<Text> GemCount;
  Ref<ButtonCtrl> InviteBtn, CloseBtn, CloseMask;
};

AT_START(registerComponent<ShareLinkPanelCtrl>("ShareLinkPanelCtrl"));

}  // namespace
}  // namespace game
