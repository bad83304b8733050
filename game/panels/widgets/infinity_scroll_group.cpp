/*
 * Shows a long list through a small set of cells that are moved and refilled as the view scrolls.
 * Init prepares the cells, and Place gives them consecutive items from the first visible line on,
 * calls the fill callbacks through Tell and lets Measure update the size of the grid. Scrolled
 * rotates the cells when another line comes first, then calls Place again. The vector of cells
 * must stay sorted by item, because Place derives an item from a cell's position in it. A change
 * of size is announced through onSizeChange, which InfinityScrollContent uses to resize the
 * content.
 */
#include "game/panels/widgets/infinity_scroll_group.h"

#include "game/framework/format.h"

namespace game {

namespace {

AT_START(registerComponent<InfinityScrollGroup>("InfinityScrollGroup") &&
         registerComponent<InfinityScrollContent>("InfinityScrollContent"));

}  // namespace

bool readValue(std::string_view text, InfinityScrollGroup::Axis& axis) {
  return readName(text, axis, {"horizontal", "vertical"});
}

void InfinityScrollGroup::describe(Fields<InfinityScrollGroup>& f) {
  f.maybe(FIELDS(InfinityScrollGroup, copyItemChild, scrollRect))
      .value(FIELDS(InfinityScrollGroup, padding, cellSize, spacing, sortAxis, constraintCount, MinScrollLength));
}

void InfinityScrollGroup::created() {
  // The count is a divisor in lines and placeOf, so it must not be 0.
  constraintCount = std::max(constraintCount, 1);
  if (!scrollRect) scrollRect = object().above<Scroll>();
  if (scrollRect) scrollRect->onChange += Delegate<vec2>::to<&InfinityScrollGroup::Scrolled>(this);
}

// ---- number of items

void InfinityScrollGroup::Init(int displayCount, int count, Object* copyItem) {
  // Cells copied from another template can't be reused, so the spare ones are destroyed as well.
  // With no template or the same one, the existing cells stay.
  if (copyItem && copyItem != copyItemChild.get()) {
    for (const Cell& cell : rectChildren_) destroy(*cell.object);
    for (const Ref<Object>& cell : childCache_) destroy(*cell);
    rectChildren_.clear();
    childCache_.clear();
    copyItemChild = copyItem;
  }
  copyItemChild->setActive(false);
  SetDisplayCount(displayCount);
  // Place treats a hidden cell as new, so hiding them all makes it fill the visible ones again for
  // the new list.
  for (const Cell& cell : rectChildren_) cell.object->setActive(false);
  itemCount_ = count;
  Place(false);
}

void InfinityScrollGroup::SetDisplayCount(int newCount) {
  while (int(rectChildren_.size()) < newCount) {
    const bool spare = !childCache_.empty();
    Object& cell = spare ? *childCache_.back() : copy(*copyItemChild, &object());
    if (spare) childCache_.pop_back();
    if (!cell.rect()) throw std::invalid_argument("copyItem(" + cell.name + ") is not a RectTransform type");
    Rect& rect = *cell.rect();
    // Anchors and pivot are in the upper left corner, because placeOf measures from there.
    rect.setAnchors({0, 1}, {0, 1});
    rect.setPivot({0, 1});
    rect.setSizeDelta(cellSize);
    rectChildren_.push_back({&cell});
  }
  // Surplus cells are hidden and kept, so that a later increase needs fewer copies.
  while (int(rectChildren_.size()) > std::max(newCount, 0)) {
    rectChildren_.back().object->setActive(false);
    childCache_.push_back(rectChildren_.back().object);
    rectChildren_.pop_back();
  }
}

void InfinityScrollGroup::SetItemCount(int newCount) {
  itemCount_ = newCount;
  Place(false);
}

// ---- positions

vec2 InfinityScrollGroup::placeOf(int item) const {
  const ivec2 at(item % constraintCount, item / constraintCount);
  const vec2 steps = sortAxis == Axis::Horizontal ? vec2(at) : vec2(at.y, at.x);
  return vec2(padding.x, -padding.z) + steps * pitch() * vec2(1, -1);
}

ivec2 InfinityScrollGroup::PositionToGrid(vec2 place) const {
  // This reverses placeOf and drops the fraction, so a point in a gap belongs to the cell before
  // it: (115, −225) gives column 1, row 2.
  return ivec2((place * vec2(1, -1) - vec2(padding.x, padding.z)) / pitch());
}

int InfinityScrollGroup::PositionToRealIndex(vec2 place) const {
  const ivec2 at = PositionToGrid(place);
  return sortAxis == Axis::Horizontal ? at.x + at.y * constraintCount : at.y + at.x * constraintCount;
}

float InfinityScrollGroup::ContentPositionToRowIndex(vec2 content) const {
  return sortAxis == Axis::Horizontal ? (content.y - padding.z) / pitch().y : (-content.x - padding.x) / pitch().x;
}

// A cell that appears is filled for that, too.
void InfinityScrollGroup::Place(bool tellAll) {
  for (size_t k = 0; k < rectChildren_.size(); ++k) {
    Cell& cell = rectChildren_[k];
    Object& object = *cell.object;
    const int item = int(k) + constraintCount * lastRowIndex_;
    const int before = std::exchange(cell.item, item);
    // Visibility must be read before setActive below changes it. A cell whose item was −1 had none
    // yet and doesn't count as moved.
    const bool isNew = !object.activeSelf(), hasMoved = before >= 0 && item != before;
    object.name = Utils::FormatString("Item_({0})", item);
    object.rect()->setAnchored(placeOf(item));
    object.setActive(item < itemCount_);
    if (item >= itemCount_) continue;
    if (isNew) Tell(item, object);
    if (hasMoved || tellAll) Tell(item, object);
  }
  Measure();
}

void InfinityScrollGroup::Tell(int index, Object& cell) const {
  updateChildCallBack_(index, cell);
  for (Component* one = cell.first(); one; one = one->next()) {
    // The exact kind is the key, which is what makes the cast in ChildComponentAction valid.
    const auto action = updateChildComponentCallBack_.find(&one->kind());
    if (action != updateChildComponentCallBack_.end()) action->second->invoke(index, *one);
  }
}

void InfinityScrollGroup::Measure() {
  const bool down = sortAxis == Axis::Horizontal;
  const vec2 cells = down ? vec2(constraintCount, lines(itemCount_)) : vec2(lines(itemCount_), constraintCount);
  // The last cell has no gap after it, so one spacing is taken off. Ten items, four in a line,
  // make three lines: with cells of 100 and gaps of 10 the size is 430 by 320. An empty list could
  // become negative, hence the limit of 0 below.
  vec2 size = vec2(padding.x + padding.y, padding.z + padding.w) + cells * pitch() - spacing;
  float& along = down ? size.y : size.x;
  along = std::max(along, MinScrollLength);
  size = glm::max(size, vec2(0));
  object().rect()->setWidth(size.x);
  object().rect()->setHeight(size.y);
  if (size == size_) return;
  size_ = size;
  relayout(object());
  onSizeChange(size);
}

// ---- scrolling

void InfinityScrollGroup::Scrolled(vec2) {
  const float row = ContentPositionToRowIndex(scrollRect->content->anchored());
  // The last line that may come first still leaves enough lines for all cells: 40 items in lines
  // of four with 20 cells give 10 − 5 = 5. The clamp also covers scrolling beyond either end.
  const int last = std::max(lines(itemCount_) - lines(int(rectChildren_.size())), 0);
  const int first = std::clamp(int(row), 0, last);
  if (first == lastRowIndex_ || rectChildren_.empty()) return;
  // Cells whose items stay visible keep them: the others move to the opposite end.
  const int cells = int(rectChildren_.size()), turn = (first - lastRowIndex_) * constraintCount % cells;
  std::rotate(rectChildren_.begin(), rectChildren_.begin() + (turn + cells) % cells, rectChildren_.end());
  lastRowIndex_ = first;
  for (size_t k = 0; k < rectChildren_.size(); ++k) rectChildren_[k].object->setSibling(int(k));
  Place(false);
}

void InfinityScrollGroup::ScrollToItem(int itemIndex) {
  // An index outside the list is ignored. Otherwise the content moves at once, and the cells are
  // filled again at the end of the frame, even those that keep their item.
  if (itemIndex < 0 || itemIndex >= itemCount_) return;
  const float line = float(itemIndex / constraintCount);
  Rect& content = *scrollRect->content;
  if (sortAxis == Axis::Horizontal) {
    content.setAnchoredY(padding.z + pitch().y * line);
  } else {
    content.setAnchoredX(-padding.x - pitch().x * line);
  }
  start(ScrollToItemImpl());
}

Routine InfinityScrollGroup::ScrollToItemImpl() {
  co_await endOfFrame();
  Place(true);
}

// ---- size of the content

void InfinityScrollContent::created() {
  if (!mGroup) mGroup = object().below<InfinityScrollGroup>();
  if (mGroup) mGroup->onSizeChange += Delegate<vec2>::to<&InfinityScrollContent::FitContent>(this);
}

void InfinityScrollContent::FitContent(vec2 size) {
  // Only the scrolling direction follows the list; the other dimension of the content is left
  // alone.
  if (mGroup->Along() == InfinityScrollGroup::Axis::Vertical) {
    object().rect()->setWidth(size.x);
  } else {
    object().rect()->setHeight(size.y);
  }
}

}  // namespace game
