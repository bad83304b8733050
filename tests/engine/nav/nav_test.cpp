/*
 * Checks movement on a flat rectangular ground with blocks: the borders of areas, single steps
 * that slide along obstacles, and crowds that push each other apart. Tables of cases give a place,
 * a move and the place expected. Crowd holds one array per property of the bodies and calls
 * keepApart() frame by frame, after which the tests read places and gaps. Numbers that are no
 * numbers go in as well and must come out as places on the ground.
 */
#include "engine/nav/nav.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;
using namespace engine::nav;

namespace {

constexpr float noNumber = std::numeric_limits<float>::quiet_NaN();

void expectNear(vec2 found, vec2 expected) {
  EXPECT_NEAR(found.x, expected.x, 1e-5f);
  EXPECT_NEAR(found.y, expected.y, 1e-5f);
}

// Bodies in rows, all on and equal until a test says otherwise.
struct Crowd {
  explicit Crowd(std::vector<vec2> places)
      : at(std::move(places)), radius(at.size(), 0.5f), priority(at.size(), 50), area(at.size(), 1), on(at.size(), 1) {}
  void keepApart(int frames) {
    Bodies bodies{at, radius, priority, area, on};
    // The namespace is needed, since the member of the same name hides the free function.
    for (int i = 0; i < frames; ++i) nav::keepApart(ground, bodies);
  }
  // Negative while the two overlap, 0 when they touch.
  float gap(size_t a, size_t b) const { return glm::distance(at[a], at[b]) - radius[a] - radius[b]; }

  // Has to stay the first member: the others take their length from at.size(), and members are
  // initialised in the order of their declaration.
  std::vector<vec2> at;
  std::vector<float> radius;
  std::vector<uint8_t> priority, area, on;
  Ground ground{{0, 0}, {20, 20}, {25, 25}, {}};
};

}  // namespace

TEST(Ground, EndsWhereTheAreaOfTheBodyEnds) {
  // In x, area 1 reaches 10 to either side of the centre, from 90 to 110, and area 9 reaches 14,
  // from 86 to 114. A place exactly on the border counts as outside, yet clamp() leaves it there.
  // A coordinate that is no number ends at the lower border.
  const Ground ground{{100, 50}, {10, 5}, {14, 5}, {}};
  const struct {
    vec2 at;
    int area;
    bool inside;
    vec2 clamped;
  } cases[] = {{{100, 50}, 1, true, {100, 50}}, {{110, 50}, 1, false, {110, 50}}, {{113, 50}, 1, false, {110, 50}},
               {{113, 50}, 9, true, {113, 50}}, {{80, 60}, 9, false, {86, 55}},   {{noNumber, 52}, 1, false, {90, 52}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(testing::Message() << c.at.x << " in area " << c.area);
    EXPECT_EQ(onGround(ground, c.at, c.area), c.inside);
    EXPECT_EQ(clamp(ground, c.at, c.area), c.clamped);
  }
}

TEST(Steps, SlideAlongEdgesAndBlocks) {
  // The first block has no extent but a radius of 1, so it is round; the second is a box that
  // reaches 1 to either side in x and 2 in y. The radius of the body comes on top: on its left the
  // box at -5 stops the body at -5 - 1 - 0.5 = -6.5.
  const Ground ground{{0, 0}, {10, 10}, {10, 10}, {{{5, 0}, {0, 0}, 1}, {{-5, 0}, {1, 2}, 0}}};
  const float r = 0.5f;
  const struct {
    const char* what;
    vec2 at, by, to;
  } cases[] = {{"free", {0, 0}, {0.3f, 0.4f}, {0.3f, 0.4f}},
               {"along the edge", {9.9f, 0}, {1, 1}, {10, 1}},
               {"around a round block", {4, -1}, {0, 0}, {4, -1}},
               {"along a box", {-6.6f, 0}, {0.5f, 0.5f}, {-6.5f, 0.5f}},
               {"out of the middle of a box", {-5, 0}, {0.1f, 0}, {-3.5f, 0}},
               {"back to the edge first", {30, 0}, {-1, 0}, {9, 0}},
               {"a step that is not a number", {0, 0}, {noNumber, 1}, {-10, 1}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    expectNear(step(ground, c.at, c.by, r, 1), c.to);
  }
  expectNear(step(ground, {3.4f, 0}, {0.5f, 0}, r, 5), {3.9f, 0});  // over the round block
}

TEST(Steps, GoOnAroundARoundBlockWhereverTheyMeetIt) {
  const Ground ground{{0, 0}, {10, 10}, {10, 10}, {{{0, 0}, {0, 0}, 1}}};
  // Head on, slightly off, near the rim, and from inside the block. Head on is the hard one, as no
  // part of the step points to either side.
  for (const vec2 from : {vec2(-3, 0), vec2(-3, 0.01f), vec2(-3, -1.4f), vec2(0.1f, 0)}) {
    SCOPED_TRACE(testing::Message() << from.x << " " << from.y);
    vec2 at = from;
    for (int i = 0; i < 90; ++i) {
      at = step(ground, at, {0.1f, 0}, 0.5f, 1);
      EXPECT_GE(glm::length(at), 1.4999f);
    }
    // 90 steps of 0.1 would lead 9 far on free ground. From -3 to 3 takes 6, which leaves 3 for
    // the way around.
    EXPECT_GT(at.x, 3);
  }
}

TEST(Bodies, ArePushedUntilTheyTouchAndNeverFurther) {
  Crowd pair({{0, 0}, {0.6f, 0}});
  for (int frame = 0; frame < 20; ++frame) {
    pair.keepApart(1);
    // Checked after each frame, because a push that went too far could be undone by the end.
    EXPECT_LE(pair.gap(0, 1), 1e-6f);
  }
  expectNear(pair.at[0], {-0.2f, 0});  // equal bodies share the way
  expectNear(pair.at[1], {0.8f, 0});
}

TEST(Bodies, GiveWayByPriorityAndOnlyWhileOn) {
  // Three separate pairs: one with unequal priorities, one with a body that is off, and one close
  // to the left edge. In the first, the body with the lower number stays, and the other goes the
  // whole way from 0.5 to 1.
  Crowd crowd({{0, 0}, {0.5f, 0}, {5, 5}, {5, 5.2f}, {-19.9f, 0}, {-19.9f, 0.3f}});
  crowd.priority[0] = 1;
  crowd.on[3] = 0;
  crowd.keepApart(30);
  EXPECT_EQ(crowd.at[0], vec2(0, 0));
  expectNear(crowd.at[1], {1, 0});
  EXPECT_EQ(crowd.at[2], vec2(5, 5));
  EXPECT_EQ(crowd.at[3], vec2(5, 5.2f));
  EXPECT_GE(crowd.at[4].x, -20);
}

TEST(Bodies, ArePushedOverBlocksIfTheyWalkOverThem) {
  for (const int area : {1, 5}) {
    Crowd pair({{5.5f, 0}, {6, 0}});
    pair.ground.blocks = {{{5, 0}, {0, 0}, 0.2f}};
    pair.priority = {50, 1}, pair.area = {uint8_t(area), 1};
    pair.keepApart(1);
    // The block's 0.2 and the body's 0.5 keep a body 0.7 away. The neighbour has the stronger
    // priority and pushes towards the block, so only the body of area 5 may end up closer.
    EXPECT_EQ(glm::distance(pair.at[0], vec2(5, 0)) < 0.69f, area == 5);
  }
}

TEST(Bodies, PartEvenFromTheVerySamePlace) {
  Crowd pair({{0, 0}, {1e-25f, 0}});  // the square of their distance is 0
  pair.keepApart(1);
  // This also fails if the place is no number, as a division by the distance of 0 would make it.
  EXPECT_LT(glm::length(pair.at[0]), 1);
  EXPECT_GT(pair.gap(0, 1), -0.1f);

  Crowd crowd(std::vector<vec2>(30, vec2(3, 3)));
  crowd.keepApart(200);
  for (size_t a = 0; a < 30; ++a) {
    for (size_t b = 0; b < a; ++b) EXPECT_GT(crowd.gap(a, b), -0.05f) << a << " and " << b;
  }
}
