// All about a piece of equipment: what it gives, what its family learns with each quality, what the next level costs.
// Here it is worn, taken off, upgraded and taken apart. Opened with an EquipItemData that the player owns.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/ui/features/equip/equip_details.h"
#include "game/ui/framework/gold_text_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class EquipInfoUICtrl : public UIBase {
 public:
  static void describe(Fields<EquipInfoUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override { Refresh(); }
  void OnClose() override;

 private:
  const EquipItemData* Piece() const;  // as it is now; none when it has gone
  void Refresh();
  void OnRefresh(const Event&) { Refresh(); }
  void ShowCost(const EquipItemData& piece, int state);
  void Wear();
  void Upgrade(bool asOftenAsPossible);
  void ShowMissing(int itemId, int count);

  Ref<ButtonCtrl> ButtonClose, ButtonMask, ButtonWear, ButtonTakeOff, ButtonUpgrade, QuickUpgradeBtn, ButtonBreakDown;
  Ref<EquipDetailsCtrl> details;
  Ref<Object> TextIsMax;
  Ref<Object> CostRoot;
  Ref<Text> CostGoldText, CostScrollText;
  Ref<GoldTextCtrl> QuickGold, QuickScrolls;  // of all levels that he can pay
  Ref<Image> CostScrollIcon, QuickScrollIcon;

  std::string uniqueId;
};

}  // namespace game
