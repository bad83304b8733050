// Shows how much of the total damage each of the hero's weapons has done, in the order in which they were learned.
#pragma once

#include "game/battle/skills/battle_skill_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

class DpsMeterDamageItem : public Component {  // empty if there is no weapon
 public:
  static void describe(Fields<DpsMeterDamageItem>& f);
  void ShowWeapon(const SkillInfo& weapon, float share);

 private:
  Ref<Object> EmptyRoot, Root, Image_BG, Image_BG_Enhanced;
  Ref<Image> ImageIcon;
  Ref<Text> TextName, TextPercent;
  Ref<ProgressbarCtrl> PercentSlider;
};

class DpsMeterUICtrl : public UIBase {
 public:
  static void describe(Fields<DpsMeterUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  std::vector<Ref<DpsMeterDamageItem>> DpsWeaponItems;
  Ref<TapToCloseCtrl> TapToClose;
  Sequence waiting_;  // delay before it can be closed
};

}  // namespace game
