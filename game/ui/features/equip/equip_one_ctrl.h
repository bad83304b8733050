// The cell for a piece of equipment: like an item's cell, but with the level instead of the count, and with a badge for
// possible actions.
//
//   cell->Init(*piece);
//   cell->OnClickEvent = Delegate<ItemRender&>::to<&MainUIPageEquip::OnPiece>(this);
//
// It stores a copy of the piece: for the current state, ask the EquipManager.
#pragma once

#include "game/data/equipment/equip_item.h"
#include "game/panels/widgets/loop_scroll_view.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

inline EquipItemData ExamplePiece(int equipId, int level = 1) {  // a piece that nobody owns
  EquipItemData piece;
  piece.EquipId = equipId;
  piece.Level = level;
  return piece;
}

class EquipOneCtrl : public ItemRender {
 public:
  static void describe(Fields<EquipOneCtrl>& f);
  void Init(const EquipItemData& piece);
  void UpdateData(const std::any& data) override;  // data: an EquipItemData
  void UpdateWearUI() override { RefreshEquipRedDot(); }
  void RefreshEquipRedDot();

  const EquipItemData& GetEquipItemData() const { return piece_; }
  void SetButtonEnable(bool enable) { cell->SetTouchEnable(enable); }
  void ShowLevel(bool show);

 protected:
  void created() override;

 private:
  Ref<RewardItemCtrl> cell;
  Ref<RedNodeCtrl> RedCtrl;
  EquipItemData piece_;
};

}  // namespace game
