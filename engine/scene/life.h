// The life of objects, for this folder: how they come into the tree, are switched, and go.
//
// Something new is first built as a whole, with all fields bound, while nothing of it stands in the tree; then enter()
// puts it there and runs its hooks. Templates keep such a whole as a pattern for copies.
#pragma once

#include "engine/scene/object.h"

namespace engine {

struct Life {
  // Building. None of these runs a hook.
  static Object& make(std::string name) { return *new Object(std::move(name)); }
  static Component& attach(Object& object, const Kind& kind);  // with what its class needs beside it
  static void join(Object& object, Object* parent);            // as the last child
  static Object& twin(const Object& source);                   // a copy; what pointed into the source points into it
  static constexpr int ParentsLayer = INT32_MIN;               // until the object enters the tree
  static bool& standsIn(Object& object) { return object.standIn_; }

  // Entering and being switched.
  static void enter(Object& object, Object* parent);
  static void enter(Component& component);
  static void spread(Object& object);      // its effective state may have changed, and with it those of all below
  static void turn(Component& component);  // tells it whether it is active, when that has changed
  static void restructured(const Object& object);  // tells the UI that it is a part of

  // Going.
  static bool gone(const Thing& thing) { return !Thing::find(thing.slot()); }
  static void leave(Object& object);  // its parent's children; it still knows its parent
  static void leave(Component& component);
  static void forget(Thing& thing);  // names read as none, and neither passes nor routines reach it any more
  static void end(Thing& thing);     // the last hooks of an object or a component, parents before children
  static void bury(Object& object);  // ends and frees at once what has been destroyed there

  // The roll of those that frames call.
  static void enrol(Component& component);
  static void refresh(Component& component);  // whether it is due may have changed
  static void strike(Component& component);

  // Steps of the frame.
  static void firstFrames(float);
  static void frames(float dt);
  static void lates(float dt);
  static void removal(float);

 private:
  struct Fresh;
  static void stand(Object& object, Fresh& fresh);
  static void spread(Object& object, std::vector<Slot>& told);
  static const Object* firstPlaced(const Object& object);
  template <class Call>
  static void each(Object& object, Call call) {  // itself and all below it, parents first
    call(object);
    for (Object* child : object.children_) each(*child, call);
  }
  static std::vector<Component*> componentsOf(Thing& thing);  // of a whole tree, or just itself
  static Object& twin(const Object& source, std::vector<std::pair<const Component*, Component*>>& linked);
};

}  // namespace engine
