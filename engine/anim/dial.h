// A value of an object that can be animated, by the name that clip files use for it:
//
//   place, shift      from the anchor or in the parent; added to its position
//   turn, scale       degrees about z; factors
//   alpha, colour     of its group, or of the first component that has a colour
//   active            1 or 0
//   _Glow             a property of its material
//   TiledMask.Time    a field of one of its components
#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/object.h"

namespace engine {

struct Dial {  // after the object was destroyed it reads 0 and sets nothing
  std::function<vec4()> get;
  std::function<void(const vec4&)> set;
  explicit operator bool() const { return set != nullptr; }
};
Dial findDial(Object& object, std::string_view name);  // empty if there is no such value

float turnOf(const Object& object);  // about z, −180 … 180 degrees

}  // namespace engine
