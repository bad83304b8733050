// A curve through keys with slopes: a value over time.
#pragma once

#include <vector>

namespace engine {

struct Curve {
  struct Key {
    float time = 0, value = 0, in = 0, out = 0;  // in, out: slopes before and after the key
  };
  std::vector<Key> keys;  // by rising time

  float at(float time) const;  // cubic Hermite between keys; before the first and after the last their value holds
};

}  // namespace engine
