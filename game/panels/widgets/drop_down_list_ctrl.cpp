/*
 * Opens and closes a menu by resizing the frame that clips its items. Init wires the header to
 * toggle it and the items to report their index and close it. Open does the resizing for all of
 * them, and relies on the closed size that created has saved.
 */
#include "game/panels/widgets/drop_down_list_ctrl.h"

namespace game {

namespace {

constexpr float ShowTime = 0.166f;

AT_START(registerComponent<DropDownListCtrl>("DropDownListCtrl"));

}  // namespace

void DropDownListCtrl::describe(Fields<DropDownListCtrl>& f) {
  f.need(FIELDS(DropDownListCtrl, ButtonDropDown, DefaultRect, LayoutGroup));
}

void DropDownListCtrl::created() { defaultSize_ = DefaultRect->sizeDelta(); }

void DropDownListCtrl::Init(const std::vector<Ref<ButtonCtrl>>& items) {
  Open(false);
  buttonItemList_ = items;
  ButtonDropDown->onClick = Delegate<>::with(this, [this] { Open(!open_); });
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->onClick = Delegate<>::with(this, [this, i] { ClickItem(int(i)); });
  }
}

void DropDownListCtrl::ClickItem(int i) {
  OnItemClick(i);
  Open(false);
}

void DropDownListCtrl::Open(bool value) {
  open_ = value;
  // A growth still under way would otherwise overwrite the closed size set below.
  growing_.kill();
  if (!open_) return DefaultRect->setSizeDelta(defaultSize_);
  const float items = float(buttonItemList_.size());
  // Items count as tall as the header: with a height of 60, a spacing of 5 and three items, the
  // frame grows to 60 · 4 + 5 · 3 = 255. Without items it keeps the header's height.
  const vec2 size(defaultSize_.x, defaultSize_.y * (items + 1) + LayoutGroup->spacing * items);
  growing_ = sequence().append(sizeTo(DefaultRect, size, ShowTime)).real();
}

}  // namespace game
