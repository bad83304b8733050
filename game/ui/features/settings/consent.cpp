// Asks once for the player's consent to the processing of their data; there is no other way to continue. During the
// start, it waits on the loading screen if the operators require the question. To ask later, open the window.
#include "engine/app/device.h"
#include "engine/base/settings.h"
#include "game/data/player_prefs.h"
#include "game/net/network_global_define.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/tables/constants.h"

namespace game {

namespace {

class GDPR_Root : public Component {  // hides itself after the consent
 public:
  static void describe(Fields<GDPR_Root>& f) {
    f.need(FIELDS(GDPR_Root, AgreeBtn, Address, GdprDescBtn1, GdprDescBtn2, Privacy, Terms));
  }

  Calls<> OnAgree;

 protected:
  void created() override {
    AgreeBtn->onClick = Delegate<>::to<&GDPR_Root::OnAgreeClick>(this);
    GdprDescBtn1->onClick = Delegate<>::with(this, [this] { Read(Const::Url::PrivacyPolicy_Url, *Privacy); });
    GdprDescBtn2->onClick = Delegate<>::with(this, [this] { Read(Const::Url::TermsOfService_Url, *Terms); });
  }

 private:
  void Read(std::string_view url, Object& own) {  // on the web if this build has a host, otherwise here
    const std::string page = NetworkGlobalDefine::PageUrl(url);
    if (page.empty()) return own.setActive(true);
    openPage(page);
    Address->set(page);
  }

  void OnAgreeClick() {
    PlayerPrefsMgr::IfShowGdpr.Set(true);
    settings().hurry();  // so that the question doesn't come again, even if the game ends now
    object().setActive(false);
    OnAgree();
  }

  Ref<ButtonCtrl> AgreeBtn, GdprDescBtn1, GdprDescBtn2;
  Ref<Object> Privacy, Terms;  // pages of text
  Ref<Text> Address;           // the address of the page, in case no browser opens
};

class AskGDPRUIPanel : public UIBase {
 public:
  static void describe(Fields<AskGDPRUIPanel>& f) { f.also<UIBase>().need(FIELDS(AskGDPRUIPanel, Card)); }
  void OnInit() override { Card->OnAgree = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override { Card->object().setActive(true); }

 private:
  Ref<GDPR_Root> Card;
};

AT_START(registerComponent<GDPR_Root>("GDPR_Root") && registerComponent<AskGDPRUIPanel>("AskGDPRUIPanel"));

}  // namespace
}  // namespace game
