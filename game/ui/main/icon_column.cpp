#include "game/ui/main/icon_column.h"

#include "game/data/kept_offers.h"
#include "game/framework/glog.h"

namespace game {

namespace {

AT_START(registerComponent<MainUIButtonCtrl>("MainUIButtonCtrl") &&
         registerComponent<Vorneth::UI::DropDownListCtrl>("Vorneth.UI.DropDownListCtrl"));

}  // namespace

void MainUIButtonCtrl::describe(Fields<MainUIButtonCtrl>& f) {
  f.maybe(FIELDS(MainUIButtonCtrl, m_buttons))
      .value(FIELDS(MainUIButtonCtrl, RowCount, ColumnCount, ItemSize, Spacing, Padding, Alignment));
}

void MainUIButtonCtrl::Init() {
  for (const auto& icon : m_buttons) icon->Init();
}
void MainUIButtonCtrl::DeInit() {
  for (const auto& icon : m_buttons) icon->DeInit();
}
void MainUIButtonCtrl::OnLanguageChange() {
  for (const auto& icon : m_buttons) icon->OnLanguageChange();
}
void MainUIButtonCtrl::OnUpdate(float dt) {
  for (const auto& icon : m_buttons) icon->OnUpdate(dt);
}

std::vector<MainUIButtonBase*> MainUIButtonCtrl::shown() const {
  std::vector<MainUIButtonBase*> all;
  for (const auto& icon : m_buttons) {
    if (icon->IsShow()) all.push_back(icon.get());
  }
  return all;
}

bool MainUIButtonCtrl::GetShowRedDot() const {
  return std::ranges::any_of(shown(), [](MainUIButtonBase* icon) { return icon->IsShowRedDot(); });
}

void MainUIButtonCtrl::Refresh() {
  std::ranges::stable_sort(m_buttons, {}, [](const auto& icon) { return icon->GetPriority(); });
  for (const auto& icon : m_buttons) {
    const bool isShown = icon->IsShow();
    icon->object().setActive(isShown);
    icon->OnRefresh(isShown);
  }
  RefreshItemPos();
}

void MainUIButtonCtrl::RefreshItemPos() {
  vec2 at(0);
  int count = 0;
  for (MainUIButtonBase* icon : shown()) {
    if (count % RowCount == 0) {
      const float column = float(count / RowCount);
      at = {Padding.x + Padding.y + column * (ItemSize.x + Spacing.x) - Spacing.x, -Padding.z};
    }
    icon->object().rect()->setAnchored({at.x * float(Alignment), at.y});
    at.y -= icon->GetRectHeight() + Spacing.y;
    ++count;
  }
}

float MainUIButtonCtrl::GetSizeX(DropDownType type, int showCount) const {
  const int all = std::clamp((showCount + RowCount - 1) / RowCount, 1, ColumnCount);
  const int seen = type == DropDownType::eMultiple ? all : 1;
  return (ItemSize.x + Spacing.x) * float(seen) + Padding.x + Padding.y - Spacing.x;
}

float MainUIButtonCtrl::GetSizeY(DropDownType type) const {
  const std::vector<MainUIButtonBase*> icons = shown();
  float highest = (icons.empty() ? ItemSize.y : icons.front()->GetRectHeight()) + Spacing.y;
  if (type == DropDownType::eMultiple) {
    highest = 0;
    for (size_t first = 0; first < icons.size(); first += size_t(RowCount)) {
      float column = 0;
      for (size_t i = first; i < std::min(first + size_t(RowCount), icons.size()); ++i) {
        column += icons[i]->GetRectHeight() + Spacing.y;
      }
      highest = std::max(highest, column);
    }
  }
  return highest + Padding.z + Padding.w - Spacing.y;
}

float MainUIButtonCtrl::GetContentSizeX(int showCount) const {
  if (showCount < 1) return 0;
  const int columns = (showCount + RowCount - 1) / RowCount;
  return Padding.x + Padding.y + float(columns) * (ItemSize.x + Spacing.x) - Spacing.x;
}

// ---- the folding column

namespace Vorneth::UI {

void DropDownListCtrl::describe(Fields<DropDownListCtrl>& f) {
  f.need(FIELDS(DropDownListCtrl, Scroll, DropDownListBg, ArrowImage, ArrowButton, mainUIButtonCtrl, RedDotCtrl))
      .maybe(FIELDS(DropDownListCtrl, centerNode))
      .value(FIELDS(DropDownListCtrl, DropIndex));
}

DropDownType DropDownListCtrl::Type() const {
  DropDownData::Mode mode = DropDownData::eMultiple;
  PlayerPrefsMgr::GetDropDownValue(DropIndex, mode);
  return DropDownType(mode);
}

void DropDownListCtrl::Init() {
  ArrowButton->onClick = Delegate<>::to<&DropDownListCtrl::OnArrow>(this);
  RedDotCtrl->SetType(RedNodeType::eWarning);
  mainUIButtonCtrl->Init();
}

void DropDownListCtrl::OnUpdate(float dt) {
  mainUIButtonCtrl->OnUpdate(dt);
  if ((sinceLook_ += dt) < 1) return;
  sinceLook_ = 0;
  ShowRedDot();  // dots of its icons can change at any time
}

void DropDownListCtrl::OnArrow() {
  const bool folded = Type() == DropDownType::eSingle;
  GLog::Log("{0}.ArrowButton dropDownType:{1} showCount:{2}", "DropDownListCtrl", int(Type()), showCount_);
  if (folded || showCount_ > 1) {
    PlayerPrefsMgr::SetDropDownValue(DropIndex, folded ? DropDownData::eMultiple : DropDownData::eSingle);
  }
  Refresh();
}

void DropDownListCtrl::Refresh() {
  const DropDownType type = Type();
  const bool folded = type == DropDownType::eSingle;
  showCount_ = mainUIButtonCtrl->GetShowCount();
  ArrowImage->object().setEuler({0, 0, folded ? 0 : 180});
  ShowRedDot();
  mainUIButtonCtrl->Refresh();
  const float height = mainUIButtonCtrl->GetSizeY(type);
  Scroll->setEnabled(!folded);
  Rect& view = *Scroll->object().rect();
  view.setWidth(mainUIButtonCtrl->GetSizeX(type, showCount_));
  view.setHeight(height);
  Scroll->content->setWidth(mainUIButtonCtrl->GetContentSizeX(showCount_));
  Scroll->content->setHeight(height);
  layoutNow(*DropDownListBg);
  object().setActive(showCount_ > 0);
}

}  // namespace Vorneth::UI
}  // namespace game
