/*
 * Shows a piece of equipment in an ordinary reward cell. Init stores a copy, sets the cell up and
 * then writes the level in place of the count. Taps on the inner cell are passed on as taps on
 * this control.
 */
#include "game/ui/features/equip/equip_one_ctrl.h"

#include "game/data/equipment/equip_manager.h"
#include "game/framework/format.h"

namespace game {

namespace {

AT_START(registerComponent<EquipOneCtrl>("EquipOneCtrl"));

}  // namespace

void EquipOneCtrl::describe(Fields<EquipOneCtrl>& f) {
  f.need(FIELDS(EquipOneCtrl, cell)).maybe(FIELDS(EquipOneCtrl, RedCtrl));
}

void EquipOneCtrl::created() {
  cell->OnClickAction = Delegate<RewardItemCtrl&>::with(this, [this](RewardItemCtrl&) { OnClickEvent(*this); });
}

void EquipOneCtrl::Init(const EquipItemData& shown) {
  piece_ = shown;
  cell->SetData({piece_.EquipId, 1});
  // Has to follow SetData, so that the level is the last text written.
  ShowLevel(true);
}

void EquipOneCtrl::UpdateData(const std::any& data) {
  ItemRender::UpdateData(data);
  if (const auto* shown = std::any_cast<EquipItemData>(&data)) Init(*shown);
}

void EquipOneCtrl::ShowLevel(bool show) {
  cell->SetCountString(show ? Utils::FormatString("Lv.{0}", piece_.GetLevel()) : "");
}

void EquipOneCtrl::RefreshEquipRedDot() {
  const int flags = EquipManager::Instance().GetRedDotFlags(piece_);
  const bool wear = flags & (eCanWear | eBetter), levelUp = flags & eWearCanLevelUp;
  // Wearing goes before upgrading if both are possible.
  RedCtrl->SetType(wear ? RedNodeType::eRedWear : RedNodeType::eGreenUp);
  RedCtrl->SetValue(wear || levelUp);
}

}  // namespace game
