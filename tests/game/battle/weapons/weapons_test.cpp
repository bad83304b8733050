// The hero's weapons: clips, launchers, coming and going.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

namespace {

std::string directions(Field& field, int mainId, int subId, int count, const char* values) {
  JsonObject param;
  std::string reason, text;
  param.parse(values, reason);
  for (const BulletParam& launch :
       LauncherCreator(mainId, subId, param).GetLauncherParams(field.battle(), count, {0, 0})) {
    const vec2 way = std::get<BulletParam_Straight>(launch).Direction;
    text += std::to_string((std::lround(glm::degrees(std::atan2(way.x, way.y))) + 360) % 360) + " ";
  }
  return text;
}

}  // namespace

TEST(Launchers, AimAndSpread) {
  Field field;
  field.monster({0, 9}), field.monster({5, 0});
  field.frames(1);
  EXPECT_EQ(directions(field, 1, 0, 1, R"({"TargetType":1})"), "90 ") << "the nearest one";
  EXPECT_EQ(directions(field, 1, 0, 1, R"({"TargetType":3})"), "90 ") << "where he looks";
  field->player->AimDirection = {0.3f, 1};
  EXPECT_EQ(directions(field, 1, 0, 1, R"({"TargetType":7})"), "0 ") << "the one that stands best";
  EXPECT_EQ(directions(field, 1, 100, 3, R"({"TargetType":1,"AngularSpacing":10})"), "75 85 95 ");
  EXPECT_EQ(directions(field, 1, 102, 4, "{}"), "0 90 180 270 ");
  EXPECT_EQ(directions(field, 0, 102, 4, "{}"), "") << "without a main creator nothing is fired";
}

TEST(Clips, FireAndReload) {
  const struct {
    const char* what;
    int type, param;
    float interval;
    int shots;
    std::vector<int> bullets;  // flying after so many times 16 frames; a reload takes 60
  } cases[] = {
      {"the whole clip at once", 0, 0, 0, 5, {5, 5, 5, 5, 10}},
      {"three and two", 1, 3, 0.25f, 5, {3, 5, 5, 5, 5, 8, 10}},
      {"half of what is left, at least one", 2, 50, 0.25f, 3, {1, 2, 3, 3, 3, 3, 4}},
      {"only when a reload ends", 0, 0, -1, 2, {2, 2, 2, 2, 4}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    WeaponRow& row = field.weapon(Field::Darts);
    row.LaunchType = c.type, row.LaunchParam = c.param, row.LaunchInterval = c.interval, row.Trajectory = c.shots;
    field.bullet(Field::Dart).LifeTime = 60;
    field.play(1);
    ASSERT_TRUE(field->weapons->AddWeapon(Field::Darts, true));
    for (const int bullets : c.bullets) {
      EXPECT_EQ(field.count<CBulletHero>(), bullets);
      field.frames(16);
    }
  }
}

TEST(Weapons, ComeOnceAndWaitWhileSwitchedOff) {
  Field field;
  WeaponManager& weapons = *field->weapons;
  EXPECT_FALSE(weapons.AddWeapon(4, true)) << "no such row";
  EXPECT_TRUE(weapons.AddWeapon(Field::Darts, true, &field->player->MainWeaponState));
  EXPECT_FALSE(weapons.AddWeapon(Field::Darts, true));
  EXPECT_EQ(field.count<CBulletHero>(), 0) << "the battle has just begun";
  field.play(0.9f);
  EXPECT_EQ(field.count<CBulletHero>(), 1);
  EXPECT_TRUE(field->player->MainWeaponState.Reloading);
  weapons.RemoveWeapon(Field::Darts);
  EXPECT_EQ(weapons.RemovedWeaponIds, std::vector{int(Field::Darts)});
  field.play(3);
  EXPECT_EQ(field.count<CBulletHero>(), 0);
}

TEST(Bullets, LeaveOthersBehind) {
  Field field;
  std::string reason;
  field.bullet(Field::Dart)
      .DestroyCreateBulletParams.parse(R"({"Id":22111,"Trajectory":4,"MainLauncherId":1,"SubLauncherId":102})", reason);
  field.shot({0, 0}, {1, 0});
  field.play(1.05f);
  int children = 0;
  field->world.each<CBulletHero, CId>([&](CBulletHero&, CId& id) { children += id.EntityId == 22111; });
  EXPECT_EQ(children, 4);
}
