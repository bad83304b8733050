// Chance that repeats: the same seed gives the same numbers on every machine and in both builds.
#pragma once

#include <cstdint>

#include "engine/base/maths.h"

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed);
  uint32_t next();                    // all 32 bits
  int pick(int from, int below);      // leaves out the upper end; reversed bounds are swapped
  float range(float from, float to);  // both ends included
  vec2 inDisc();                      // evenly spread over the unit disc

 private:
  uint64_t state_;
};

// The one source that game frames draw from. Pictures and tools use their own, so that a battle repeats.
Random& chance();

}  // namespace engine
