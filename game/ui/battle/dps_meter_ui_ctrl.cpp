/*
 * Fills a fixed set of slots with the damage shares of the hero's weapons. The slots are filled in
 * OnLanguageChange, which reads names and shares afresh, while OnShow only starts the delay during
 * which taps don't close the panel.
 */
#include "game/ui/battle/dps_meter_ui_ctrl.h"

#include <algorithm>

#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

constexpr float LeastShare = 0.01f;  // for a weapon without damage
constexpr float OpenAtLeast = 0.5f;  // seconds

AT_START(registerComponent<DpsMeterUICtrl>("DpsMeterUICtrl") &&
         registerComponent<DpsMeterDamageItem>("DpsMeterDamageItem"));

}  // namespace

void DpsMeterDamageItem::describe(Fields<DpsMeterDamageItem>& f) {
  f.need(FIELDS(DpsMeterDamageItem, EmptyRoot, Root, Image_BG, Image_BG_Enhanced, ImageIcon, TextName, TextPercent,
                PercentSlider));
}

// A negative Id stands for an empty slot and has to be ruled out before the icon and the name are
// looked up.
void DpsMeterDamageItem::ShowWeapon(const SkillInfo& weapon, float share) {
  Root->setActive(weapon.Id >= 0);
  EmptyRoot->setActive(weapon.Id < 0);
  if (weapon.Id < 0) return;
  Image_BG->setActive(!weapon.IsEvolved);
  Image_BG_Enhanced->setActive(weapon.IsEvolved);
  ImageIcon->setSprite(UIAssistant::GetWeaponIcon(weapon.Icon));
  TextName->set(say(weapon.NameId));
  // Shares below 0.01 are raised as well: 0.004 shows as 1 and 0.25 as 25. The numbers shown can
  // therefore add up to more than 100.
  const float percent = 100 * std::max(share, LeastShare);
  TextPercent->set(LanguageManager::Instance().FormatShare(int(std::round(percent))));
  PercentSlider->SetMaxValue(100);
  PercentSlider->SetCurrentValue(int(percent));
}

void DpsMeterUICtrl::describe(Fields<DpsMeterUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(DpsMeterUICtrl, DpsWeaponItems, TapToClose));
}

void DpsMeterUICtrl::OnInit() {
  TapToClose->OnClose = Delegate<>::with(this, [this] {
    if (!waiting_.running()) CloseSelf();
  });
}

void DpsMeterUICtrl::OnShow() {
  TapToClose->Show(true);
  // Real time, so that a paused battle doesn't stretch the delay.
  waiting_ = sequence().wait(OpenAtLeast).real();
}

void DpsMeterUICtrl::OnLanguageChange() {
  const BattleSkillManager& skills = *runningBattle().skills;
  const std::vector<BattleSkillManager::DpsShare> shares = skills.GetDpsShares();
  for (size_t i = 0; i < DpsWeaponItems.size(); ++i) {
    // Slots beyond the last share get a default SkillInfo, never an index past the end of shares.
    const bool has = i < shares.size();
    DpsWeaponItems[i]->ShowWeapon(has ? skills.GetSkill(shares[i].weaponId) : SkillInfo(), has ? shares[i].share : 0);
  }
}

void DpsMeterUICtrl::OnClose() { waiting_.kill(); }

}  // namespace game
