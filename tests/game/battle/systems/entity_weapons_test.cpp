// Weapons that monsters and bullets carry.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

namespace {

// Arms a monster or a bullet with a gun and counts what comes out of it, frame by frame. The
// fixture copies a known weapon into the gun's row and makes its bullets short-lived and
// motionless, so that each volley is gone before the next one. Tests adjust the rows before they
// spawn a carrier, then compare the list of volleys or the side the bullets belong to.
constexpr int Gun = 50101;

struct Shooters : Field {
  Shooters() {
    entity(Onion).WeaponId = {Gun};
    // The whole row is copied first, since the copy would overwrite the ID and the other fields
    // set below.
    weapon(Gun) = weapon(Darts);
    weapon(Gun).ID = Gun, weapon(Gun).BulletID = Dart, weapon(Gun).CdTime = 2;
    weapon(Gun).MainParamCreatorID = 1, weapon(Gun).SubParamCreatorID = 102;
    // 0.1 seconds are shorter than the launch interval of 0.2 used below; if volleys overlapped,
    // the count would not fall back between them.
    bullet(Dart).LifeTime = 0.1f, bullet(Dart).Speed = 0;
  }
  std::string volleys(float seconds) {  // how many bullets at once, in order
    std::string found;
    for (int frame = 0, before = 0; frame < int(seconds * 60); ++frame) {
      frames(1);
      const int now = count<CBulletEnemy>();
      // A volley is a rise in the count, and falls are just remembered: 0, 2, 0, 2, 0, 1 gives "2
      // 2 1".
      if (now > before) found += (found.empty() ? "" : " ") + std::to_string(now - before);
      before = now;
    }
    return found;
  }
};

}  // namespace

TEST(MonstersWithGuns, EmptyTheirClips) {
  const struct {
    const char* what;
    float interval;
    // With type 2 the parameter is a percentage of what is left, rounded down but at least 1: 34%
    // of 5 is 1.7, of 2 it is 0.68, and both give one bullet.
    int type, param;
    const char* volleys;
  } cases[] = {{"all when it is loaded", -1, 0, 0, "5"},
               {"all at the first pull", 0.2f, 0, 0, "5"},
               {"two by two", 0.2f, 1, 2, "2 2 1"},
               {"a third of what is left", 0.2f, 2, 34, "1 1 1 1 1"},
               {"nobody knows how", 0.2f, 7, 0, ""}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Shooters field;
    WeaponRow& gun = field.weapon(Gun);
    gun.Trajectory = 5, gun.LaunchInterval = c.interval, gun.LaunchType = c.type, gun.LaunchParam = c.param;
    field.monster({5, 0});
    EXPECT_EQ(field.volleys(3.3f), c.volleys);
  }
}

TEST(MonstersWithGuns, FireFromTheirMuzzlesTenAFrame) {
  Shooters field;
  field.entity(Field::Onion).FirePosOffset = {0.5f, 1};
  field.weapon(Gun).LaunchInterval = -1;
  for (int i = 0; i < 12; ++i) {
    const int onion = field.monster({5, float(i) * 3 - 15});
    // Equal reload clocks make all twelve come due in the same frame, so that the limit of ten is
    // reached.
    field.of<CWeaponData>(onion)->ReloadCounter = 0;
  }
  EXPECT_EQ(field.volleys(2.1f), "10");
  field->world.each<CBulletEnemy, CBulletTransformData>([](CBulletEnemy&, CBulletTransformData& place) {
    EXPECT_NEAR(place.Position.x, 4.5f, 1e-3) << "they look to the left, at the hero";
  });
}

TEST(BulletsWithGuns, FireForTheirSide) {
  Shooters field;
  field.weapon(Gun).BulletID = 20011, field.weapon(Field::Darts).CdTime = 0.5f;
  // Copied before the dart gets its gun, so that the bullets fired by the dart carry none
  // themselves.
  field.bullet(20011) = field.bullet(Field::Dart);
  field.bullet(20011).ID = 20011, field.bullet(20011).LifeTime = 9;
  field.bullet(Field::Dart).WeaponId = Gun, field.bullet(Field::Dart).LifeTime = 3;
  field.fire(BulletParam_Const{}, {3, 3});
  field.play(2);
  EXPECT_GE(field.count<CBulletHero>(), 4) << "it is loaded as fast as the weapon that fired the one that carries it";
  EXPECT_EQ(field.count<CBulletEnemy>(), 0);
}
