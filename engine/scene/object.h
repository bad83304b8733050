// The scene graph, a tree of all that stands in the game: named objects with a place, each carrying components.
//
// There is one tree and it lives as long as the program. Keep Refs, never pointers: from destroy() on they read as
// none, while the thing itself stands until the end of the frame. Places are worked out when asked for and remembered
// until something above them moves.
#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "engine/scene/fields.h"

namespace engine {

class Rect;

enum class Keep { Local, World };  // what stays the same when the parent changes

// Decides where an object stands in its parent when that follows from other things: a rectangle of the UI.
class Placement {
 public:
  struct Spot {
    vec2 at;          // in the parent, whose own place is known by then
    float scale = 1;  // besides the object's own
  };
  virtual Spot arrange() = 0;
  virtual void moveTo(vec2 place) = 0;
  virtual Rect* rect() = 0;
  virtual void displaced() = 0;     // it may lie elsewhere in the world, or be of another size
  virtual void restructured() = 0;  // something here or below came, went, was switched or changed its order

 protected:
  ~Placement() = default;
  static void moved(Object& object);  // what arrange() answered holds no longer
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
  vec3 toWorld(vec3 local) const;
  vec3 toLocal(vec3 world) const;  // an axis scaled to nothing answers 0

  bool isStandIn() const { return standIn_; }  // for something that a layout lacks: with all below unseen and unfelt
  Rect* rect() const { return placement_ ? placement_->rect() : nullptr; }  // none for objects outside the UI

  Object* find(std::string_view path) const;  // "a/b": child a, its child b; inactive ones too; "" is the object itself
  template <class T>
  T* get() const;  // the first component that is a T
  template <class T>
  T* below(bool inactive = true) const;  // its own, then children's, depth first
  template <class T>
  T* above() const;  // its own, then parents'
  template <class T>
  std::vector<T*> allBelow(bool inactive = true) const;
  std::vector<Component*> components() const;  // in order, for exact type tests
  Component* first() const { return first_; }  // the same without a list: first(), next() …

  template <class T>
  T& add() {
    return static_cast<T&>(add(kindOf<T>()));
  }
  Component* add(std::string_view registeredName);  // none when nobody registered it
  Component& add(const Kind& kind);

  ~Object() override;

 private:
  friend struct Life;
  friend class Placement;
  struct Pose {  // where the local axes and origin lie in the world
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
  mutable float fit_ = 1;  // what its placement scales it by
  mutable Pose pose_;
  mutable bool placed_ = false;  // the pose holds; then those of all parents do
  bool activeSelf_ = true, active_ = false;
  bool standing_ = false;  // in the tree; else a part of a template, which runs no hook
  bool standIn_ = false;
};

std::span<Object* const> roots();                            // those without a parent
Object& create(std::string name, Object* parent = nullptr);  // below a rectangle it gets one, too
Object& copy(const Object& source, Object* parent = nullptr);
void destroy(Object& object, float afterSeconds = 0);  // game time
void destroy(Component& component);
void destroyNow(Object& object);  // its last hooks run inside the call: only for what runs no code at the moment
void destroyChildren(Object& object);
void destroyAll();  // as the program ends: youngest first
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
