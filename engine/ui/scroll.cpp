#include "engine/ui/scroll.h"

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

constexpr float Slowing = 0.135f;  // share of the speed that is left after a second
constexpr float Return = 0.1f;     // seconds that pulled content takes to return, roughly
constexpr float Stiffness = 0.55f;
constexpr float Nothing = 0.01f;  // design units; smaller distances are invisible

AT_START(registerComponent<Scroll>("scroll"));

// A critically damped spring: it never overshoots, at any speed.
float spring(float from, float to, float& speed, float dt) {
  const float pull = 2 / Return, x = pull * dt;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float way = from - to, push = (speed + pull * way) * dt;
  speed = (speed - pull * push) * decay;
  return to + (way + push) * decay;
}

float resisted(float beyond, float view) {  // never exceeds the view's size, however far you pull
  return view <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(beyond) * Stiffness / view + 1)) * view, beyond);
}

// The wheel moves the innermost vertical list below the pointer; without one, the innermost horizontal list.
const Scroll* turnedAt(vec2 screen) {
  const Scroll* sideways = nullptr;
  for (const Object* at = hit(screen); at; at = at->parent()) {
    const Scroll* one = at->get<Scroll>();
    if (!one || !one->isEnabled()) continue;
    if (one->vertical) return one;
    if (!sideways) sideways = one;
  }
  return sideways;
}

float notchesFor(const Scroll& scroll) {
  float notches = 0;
  for (const PointerEvent& event : pointerEvents()) {
    if (event.kind == PointerEvent::Kind::Wheel && turnedAt(event.at) == &scroll) notches += event.turned;
  }
  return notches;
}

}  // namespace

void Scroll::describe(Fields<Scroll>& f) {
  f.maybe(FIELDS(Scroll, content, view))
      .set<&Scroll::setWay>("way")
      .keep(&Scroll::horizontal)
      .keep(&Scroll::vertical)
      .set<&Scroll::setEnd>("end")
      .keep(&Scroll::elastic);
}

bool Scroll::setWay(std::string_view text) {
  horizontal = text == "horizontal";
  vertical = text == "vertical";
  return horizontal || vertical;
}

bool Scroll::setEnd(std::string_view text) {
  elastic = text == "elastic";
  return elastic || text == "clamped";
}

Scroll::Bounds Scroll::bounds() const {
  const vec4 area = window().area();
  Bounds all{vec2(area), {area.z, area.w}, vec2(INFINITY), vec2(0)};
  vec2 max(-INFINITY);
  const vec4 inner = content->area();
  for (vec3 at : {vec3(inner.x, inner.y, 0), vec3(inner.x + inner.z, inner.y + inner.w, 0)}) {
    // Not by way of the world, where everything is in one place while a panel opens from a scale of 0.
    for (const Object* in = &content->object(); in && in != &window().object(); in = in->parent()) {
      at = in->toParent(at);
    }
    all.min = glm::min(all.min, vec2(at));
    max = glm::max(max, vec2(at));
  }
  all.size = max - all.min;
  // Content smaller than the view counts as equally large, so that it rests where its pivot puts it.
  const vec2 lacking = glm::max(all.viewSize - all.size, vec2(0));
  all.min -= lacking * content->pivot();
  all.size += lacking;
  return all;
}

vec2 Scroll::normalized() const {
  if (!content) return vec2(0);
  const Bounds now = bounds();
  const vec2 hidden = now.size - now.viewSize, shown = now.viewMin - now.min;
  return {hidden.x > 0 ? shown.x / hidden.x : 0, hidden.y > 0 ? shown.y / hidden.y : 0};
}

void Scroll::setNormalized(int axis, float position) {
  if (!content) return;
  const Bounds now = bounds();
  vec2 place = content->anchored();
  place[axis] += now.viewMin[axis] - position * (now.size - now.viewSize)[axis] - now.min[axis];
  content->setAnchored(place);
  velocity[axis] = 0;
}

// How far the content must move back after this move to fill the view again.
vec2 Scroll::excess(vec2 moved) const {
  const Bounds now = bounds();
  const vec2 low = now.viewMin - now.min - moved, high = low + now.viewSize - now.size;
  const vec2 back = glm::max(high, vec2(0)) + glm::min(low, vec2(0));
  return {horizontal && std::abs(back.x) > Nothing ? back.x : 0, vertical && std::abs(back.y) > Nothing ? back.y : 0};
}

void Scroll::moveTo(vec2 anchored) {
  const vec2 now = content->anchored();
  content->setAnchored({horizontal ? anchored.x : now.x, vertical ? anchored.y : now.y});
}

void Scroll::touch(Pointer&) { velocity = vec2(0); }

void Scroll::beginDrag(Pointer& pointer) {
  if (!isEnabled() || !content) return;
  dragging_ = true;
  pressed_ = window().object().toLocal(vec3(toUi(pointer.at), 0));
  start_ = content->anchored();
}

void Scroll::drag(Pointer& pointer) {
  if (!dragging_ || !isEnabled() || !content) return;
  vec2 place = start_ + vec2(window().object().toLocal(vec3(toUi(pointer.at), 0))) - pressed_;
  const vec2 back = excess(place - content->anchored());
  place += back;
  if (elastic) place -= vec2(resisted(back.x, bounds().viewSize.x), resisted(back.y, bounds().viewSize.y));
  moveTo(place);
}

void Scroll::endDrag(Pointer&) { dragging_ = false; }

void Scroll::late(float) {
  if (!content) return;
  if (const float notches = notchesFor(*this);
      notches != 0 && !dragging_ && (!vertical || bounds().size.y > bounds().viewSize.y + Nothing)) {
    constexpr float step = 200;  // design units that the list moves in total for each notch
    vertical ? void(velocity.y += notches * step * std::log(Slowing)) : turnPage(notches < 0 ? 1 : -1);
  }
  const float dt = now().realDt;
  const vec2 place = content->anchored();
  if (dragging_) {
    velocity = glm::mix(velocity, (place - last_) / dt, std::min(dt * 10, 1.f));
  } else if (const vec2 back = excess(vec2(0)); back != vec2(0) || velocity != vec2(0)) {
    vec2 next = place;
    for (const int axis : {0, 1}) {
      float& speed = velocity[axis];
      if (elastic && back[axis] != 0) {
        next[axis] = spring(place[axis], place[axis] + back[axis], speed, dt);
      } else {
        speed *= std::pow(Slowing, dt);
        next[axis] += speed * dt;
      }
      if (std::abs(speed) < 1) speed = 0;
    }
    if (!elastic) next += excess(next - place);
    moveTo(next);
  }
  last_ = content->anchored();
  const Bounds is = bounds(), was = std::exchange(known_, is).value_or(is);
  const auto differ = [](vec2 one, vec2 other) { return glm::distance(one, other) > Nothing; };
  if (differ(is.min, was.min) || differ(is.size, was.size) || differ(is.viewSize, was.viewSize)) onChange(normalized());
}

}  // namespace engine
