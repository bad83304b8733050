// Destroying removes a tree from the game at once, but its last hooks run at the end of the frame, while all of it
// still exists. Then it is freed, together with everything that these hooks destroyed.
#include <algorithm>
#include <utility>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/guard.h"
#include "engine/scene/life.h"

namespace engine {

namespace {

std::vector<Thing*> graves;  // objects and components to free, in order; nullptr where one was freed early

Routine destroyLater(Ref<Object> object, float after) {
  co_await seconds(after);
  if (object) destroy(*object);
}

AT_START(fill(Step::Removal, Life::removal) && atEnd(destroyAll));

}  // namespace

void destroy(Object& object, float afterSeconds) {
  if (afterSeconds > 0) {
    start(destroyLater(&object, afterSeconds));
  } else if (!Life::gone(object)) {
    Life::leave(object);
    graves.push_back(&object);
    Life::forget(object);
  }
}

void destroy(Component& component) {
  if (Life::gone(component)) return;
  Life::leave(component);
  graves.push_back(&component);
  Life::forget(component);
}

void destroyNow(Object& object) {
  if (Life::gone(object)) return;
  destroy(object);
  Life::bury(object);
}

void destroyChildren(Object& object) {
  std::vector<Ref<Object>> children;
  for (int i = object.childCount(); i-- > 0;) children.emplace_back(&object.child(i));
  for (const Ref<Object>& child : children) {  // last first, so that no siblings have to move
    if (child) destroy(*child);
  }
}

void destroyAll() {
  const auto all = roots();
  for (const Ref<Object>& root : std::vector<Ref<Object>>(all.rbegin(), all.rend())) {
    if (root) destroyNow(*root);
  }
  Life::removal(0);
}

void Life::leave(Object& object) {
  auto& siblings = object.siblings();
  const auto at = std::find(siblings.rbegin(), siblings.rend(), &object);  // the last ones change most
  if (at != siblings.rend()) siblings.erase(std::next(at).base());
  restructured(object);
}

void Life::leave(Component& component) {
  Object& object = *component.object_;
  Component** at = &object.first_;
  while (*at != &component) at = &(*at)->next_;
  *at = component.next_;
  restructured(object);
  if (component.kind_->placement && object.placement_ == component.kind_->placement(component)) {
    object.placement_ = nullptr;
    object.moved();
  }
}

std::vector<Component*> Life::componentsOf(Thing& thing) {
  std::vector<Component*> all;
  if (auto* object = dynamic_cast<Object*>(&thing)) {
    each(*object, [&](Object& one) {
      for (Component* at = one.first_; at; at = at->next_) all.push_back(at);
    });
  } else {
    all.push_back(static_cast<Component*>(&thing));
  }
  return all;
}

void Life::forget(Thing& thing) {
  if (auto* object = dynamic_cast<Object*>(&thing)) each(*object, [](Object& one) { one.forget(); });
  const std::vector<Component*> all = componentsOf(thing);
  for (Component* one : all) {
    one->forget();
    refresh(*one);
  }
  for (Component* one : all) one->stopRoutines();  // last, since this runs code of the game
}

void Life::end(Thing& thing) {
  const std::vector<Component*> all = componentsOf(thing);
  for (Component* one : all) {
    if (std::exchange(one->on_, false)) guarded([&] { one->disabled(); });
  }
  for (Component* one : all) {
    if (std::exchange(one->ready_, false)) guarded([&] { one->destroyed(); });
  }
}

void Life::removal(float) {
  for (size_t i = 0; i < graves.size(); ++i) {  // hooks may add more
    if (graves[i]) end(*graves[i]);
  }
  for (const Thing* thing : std::exchange(graves, {})) delete thing;
}

void Life::bury(Object& object) {
  const auto inside = [&](const Thing* thing) {
    const auto* component = dynamic_cast<const Component*>(thing);
    const Object* at = component ? component->object_ : static_cast<const Object*>(thing);
    while (at && at != &object) at = at->parent_;
    return at != nullptr;
  };
  std::vector<const Thing*> ended;
  for (size_t i = 0; i < graves.size(); ++i) {
    if (!graves[i] || !inside(graves[i])) continue;
    Thing* thing = std::exchange(graves[i], nullptr);
    end(*thing);
    ended.push_back(thing);
  }
  while (!graves.empty() && !graves.back()) graves.pop_back();
  for (const Thing* thing : ended) delete thing;
}

}  // namespace engine
