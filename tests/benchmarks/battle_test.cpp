// A battle repeats exactly from its seed and input. To compare the two builds, run
//   build/checked/benchmarks full_frame --hash 60 --frames 600 --monsters 300 --bullets 400 --pickups 2000
// and the same in build/release.
#include <gtest/gtest.h>

#include "benchmarks/battle/held_battle.h"

namespace {

// One for each second. In one frame the hero may take a step aside.
std::vector<uint64_t> fingerprints(uint64_t seed, int asideInFrame = -1) {
  HeldBattle held({.monsters = 300, .bullets = 400, .pickups = 2000}, seed);
  std::vector<uint64_t> found;
  for (int frame = 0; frame < 600; ++frame) {
    if (frame % 60 == 0) found.push_back(held.fingerprint());
    held.detour = {0, frame == asideInFrame ? 0.01f : 0};
    held.frame();
  }
  return found;
}

}  // namespace

TEST(Battles, RepeatWithTheSameSeedAndInput) {
  const std::vector<uint64_t> first = fingerprints(1), aside = fingerprints(1, 250), other = fingerprints(2);
  EXPECT_EQ(fingerprints(1), first);
  for (size_t second = 0; second < first.size(); ++second) {
    EXPECT_EQ(aside[second] == first[second], second <= 4) << second;
    EXPECT_NE(other[second], first[second]) << second;
  }
}
