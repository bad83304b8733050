#include "game/ui/features/equip/equip_break_down_ui.h"

#include "game/equipment/equip_manager.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/vek_game.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

namespace {

const bool known = registerComponent<EquipUIBreakDownCtrl>("EquipUIBreakDownCtrl");

}  // namespace

void EquipUIBreakDownCtrl::describe(Fields<EquipUIBreakDownCtrl>& f) {
  f.also<UIBase>().need(
      FIELDS(EquipUIBreakDownCtrl, ButtonClose, ButtonShadow, ButtonConfirm, OneCtrl, LayoutGroup, EquipScroll));
}

void EquipUIBreakDownCtrl::OnInit() {
  ButtonClose->onClick = ButtonShadow->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  ButtonConfirm->onClick = Delegate<>::to<&EquipUIBreakDownCtrl::OnConfirmClick>(this);
  OneCtrl->SetButtonEnable(false);
}

void EquipUIBreakDownCtrl::OnShow() {
  if (const auto* given = Data<EquipItemData>()) piece = *given;
  OneCtrl->Init(piece);
  back = piece.Level > 1 ? EquipManager::GetLevelBreakDownList(piece) : EquipManager::GetQualityBreakDownList(piece);
  destroyChildren(*LayoutGroup);
  for (const DropItemData& item : back) {
    RewardItemCtrl& cell = *copy(EquipScroll->object(), LayoutGroup.get()).get<RewardItemCtrl>();
    cell.object().setActive(true);
    cell.SetData(item);
    cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
  }
  ButtonConfirm->SetEnable(!back.empty());
}

void EquipUIBreakDownCtrl::OnConfirmClick() {
  const auto done = [self = Ref<EquipUIBreakDownCtrl>(this), back = back, piece = piece] {
    SdkAnalytics::Track_Equip_LevelDown(piece);
    if (self && self->IsOpen()) self->CloseSelf();
    UIManager& panels = UIManager::Instance();
    if (panels.TryGetUI(WindowID::EquipInfoUIPanel)) panels.CloseUI(WindowID::EquipInfoUIPanel);
    VekGame::Event().PushEvent(EventType::EquipUI_Refresh);
    VekGame::Event().PushEvent(EventType::UIMain_UpdateRedNode);
    panels.ShowRewards({.Rewards = back, .Type = CommonRewardType::eItemBack});
  };
  EquipManager::Instance().RequestEquipLevelReset(std::span(&piece.RowId, 1), done, {});
}

}  // namespace game
