// A set of components with their values, to create entities from. Each kind of monster, bullet or drop has one, made
// when its table row is read. To create an entity, the world only copies it.
#pragma once

#include <cstddef>
#include <vector>

#include "engine/ecs/kinds.h"

namespace engine::ecs {

class Blueprint {
 public:
  template <class... C>
  static Blueprint of(const C&... values) {
    Blueprint made;
    (made.put(values), ...);
    return made;
  }
  template <class C>
  Blueprint& put(const C& value) {  // adds the component, or sets it if it is already there
    put(kindOf<C>(), &value);
    return *this;
  }

  Kinds kinds() const { return kinds_; }
  const std::byte* values() const { return values_.data(); }  // packed, in order of kind

 private:
  void put(int kind, const void* value);

  Kinds kinds_;
  std::vector<std::byte> values_;
};

}  // namespace engine::ecs
