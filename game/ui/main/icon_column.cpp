/*
 * Arranges the visible icons in columns of RowCount and fits a scrolling view around them, which
 * the arrow folds to the size of one icon. The drop-down's Refresh counts the visible icons, lets
 * MainUIButtonCtrl sort and place them, and then asks it for the sizes of the view and its
 * content. Visibility isn't stored: shown() asks the icons anew, so counts, positions and sizes
 * agree only while their answers stay the same. Folding just changes a setting, which Refresh
 * reads back; it doesn't deactivate the icons.
 */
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

// Keeps the order of m_buttons, so positions follow the priorities only once Refresh has sorted
// them.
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
  // A stable sort, so icons of equal priority don't swap places from one refresh to the next.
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
  int count = 0, column = 0;
  for (MainUIButtonBase* icon : shown()) {
    // With five rows, icons 1, 6 and 11 begin a new column at the top. Below that, y falls by each
    // icon's own height, so heights may differ.
    if (++count % RowCount == 1) {
      at = {Padding.x + Padding.y + float(column++) * (ItemSize.x + Spacing.x), -Padding.z};
    }
    icon->object().rect()->setAnchored({(at.x - Spacing.x) * float(Alignment), at.y});
    at.y -= icon->GetRectHeight() + Spacing.y;
  }
}

float MainUIButtonCtrl::GetSizeX(DropDownType type, int showCount) const {
  // With 11 icons, 5 rows and 2 visible columns, the open view is two columns wide while
  // GetContentSizeX allows for three; the third is reached by scrolling.
  const int columns = type == DropDownType::eMultiple && showCount > RowCount ? ColumnCount : 1;
  return (ItemSize.x + Spacing.x) * float(columns) + Padding.x + Padding.y - Spacing.x;
}

float MainUIButtonCtrl::GetSizeY(DropDownType type) const {
  float highest = ItemSize.y + Spacing.y;
  if (type == DropDownType::eMultiple) {  // the highest full column, or the only one
    float column = highest = 0;
    int count = 0;
    for (MainUIButtonBase* icon : shown()) {
      column += icon->GetRectHeight() + Spacing.y;
      // Three icons of height 124 with a spacing of 10 add up to 402; the spacing below the last
      // one is taken off at the end, which leaves 392 plus the padding. A later column counts only
      // once it is full: with seven icons, the last two don't change the result.
      if (++count <= RowCount) highest = column;
      if (count % RowCount == 0) highest = std::max(highest, std::exchange(column, 0.f));
    }
  }
  return highest + Padding.z + Padding.w - Spacing.y;
}

float MainUIButtonCtrl::GetContentSizeX(int showCount) const {
  if (showCount < 1) return 0;
  // Rounds up: 6 icons with 5 rows give (6 + 4) / 5 = 2 columns.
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
  // The cast relies on both enums giving folded and open the same numbers.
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
  // A folded column can always be opened, but folding needs more than one icon, as counted by the
  // last Refresh.
  if (folded || showCount_ > 1) {
    PlayerPrefsMgr::SetDropDownValue(DropIndex, folded ? DropDownData::eMultiple : DropDownData::eSingle);
  }
  Refresh();
}

void DropDownListCtrl::Refresh() {
  const DropDownType type = Type();
  const bool folded = type == DropDownType::eSingle;
  showCount_ = mainUIButtonCtrl->GetShowCount();
  object().setActive(showCount_ > 0);               // before its icons begin to count down
  ArrowButton->object().setActive(showCount_ > 1);  // a single icon can't be folded
  ArrowImage->object().setEuler({0, 0, folded ? 0 : 180});
  ShowRedDot();
  // Comes before the height is read, since OnRefresh may change what an icon answers to
  // GetRectHeight.
  mainUIButtonCtrl->Refresh();
  const float height = mainUIButtonCtrl->GetSizeY(type);
  Scroll->setEnabled(!folded);
  Rect& view = *Scroll->object().rect();
  view.setWidth(mainUIButtonCtrl->GetSizeX(type, showCount_));
  view.setHeight(height);
  Scroll->content->setWidth(mainUIButtonCtrl->GetContentSizeX(showCount_));
  Scroll->content->setHeight(height);
  layoutNow(*DropDownListBg);
}

}  // namespace Vorneth::UI
}  // namespace game
