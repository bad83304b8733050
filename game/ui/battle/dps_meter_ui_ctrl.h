// Which of the hero's weapons did how much of all damage.
#pragma once

#include "game/battle/skills/battle_skill_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

// Of shares from the greatest to the least: in the same order, each 1 or more, a hundred together. Before any damage is
// done each has 1.
std::vector<int> inPercent(const std::vector<float>& shares);

class DpsMeterDamageItem : public Component {  // seen if there is a weapon
 public:
  static void describe(Fields<DpsMeterDamageItem>& f);
  void ShowWeapon(const SkillInfo& weapon, int percent);

 private:
  Ref<Object> Image_BG, Image_BG_Enhanced;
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
  Ref<TapToCloseCtrl> TapToClose;  // beside the card
  Ref<ButtonCtrl> CloseBtn;
  Sequence waiting_;  // until it can be closed
};

}  // namespace game
