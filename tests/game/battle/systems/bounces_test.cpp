// Bullets that bounce.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

// Flies single bullets against the edges of the view, the sides of an arena and a monster, and
// checks the way they leave. The bounce comes from a JSON component in the bullet's row, so rows
// are changed before the shot. One test compares directions, the other follows a bullet through
// its last bounce to its end.
TEST(Bounces, TurnBulletsBack) {
  const struct {
    const char* what;
    const char* component;
    vec2 from, way;
    int frames;
    // In the last case the dart is at about (0.3, 7) when it meets the monster at (0, 8). Away
    // from that centre is (0.3, -1), or (0.287, -0.958) at length 1; a mirrored way would be about
    // (0.55, -0.84).
    vec2 after;
  } cases[] = {
      {"off the right of the view", R"({"Index":1})", {11, 0}, {1, 0}, 5, {-1, 0}},
      {"off its upper end", R"({"Index":1})", {0, 19.9f}, {0, 1}, 5, {0, -1}},
      {"off a corner, one side after the other", R"({"Index":1})", {11.2f, 19.95f}, {1, 1}, 6, {-0.7071f, -0.7071f}},
      {"off the side of the arena", R"({"Index":9})", {-4.9f, 0}, {-1, 0}, 5, {1, 0}},
      {"not off its open end", R"({"Index":9})", {0, 4.9f}, {0, 1}, 9, {0, 1}},
      {"straight away from a wall", R"({"Index":8})", {0.3f, 4}, {0, 1}, 20, {0.287f, -0.958f}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    field.mission().MapSize = {10}, field.mission().LREdgeSize = 1;
    field.bullet(Field::Dart).Components = {Field::json(c.component)};
    field.bullet(Field::Dart).ThroughCount = -1;
    field.entity(Field::Onion).Type = 4;
    field.monster({0, 8});
    const ecs::Entity bullet = field.shot(c.from, c.way);
    field.frames(c.frames);
    const vec2 way = field.of<CBulletMoveStraight>(bullet)->Direction;
    EXPECT_NEAR(way.x, c.after.x, 0.01);
    EXPECT_NEAR(way.y, c.after.y, 0.01);
  }
}

TEST(Bounces, AreCountedAndThenTheBulletReturns) {
  Field field;
  field.bullet(Field::Dart).Components = {Field::json(R"({"Index":1})")};
  // Ten seconds outlast the 60 frames below, so it isn't age that ends the bullet.
  field.bullet(Field::Dart).LifeTime = 10;
  const int thrower = field.monster({5, 5});
  const ecs::Entity bullet = field.fire(BulletParam_StraightFlyBack{{1, 0}, 1, thrower}, {10, 0}, Field::Dart, false);
  field.frames(20);
  EXPECT_EQ(field.of<CBulletReflectCounter>(bullet)->Value, 0);
  EXPECT_EQ(field.of<CBulletMoveStraight>(bullet), nullptr);
  field.frames(40);
  EXPECT_FALSE(field->world.alive(bullet)) << "it is back in the hero's hands";
}
