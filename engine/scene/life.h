// The life of objects, for use in this folder: how they enter the tree, are switched on and off, and leave it.
//
// A new object is first built completely, with all fields bound, outside the tree. Then enter() puts it into the tree
// and runs its hooks. Templates keep such an object as a pattern for copies.
#pragma once

#include "engine/scene/object.h"

namespace engine {

struct Life {
  // Building. None of these runs a hook.
  static Object& make(std::string name) { return *new Object(std::move(name)); }
  static Component& attach(Object& object, const Kind& kind);  // along with the components that it requires
  static void join(Object& object, Object* parent);            // as the last child
  static Object& twin(const Object& source);                   // a copy, with its inner references
  static constexpr int ParentsLayer = INT32_MIN;               // layer until the object enters the tree
  static bool& standsIn(Object& object) { return object.standIn_; }

  // Entering, and switching on and off.
  static void enter(Object& object, Object* parent);
  static void enter(Component& component);
  static void spread(Object& object);              // updates the active state of the object and of everything below it
  static void turn(Component& component);          // calls enabled() or disabled() if its state has changed
  static void restructured(const Object& object);  // notifies the UI that the object is part of

  // Leaving.
  static bool gone(const Thing& thing) { return !Thing::find(thing.slot()); }
  static void leave(Object& object);  // removes it from its parent's children; it still knows its parent
  static void leave(Component& component);
  static void forget(Thing& thing);  // Refs now read as null, and frames and routines skip it
  static void end(Thing& thing);     // runs the last hooks, parents before children
  static void bury(Object& object);  // ends and frees everything destroyed there, at once

  // The list of components that frames call, see roll.cpp.
  static void enrol(Component& component);
  static void refresh(Component& component);  // updates which hooks are due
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
  static void each(Object& object, Call call) {  // the object and everything below it, parents first
    call(object);
    for (Object* child : object.children_) each(*child, call);
  }
  static std::vector<Component*> componentsOf(Thing& thing);  // of a whole tree, or the component itself
  static Object& twin(const Object& source, std::vector<std::pair<const Component*, Component*>>& linked);
};

}  // namespace engine
