// Takes a piece of equipment apart: shows what comes back, and does it when the player agrees. Opened with the
// EquipItemData.
#pragma once

#include "game/ui/features/equip/equip_one_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class EquipUIBreakDownCtrl : public UIBase {
 public:
  static void describe(Fields<EquipUIBreakDownCtrl>& f);
  void OnInit() override;
  void OnShow() override;

 private:
  void OnConfirmClick();

  Ref<ButtonCtrl> ButtonClose, ButtonShadow, ButtonConfirm;
  Ref<EquipOneCtrl> OneCtrl;
  Ref<Object> LayoutGroup;
  Ref<RewardItemCtrl> EquipScroll;  // copied for all that comes back
  EquipItemData piece;
  std::vector<DropItemData> back;
};

}  // namespace game
