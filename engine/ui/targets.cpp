#include "engine/ui/targets.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/scroll.h"
#include "engine/ui/showing.h"

namespace engine {

namespace {

// The component that receives a press on this graphic. Sticks and lists don't count, since they are for dragging.
Component* pressedThrough(const Object* from) {
  for (; from; from = from->parent()) {
    for (Component* one = from->first(); one; one = one->next()) {
      if (!one->isEnabled()) continue;
      if (dynamic_cast<Drags*>(one)) return nullptr;
      if (dynamic_cast<Presses*>(one) || dynamic_cast<Clicks*>(one)) return one;
    }
  }
  return nullptr;
}

vec4 areaOf(const Rect& rect) {
  const auto corners = rect.corners();
  const vec2 one = corners[0], other = corners[2];
  return {glm::min(one, other), glm::max(one, other)};
}

const Rect& viewOf(const Scroll& list) { return list.view ? *list.view : *list.object().rect(); }

vec2 middle(vec4 area) { return vec2(area.x + area.z, area.y + area.w) / 2.f; }

// A point in the area, in pixels, where a touch reaches an object that passes the test.
template <class F>
std::optional<vec2> touchIn(vec4 area, F isMeant) {
  constexpr float shares[] = {0.5f, 0.12f, 0.88f};
  for (const float y : shares) {
    for (const float x : shares) {
      const vec2 at = toScreen({glm::mix(area.x, area.z, x), glm::mix(area.y, area.w, y)});
      const bool isSeen = glm::clamp(at, vec2(0), screenSize()) == at;  // panels cover only the screen
      if (isSeen && isMeant(hit(at))) return at;
    }
  }
  return {};
}

bool isBehind(const Object* touched, const Scroll& list) {
  for (const Showing::Item& item : showing().items) {  // from bottom to top
    const Object& object = item.component->object();
    if (&object == touched) return true;
    if (object.above<Scroll>() == &list) return false;
  }
  return false;
}

// The part of a list's view that isn't covered at the top or bottom, for example by the tabs of the main screen.
vec4 openView(const Scroll& list) {
  constexpr float Step = 40, Least = 0.5f;  // of its height; if less is open, something else covers the list
  const vec4 whole = areaOf(viewOf(list));
  vec4 open = whole;
  const auto isOpen = [&](float y) {
    const Object* touched = hit(toScreen({(whole.x + whole.z) / 2, y}));
    return touched && (touched->above<Scroll>() == &list || isBehind(touched, list));  // there may be gaps in the list
  };
  while (open.y < open.w && !isOpen(open.y + 1)) open.y += Step;
  while (open.y < open.w && !isOpen(open.w - 1)) open.w -= Step;
  return open.w - open.y > Least * (whole.w - whole.y) ? open : whole;
}

bool isBeyondEdge(const Target& target) {
  const Scroll* list = target.what->object().above<Scroll>();
  if (!list || !list->isEnabled()) return false;  // one that can't scroll never shows it
  const vec4 view = openView(*list);
  const vec2 at = middle(target.area);
  const auto isInList = [&](const Object* touched) { return touched && touched->above<Scroll>() == list; };
  return (at.x < view.x || at.x > view.z || at.y < view.y || at.y > view.w) && touchIn(view, isInList);
}

}  // namespace

// The area to mark: where a touch presses the component, including parts such as the name below an icon.
//
// A component of nearly the screen's size (its scale doesn't matter, since it may be opening) is marked at its text.
// Without a text it only closes what is in front of it, as the back key does, and isn't a target.
static std::optional<vec4> touchedArea(const Component& what) {
  const Rect& rect = *what.object().rect();
  vec4 area = areaOf(rect);
  if (area.z - area.x <= 1 || area.w - area.y <= 1) return {};
  if (const vec2 own(rect.area().z, rect.area().w), most = canvasSize() * 0.9f; own.x < most.x || own.y < most.y) {
    for (const Graphic* part : what.object().allBelow<Graphic>(false)) {
      if (!part->touch || pressedThrough(&part->object()) != &what) continue;
      const vec4 its = areaOf(*part->object().rect());
      area = vec4(glm::min(vec2(area), vec2(its)), glm::max(vec2(area.z, area.w), vec2(its.z, its.w)));
    }
    return area;
  }
  const auto* label = dynamic_cast<const Component*>(what.object().below<Label>(false));
  return label ? std::optional(areaOf(*label->object().rect())) : std::nullopt;
}

std::optional<Target> targetOf(Component& what) {
  if (!what.isEnabled() || !what.object().active()) return {};
  const auto area = touchedArea(what);
  if (!area) return {};
  const auto isWhat = [&](const Object* touched) { return pressedThrough(touched) == &what; };
  Target target{&what, *area, touchIn(areaOf(*what.object().rect()), isWhat)};
  return target.touch || isBeyondEdge(target) ? std::optional(target) : std::nullopt;
}

std::vector<Target> targets() {
  std::vector<Component*> seen;
  std::vector<Target> all;
  for (const Showing::Item& item : showing().items) {
    const Graphic* graphic = item.visual->graphic();
    Component* what = graphic && graphic->touch && !item.canvas->world ? pressedThrough(&graphic->object()) : nullptr;
    if (!what || std::ranges::find(seen, what) != seen.end()) continue;
    seen.push_back(what);
    if (const auto target = targetOf(*what)) all.push_back(*target);
  }
  return all;
}

void bring(const Target& target) {
  Scroll* list = target.what->object().above<Scroll>();
  if (!list || !list->isEnabled()) return;
  constexpr float Quickness = 5;  // the list moves a little further, to show the next row
  const vec4 view = openView(*list), part = areaOf(*target.what->object().rect());
  const vec2 below = glm::max(vec2(view) - vec2(part), vec2(0));
  const vec2 above = glm::max(vec2(part.z, part.w) - vec2(view.z, view.w), vec2(0));
  const vec2 way = (below - above) * Quickness;
  if (list->vertical && way.y != 0) list->velocity.y = way.y;
  if (list->horizontal && way.x != 0) list->velocity.x = way.x;
}

vec4 visibleArea(const Target& target) {
  const Scroll* list = target.what->object().above<Scroll>();
  vec4 area = target.area;
  if (!list) return area;
  const vec4 view = openView(*list);
  if (list->vertical) area.y = std::max(area.y, view.y), area.w = std::min(area.w, view.w);
  if (list->horizontal) area.x = std::max(area.x, view.x), area.z = std::min(area.z, view.z);
  return area;
}

const Target* nextTarget(const std::vector<Target>& all, const Target& from, vec2 way) {
  const bool isInRow = way.x != 0;
  const vec2 across(way.y, way.x);
  // The extent of an area along an axis.
  const auto span = [](vec4 area, vec2 axis) {
    const float one = glm::dot(vec2(area), axis), other = glm::dot(vec2(area.z, area.w), axis);
    return vec2(std::min(one, other), std::max(one, other));
  };
  const vec2 own = span(from.area, across) + vec2(-1, 1);  // it may be a point
  const Scroll* const list = from.what ? from.what->object().above<Scroll>() : nullptr;
  const Target* best = nullptr;
  float least = INFINITY;
  for (const Target& one : all) {
    const vec2 apart = middle(one.area) - middle(from.area);
    const float onwards = glm::dot(apart, way), sideways = std::abs(glm::dot(apart, across));
    const bool isInList = list && one.what->object().above<Scroll>() == list;
    if (one.what == from.what || onwards < 1 || (!one.touch && !isInList)) continue;
    const vec2 its = span(one.area, across), itsWay = span(one.area, way), ownWay = span(from.area, way);
    const float ahead = std::max(itsWay.x - ownWay.y, 0.f);
    const float shared = std::min(its.y, own.y) - std::max(its.x, own.x), aside = std::max(-shared, 0.f);
    // Lies beside, not that way. Rows are stricter, so that the mark stops at their ends.
    if (aside > 0 && sideways > (isInRow ? 3 : 5) * onwards) continue;
    if (aside > 0 && isInRow && itsWay.y < ownWay.y + 1) continue;  // ends where this one ends, but in another row
    float far = ahead + (isInRow ? 2.f : 1.f) * aside + 0.05f * onwards;
    // What isn't straight ahead comes later.
    const float straight = 2 * shared / std::min(its.y - its.x, own.y - own.x);
    far += (isInRow ? 700.f : 250.f) * (1 - glm::clamp(straight, 0.f, 1.f));
    // When going up, a neighbour that is barely higher comes last. The same holds for the other directions.
    if (aside > 0 && ahead <= 0) far += sideways > 2 * onwards ? 2000.f : isInRow ? 0.f : 500.f;
    // From something high, such as a picture, the mark goes to the top of the column beside it.
    far += isInRow ? 0.2f * std::min(sideways, std::abs(one.area.w - from.area.w)) : 0.5f * sideways;
    if (list && list->vertical && !isInList) far += 1000;  // the rest of the list comes first
    if (far < least) least = far, best = &one;
  }
  return best;
}

}  // namespace engine
