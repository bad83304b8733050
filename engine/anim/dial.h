// A value of an object that goes with time, found by the name that clip files use for it:
//
//   place, shift      from the anchor or in the parent; added to where it stands
//   turn, scale       degrees about z; shares
//   size              width and height of its rectangle
//   alpha, colour     of its group, else of the first component that has a colour
//   active            1 or 0
//   sheet             a frame of its material
//   clip              where its own clips stand, 0 … 1
//   _Glow             a property of its material
//   TiledMask.Time    a field of one of its components
#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/object.h"

namespace engine {

struct Dial {  // when the thing has gone, it reads 0 and sets nothing
  std::function<vec4()> get;
  std::function<void(const vec4&)> set;
  explicit operator bool() const { return set != nullptr; }
};
Dial findDial(Object& object, std::string_view name);  // empty when it has no such value
Dial alphaOf(Component& component);                    // the same

float turnOf(const Object& object);  // about z, −180 … 180 degrees

}  // namespace engine
