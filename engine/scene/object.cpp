/*
 * Keeps the shape of the tree and works out where its objects are in the world. Setters store
 * local values and call moved(), which drops the cached pose of the object and of everything below
 * it; pose() rebuilds it on request, parents first. Entering, leaving and switching are left to
 * Life, which runs the hooks. Objects without a parent are listed in top, so siblings() lets the
 * same code order roots and children.
 */
#include "engine/scene/object.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/log.h"
#include "engine/scene/life.h"

namespace engine {

namespace {

std::vector<Object*>& top =
    *new std::vector<Object*>;  // never freed, so that objects stay valid until the program ends

vec3 divided(vec3 by, vec3 scale) {  // avoids dividing by 0: panels open from a scale of 0
  const auto safe = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
  return {safe(by.x, scale.x), safe(by.y, scale.y), safe(by.z, scale.z)};
}

}  // namespace

std::span<Object* const> roots() { return top; }

Object& create(std::string name, Object* parent) {
  Object& made = Life::make(std::move(name));
  made.layer = Life::ParentsLayer;
  if (parent && parent->rect()) made.add("rect");
  Life::enter(made, parent);
  return made;
}

Object::~Object() {
  while (first_) delete std::exchange(first_, first_->next_);
  for (const Object* child : children_) delete child;
}

std::vector<Object*>& Object::siblings() const { return parent_ ? parent_->children_ : top; }

// World values are read under the old parent and written back under the new one, so the order of
// the steps matters. Nothing changes if this object is destroyed, or if the new parent is the
// object itself or lies below it, which would close a loop.
void Object::setParent(Object* parent, Keep keep) {
  if (Life::gone(*this)) return;
  for (const Object* above = parent; above; above = above->parent_) {
    if (above != this) continue;
    report(Severity::Error, name + " can't be put below itself");
    return;
  }
  const bool stays = keep == Keep::World;
  const vec3 position = stays ? worldPosition() : vec3(0), scale = stays ? worldScale() : vec3(1);
  const quat rotation = stays ? worldRotation() : rotation_;
  Life::leave(*this);
  Life::join(*this, parent);
  moved();
  if (stays) {
    setWorldPosition(position);
    setWorldRotation(rotation);
    // A world scale of 2 below a parent with a world scale of 4 becomes a local scale of 0.5.
    setScale(parent ? divided(scale, parent->worldScale()) : scale);
  }
  Life::spread(*this);
  // The new parent may be destroyed but not freed yet. Its descendants were forgotten earlier, so
  // a latecomer has to be destroyed separately.
  if (parent && Life::gone(*parent)) destroy(*this);
}

int Object::sibling() const {
  const auto& all = siblings();
  return int(std::find(all.begin(), all.end(), this) - all.begin());
}

void Object::setSibling(int place) {
  auto& all = siblings();
  // The object must be among its siblings, since the upper bound of the clamp needs a list that
  // isn't empty. With a, b, c, d, moving a to 2 gives b, c, a, d.
  const int from = sibling(), to = std::clamp(place, 0, int(all.size()) - 1);
  if (from < to) {
    std::rotate(all.begin() + from, all.begin() + from + 1, all.begin() + to + 1);
  } else {
    std::rotate(all.begin() + to, all.begin() + from, all.begin() + from + 1);
  }
  Life::restructured(*this);
}

void Object::setActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  if (standing_) Life::spread(*this);
}

Object* Object::find(std::string_view path) const {
  const Object* at = this;
  while (!path.empty()) {
    const size_t slash = std::min(path.find('/'), path.size());
    const auto named = [&](const Object* child) { return child->name == path.substr(0, slash); };
    const auto found = std::find_if(at->children_.begin(), at->children_.end(), named);
    // There is no way back to try a namesake: if two children are called "a" and only the second
    // has a "b", "a/b" finds nothing.
    if (found == at->children_.end()) return nullptr;
    at = *found;
    path.remove_prefix(std::min(slash + 1, path.size()));
  }
  return const_cast<Object*>(at);
}

std::vector<Component*> Object::components() const {
  std::vector<Component*> all;
  for (Component* one = first_; one; one = one->next_) all.push_back(one);
  return all;
}

Component& Object::add(const Kind& kind) {
  // The old end of the list shows where the new components start, as attach() may add required
  // ones ahead of the requested one.
  Component* last = first_;
  while (last && last->next_) last = last->next_;
  Component& made = Life::attach(*this, kind);
  if (standing_) {
    Life::restructured(*this);
    Component* one = last ? last->next_ : first_;
    while (one != &made) Life::enter(*std::exchange(one, one->next_));  // the components that it requires
    Life::enter(made);                                                  // may add more, which enter by themselves
  }
  return made;
}

Component* Object::add(std::string_view registeredName) {
  const Kind* kind = findKind(registeredName);
  return kind && kind->make ? &add(*kind) : nullptr;
}

// ---- places

void Placement::moved(Object& object) { object.moved(); }

vec3 Object::position() const {
  if (placement_) pose();  // updates position_
  return position_;
}

void Object::setPosition(vec3 position) {
  // With a placement, x and y are replaced by the result of arrange() in the next pose(); only z
  // is kept from here.
  if (placement_) placement_->moveTo(position);
  position_ = position;
  moved();
}

void Object::setWorldPosition(vec3 position) { setPosition(parent_ ? parent_->toLocal(position) : position); }

quat Object::worldRotation() const { return parent_ ? parent_->worldRotation() * rotation_ : rotation_; }

void Object::setRotation(quat rotation) {
  rotation_ = rotation;
  moved();
}

void Object::setWorldRotation(quat rotation) {
  setRotation(parent_ ? glm::conjugate(parent_->worldRotation()) * rotation : rotation);
}

vec3 Object::worldScale() const {
  pose();  // updates fit_
  return (parent_ ? parent_->worldScale() : vec3(1)) * scale_ * fit_;
}

void Object::setScale(vec3 scale) {
  scale_ = scale;
  moved();
}

void Object::setEuler(vec3 degrees) {
  const vec3 angle = glm::radians(degrees);
  setRotation(glm::angleAxis(angle.y, vec3(0, 1, 0)) * glm::angleAxis(angle.x, vec3(1, 0, 0)) *
              glm::angleAxis(angle.z, vec3(0, 0, 1)));
}

vec3 Object::toParent(vec3 local) const {
  const vec3 at = position();  // updates fit_
  return rotation_ * (scale_ * fit_ * local) + at;
}

vec3 Object::toWorld(vec3 local) const {
  const Pose& at = pose();
  return at.x * local.x + at.y * local.y + at.z * local.z + at.at;
}

// Undoes toParent() from the root downwards. Without rotation, a root at 10 with scale 2 maps 16
// to (16 - 10) / 2 = 3.
vec3 Object::toLocal(vec3 world) const {
  const vec3 inParent = (parent_ ? parent_->toLocal(world) : world) - position();
  return divided(glm::conjugate(rotation_) * inParent, scale_ * fit_);
}

const Object::Pose& Object::pose() const {
  if (placed_) return pose_;
  // Must come first: arrange() counts on the parent's position, and the parent's pose_ is read
  // directly below.
  if (parent_) parent_->pose();
  if (placement_) {
    const Placement::Spot place = placement_->arrange();
    position_ = {place.at, position_.z};
    fit_ = place.scale;
  }
  const glm::mat3 axes = glm::mat3_cast(rotation_) * fit_;
  pose_ = {axes[0] * scale_.x, axes[1] * scale_.y, axes[2] * scale_.z, position_};
  if (parent_) {
    const Pose& above = parent_->pose_;
    const auto turned = [&](vec3 axis) { return above.x * axis.x + above.y * axis.y + above.z * axis.z; };
    pose_ = {turned(pose_.x), turned(pose_.y), turned(pose_.z), turned(pose_.at) + above.at};
  }
  placed_ = true;
  return pose_;
}

void Object::moved() {
  // Computing a pose first computes those of all parents, so below an object without a valid pose
  // there is none to drop, and the walk can stop here.
  if (!placed_) return;
  placed_ = false;
  if (placement_) placement_->displaced();
  for (Object* child : children_) child->moved();
}

}  // namespace engine
