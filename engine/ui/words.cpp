// Script words for the UI: tap, drag, up, until and print.
//
// Name a node by the end of its path: "Buttons/Resume". If several match, the topmost counts. Distances are in design
// units.
#include <ranges>
#include <stdexcept>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/script.h"
#include "engine/base/log.h"
#include "engine/ui/controls.h"
#include "engine/ui/showing.h"

namespace engine {

namespace {

// Used by tap only. until brings its own, longer limit.
constexpr float Patience = 5;  // seconds to wait until something appears

// Compares from the end of the path while climbing the parents. "Buttons/Resume" first needs an
// object named "Resume", then cuts the path to "Buttons" and needs that name on its direct parent.
// The names must follow each other without gaps, and running out of parents before the path ends
// is a mismatch.
bool isCalled(const Object* object, std::string_view path) {
  for (; object; object = object->parent()) {
    const size_t slash = path.rfind('/');
    if (object->name != path.substr(slash == path.npos ? 0 : slash + 1)) return false;
    if (slash == path.npos) return true;
    path = path.substr(0, slash);
  }
  return false;
}

// The topmost matching object that shows something or contains something that does.
Object* findShown(std::string_view path) {
  // Items run from back to front, so the reversed list meets the topmost match first.
  for (const Showing::Item& item : std::views::reverse(showing().items)) {
    // Climbing lets a path name a container that draws nothing itself, as long as something inside
    // it is shown.
    for (Object* at = &item.component->object(); at; at = at->parent()) {
      if (isCalled(at, path)) return at;
    }
  }
  return nullptr;
}

// Depth first, with the last child first. An inactive object ends the search for everything below
// it, and a parent that matches wins over its children.
const Object* findActive(const Object& from, std::string_view path) {
  if (!from.active()) return nullptr;
  if (isCalled(&from, path)) return &from;
  for (int i = from.childCount(); i-- > 0;) {
    if (const Object* found = findActive(from.child(i), path)) return found;
  }
  return nullptr;
}

const Object* findActive(std::string_view path) {
  // What is shown comes first. Only then are the trees searched, which also finds active nodes
  // that draw nothing.
  if (const Object* shown = findShown(path)) return shown;
  for (const Object* root : std::views::reverse(roots())) {
    if (const Object* found = findActive(*root, path)) return found;
  }
  return nullptr;
}

// The node's centre, if a touch there reaches the node or something inside it.
std::optional<vec2> touchable(std::string_view path) {
  const Object* object = findShown(path);
  if (!object || !object->rect()) return {};
  const auto corners = object->rect()->corners();
  const vec2 centre = toScreen(vec2(corners[0] + corners[2]) * 0.5f);
  // The touch may land on a part inside the node, such as a text on a button, so its parents are
  // tried too. If nothing is hit, the loop doesn't run.
  for (const Object* at = hit(centre); at; at = at->parent()) {
    if (at == object) return centre;
  }
  return {};
}

void feed(PointerEvent::Kind kind, vec2 at) { feedPointer({kind, ScriptedPointer, at}); }

// The name is taken by value because the routine still needs it after its first wait, when the
// caller's string may be gone.
Routine tap(std::string node) {
  const double end = now().realTime + Patience;
  while (!touchable(node)) {
    if (now().realTime >= end) throw std::runtime_error("there is no " + node + " that could be touched");
    co_await nextFrame();
  }
  // Nothing waits between the last check and this call, so there is a value to take. Up uses the
  // same point, even if the node moves meanwhile.
  const vec2 at = *touchable(node);
  feed(PointerEvent::Kind::Down, at);
  co_await frames(2);
  feed(PointerEvent::Kind::Up, at);
  co_await nextFrame();
}

vec2 dragged{0};  // where the last drag ended

Routine drag(float fromX, float fromY, float toX, float toY, float seconds, std::optional<std::string> hold) {
  const vec2 from = toScreen({fromX, fromY});
  dragged = toScreen({toX, toY});
  // One move per frame, counted for 60 frames a second: 0.5 seconds give 30 moves. At least one
  // keeps the division below valid, so 0 seconds jump straight to the end.
  const int steps = std::max(int(seconds * 60), 1);
  feed(PointerEvent::Kind::Down, from);
  for (int i = 1; i <= steps; ++i) {
    co_await nextFrame();
    feed(PointerEvent::Kind::Move, glm::mix(from, dragged, float(i) / float(steps)));
  }
  co_await nextFrame();
  // With hold, whatever its text, the finger stays down at dragged until the script calls up.
  if (!hold) feed(PointerEvent::Kind::Up, dragged);
}

Routine up() {
  feed(PointerEvent::Kind::Up, dragged);
  co_await nextFrame();
}

// Checks before it waits, so a node that is already active costs no frame.
Routine awaitActive(std::string node, std::optional<float> seconds) {
  const double end = now().realTime + seconds.value_or(60);
  while (!findActive(node)) {
    if (now().realTime >= end) throw std::runtime_error(node + " has not become active");
    co_await nextFrame();
  }
}

Routine print(std::string node) {
  const Object* object = findActive(node);
  const Label* label = object ? object->below<Label>(false) : nullptr;
  if (!label) throw std::runtime_error("there is no " + node + " with a text");
  log(Severity::Plain, label->get());
  co_return;
}

AT_START(word("tap", tap) && word("drag", drag) && word("up", up) && word("until", awaitActive) &&
         word("print", print));

}  // namespace
}  // namespace engine
