// The cell of a piece of equipment: that of an item, with the level in place of the count and a badge that says what
// the player could do with it.
//
//   cell->Init(*piece);
//   cell->OnClickEvent = Delegate<ItemRender&>::to<&MainUIPageEquip::OnPiece>(this);
//
// It keeps a copy of the piece: ask the manager for the piece as it is now.
#pragma once

#include "game/data/equipment/equip_item.h"
#include "game/panels/widgets/loop_scroll_view.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

inline EquipItemData ExamplePiece(int equipId, int level = 1) {  // that nobody owns
  EquipItemData piece;
  piece.EquipId = equipId;
  piece.Level = level;
  return piece;
}

class EquipOneCtrl : public ItemRender {
 public:
  static void describe(Fields<EquipOneCtrl>& f);
  void Init(const EquipItemData& piece);
  void UpdateData(const std::any& data) override;  // an EquipItemData
  void UpdateWearUI() override { RefreshEquipRedDot(); }
  void RefreshEquipRedDot();

  const EquipItemData& GetEquipItemData() const { return piece; }
  void SetButtonEnable(bool enable) { cell->SetTouchEnable(enable); }
  void ShowLevel(bool show);
  void ShowLevel(int level);  // one on the way to its own

 protected:
  void created() override;

 private:
  Ref<RewardItemCtrl> cell;
  Ref<RedNodeCtrl> RedCtrl;
  EquipItemData piece;
};

}  // namespace game
