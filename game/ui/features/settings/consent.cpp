#include "game/ui/features/settings/consent.h"

#include "engine/app/device.h"
#include "engine/base/settings.h"
#include "game/data/constants.h"
#include "game/data/player_prefs.h"

namespace game {

static const bool known =
    registerComponent<GDPR_Root>("GDPR_Root") && registerComponent<AskGDPRUIPanel>("AskGDPRUIPanel");

void GDPR_Root::describe(Fields<GDPR_Root>& f) {
  f.need(FIELDS(GDPR_Root, AgreeBtn, Address, GdprDescBtn1, GdprDescBtn2));
}

void GDPR_Root::created() {
  AgreeBtn->onClick = Delegate<>::to<&GDPR_Root::OnAgreeClick>(this);
  GdprDescBtn1->onClick = Delegate<>::with(this, [this] { Read(Const::Url::PrivacyPolicy_Url); });
  GdprDescBtn2->onClick = Delegate<>::with(this, [this] { Read(Const::Url::TermsOfService_Url); });
}

void GDPR_Root::Read(std::string_view page) {
  openPage(page);
  Address->set(page);
}

void GDPR_Root::OnAgreeClick() {
  PlayerPrefsMgr::IfShowGdpr.Set(true);
  settings().hurry();  // nobody is asked twice, even if the game ends right now
  object().setActive(false);
  OnAgree();
}

void AskGDPRUIPanel::describe(Fields<AskGDPRUIPanel>& f) { f.also<UIBase>().need(FIELDS(AskGDPRUIPanel, Card)); }

void AskGDPRUIPanel::OnInit() { Card->OnAgree = Delegate<>::to<&UIBase::CloseSelf>(this); }
void AskGDPRUIPanel::OnShow() { Card->object().setActive(true); }

}  // namespace game
