/*
 * Pins the numbers that the helpers for angles, rounding and saturation have to give. Angles are
 * in degrees, with zero along positive y and 90 along positive x, and lie below 360. Sines and
 * cosines are compared with those of the standard library within a small tolerance, the
 * whole-number helpers exactly.
 */
#include "game/framework/vek_math.h"

#include <gtest/gtest.h>

#include "game/framework/saturate.h"

using namespace game;

TEST(Angles, GrowClockwiseFromStraightAhead) {
  const struct {
    float x, y, angle;
  } cases[] = {{0, 1, 0}, {1, 1, 45}, {1, 0, 90}, {0, -1, 180}, {-1, 0, 270}, {-1, 1, 315}};
  for (const auto& c : cases) EXPECT_EQ(Utils::GetAngle(c.x, c.y), c.angle);
  for (int angle = 0; angle < 360; ++angle) {
    EXPECT_NEAR(Utils::GetAngle(Utils::GetDirection(float(angle))), angle, 0.011f);
  }
}

TEST(Angles, TurnTheShorterWay) {
  // From 350 to 10 it is 20 degrees through zero, so the step of 5 leads up to 355 and not down to
  // 345. A step of 30 is more than the way left and stops at the target.
  EXPECT_EQ(VekMath::MoveTowardsAngle(350, 10, 5), 355);
  EXPECT_EQ(VekMath::MoveTowardsAngle(10, 350, 5), 5);
  EXPECT_EQ(VekMath::MoveTowardsAngle(350, 10, 30), 10);
}

TEST(Angles, HaveSinesToTheSixthDigit) {
  for (float angle = -1000; angle < 1000; angle += 0.37f) {
    const double exact = double(angle) * (M_PI / 180);
    EXPECT_NEAR(VekMath::Sin(angle), std::sin(exact), 4e-7) << angle;
    EXPECT_NEAR(VekMath::Cos(angle), std::cos(exact), 2e-6) << angle;
  }
  // Exactly zero is wanted here, which std::sin of a rounded pi does not give.
  EXPECT_EQ(VekMath::Sin(180), 0);
  EXPECT_EQ(VekMath::Cos(-90), 0);
}

TEST(Maths, RoundsAndSignsAsTheRulesSay) {
  // Rounds away from zero on both sides, where std::ceil would give -1.
  EXPECT_EQ(VekMath::CeilBig(-1.2f), -2);
  EXPECT_EQ(VekMath::CeilBig(1.2f), 2);
  EXPECT_EQ(VekMath::RoundToInt(2.5f), 2);
  // Zero counts as negative in all three overloads, three times -1, although the text for it below
  // is a plus.
  EXPECT_EQ(VekMath::GetSymbol(0.f) + VekMath::GetSymbol(0) + VekMath::GetSymbol(int64_t(0)), -3);
  EXPECT_EQ(VekMath::GetSymbolString(0.f), "+");
  EXPECT_EQ(VekMath::GetLine(10, 3), 4);
  EXPECT_EQ(VekMath::GetLine(9, 3), 3);
  EXPECT_EQ(VekMath::GetLine(9, 0), 0);
  // Digits are cut off, not rounded, which would give -1.24.
  EXPECT_EQ(NumberExtension::KeepDecimals(-1.239f, 2), -1.23f);
  // The second argument is the number of a bit: 5 is 101 in binary and has bit 2, while 2 taken as
  // a mask would find nothing.
  EXPECT_TRUE(ExtensionMethods::Contains(5, 2));
  EXPECT_FALSE(ExtensionMethods::Contains(-1, 31));
  EXPECT_TRUE(GameTools::IsHave(1, 64));
}

TEST(Maths, SaturatesWhatDoesNotFit) {
  EXPECT_EQ(saturated<int>(3e9f), INT32_MAX);
  EXPECT_EQ(saturated<int>(-3e9), INT32_MIN);
  EXPECT_EQ(saturated<int>(NAN), 0);
  EXPECT_EQ(saturated<int>(int64_t(1) << 40), INT32_MAX);
  EXPECT_EQ(saturated<uint8_t>(-5), 0);
  // Values in range are cut towards zero.
  EXPECT_EQ(saturated<int>(-2.9f), -2);
}
