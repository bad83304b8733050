// The scene graph: a tree of named objects with positions, each with components.
//
// There is one tree, and it lives as long as the program. Keep Refs, never pointers: after destroy() a Ref reads as
// null, while the object itself exists until the end of the frame. World positions are computed on request and cached
// until something above the object moves.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "engine/scene/fields.h"

namespace engine {

class Rect;

enum class Keep { Local, World };  // what setParent() preserves

// Positions an object in its parent by other rules, such as a rectangle of the UI.
class Placement {
 public:
  struct Spot {
    vec2 at;          // in the parent, whose own position is known by then
    float scale = 1;  // in addition to the object's own
  };
  virtual Spot arrange() = 0;
  virtual void moveTo(vec2 place) = 0;
  virtual Rect* rect() = 0;
  virtual void displaced() = 0;     // its position in the world or its size may have changed
  virtual void restructured() = 0;  // an object here or below was added, removed, switched or reordered

 protected:
  ~Placement() = default;
  static void moved(Object& object);  // the result of arrange() is out of date
};

class Object : public Thing {
 public:
  std::string name;
  int layer = 0;

  Object* parent() const { return parent_; }
  void setParent(Object* parent, Keep keep = Keep::Local);  // becomes the last sibling
  int childCount() const { return int(children_.size()); }
  Object& child(int i) const { return *children_[size_t(i)]; }
  int sibling() const;
  void setSibling(int place);

  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }  // its own flag and those of all parents
  void setActive(bool active);

  vec3 position() const;
  vec3 worldPosition() const { return pose().at; }
  void setPosition(vec3 position);
  void setWorldPosition(vec3 position);
  quat rotation() const { return rotation_; }
  quat worldRotation() const;
  void setRotation(quat rotation);
  void setWorldRotation(quat rotation);
  vec3 scale() const { return scale_; }
  vec3 worldScale() const;
  void setScale(vec3 scale);
  void setEuler(vec3 degrees);  // about z, then x, then y
  vec3 toParent(vec3 local) const;
  vec3 toWorld(vec3 local) const;
  vec3 toLocal(vec3 world) const;  // 0 along an axis whose scale is 0

  bool isStandIn() const { return standIn_; }  // invisible, in place of something that a layout lacks
  Rect* rect() const { return placement_ ? placement_->rect() : nullptr; }  // nullptr outside the UI

  Object* find(std::string_view path) const;  // "a/b": child a, its child b, even if inactive; "": the object itself
  template <class T>
  T* get() const;  // the first component that is a T
  template <class T>
  T* below(bool inactive = true) const;  // on the object, then on its children, depth first
  template <class T>
  T* above() const;  // on the object, then on its parents
  template <class T>
  std::vector<T*> allBelow(bool inactive = true) const;
  std::vector<Component*> components() const;  // in order, for exact type tests
  Component* first() const { return first_; }  // to iterate without a list: first(), next() …

  template <class T>
  T& add() {
    return static_cast<T&>(add(kindOf<T>()));
  }
  Component* add(std::string_view registeredName);  // nullptr if the name isn't registered
  Component& add(const Kind& kind);

  ~Object() override;

 private:
  friend struct Life;
  friend class Placement;
  struct Pose {  // the local axes and the origin, in the world
    vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, at{0, 0, 0};
  };

  explicit Object(std::string named) : name(std::move(named)) {}
  const Pose& pose() const;
  void moved();
  std::vector<Object*>& siblings() const;
  template <class T>
  void gather(std::vector<T*>& into, bool inactive) const;

  Object* parent_ = nullptr;
  std::vector<Object*> children_;
  Component* first_ = nullptr;
  Placement* placement_ = nullptr;
  mutable vec3 position_{0};
  vec3 scale_{1};
  quat rotation_{1, 0, 0, 0};
  mutable float fit_ = 1;  // scale by its placement
  mutable Pose pose_;
  mutable bool placed_ = false;  // pose_ is valid, and so are those of all parents
  bool activeSelf_ = true, active_ = false;
  bool standing_ = false;  // in the tree; otherwise part of a template, which runs no hooks
  bool standIn_ = false;
};

std::span<Object* const> roots();                            // objects without a parent
Object& create(std::string name, Object* parent = nullptr);  // below a rectangle it gets a rectangle, too
Object& copy(const Object& source, Object* parent = nullptr);
void destroy(Object& object, float afterSeconds = 0);  // game time
void destroy(Component& component);
void destroyNow(Object& object);  // runs its last hooks in this call: never use it on an object whose code is running
void destroyChildren(Object& object);
void destroyAll();  // at the end of the program, youngest first
template <class T>
T* findFirst();  // in the whole tree, oldest first

// ---

template <class T>
T* cast(Component* component) {
  if constexpr (std::is_final_v<T>) {
    return &component->kind() == &kindOf<T>() ? static_cast<T*>(component) : nullptr;
  } else {
    return dynamic_cast<T*>(component);
  }
}

template <class T>
T* Object::get() const {
  for (Component* one = first_; one; one = one->next_) {
    if (T* found = cast<T>(one)) return found;
  }
  return nullptr;
}

template <class T>
T* Object::below(bool inactive) const {
  if (!inactive && !active_) return nullptr;
  if (T* own = get<T>()) return own;
  for (const Object* child : children_) {
    if (T* found = child->below<T>(inactive)) return found;
  }
  return nullptr;
}

template <class T>
T* Object::above() const {
  for (const Object* at = this; at; at = at->parent_) {
    if (T* found = at->get<T>()) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Object::allBelow(bool inactive) const {
  std::vector<T*> all;
  gather(all, inactive);
  return all;
}

template <class T>
void Object::gather(std::vector<T*>& into, bool inactive) const {
  if (!inactive && !active_) return;
  for (Component* one = first_; one; one = one->next_) {
    if (T* found = cast<T>(one)) into.push_back(found);
  }
  for (const Object* child : children_) child->gather(into, inactive);
}

template <class T>
T* findFirst() {
  T* oldest = nullptr;
  for (const Object* root : roots()) {
    for (T* found : root->allBelow<T>()) {
      if (!oldest || found->age() < oldest->age()) oldest = found;
    }
  }
  return oldest;
}

}  // namespace engine
