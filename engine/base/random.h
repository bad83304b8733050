// Repeatable random numbers: the same seed gives the same numbers on every machine and in both builds.
//
// PCG32 (O'Neill 2014) with a fixed stream: small state, no visible pattern. Battles draw from it a thousand times a
// frame, so the functions that they use are inline.
#pragma once

#include <cstdint>
#include <utility>

#include "engine/base/maths.h"

namespace engine {

class Random {
 public:
  explicit constexpr Random(uint64_t seed) {
    next();
    state_ += seed;
    next();
  }
  constexpr uint32_t next() {  // all 32 bits
    const uint64_t old = state_;
    state_ = old * 6364136223846793005ull + 1442695040888963407ull;
    const uint32_t mixed = uint32_t(((old >> 18) ^ old) >> 27), turn = uint32_t(old >> 59);
    return (mixed >> turn) | (mixed << ((32 - turn) & 31));
  }
  int pick(int from, int below) {  // excludes the upper end; reversed bounds are swapped
    if (below < from) std::swap(from, below);
    const uint64_t width = uint64_t(int64_t(below) - from);
    return int(from + int64_t((next() * width) >> 32));
  }
  float range(float from, float to) {  // includes both ends
    return from + (to - from) * (float(next() >> 8) / float(0xFFFFFF));
  }
  vec2 inDisc();  // evenly spread over the unit disc

 private:
  uint64_t state_ = 0;
};

// The only source for game frames. Drawing and tools use their own, so that a battle repeats.
inline Random& chance() {
  static constinit Random source(1);
  return source;
}

}  // namespace engine
