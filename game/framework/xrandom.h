// A separate generator for repeatable draws: the same seed gives the same numbers.
//
// The 48-bit linear congruential generator of the drand48 family.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

namespace game {

class XRandom {
 public:
  XRandom();  // seeded from the game's common generator, so that a run with the same seed repeats completely
  explicit XRandom(int64_t seed) { setSeed(seed); }
  void setSeed(int64_t seed);

  int next(int bits);  // returns this many of the highest bits
  int nextInt() { return next(32); }
  int nextInt(int bound);         // from 0 to bound − 1; throws unless bound is positive
  int nextInt(int min, int max);  // from min to max − 1; min if max isn't larger
  int64_t nextLong();
  bool nextBoolean() { return next(1) != 0; }
  float nextFloat() { return float(next(24)) * 0x1p-24f; }
  double nextDouble();
  double nextGaussian();  // mean 0, deviation 1
  void nextBytes(std::span<uint8_t> bytes);

 private:
  uint64_t state_ = 0;
  std::optional<double> nextNextGaussian_;  // they are generated in pairs
};

}  // namespace game
