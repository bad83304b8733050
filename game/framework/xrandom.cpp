#include "game/framework/xrandom.h"

#include <bit>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/random.h"
#include "game/engine.h"

namespace game {

namespace {
constexpr uint64_t Multiplier = 0x5DEECE66D, Addend = 0xB, Mask = (uint64_t(1) << 48) - 1;
}

XRandom::XRandom() {
  const uint64_t high = chance().next(), low = chance().next();
  setSeed(int64_t(high << 32 | low));
}

void XRandom::setSeed(int64_t seed) {
  state_ = (uint64_t(seed) ^ Multiplier) & Mask;
  nextNextGaussian_.reset();
}

int XRandom::next(int bits) {
  state_ = (state_ * Multiplier + Addend) & Mask;
  return int(uint32_t(state_ >> (48 - bits)));
}

int XRandom::nextInt(int bound) {
  if (bound <= 0) throw std::invalid_argument("bound must be positive");
  if (std::has_single_bit(unsigned(bound))) return int(int64_t(bound) * next(31) >> 31);
  while (true) {  // rejects numbers from the last, incomplete range, which would favour small results
    const int drawn = next(31), result = drawn % bound;
    if (int64_t(drawn) - result + (bound - 1) <= INT32_MAX) return result;
  }
}

int XRandom::nextInt(int min, int max) {
  if (min >= max) return min;
  const int64_t drawn = next(32);
  const int64_t size = drawn == INT32_MIN ? 0 : std::abs(drawn);
  return int(min + size % (int64_t(max) - min));
}

int64_t XRandom::nextLong() {
  const uint64_t high = uint64_t(next(32)) << 32;
  return int64_t(high + uint64_t(int64_t(next(32))));
}

double XRandom::nextDouble() {
  const int64_t high = int64_t(next(26)) << 27;
  return double(high + next(27)) * 0x1p-53;
}

double XRandom::nextGaussian() {
  if (nextNextGaussian_) {
    const double kept = *nextNextGaussian_;
    nextNextGaussian_.reset();
    return kept;
  }
  double v1, v2, s;
  do {
    v1 = 2 * nextDouble() - 1;
    v2 = 2 * nextDouble() - 1;
    s = v1 * v1 + v2 * v2;
  } while (s >= 1 || s == 0);
  const double m = std::sqrt(-2 * std::log(s) / s);
  nextNextGaussian_ = v2 * m;
  return v1 * m;
}

void XRandom::nextBytes(std::span<uint8_t> bytes) {
  uint32_t drawn = 0;
  for (size_t i = 0; i < bytes.size(); ++i, drawn >>= 8) {
    if (i % 4 == 0) drawn = uint32_t(nextInt());
    bytes[i] = uint8_t(drawn);
  }
}

}  // namespace game
