// Takes a piece of equipment apart: shows what the player would get back, and asks for confirmation. Open it with the
// EquipItemData.
#include "game/data/equipment/equip_manager.h"
#include "game/data/shop_records.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/equip.pb.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/ui/features/equip/equip_one_ctrl.h"
#include "game/ui/features/rewards/props_info.h"

namespace game {

namespace {

class EquipUIBreakDownCtrl : public UIBase {
 public:
  static void describe(Fields<EquipUIBreakDownCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(EquipUIBreakDownCtrl, ButtonClose, ButtonShadow, ButtonConfirm, OneCtrl, LayoutGroup, EquipScroll));
  }
  void OnInit() override {
    ButtonClose->onClick = ButtonShadow->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ButtonConfirm->onClick = Delegate<>::to<&EquipUIBreakDownCtrl::OnConfirmClick>(this);
    OneCtrl->SetButtonEnable(false);
  }
  void OnShow() override {
    if (const auto* given = Data<EquipItemData>()) piece_ = *given;
    OneCtrl->Init(piece_);
    // The level decides which list applies: a piece of level 12 shows what its levels give back,
    // one of level 1 what its quality gives back.
    const std::vector<DropItemData> back =
        piece_.Level > 1 ? EquipManager::GetLevelBreakDownList(piece_) : EquipManager::GetQualityBreakDownList(piece_);
    ShowContents(*LayoutGroup, *EquipScroll, back);
    // An empty list means that nothing would come back, so there is nothing to confirm.
    ButtonConfirm->SetEnable(!back.empty());
  }

 private:
  void OnConfirmClick() {
    // The answer arrives later, perhaps after the panel has closed. Therefore closing goes through
    // whileOpen, and the piece is captured as a copy; the rest of the callback uses no member of
    // the panel.
    const auto done = [leave = whileOpen([this] { CloseSelf(); }), piece = piece_](const auto& answer) {
      SdkAnalytics::Track_Equip_LevelDown(piece);
      leave();
      UIManager& panels = UIManager::Instance();
      if (panels.TryGetUI(WindowID::EquipInfoUIPanel)) panels.CloseUI(WindowID::EquipInfoUIPanel);
      std::vector<DropItemData> back = toDropItems(answer.commondata().reward());
      // The piece itself goes in front of the returned items, so a reward of one item stack is
      // shown as two entries: the piece once, then the stack.
      back.insert(back.begin(), {piece.EquipId, 1});
      panels.ShowRewards({.Rewards = std::move(back), .Type = CommonRewardType::eItemBack});
    };
    // The request takes a list of row ids. Here it is a view of one element that points straight
    // into piece_, not a copy.
    EquipManager::Instance().RequestEquipLevelReset(std::span(&piece_.RowId, 1), done, {});
  }

  Ref<ButtonCtrl> ButtonClose, ButtonShadow, ButtonConfirm;
  Ref<EquipOneCtrl> OneCtrl;
  Ref<Object> LayoutGroup;
  Ref<RewardItemCtrl> EquipScroll;  // copied for each item
  EquipItemData piece_;
};

AT_START(registerComponent<EquipUIBreakDownCtrl>("EquipUIBreakDownCtrl"));

}  // namespace
}  // namespace game
