// PCG32 (O'Neill 2014) with a fixed stream: small state, no visible pattern, fast enough to be drawn from per shot.
#include "engine/base/random.h"

#include <cmath>
#include <utility>

namespace engine {

namespace {
constexpr uint64_t Multiplier = 6364136223846793005ull, Stream = 1442695040888963407ull;
}

Random::Random(uint64_t seed) : state_(0) {
  next();
  state_ += seed;
  next();
}

uint32_t Random::next() {
  const uint64_t old = state_;
  state_ = old * Multiplier + Stream;
  const uint32_t mixed = uint32_t(((old >> 18) ^ old) >> 27), turn = uint32_t(old >> 59);
  return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

int Random::pick(int from, int below) {
  if (below < from) std::swap(from, below);
  const uint64_t width = uint64_t(int64_t(below) - from);
  return int(from + int64_t((next() * width) >> 32));
}

float Random::range(float from, float to) { return from + (to - from) * (float(next() >> 8) / float(0xFFFFFF)); }

vec2 Random::inDisc() {
  const float angle = range(0, 6.2831853f), radius = std::sqrt(range(0, 1));
  return {std::cos(angle) * radius, std::sin(angle) * radius};
}

Random& chance() {
  static Random source(1);
  return source;
}

}  // namespace engine
