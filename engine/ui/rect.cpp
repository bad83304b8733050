/*
 * Computes the place and size of a rectangle from its anchors, pivot, offset and size delta.
 * arrange() does the work: it stores size_ and returns where the pivot lies in the parent. It asks
 * the parent for its area(), which brings that one up to date first, and so on upwards. The
 * setters only store values and report the change with moved(); a new size delta also asks for a
 * new layout.
 */
#include "engine/ui/rect.h"

#include <glm/common.hpp>

#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace engine {

namespace {

AT_START(registerComponent<Rect>("rect"));

struct Name {
  std::string_view name;
  Anchors anchors;
};
const Name names[] = {
    {"center", {}},
    {"top", {{0.5f, 1}, {0.5f, 1}}},
    {"bottom", {{0.5f, 0}, {0.5f, 0}}},
    {"left", {{0, 0.5f}, {0, 0.5f}}},
    {"right", {{1, 0.5f}, {1, 0.5f}}},
    {"top-left", {{0, 1}, {0, 1}}},
    {"top-right", {{1, 1}, {1, 1}}},
    {"bottom-left", {{0, 0}, {0, 0}}},
    {"bottom-right", {{1, 0}, {1, 0}}},
    {"fill", {{0, 0}, {1, 1}}},
};

}  // namespace

// A preset name is tried first, then four numbers: min x, min y, max x, max y. On failure the
// anchors stay as they were.
bool readValue(std::string_view text, Anchors& anchors) {
  for (const Name& known : names) {
    if (known.name != text) continue;
    anchors = known.anchors;
    return true;
  }
  vec4 numbers;
  if (!readValue(text, numbers)) return false;
  anchors = {{numbers.x, numbers.y}, {numbers.z, numbers.w}};
  return true;
}

void Rect::describe(Fields<Rect>& f) {
  f.value("at", &Rect::anchors_)
      .value("pivot", &Rect::pivot_)
      .value("pos", &Rect::anchored_)
      .value("size", &Rect::delta_);
}

// Decided for each axis: anchors (0, 1) and (1, 1) differ in x and agree in y, which gives a pivot
// of (0.5, 1).
vec2 Rect::pivot() const {
  if (pivot_) return *pivot_;
  const auto [min, max] = anchors_;
  return {min.x == max.x ? min.x : 0.5f, min.y == max.y ? min.y : 0.5f};
}

void Rect::setAnchors(vec2 min, vec2 max) {
  // Fixes the pivot before the anchors change, as one derived from them would change too: from
  // "center" to "top-left" it stays (0.5, 0.5).
  pivot_ = pivot();
  anchors_ = {min, max};
  moved(object());
}

void Rect::setPivot(vec2 pivot) {
  pivot_ = pivot;
  moved(object());
}

void Rect::setAnchored(vec2 place) {
  if (anchored_ == place) return;
  anchored_ = place;
  moved(object());
}

void Rect::setSizeDelta(vec2 delta) {
  if (delta_ == delta) return;
  delta_ = delta;
  moved(object());
  relayout(object());
}

// In a parent 400 wide with anchors from 0 to 1, a width of 300 is stored as a delta of -100. It
// therefore still follows later changes of the parent's size.
void Rect::setWidth(float width) { setSizeDelta({width - share().x, delta_.y}); }
void Rect::setHeight(float height) { setSizeDelta({delta_.x, height - share().y}); }

void Rect::setInset(int axis, float distance, float size) {
  const vec2 pivot = this->pivot();
  const float edge = axis == 0 ? 0 : 1;
  // The offset goes to the pivot, and y points up: 10 below the top with a size of 40 and a pivot
  // of 0.5 gives -10 - 20 = -30.
  const float place = axis == 0 ? distance + size * pivot.x : -distance - size * (1 - pivot.y);
  if (anchors_.min[axis] == edge && anchors_.max[axis] == edge && delta_[axis] == size && anchored_[axis] == place)
    return;
  // The offset was computed with this pivot, so it must not be derived again from the new anchors.
  pivot_ = pivot;
  anchors_.min[axis] = anchors_.max[axis] = edge;
  delta_[axis] = size;
  anchored_[axis] = place;
  moved(object());
}

vec4 Rect::area() const {
  object().worldPosition();  // updates size_
  // The pivot is the origin: a size of (200, 100) with pivot (0.5, 1) gives -100, -100, 200, 100.
  return {-pivot() * size_, size_};
}

std::array<vec3, 4> Rect::corners() const {
  const vec4 at = area();
  const float right = at.x + at.z, top = at.y + at.w;
  const Object& in = object();
  return {in.toWorld({at.x, at.y, 0}), in.toWorld({at.x, top, 0}), in.toWorld({right, top, 0}),
          in.toWorld({right, at.y, 0})};
}

vec2 Rect::share() const {
  const vec4 within = parentArea();
  return vec2(within.z, within.w) * (anchors_.max - anchors_.min);
}

// Zero without a parent rectangle, so the share is 0 and the size is the delta alone.
vec4 Rect::parentArea() const {
  const Rect* parent = object().parent() ? object().parent()->rect() : nullptr;
  return parent ? parent->area() : vec4(0);
}

vec2 Rect::anchorPoint() const {
  const vec4 within = parentArea();
  // With the parent's left at -200, a width of 400, anchors from 0 to 1 and a pivot of 0.25, x is
  // -200 + 100 = -100.
  return vec2(within) + vec2(within.z, within.w) * glm::mix(anchors_.min, anchors_.max, pivot());
}

Placement::Spot Rect::arrange() {
  const bool inner = object().parent() && object().parent()->rect();
  const Canvas* canvas = inner ? nullptr : object().get<Canvas>();
  if (canvas && !canvas->world) {  // fills the screen
    size_ = canvasSize();
    return {toUi(screenSize() * pivot()), toUi(screenSize()).x / size_.x};
  }
  size_ = share() + delta_;
  return {anchorPoint() + anchored_};
}

// Reverses the last line of arrange(): the place is the pivot's, in the parent's coordinates.
void Rect::moveTo(vec2 place) { setAnchored(place - anchorPoint()); }

Canvas* Rect::canvas() const { return object().above<Canvas>(); }

void Rect::displaced() { moved_ = ++changes.last; }

void Rect::restructured() {
  reordered();
  relayout(object());
}

}  // namespace engine
