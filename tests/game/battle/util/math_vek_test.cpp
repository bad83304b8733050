// Directions and luck.
#include "game/battle/util/math_vek.h"

#include <gtest/gtest.h>

using namespace game;

// Checks angles, which start at the top and grow clockwise, and sectors, fans and a chance that
// remembers failures.
TEST(MathVek, KnowsDirections) {
  EXPECT_EQ(MathVek::GetAngle({0, 1}), 0);
  EXPECT_EQ(MathVek::GetAngle({3, 0}), 90);
  EXPECT_EQ(MathVek::GetAngle({-1, 0}), 270);
  EXPECT_NEAR(MathVek::GetAngleBetween(350, 20), 30, 1e-3);
  // A sector of 60 reaches 30 to each side: {1, 2} is about 27 degrees off, {2, 2} is 45.
  EXPECT_TRUE(MathVek::IsOnSector({0, 0}, {0, 1}, {1, 2}, 60));
  EXPECT_FALSE(MathVek::IsOnSector({0, 0}, {0, 1}, {2, 2}, 60));
  for (int i = 0; i < 3; ++i) EXPECT_EQ(MathVek::GetBulletAngle(i, 3, 60), float(30 * i - 30));
  EXPECT_EQ(MathVek::GetBulletAngle(0, 1, 60), 0);
}

TEST(RandomCustom, MakesUpForFailures) {
  RandomCustom random;
  // At most four failures are allowed, so the fifth try must succeed.
  for (int failures = 0; !random.IsRandomSucceed(0, 0.25f); ++failures) ASSERT_LT(failures, 4);
  EXPECT_FALSE(random.IsRandomSucceed(0, 0)) << "a success starts it anew";
}
