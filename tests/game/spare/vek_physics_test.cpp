// What a straight line meets on the ground.
#include "game/spare/vek_physics.h"

#include <gtest/gtest.h>

#include <limits>

using namespace game;
using namespace game::VekPhysics;

namespace {

// A rock of radius 1 to the right, a wall further on that is 2 wide and 10 high.
const nav::Ground ground{.blocks = {{{20, 0}, {1, 5}, 0}, {{10, 0}, {0, 0}, 1}}};
constexpr float endless = std::numeric_limits<float>::infinity(), none = std::numeric_limits<float>::quiet_NaN();

}  // namespace

TEST(Casts, TellWhatIsMetFirst) {
  const auto hits = RaycastAll(ground, {0, 0}, {2, none}, endless);
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_NEAR(hits[0].distance, 9, 0.01f);
  EXPECT_NEAR(hits[1].distance, 19, 0.01f);
  EXPECT_NEAR(glm::distance(hits[0].normal, vec2(-1, 0)), 0, 0.01f);
  const struct {
    const char* what;
    Body body;
    vec2 from, way;
    float most;
    size_t hits;
  } cases[] = {{"too short", {}, {0, 0}, {1, 0}, 8, 0},
               {"past the rock", {}, {0, 1.1f}, {1, 0}, 30, 1},
               {"too thick for that", {.radius = 0.5f}, {0, 1.1f}, {1, 0}, 30, 2},
               {"a box as well", {.half = {0.5f, 0.5f}}, {0, 1.1f}, {1, 0}, 30, 2},
               {"away from it", {}, {0, 0}, {-1, 0}, 30, 0},
               {"out of it", {}, {10, 0}, {0, 1}, 30, 0},
               {"nowhere", {}, {0, 0}, {0, 0}, 30, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    EXPECT_EQ(CastAll(ground, c.body, c.from, c.way, c.most).size(), c.hits);
  }
}

TEST(Casts, LetABodySlideAlongWhatItMeets) {
  const struct {
    const char* what;
    vec2 from, to;
    bool stops;
    vec2 end;
    size_t hits;
  } cases[] = {{"free", {0, 0}, {5, 5}, false, {5, 5}, 0},
               {"already there", {0, 0}, {0, 0}, false, {0, 0}, 0},
               {"along the wall", {15, 0}, {19, 3}, false, {18.5f, 3}, 1},
               {"up to the wall", {15, 0}, {25, 0}, true, {18.5f, 0}, 1},
               {"straight against it", {15, 0}, {25, 0}, false, {18.5f, 0}, 1}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    std::vector<RaycastHit> hits;
    const vec2 end = CapsuleMove(ground, c.from, c.to, 0.5f, c.stops, &hits);
    EXPECT_NEAR(glm::distance(end, c.end), 0, 0.02f);
    EXPECT_EQ(hits.size(), c.hits);
  }
  std::vector<RaycastHit> hits;
  const vec2 around = CapsuleMove(ground, {5, 0.5f}, {13, 0.5f}, 0.5f, false, &hits);
  EXPECT_GE(glm::distance(around, vec2(10, 0)), 1.5f);
  EXPECT_LE(hits.size(), 5u);
}
