#include "game/ui/battle/dps_meter_ui_ctrl.h"

#include <algorithm>
#include <numeric>

#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

constexpr int LeastPercent = 1;      // for a weapon without damage
constexpr float OpenAtLeast = 0.5f;  // seconds

AT_START(registerComponent<DpsMeterUICtrl>("DpsMeterUICtrl") &&
         registerComponent<DpsMeterDamageItem>("DpsMeterDamageItem"));

}  // namespace

std::vector<int> inPercent(const std::vector<float>& shares) {
  std::vector<int> percents;
  for (const float share : shares) percents.push_back(std::max(int(std::round(share * 100)), LeastPercent));
  if (shares.empty() || shares[0] == 0) return percents;
  int sum = std::accumulate(percents.begin(), percents.end(), 0);
  if (sum < 100) percents[0] += 100 - sum;
  for (; sum > 100; --sum) {  // takes 1 from the last of the highest values, so that the order stays the same
    --*std::prev(std::ranges::upper_bound(percents, percents[0], std::greater()));
  }
  return percents;
}

void DpsMeterDamageItem::describe(Fields<DpsMeterDamageItem>& f) {
  f.need(FIELDS(DpsMeterDamageItem, Image_BG, Image_BG_Enhanced, ImageIcon, TextName, TextPercent, PercentSlider));
}

void DpsMeterDamageItem::ShowWeapon(const SkillInfo& weapon, int percent) {
  object().setActive(weapon.Id >= 0);
  if (weapon.Id < 0) return;
  Image_BG->setActive(!weapon.IsEvolved);
  Image_BG_Enhanced->setActive(weapon.IsEvolved);
  ImageIcon->setSprite(UIAssistant::GetWeaponIcon(weapon.Icon));
  TextName->set(say(weapon.NameId));
  TextPercent->set(LanguageManager::Instance().FormatShare(percent));
  PercentSlider->SetMaxValue(100);
  PercentSlider->SetCurrentValue(percent);
}

void DpsMeterUICtrl::describe(Fields<DpsMeterUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(DpsMeterUICtrl, DpsWeaponItems, TapToClose, CloseBtn));
}

void DpsMeterUICtrl::OnInit() { TapToClose->OnClose = CloseBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }

void DpsMeterUICtrl::OnShow() {
  TapToClose->Show(false);
  waiting_ = sequence().wait(OpenAtLeast).call(Delegate<>::with(this, [this] { TapToClose->Show(true); })).real();
}

void DpsMeterUICtrl::OnLanguageChange() {
  const BattleSkillManager& skills = *runningBattle().skills;
  std::vector<BattleSkillManager::DpsShare> shares = skills.GetDpsShares();
  std::ranges::stable_sort(shares, std::greater(), &BattleSkillManager::DpsShare::share);
  std::vector<float> amounts;
  for (const auto& one : shares) amounts.push_back(one.share);
  const std::vector<int> percents = inPercent(amounts);
  for (size_t i = 0; i < DpsWeaponItems.size(); ++i) {
    const bool has = i < shares.size();
    DpsWeaponItems[i]->ShowWeapon(has ? skills.GetSkill(shares[i].weaponId) : SkillInfo(), has ? percents[i] : 0);
  }
}

void DpsMeterUICtrl::OnClose() { waiting_.kill(); }

}  // namespace game
