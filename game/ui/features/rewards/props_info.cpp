/*
 * Turns a tap on an item into a bubble with its name and description. CommonPropsInfoManager looks
 * up the texts, opens the bubble's window if it isn't open yet and remembers the cell in shown_;
 * TipsBubblePanelCtrl then measures and places the bubble. The manager checks in frame() whether
 * input or the loss of the cell should close it again. AddContent() and ShowContents() create
 * cells whose tap leads into this path.
 */
#include "game/ui/features/rewards/props_info.h"

#include "engine/anim/sequence.h"
#include "engine/app/input.h"
#include "engine/ui/canvas.h"
#include "game/data/rules/items.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/panels/widgets/joy.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

constexpr int QuickGold = 13;  // an item that contains several hours of earnings

AT_START(registerComponent<TipsBubblePanelCtrl>("TipsBubblePanelCtrl"));

}  // namespace

void TipsBubblePanelCtrl::describe(Fields<TipsBubblePanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(TipsBubblePanelCtrl, Root, ImageArrow, TextName, TextInfo));
}

void TipsBubblePanelCtrl::Show(const Rect& rect, std::string_view title, std::string_view content) {
  // The window is reused, so a PopIn() may still be running. It has to stop and the scale go back
  // to 1 before the corners are measured.
  killTweens(this);
  Root->object().setScale(vec3(1));
  TextName->set(title);
  TextInfo->set(content);
  // The size of the bubble depends on the new texts, so the layout can't wait.
  layoutNow(*Root);
  // Corners run from bottom left over top left and top right to bottom right.
  const auto cell = rect.corners(), bubble = Root->corners(), screen = Root->canvas()->object().rect()->corners();
  const vec3 above = (cell[1] + cell[2]) / 2.f, below = (cell[0] + cell[3]) / 2.f;
  // With the top of the cell at 900, a bubble 150 high and the top of the screen at 1000, 1050 is
  // too high and the bubble goes below.
  const bool fits = above.y + bubble[1].y - bubble[0].y <= screen[1].y;
  const vec3 point = fits ? above : below;
  const float room = (bubble[2].x - bubble[1].x) / 2;
  // Keeps the bubble on the screen while the arrow stays at the cell. On a screen from 0 to 1000,
  // a bubble 400 wide for a cell at 950 is centred at 800. It must not be wider than the screen,
  // or the limits would cross.
  const float x = std::clamp(point.x, screen[0].x + room, screen[2].x - room);
  // The pivot lies on the edge that touches the cell, so the bubble extends away from it.
  Root->setPivot({0.5f, fits ? 0 : 1});
  Root->object().setWorldPosition({x, point.y, 0});
  ImageArrow->object().setWorldPosition(point);
  ImageArrow->object().setScale({1, fits ? 1 : -1, 1});
}

// Call it after Show(), which stops the animations of this panel.
void TipsBubblePanelCtrl::PopIn() {
  Sequence pop = sequence();
  UIAssistant::DoSequencePopupScale(pop, *Root, 0.5f, 1.2f).real().target(this);
}

void CommonPropsInfoManager::ShowReward(RewardItemCtrl& cell) {
  Instance().ShowPropsInfo(*cell.object().rect(), cell.RewardData().DropId);
}

void CommonPropsInfoManager::ShowPropsInfo(const Rect& rect, int itemId) {
  // If this call returns true, the equipment is already being shown elsewhere and no bubble is
  // needed.
  if (GetItemType(itemId) == ItemType::eEquip && uiNeighbours().showEquip(itemId)) return;
  const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(itemId);
  const EquipCfgRow* piece = CsvAssistant::GetEquipCfgCsv().GetRowByKey(itemId);
  if (!row) return;
  const auto ofGoldAnHour = [&] {
    return say("Item_quickGold_Desc", UIAssistant::GetOffLineEarningsString(Constant::ItemGoldId));
  };
  // Equipment takes its description from its own table, other items from the item table.
  ShowTipsBubble(rect, VornethOutside::DailyStoreNames::GetItemName(itemId),
                 itemId == QuickGold ? ofGoldAnHour() : say(piece ? piece->DescId : row->desc));
}

void CommonPropsInfoManager::ShowTipsBubble(const Rect& rect, std::string_view title, std::string_view content) {
  // The rectangle must be that of the cell itself, as IsExplaining() compares this object with the
  // cell.
  shown_ = &rect.object();
  UIManager& manager = UIManager::Instance();
  if (!manager.TryGetUI(WindowID::TipsBubblePanel)) manager.OpenUI(WindowID::TipsBubblePanel);
  auto* bubble = manager.TryGetUI<TipsBubblePanelCtrl>(WindowID::TipsBubblePanel);
  if (bubble) bubble->Show(rect, title, content);
}

void CommonPropsInfoManager::PopUpTipsBubble(const Rect& rect, std::string_view title, std::string_view content) {
  ShowTipsBubble(rect, title, content);
  auto* bubble = UIManager::Instance().TryGetUI<TipsBubblePanelCtrl>(WindowID::TipsBubblePanel);
  if (bubble) bubble->PopIn();
}

void CommonPropsInfoManager::HideTipsBubble() {
  if (UIManager::Instance().TryGetUI(WindowID::TipsBubblePanel))
    UIManager::Instance().CloseUI(WindowID::TipsBubblePanel);
}

bool CommonPropsInfoManager::IsExplaining(const Object& cell) const {
  // shown_ keeps its value after the bubble closes, so the window must be checked too.
  return shown_.get() == &cell && UIManager::Instance().TryGetUI(WindowID::TipsBubblePanel);
}

void CommonPropsInfoManager::frame(float) {
  const auto presses = [](const PointerEvent& event) { return event.kind == PointerEvent::Kind::Down; };
  const bool isGone = !shown_ || !shown_->active();  // its panel has closed
  const bool isLeft = pressedWay() != vec2(0);       // the keys' frame moves on
  // Also reached in frames without a bubble; HideTipsBubble() then does nothing.
  if (isGone || isLeft || !typed().empty() || std::ranges::any_of(pointerEvents(), presses)) HideTipsBubble();
}

RewardItemCtrl& AddContent(Object& parent, const RewardItemCtrl& cell, const DropItemData& item) {
  RewardItemCtrl& shown = *copy(cell.object(), &parent).get<RewardItemCtrl>();
  // The template is hidden, and so is its copy at first.
  shown.object().setActive(true);
  shown.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
  shown.SetData(item);
  return shown;
}

void ShowContents(Object& parent, const RewardItemCtrl& cell, const std::vector<DropItemData>& items) {
  // Replaces the earlier content, so the template must not be a child of this parent.
  destroyChildren(parent);
  for (const DropItemData& item : items) AddContent(parent, cell, item);
}

}  // namespace game
