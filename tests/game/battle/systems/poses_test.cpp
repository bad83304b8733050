// How bullets look while they fly.
#include <gtest/gtest.h>

#include "game/battle/util/math_vek.h"
#include "tests/game/battle/field.h"

using namespace game;

// Fires single bullets and compares their Scale, hit radius and Angle after a number of frames, at
// 60 frames a second. The movement in time comes from the JSON in the bullet row's Components,
// which is set before the shot. The other tests check that the angle follows the direction of
// flight and that an expanding bullet's hit circle keeps pace with its picture.
TEST(Poses, ChangeWithTime) {
  const struct {
    const char* what;
    const char* component;
    int frames;
    // With Index 10 the radius follows the scale: 0.2 + 19 / 60 is about 0.5, which gives a radius
    // of about 0.25, and both stop growing at 0.8 and 0.4. With Index 4, 5 and 6 the radius stays
    // 0.5 whatever the scale.
    float scale, radius, angle;
  } cases[] = {
      {"spins", R"({"Index":3,"AutoRotateSpeed":60})", 30, 1, 0.5f, 30},
      {"grows", R"({"Index":4,"Time":0.5})", 15, 0.5f, 0.5f, 90},
      {"has grown", R"({"Index":4,"Time":0.5})", 45, 1, 0.5f, 90},
      {"shrinks at last", R"({"Index":5,"Time":0.5})", 45, 0.5f, 0.5f, 90},
      {"breathes in", R"({"Index":6,"BreatheMaxScale":3,"BreatheMinScale":1,"BreatheSpeed":2,"HyperventilateTime":9})",
       15, 1.5f, 0.5f, 90},
      {"and out", R"({"Index":6,"BreatheMaxScale":3,"BreatheMinScale":1,"BreatheSpeed":2,"HyperventilateTime":9})", 45,
       1.5f, 0.5f, 90},
      {"expands and hits as far", R"({"Index":10,"ExpandStartScale":0.2,"ExpandTargetScale":0.8,"ExpandSpeed":1})", 19,
       0.5f, 0.25f, 90},
      {"no further", R"({"Index":10,"ExpandStartScale":0.2,"ExpandTargetScale":0.8,"ExpandSpeed":1})", 55, 0.8f, 0.4f,
       90},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    field.bullet(Field::Dart).RotateWithDirection = 0;
    field.bullet(Field::Dart).Components = {Field::json(c.component)};
    const ecs::Entity bullet = field.shot({0, 0}, {1, 0});
    field.frames(c.frames);
    EXPECT_NEAR(field.of<CBulletTransformData>(bullet)->Scale, c.scale, 0.04);
    EXPECT_NEAR(field.of<CBulletShapeData>(bullet)->CircleRadius, c.radius, 0.01);
    EXPECT_NEAR(field.of<CBulletTransformData>(bullet)->Angle, c.angle, 0.01);
  }
}

TEST(Poses, FollowTheWayThatABulletTakes) {
  Field field;
  field.bullet(Field::Dart).RotateWithDirection = 1;
  // Steps of 23 give 16 uneven headings from 3 to 348, so all four quarters are covered.
  for (float heading = 3; heading < 360; heading += 23) {
    const ecs::Entity bullet = field.fire(BulletParam_FlyBack{MathVek::GetDirection(heading), 0});
    field.frames(3);
    EXPECT_NEAR(field.of<CBulletTransformData>(bullet)->Angle, heading, 0.01);
  }
}

TEST(ExpandingBullets, HitAsFarAsTheyAreSeen) {
  for (const float size : {1.f, 2.f}) {
    Field field;
    field.bullet(Field::Dart).ModelScale = size;
    field.bullet(Field::Dart).Components = {
        Field::json(R"({"Index":10,"ExpandStartScale":0.1,"ExpandTargetScale":1,"ExpandSpeed":2})")};
    const ecs::Entity bullet = field.fire(BulletParam_Const{});
    EXPECT_EQ(field.of<CBulletShapeData>(bullet)->CircleRadius, 0) << "it can't be seen yet";
    // The checks come after 1, 16 and 46 frames in all. Growing from 0.1 to 1 at 2 a second takes
    // 27 frames, so two checks see it growing and the last sees it at full size.
    for (const int frames : {1, 15, 30}) {
      field.frames(frames);
      EXPECT_FLOAT_EQ(field.of<CBulletShapeData>(bullet)->CircleRadius,
                      0.5f * field.of<CBulletTransformData>(bullet)->Scale);
    }
    EXPECT_FLOAT_EQ(field.of<CBulletTransformData>(bullet)->Scale, size);
  }
}
