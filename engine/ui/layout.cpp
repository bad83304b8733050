// Active arrangers are in one list. Before a picture, those whose content or size has changed are laid out with
// everything below them, outer ones first.
#include "engine/ui/layout.h"

#include <algorithm>
#include <ranges>

#include "engine/app/frame.h"
#include "engine/base/guard.h"

namespace engine {

namespace {

std::vector<Arranger*> active;
bool arranging = false;  // ignores changes that the layout itself makes

vec2 sizeOf(const Rect& rect) {
  const vec4 area = rect.area();
  return {area.z, area.w};
}

// An Element takes precedence; then the largest wish of the others counts.
Wish wishOf(const Object& object, int axis) {
  Wish all, element;
  for (Component* one = object.first(); one; one = one->next()) {
    const auto* sized = one->isEnabled() ? dynamic_cast<const Sized*>(one) : nullptr;
    if (!sized) continue;
    const Wish wish = sized->wish(axis);
    // Elements are collected apart, because their values win even when they are smaller. A value
    // of -1 survives the maximum, so it still means not set.
    Wish& into = &one->kind() == &kindOf<Element>() ? element : all;
    into.least = std::max(into.least, wish.least);
    into.preferred = std::max(into.preferred, wish.preferred);
    into.flexible = std::max(into.flexible, wish.flexible);
  }
  const auto first = [](float wanted, float otherwise) { return wanted >= 0 ? wanted : otherwise; };
  // Each value is decided by itself: an Element with only a preferred size of 200 beside an image
  // with {0, 64, -1} gives {0, 200, -1}.
  return {first(element.least, all.least), first(element.preferred, all.preferred),
          first(element.flexible, all.flexible)};
}

template <class Call>
void eachArranger(const Object& object, Call call) {
  for (Component* one = object.first(); one; one = one->next()) {
    auto* arranger = one->isEnabled() ? dynamic_cast<Arranger*>(one) : nullptr;
    if (arranger) call(*arranger);
  }
}

void gather(const Object& object, std::vector<Arranger*>& into) {
  // An object's own arrangers go in before those of its children, which gives the outer-first
  // order that settle() needs.
  eachArranger(object, [&](Arranger& one) { into.push_back(&one); });
  for (int i = 0; i < object.childCount(); ++i) {
    if (object.child(i).activeSelf()) gather(object.child(i), into);
  }
}

void layoutChanged(float) {
  static uint64_t settled = 0;
  if (settled == changes.last) return;
  std::vector<std::pair<int, Arranger*>> byDepth;
  for (Arranger* one : active) {
    int depth = 0;
    for (const Object* at = &one->object(); at; at = at->parent()) ++depth;
    byDepth.emplace_back(depth, one);
  }
  // An ancestor has a smaller depth than anything below it, so sorting by depth puts outer
  // arrangers first.
  std::ranges::stable_sort(byDepth, {}, &std::pair<int, Arranger*>::first);
  std::vector<Arranger*> outerFirst;
  for (const auto& [depth, one] : byDepth) outerFirst.push_back(one);
  Arranger::settle(outerFirst);
  // Read after the layout, so that changes it made itself don't start another one.
  settled = changes.last;
}

// Once before routines run at the end of the frame, and once for changes that they make.
AT_START(fill(Step::Layout, layoutChanged) && fill(Step::Removal, layoutChanged));

AT_START(registerComponent<Row>("row") && registerComponent<Column>("column") && registerComponent<Grid>("grid") &&
         registerComponent<Fit>("fit") && registerComponent<Element>("element"));

}  // namespace

void relayout(const Object& object) {
  if (arranging) return;
  ++changes.last;
  for (const Object* at = &object; at; at = at->parent()) {
    bool any = false;
    eachArranger(*at, [&](Arranger& one) { any = one.stale_ = true; });
    // The starting object may have no arranger, such as a text in a row, so the walk still goes on
    // to its parent. Higher up, the first object without one ends it.
    if (!any && at != &object) break;  // no arranger here, so nothing above depends on it
  }
}

void layoutNow(Rect& rect) {
  std::vector<Arranger*> inside;
  gather(rect.object(), inside);
  for (Arranger* one : inside) one->stale_ = true;
  Arranger::settle(inside);
}

// ---- arrangers

// First, from the inside out, arrangers take the size of their content. Then, from the outside in, groups place their
// children and may resize them. So a group's size is compared only when its turn comes.
void Arranger::settle(std::span<Arranger* const> outerFirst, int axis) {
  // Inner ones come first, so an outer one that follows its content already measures their new
  // sizes.
  for (Arranger* one : std::views::reverse(outerFirst)) {
    if (one->stale_ && one->followsContent()) one->arrange(axis);
  }
  for (Arranger* one : outerFirst) {
    // Outer groups have had their turn and may have resized this one, while size_ still holds the
    // size after the last layout.
    const bool resized = one->size_ != sizeOf(*one->object().rect());
    if ((one->stale_ || resized) && !one->followsContent()) one->arrange(axis);
  }
}

void Arranger::settle(std::span<Arranger* const> outerFirst) {
  arranging = true;
  guarded([&] {  // classes of the game may throw in wish()
    settle(outerFirst, 0);
    settle(outerFirst, 1);
  });
  arranging = false;
  // Cleared only after both axes, because the pass for heights needs the same marks as the one for
  // widths.
  for (Arranger* one : outerFirst) {
    one->stale_ = false;
    one->size_ = sizeOf(*one->object().rect());
  }
}

void Arranger::enabled() {
  active.push_back(this);
  relayout(object());
}

void Arranger::disabled() { std::erase(active, this); }

void Fit::arrange(int axis) {
  const Wish wish = wishOf(object(), axis);
  // With {40, -1, -1} the size is 40. If neither value is set, the result is negative and the
  // rectangle keeps its size.
  const float size = std::max(wish.preferred, wish.least);
  if (size < 0) return;
  if (axis == 0 && width) object().rect()->setWidth(size);
  if (axis == 1 && height) object().rect()->setHeight(size);
}

void Element::describe(Fields<Element>& f) { f.value(FIELDS(Element, least, preferred, flexible, ignore)); }

// ---- groups

void LayoutGroup::describe(Fields<LayoutGroup>& f) { f.value(FIELDS(LayoutGroup, padding, align, reverse)); }

float LayoutGroup::inner(int axis) const { return sizeOf(*object().rect())[axis] - around(axis); }

float LayoutGroup::start(int axis, float needed) const {
  const float spare = inner(axis) - needed;
  // The alignment counts upwards but positions count from the top, hence 1 - min.y. With a left
  // padding of 10, 200 units to spare and centred children, a row begins at 10 + 200 * 0.5 = 110.
  return axis == 0 ? padding->x + spare * align->min.x : padding->z + spare * (1 - align->min.y);
}

std::vector<Rect*> LayoutGroup::children() const {
  std::vector<Rect*> all;
  for (int i = 0; i < object().childCount(); ++i) {
    const Object& child = object().child(i);
    const Element* element = child.get<Element>();
    if (child.activeSelf() && child.rect() && !(element && element->ignore)) all.push_back(child.rect());
  }
  if (reverse) std::ranges::reverse(all);
  return all;
}

bool readValue(std::string_view text, Line::Stretch& stretch) {
  return readName(text, stretch, {"none", "width", "height"});
}

void Line::describe(Fields<Line>& f) { f.also<LayoutGroup>().value(FIELDS(Line, spacing, stretch)); }

Wish Line::wishOf(const Rect& child, int axis) const {
  const float size = sizeOf(child)[axis];
  const Stretch own = axis == 0 ? Stretch::Width : Stretch::Height;
  // Without stretching on this axis, least and preferred are both the current size, so arrange()
  // neither shrinks nor grows the child.
  if (stretch != own) return {size, size, 0};
  const Wish wish = engine::wishOf(child.object(), axis);
  const float least = std::max(wish.least, 0.f);
  return {least, std::max(wish.preferred < 0 ? size : wish.preferred, least), std::max(wish.flexible, 0.f)};
}

Wish Line::wish(int axis) const {
  Wish all{0, 0, 0};
  const std::vector<Rect*> children = this->children();
  for (const Rect* child : children) {
    const Wish wish = wishOf(*child, axis);
    // Sizes add up along the line; across it, the largest child counts. Widths of 50 and 80 in a
    // row with spacing 10 and no padding give 140.
    const auto join = [&](float& sum, float one) { sum = axis == along_ ? sum + one : std::max(sum, one); };
    join(all.least, wish.least);
    join(all.preferred, wish.preferred);
    join(all.flexible, wish.flexible);
  }
  const float gaps = axis == along_ && !children.empty() ? spacing * float(children.size() - 1) : 0;
  return {all.least + gaps + around(axis), all.preferred + gaps + around(axis), all.flexible};
}

void Line::arrange(int axis) {
  const std::vector<Rect*> children = this->children();
  const float room = inner(axis);
  if (axis != along_) {
    for (Rect* child : children) {
      if (child->anchorMin()[axis] != child->anchorMax()[axis]) continue;  // stretched: follows the group by itself
      const Wish wish = wishOf(*child, axis);
      // A flexible child fills the room, others get at most the room. The least size wins over
      // both: with a room of 30 and a least size of 50, the child is 50 and sticks out.
      const float size = std::max(wish.least, wish.flexible > 0 ? room : std::min(room, wish.preferred));
      child->setInset(axis, start(axis, size), size);
    }
    return;
  }
  // Each child gets its preferred size. Extra space goes to flexible children; missing space comes from those above
  // their least size.
  const Wish all = wish(axis);
  const float preferred = all.preferred - around(axis), least = all.least - around(axis);
  // The share of the way from preferred to least size that each child gives up. For 300 preferred,
  // 100 least and a room of 250 it is 50 / 200 = 0.25, so a child with least 40 and preferred 200
  // gets 160. In a room below the least size it stays 1 and the children stick out.
  const float lack = preferred > least ? std::clamp((preferred - room) / (preferred - least), 0.f, 1.f) : 0;
  // Extra space for one unit of flexible: a room of 400, 300 preferred and shares of 1 and 3 give
  // 25, so the children grow by 25 and 75.
  const float spare = all.flexible > 0 ? std::max(room - preferred, 0.f) / all.flexible : 0;
  float at = start(axis, preferred - lack * (preferred - least) + spare * all.flexible);
  for (Rect* child : children) {
    const Wish wish = wishOf(*child, axis);
    const float size = wish.preferred - lack * (wish.preferred - wish.least) + spare * wish.flexible;
    child->setInset(axis, at, size);
    at += size + spacing;
  }
}

void Grid::describe(Fields<Grid>& f) { f.also<LayoutGroup>().value(FIELDS(Grid, cell, spacing, columns)); }

ivec2 Grid::count(int cells) const {
  int across = columns;
  // The last cell has no spacing after it, so one is added to the width: 320 with cells of 100 and
  // spacing 10 gives 330 / 110 = 3. The lower bound of 1 keeps the divisor above zero.
  if (across <= 0) across = int((inner(0) + spacing->x) / std::max(cell->x + spacing->x, 1.f));
  across = std::max(across, 1);
  return {across, (cells + across - 1) / across};
}

Wish Grid::wish(int axis) const {
  const int lines = count(int(children().size()))[axis];
  // Without lines the subtraction would go below 0; the maximum then leaves just the padding.
  const float size = around(axis) + std::max(float(lines) * ((*cell)[axis] + (*spacing)[axis]) - (*spacing)[axis], 0.f);
  return {size, size, 0};
}

void Grid::arrange(int axis) {
  const std::vector<Rect*> children = this->children();
  const int cells = int(children.size()), across = count(cells).x;
  const float size = (*cell)[axis], pitch = size + (*spacing)[axis];
  // Only columns in use count, so two cells in a grid with room for three are aligned as two.
  const int lines = axis == 0 ? std::min(across, cells) : count(cells).y;
  const float first = start(axis, float(lines) * pitch - (*spacing)[axis]);
  for (int i = 0; i < cells; ++i) {
    children[size_t(i)]->setInset(axis, first + pitch * float(axis == 0 ? i % across : i / across), size);
  }
}

}  // namespace engine
