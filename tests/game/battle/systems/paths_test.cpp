// The paths of bullets.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

namespace {

// Fires a bullet with each kind of launch parameter and compares where it is, or where it heads,
// with values worked out by hand. The parameter type chooses the movement component, and the
// dart's speed of 12 gives the distances. Later tests move the hero, add targets or remove the
// monster in the middle of an orbit, to see that bullets follow, hunt or end as they should.
// Headings are in degrees, clockwise from the positive y axis.
void expectNear(vec2 found, vec2 expected, float tolerance = 0.1f) {
  EXPECT_NEAR(found.x, expected.x, tolerance);
  EXPECT_NEAR(found.y, expected.y, tolerance);
}

}  // namespace

TEST(Paths, LeadWhereTheyShould) {
  // Speed divided by turning rate: 12 over pi radians a second. A quarter turn from straight up
  // ends this far to the right and this far up.
  const float turn = 12 / 3.1416f;  // radius of half a turn per second, at the dart's speed
  const struct {
    const char* what;
    // Some numbers explain themselves only with the speed. A satellite reads 12 as degrees a
    // second, so from 84 it reaches 90 in half a second. The spiral that straightens starts at 87,
    // turns 180 / 60 = 3 degrees in its first step and then goes on at 90.
    BulletParam launch;
    // Half a second is 6 units of flight. The wave ends at 2 * sin(6 / 3) to the side, the throw
    // falls by 8 * 0.5 * 0.5 / 2 = 1, and the widening orbit has a radius of 3 + 4 * 0.5 = 5
    // around (1, 1).
    vec2 from, after;  // half a second
  } cases[] = {
      {"straight", BulletParam_Straight{{0, 3}}, {1, 2}, {1, 8}},
      {"in an arc", BulletParam_Arc{{0, 1}, 180}, {0, 0}, {turn, turn}},
      {"in waves", BulletParam_Sin{2, 3, {0, 1}}, {0, 0}, {2 * std::sin(2.f), 6}},
      {"thrown", BulletParam_Parabola{90, 8}, {0, 0}, {6, -1}},
      {"in a curve", BulletParam_Bezier{{12, 0}, {3, 3}}, {0, 0}, {4.5f, 1.5f}},
      {"in a spiral", BulletParam_Deflection{180, 0, 0}, {0, 0}, {turn, turn}},
      {"in a spiral that straightens", BulletParam_Deflection{180, 1e6f, 87}, {0, 0}, {6, 0}},
      {"there and back", BulletParam_FlyBack{{0, 1}, 48}, {0, 0}, {0, 0.2f}},
      {"at the hero", BulletParam_FollowPlayer{}, {0, 9}, {0, 3}},
      {"nowhere", BulletParam_Const{}, {1, 2}, {1, 2}},
      {"where it appears", BulletParam_AppearAtPlayer{{4, 5}, {0, 1}}, {1, 2}, {4, 5}},
      {"around the hero", BulletParam_Satellite{3, 84, 0, true}, {1, 2}, {3, 0}},
      {"around a place, wider and wider", BulletParam_Satellite{3, 84, 4, false, {1, 1}}, {1, 2}, {6, 1}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    const ecs::Entity bullet = field.fire(c.launch, c.from);
    field.frames(31);  // the first step is taken in the second frame
    expectNear(field.of<CBulletTransformData>(bullet)->Position, c.after, 0.15f);
  }
}

TEST(Paths, StayWithTheHero) {
  Field field;
  const ecs::Entity beside = field.fire(BulletParam_OffsetWithPlayer{}, {2, 0});
  const ecs::Entity around = field.fire(BulletParam_Satellite{3, 0, 0, true});
  field->player->MoveInput = {1, 0};
  field.frames(20);
  // The hero rests before the comparison: a bullet one frame behind a moving hero would be about
  // 0.1 off, far more than the tolerance.
  field->player->MoveInput = vec2(0);
  field.frames(3);
  const vec2 hero = field->player->Position;
  EXPECT_NEAR(hero.x, 2, 0.2);
  expectNear(field.of<CBulletTransformData>(beside)->Position, hero + vec2(2, 0), 1e-4f);
  EXPECT_NEAR(glm::distance(field.of<CBulletTransformData>(around)->Position, hero), 3, 1e-4);
}

TEST(HomingBullets, TurnSoFastAndSoFar) {
  const struct {
    const char* what;
    // The numbers are the delay, the degrees a second, the most degrees in all and the first
    // heading. With a delay of 0.25 a quarter of a second is left, and 60 * 0.25 is 15.
    BulletParam_TrackPlayer launch;
    float turned;  // after half a second
  } cases[] = {{"as fast as they like", {0, 1e9f, 1e9f, {0, 1}}, 180},
               {"60 degrees a second", {0, 60, 1e9f, {0, 1}}, 30},
               {"20 degrees in all", {0, 60, 20, {0, 1}}, 20},
               {"not before their time", {0.25f, 60, 1e9f, {0, 1}}, 15},
               {"not at all", {0, 60, 0, {0, 1}}, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    // The bullet flies up from above the hero, so he is right behind it and the full turn is 180
    // degrees.
    const ecs::Entity bullet = field.fire(c.launch, {0, 9});
    field.frames(30);
    const vec2 way = field.of<CBulletMoveTrackPlayer>(bullet)->CurrentDirection;
    // The angle to straight up, whichever way it turned; the tolerance covers one frame, which is
    // 1 degree at 60 a second.
    EXPECT_NEAR(glm::degrees(std::acos(way.y)), c.turned, 1.1);
  }
}

TEST(WhistleArrows, HuntWhoeverIsInView) {
  Field field;
  // A budget of 0 isn't used up by hits, so the arrow can go on from one monster to the next.
  field.bullet(Field::Dart).LifeTime = 10, field.bullet(Field::Dart).ThroughCount = 0;
  field.monster({40, 0});
  const ecs::Entity arrow = field.fire(BulletParam_WhistleArrow{360});
  field.frames(10);
  EXPECT_EQ(field.of<CBulletTransformData>(arrow)->Position, vec2(0)) << "it waits for somebody";
  const int left = field.monster({-6, 0}), ahead = field.monster({0, 6});
  field.play(4);
  EXPECT_LT(field.hp(left), 100);
  EXPECT_LT(field.hp(ahead), 100);
  // Slot 1 is the monster at 40, out of view and therefore no target.
  EXPECT_EQ(field.hp(1), 100);
}

TEST(OrbitsOfMonsters, FollowThemAndEndWithThem) {
  Field field;
  field.bullet(Field::Dart).LifeTime = 10;
  const int onion = field.monster({20, 0});
  const ecs::Entity plain = field.fire(BulletParam_EnemySatellite{2, 180, 0, onion}, {20, 2}, Field::Dart, false);
  const ecs::Entity pulsing =
      field.fire(BulletParam_EnemySatelliteAddition{2, 0, 0, onion, true, true, 0, 1, 6}, {20, 2}, Field::Dart, false);
  const auto distance = [&](ecs::Entity bullet) {
    return glm::distance(field.of<CBulletTransformData>(bullet)->Position, field.at(onion));
  };
  // They start outside the range that is expected, so the first frame replaces both. The pulsing
  // orbit swings between its radius of 2 and about 1 more.
  float least = 9, most = 0;
  for (int frame = 0; frame < 60; ++frame) {
    field.frames(1);
    EXPECT_NEAR(distance(plain), 2, 1e-4);
    least = std::min(least, distance(pulsing)), most = std::max(most, distance(pulsing));
  }
  EXPECT_NEAR(least, 1.95f, 0.06);
  EXPECT_NEAR(most, 3.05f, 0.06);
  field->go->Push(onion);
  field.frames(2);
  // Both have most of their ten seconds left, so it is the loss of the monster that ends them.
  EXPECT_FALSE(field->world.alive(plain) || field->world.alive(pulsing));
}

TEST(Sweeps, TurnAsFarAsTheyShould) {
  Field field;
  BulletRow& row = field.bullet(Field::Dart);
  row.ShapeType = 3, row.ShapeParam = {4, 30}, row.ThroughCount = -1, row.LifeTime = 10;
  const int early = field.monster({3, 0}), late = field.monster({0, -3});
  const ecs::Entity blade = field.fire(BulletParam_Sector{0, 210, 360});  // 180 degrees in half a second
  // At 6 degrees a frame the blade has turned about 108 degrees: past the monster at 90, and even
  // with its own 30 degrees short of the one at 180.
  field.frames(18);
  EXPECT_EQ(field.hp(early), 90);
  EXPECT_EQ(field.hp(late), 100);
  field.frames(14);
  EXPECT_EQ(field.hp(late), 90);
  // The sweep is complete after 30 frames, and that ends the blade long before its lifetime does.
  EXPECT_FALSE(field->world.alive(blade));
}
