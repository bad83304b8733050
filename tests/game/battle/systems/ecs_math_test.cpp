// Shapes on the ground.
#include "game/battle/systems/ecs_math.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::EcsMath;

namespace {

// Checks the plane geometry behind hits, with no battle around it: shapes against round bodies,
// shapes against each other, and the helpers for headings. Small builders fill the shape data, and
// tables of cases run through CheckInRange. Angles are in degrees, clockwise from the positive y
// axis, and each pair of shapes is tried in both orders, since the answer must not depend on who
// asks.
CBulletShapeData circle(float radius) { return {.ShapeType = 0, .CircleRadius = radius}; }
CBulletShapeData box(float width, float height, float angle = 0) {
  return {.ShapeType = 1, .CubeWidth = width, .CubeHeight = height, .CubeAngle = angle};
}
// The mark is one edge of the sector, not its middle: mark -30 with opening 60 covers -30 to 30. A
// negative opening runs the other way, so 30 with -60 covers the same.
CBulletShapeData sector(float radius, float mark, float opening) {
  return {.ShapeType = 3, .CircleRadius = radius, .SectorMarkAngle = mark, .SectorRadian = opening};
}

void expectNear(vec2 found, vec2 expected) {
  EXPECT_NEAR(found.x, expected.x, 1e-5);
  EXPECT_NEAR(found.y, expected.y, 1e-5);
}

}  // namespace

TEST(Shapes, MeetBodies) {
  const struct {
    const char* what;
    CBulletShapeData shape;
    vec2 body;
    // A box is grown by this radius on each side and keeps square corners: a box of 2 by 2 and a
    // radius of 0.5 reach (1.5, 1.5), though the true corner is 0.71 away.
    float radius;
    bool met;
  } cases[] = {
      {"circles that touch", circle(1), {3, 0}, 2, true},
      {"circles apart", circle(1), {3.01f, 0}, 2, false},
      {"a box is as long as it is high", box(2, 6), {0, 3.5f}, 0.5f, true},
      {"and as wide", box(2, 6), {3.5f, 0}, 0.5f, false},
      {"turned by a quarter", box(2, 6, 90), {3.5f, 0}, 0.5f, true},
      {"its corner counts as square", box(2, 2), {1.5f, 1.5f}, 0.5f, true},
      {"in the middle of a turned box", box(2, 2, 30), {0, 0}, 0.1f, true},
      {"a sector ahead", sector(5, -30, 60), {0, 4}, 0.5f, true},
      {"beside it", sector(5, -30, 60), {4, -2}, 0.5f, false},
      {"opened the other way, over 0 degrees", sector(5, 30, -60), {0.5f, 4}, 0.1f, true},
      {"out of its reach", sector(5, -30, 60), {0, 5.6f}, 0.5f, false},
      {"a shape that nobody knows", {.ShapeType = 4, .CircleRadius = 9}, {0, 0}, 1, false},
  };
  for (const auto& c : cases) EXPECT_EQ(CheckInRange(vec2(0), c.body, c.shape, c.radius), c.met) << c.what;
}

TEST(Shapes, MeetEachOther) {
  const struct {
    const char* what;
    CBulletShapeData a, b;
    vec2 at;
    // Straight boxes that merely touch don't meet, while a circle touching a box does. Turned by
    // 45 degrees, a box of 2 reaches 1.41 sideways, so beside a straight one it ends at 2.41,
    // short of 2.5. In the case of the wide box no corner lies inside the other shape; only their
    // sides cross.
    bool met;
  } cases[] = {
      {"straight boxes that only touch", box(2, 2), box(2, 2), {2, 0}, false},
      {"turned ones that overlap at a corner", box(2, 2, 45), box(2, 2, 45), {2, 0}, true},
      {"turned ones with a gap", box(2, 2, 45), box(2, 2), {2.5f, 0}, false},
      {"circle and box", circle(1), box(2, 2), {2, 0}, true},
      {"box in front of a sector", sector(5, -30, 60), box(1, 1), {0, 4}, true},
      {"box behind a sector", sector(5, -30, 60), box(1, 1), {0, -2}, false},
      {"a side of a wide box across a thin sector", sector(5, -5, 10), box(8, 1), {3, 3}, true},
      {"sectors that look at each other", sector(5, -30, 60), sector(5, 150, 60), {0, 6}, true},
      {"sectors back to back", sector(5, -30, 60), sector(5, -30, 60), {0, -6}, false},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(CheckInRange(vec2(0), c.a, c.at, c.b), c.met) << c.what;
    EXPECT_EQ(CheckInRange(c.at, c.b, vec2(0), c.a), c.met) << c.what << ", the other way round";
  }
}

TEST(Headings, TurnClockwise) {
  expectNear(GetRotatePos({1, 3}, {1, 1}, 90), {3, 1});
  EXPECT_NEAR(GetAngle_XZ({0, 2}, {3, 0}), 90, 1e-4);
  EXPECT_NEAR(GetAngle_XZ({0, 2}, {-1, 1}), -45, 1e-4);
  // The full turn would be -90 degrees; the limit cuts it to -30 and keeps its sign.
  const Turn turn = LimitRotateToDirection_XZ({0, 1}, {-1, 0}, 30);
  EXPECT_NEAR(turn.angle, -30, 1e-4);
  expectNear(turn.direction, {-0.5f, std::sqrt(0.75f)});
  // The middle of the line is (2, 0), and the offset of 1 goes to the left of the way from start
  // to end.
  expectNear(GetBezierMiddlePos({0, 0}, {4, 0}, 1), {2, 1});
  EXPECT_EQ(CheckMin({1, 0}, {-1, 0}, {0, 0}), vec2(1, 0)) << "the first of equals";
}
