/*
 * Brings objects and components to life and keeps their active state in step with the tree.
 * enter() joins a finished tree to its parent, stand() sets states and ages throughout it, and
 * only then do hooks run: first created(), then enabled() through turn(). spread() carries a
 * change of activity down a tree in the same way, collecting first and calling afterwards. turn()
 * compares the present state with on_, so a repeated call does nothing.
 */
#include "engine/scene/life.h"

#include "engine/base/guard.h"

namespace engine {

namespace {

uint64_t lastAge = 0;

// Hooks may destroy components that still wait for their own hooks, so the list holds Slots.
template <class Call>
void forStanding(const std::vector<Slot>& waiting, Call call) {
  for (const Slot slot : waiting) {
    if (Thing* found = Thing::find(slot)) call(static_cast<Component&>(*found));
  }
}

}  // namespace

struct Life::Fresh {
  std::vector<Slot> created;   // children before parents
  std::vector<Slot> switched;  // parents before children
};

Component& Life::attach(Object& object, const Kind& kind) {
  Component** end = &object.first_;
  bool complete = !kind.needs;
  for (; *end; end = &(*end)->next_) complete = complete || kind.needs->is(**end);
  // The missing component is attached first, with whatever it needs in turn, and the new one goes
  // behind it.
  if (!complete) end = &attach(object, *kind.needs).next_;
  Component& made = *kind.make();
  made.object_ = &object;
  made.kind_ = &kind;
  *end = &made;
  if (kind.placement) object.placement_ = kind.placement(made);
  return made;
}

void Life::join(Object& object, Object* parent) {
  object.parent_ = parent;
  object.siblings().push_back(&object);
}

void Life::enter(Object& object, Object* parent) {
  join(object, parent);
  Fresh fresh;
  stand(object, fresh);
  restructured(object);
  forStanding(fresh.created, [](Component& component) {
    guarded([&] { component.created(); });
    component.ready_ = true;
  });
  forStanding(fresh.switched, turn);
  // A hook may have destroyed the parent meanwhile; the new object must not outlive it.
  if (parent && gone(*parent)) destroy(object);
}

void Life::stand(Object& object, Fresh& fresh) {
  const Object* parent = object.parent_;
  object.standing_ = true;
  // Parents are done before their children, so parent->active_ already covers all levels above.
  object.active_ = object.activeSelf_ && (!parent || parent->active_);
  if (object.layer == ParentsLayer) object.layer = parent ? parent->layer : 0;
  for (Component* one = object.first_; one; one = one->next_) {
    const Hooks& hooks = one->kind_->hooks;
    one->age_ = ++lastAge;
    one->ready_ = !hooks.created;
    if (hooks.called) enrol(*one);
    if (hooks.called || hooks.switched) fresh.switched.push_back(one->slot());
  }
  for (Object* child : object.children_) stand(*child, fresh);
  // A second pass, after the children, puts their created() before the parent's.
  for (Component* one = object.first_; one; one = one->next_) {
    if (!one->ready_) fresh.created.push_back(one->slot());
  }
}

void Life::enter(Component& component) {
  component.age_ = ++lastAge;
  if (component.kind_->hooks.called) enrol(component);
  guarded([&] { component.created(); });
  component.ready_ = true;
  turn(component);
}

void Life::turn(Component& component) {
  // If created() calls setEnabled(), ready_ is still false, so enabled() waits for the turn() that
  // follows.
  const bool on = component.ready_ && component.enabled_ && component.object_->active_;
  if (on == component.on_ || gone(component)) return;
  // Set before the hook: if enabled() calls setEnabled(false), the nested turn() sees a difference
  // and calls disabled().
  component.on_ = on;
  refresh(component);
  if (component.kind_->hooks.switched) guarded([&] { on ? component.enabled() : component.disabled(); });
}

void Life::restructured(const Object& object) {
  const Object* at = &object;
  while (at && !at->placement_) at = at->parent_;
  if (!at) at = firstPlaced(object);  // the object may have whole canvases below it
  if (at) at->placement_->restructured();
}

const Object* Life::firstPlaced(const Object& object) {
  if (object.placement_) return &object;
  for (const Object* child : object.children_) {
    if (const Object* found = firstPlaced(*child)) return found;
  }
  return nullptr;
}

void Life::spread(Object& object) {
  std::vector<Slot> told;
  spread(object, told);
  restructured(object);
  forStanding(told, [](Component& component) {
    // active_ is read now, not when the list was made, as an earlier hook may have changed it.
    if (!component.object_->active_) component.stopRoutines();
    turn(component);
  });
}

void Life::spread(Object& object, std::vector<Slot>& told) {
  const bool active = object.activeSelf_ && (!object.parent_ || object.parent_->active_);
  // Nothing changes further down either, since children depend only on this flag and their own.
  if (active == object.active_) return;
  object.active_ = active;
  for (Component* one = object.first_; one; one = one->next_) {
    const Hooks& hooks = one->kind_->hooks;
    if (hooks.called || hooks.switched || one->routines_) told.push_back(one->slot());
  }
  for (Object* child : object.children_) spread(*child, told);
}

}  // namespace engine
