/*
 * Keeps a flat list of everything the UI shows, from back to front, for drawing and for finding
 * what a pointer hits. Walk goes through the object trees of the outer canvases, parents before
 * children, and then sorts the items by level. Groups and masks become scopes, each linked to the
 * one around it by index; alpha() and cuts() follow these links outwards until -1. The list is
 * rebuilt only when changes.order differs from its last known value.
 */
#include "engine/ui/showing.h"

#include <algorithm>
#include <numeric>

namespace engine {

namespace {

// Compared member by member, ui first: order -5 in the layer "UI" is still in front of order 100
// outside it.
struct Level {
  bool ui = false;  // the layer "UI", in front of the unnamed one
  int order = 0;
  auto operator<=>(const Level&) const = default;
};

class Walk {
 public:
  explicit Walk(Showing& into) : into_(into) {}

  // Level, canvas and scope are passed by value, so changes reach the children but not the
  // siblings. An inactive object hides its whole subtree.
  void enter(const Object& object, Level level, const Canvas* canvas, int scope) {
    if (!object.active() || object.isStandIn()) return;
    Showing::Scope own{scope, nullptr, nullptr};
    // A separate pass before the visuals, so that a canvas, group or mask applies to its own
    // object's visuals wherever it stands among the components.
    for (const Component* one = object.first(); one; one = one->next()) {
      if (!one->isEnabled()) continue;
      const Kind* kind = &one->kind();
      if (kind == &kindOf<Canvas>()) {
        const auto* inner = static_cast<const Canvas*>(one);
        // A nested canvas without its own order keeps the level around it, but still becomes the
        // canvas of its items.
        if (!canvas || inner->ownOrder) level = {inner->layer == "UI", inner->order};
        canvas = inner;
      } else if (kind == &kindOf<Group>()) {
        own.group = static_cast<const Group*>(one);
      } else if (kind == &kindOf<Mask>()) {
        own.mask = object.rect();
      }
    }
    if (own.group || own.mask) {
      scope = int(into_.scopes.size());
      into_.scopes.push_back(own);
    }
    for (Component* one = object.first(); one; one = one->next()) {
      if (!one->kind().visual || !one->isEnabled()) continue;
      Visual* visual = one->kind().visual(*one);
      // Such a level holds for this visual alone; the children still get the level of the canvas.
      const auto alone = visual->ownLevel();
      levels_.push_back(alone ? Level{alone->layer == "UI", alone->order} : level);
      into_.items.push_back({one, visual, canvas, scope});
    }
    for (int i = 0; i < object.childCount(); ++i) enter(object.child(i), level, canvas, scope);
  }

  void sort() {
    if (std::is_sorted(levels_.begin(), levels_.end())) return;
    std::vector<size_t> order(levels_.size());
    std::iota(order.begin(), order.end(), size_t(0));
    // Stable, so that items of one level stay in tree order. levels_ itself is not reordered, so
    // sort() may run only once, after the last enter().
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) { return levels_[a] < levels_[b]; });
    std::vector<Showing::Item> sorted;
    for (const size_t i : order) sorted.push_back(into_.items[i]);
    into_.items = std::move(sorted);
  }

 private:
  Showing& into_;
  std::vector<Level> levels_;  // of each item
};

}  // namespace

const Showing& showing() {
  static Showing now;
  static uint64_t known = 0;
  if (known == changes.order) return now;
  known = changes.order;
  now.items.clear();
  now.scopes.clear();
  Walk walk(now);
  for (const Canvas* canvas : outerCanvases()) walk.enter(canvas->object(), {}, nullptr, -1);
  walk.sort();
  return now;
}

float Showing::alpha(int scope) const {
  float alpha = 1;
  for (; scope >= 0; scope = scopes[size_t(scope)].outer) {
    // Read at each call, so a changed alpha needs no rebuild. Two nested groups at 0.5 give 0.25.
    if (const Group* group = scopes[size_t(scope)].group) alpha *= group->alpha;
  }
  return alpha;
}

bool Showing::cuts(int scope, vec2 ui) const {
  for (; scope >= 0; scope = scopes[size_t(scope)].outer) {
    const Rect* mask = scopes[size_t(scope)].mask;
    if (mask && !contains(*mask, ui)) return true;
  }
  return false;
}

// Solves at = x * right + y * up, which also works for rotated rectangles. With right (100, 0), up
// (0, 50) and at (25, 10), area is 5000, x is 0.25 and y is 0.2. The right and upper edges are
// outside, so neighbours do not share a point.
bool contains(const Rect& rect, vec2 ui) {
  const auto corners = rect.corners();
  const vec2 up = vec2(corners[1] - corners[0]), right = vec2(corners[3] - corners[0]), at = ui - vec2(corners[0]);
  const auto cross = [](vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; };
  const float area = cross(right, up);  // 0 if its scale is 0
  const float x = cross(at, up) / area, y = cross(right, at) / area;
  return x >= 0 && x < 1 && y >= 0 && y < 1;  // false for NaN, too
}

}  // namespace engine
