/*
 * Shows an announcement from the BillboardData it is opened with, offers a link button if there is
 * an address, and records the announcement as read as soon as it is shown.
 */
#include "game/ui/features/notices/billboard.h"

#include "engine/app/device.h"
#include "game/data/player_prefs.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

namespace {

class BillboardCtrl : public UIBase {
 public:
  static void describe(Fields<BillboardCtrl>& f) {
    f.also<UIBase>().need(FIELDS(BillboardCtrl, CloseBtn, SureBtn, LinkBtn, ContentText));
  }

  void OnInit() override {
    CloseBtn->onClick = SureBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // Reads the address when pressed, since data_ is only filled later, in OnShow.
    LinkBtn->onClick = Delegate<>::with(this, [this] { openPage(data_.url); });
  }
  void OnShow() override {
    const auto* given = Data<BillboardData>();
    // Without data the panel becomes empty rather than keeping an earlier announcement.
    data_ = given ? *given : BillboardData();
    ContentText->set(data_.content);
    LinkBtn->object().setActive(!data_.url.empty());
    PlayerPrefsMgr::ifReadBillBoard.Set(true);
  }

 private:
  Ref<ButtonCtrl> CloseBtn, SureBtn, LinkBtn;
  Ref<Text> ContentText;
  BillboardData data_;
};

AT_START(registerComponent<BillboardCtrl>("BillboardCtrl"));

}  // namespace
}  // namespace game
