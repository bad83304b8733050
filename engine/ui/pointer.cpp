/*
 * Turns a frame's pointer events into calls on UI components. readPointers() runs in the input
 * step and hands each event except the wheel to press(), move() or lift(), in order of arrival. A
 * press finds the object under the pointer with hit() and settles who receives the press, click
 * and drag; later events go to those receivers wherever the pointer is. Each pointer id keeps its
 * Finger between frames. Hovering is worked out anew at every press and move.
 */
#include "engine/ui/pointer.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/base/guard.h"
#include "engine/ui/showing.h"

namespace engine {

float dragThreshold = 10;

namespace {

using Receiver = Ref<Component>;

struct Finger {
  Pointer pointer;
  bool down = false;
  std::vector<Receiver> over;  // receivers of enter(), inner ones first
  Receiver pressed, clicked, dragged;
};
std::map<int, Finger> fingers;

bool hears(const Receiver& receiver) { return receiver && receiver->object().active(); }

// The receivers come from allAbove<T>(), so the cast to T holds. hears() is asked before each
// event, as an earlier handler may have deactivated the receiver.
template <class T>
void send(const Receiver& to, void (T::*event)(Pointer&), Pointer& pointer) {
  if (hears(to)) guarded([&] { (dynamic_cast<T&>(*to).*event)(pointer); });
}

template <class T>
std::vector<Receiver> allAbove(const Object* from) {
  std::vector<Receiver> all;
  for (; from; from = from->parent()) {
    for (Component* one = from->first(); one; one = one->next()) {
      if (one->isEnabled() && dynamic_cast<T*>(one)) all.emplace_back(one);
    }
  }
  return all;
}

template <class T>
Receiver nearest(const Object* from) {
  const std::vector<Receiver> all = allAbove<T>(from);
  return all.empty() ? Receiver() : all.front();
}

// Only the difference between the two lists is sent: from a button to the panel around it, the
// button gets exit() and the panel nothing. A null object means exit() for all.
void hover(Finger& finger, const Object* object) {
  const std::vector<Receiver> left = std::exchange(finger.over, allAbove<Hovers>(object)), reached = finger.over;
  const auto in = [](const std::vector<Receiver>& list, const Receiver& one) {
    return std::ranges::find(list, one) != list.end();
  };
  for (const Receiver& one : left) {
    if (!in(reached, one)) send(one, &Hovers::exit, finger.pointer);
  }
  for (const Receiver& one : reached) {
    if (!in(left, one)) send(one, &Hovers::enter, finger.pointer);
  }
}

void move(Finger& finger, vec2 to) {
  Pointer& pointer = finger.pointer;
  pointer.moved = to - pointer.at;
  pointer.at = to;
  hover(finger, hit(to));
  if (!finger.down || !hears(finger.dragged)) return;
  if (!pointer.dragging) {
    // Measured from the press, not from the last event: with a threshold of 10, a move by (6, 8)
    // has length 10 and starts the drag.
    if (glm::length(to - pointer.pressedAt) < dragThreshold) return;
    pointer.dragging = true;
    // A press on another object ends here, with dragging already set; emptying pressed keeps
    // lift() from sending a second up(). On the same object, up() waits for lift().
    if (finger.pressed && &finger.pressed->object() != &finger.dragged->object()) {
      send(std::exchange(finger.pressed, {}), &Presses::up, pointer);
    }
    send(finger.dragged, &Drags::beginDrag, pointer);
  }
  send(finger.dragged, &Drags::drag, pointer);
}

void press(Finger& finger, vec2 at) {
  Pointer& pointer = finger.pointer;
  pointer.at = pointer.pressedAt = at;
  pointer.moved = vec2(0);
  pointer.dragging = false;
  const Ref<Object> object = hit(at);
  finger.down = true;
  finger.pressed = nearest<Presses>(object.get());
  finger.clicked = nearest<Clicks>(object.get());
  finger.dragged = nearest<Drags>(object.get());
  hover(finger, object.get());
  send(finger.pressed, &Presses::down, pointer);
  send(finger.dragged, &Drags::touch, pointer);
}

void lift(Finger& finger, vec2 at) {
  // The last stretch counts too: it can still start a drag, which rules out the click.
  if (at != finger.pointer.at) move(finger, at);
  Pointer& pointer = finger.pointer;
  finger.down = false;
  // Found before up() is sent, as its handler may change what lies under the pointer.
  const bool same = finger.clicked && nearest<Clicks>(hit(at)) == finger.clicked;
  send(finger.pressed, &Presses::up, pointer);
  if (same && !pointer.dragging) send(finger.clicked, &Clicks::click, pointer);
  if (pointer.dragging) send(finger.dragged, &Drags::endDrag, pointer);
  hover(finger, nullptr);
  finger.pressed = finger.clicked = finger.dragged = {};
  pointer.dragging = false;
}

void readPointers(float) {
  for (auto& [id, finger] : fingers) {
    // A receiver dropped here gets no up(), click() or endDrag() later.
    for (Receiver* receiver : {&finger.pressed, &finger.clicked, &finger.dragged}) {
      if (!hears(*receiver)) *receiver = {};  // for good, even if it is activated again
    }
  }
  for (const PointerEvent& event : pointerEvents()) {
    Finger& finger = fingers[event.pointer];
    finger.pointer.id = event.pointer;
    if (event.kind == PointerEvent::Kind::Wheel) continue;  // lists read these events themselves
    if (event.kind == PointerEvent::Kind::Down) press(finger, event.at);
    if (event.kind == PointerEvent::Kind::Move) move(finger, event.at);
    if (event.kind == PointerEvent::Kind::Up) lift(finger, event.at);
  }
}
AT_START(fill(Step::Input, readPointers));

bool takes(const Object& object, vec2 screen) {
  // Stays true without a filter, and also if the filter throws.
  bool taken = true;
  if (Filter* filter = object.get<Filter>()) guarded([&] { taken = filter->takes(screen); });
  return taken;
}

}  // namespace

Object* hit(vec2 screen) {
  const Showing& shown = showing();
  const vec2 at = toUi(screen);
  // Backwards, because later items are in front.
  for (const Showing::Item& item : std::views::reverse(shown.items)) {
    const Graphic* graphic = item.visual->graphic();
    if (!graphic || !graphic->touch || item.canvas->world) continue;
    Object& object = graphic->object();
    if (contains(*object.rect(), at) && !shown.cuts(item.scope, at) && takes(object, screen)) return &object;
  }
  return nullptr;
}

}  // namespace engine
