// Bullets: whom they hit, and with what effects.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

// Shoots at monsters and the hero, and checks who is hit, how often and with what result. Bullets
// are tuned through their table row before the shot; then frames are run and Hp, components and
// the log of effects are read. A dart flies 12 units a second, 0.2 a frame, and takes 10 from the
// 100 Hp of its victim. Side, hit budget and the pause between hits decide whether a hit counts,
// and stats, debuffs and listeners take part afterwards.
TEST(Bullets, FlyAndHitAndAreGone) {
  Field field;
  const int onion = field.monster({3, 0}), other = field.monster({0, 5});
  const ecs::Entity dart = field.shot({0, 0}, {1, 0});
  field.frames(2);
  EXPECT_NEAR(field.of<CBulletTransformData>(dart)->Position.x, 0.2f, 1e-5)
      << "proposed in one frame, taken in the next";
  field.frames(10);
  EXPECT_EQ(field.hp(onion), 90);
  EXPECT_EQ(field.hp(other), 100);
  EXPECT_FALSE(field->world.alive(dart));
  EXPECT_EQ(field.seen("number"), "number 10 at 3 0\n");
}

TEST(Bullets, SpendTheirBudgetOnEachHit) {
  // A positive budget is the number of hits before the bullet goes; 0 and -1 both mean that hits
  // don't use it up.
  const struct {
    int budget, hits;
    bool gone;
  } cases[] = {{1, 1, true}, {2, 2, true}, {3, 3, true}, {4, 3, false}, {0, 3, false}, {-1, 3, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.budget);
    Field field;
    field.bullet(Field::Dart).ThroughCount = c.budget;
    for (const float x : {2.f, 4.f, 6.f}) field.monster({x, 0});
    const ecs::Entity dart = field.shot({0, 0}, {1, 0});
    field.frames(45);
    int hits = 0;
    // Slot 0 is the hero, so the three monsters have 1 to 3. Exactly 90 also shows that a dart
    // passing through hits each of them once.
    for (int slot = 1; slot <= 3; ++slot) hits += field.hp(slot) == 90;
    EXPECT_EQ(hits, c.hits);
    EXPECT_EQ(!field->world.alive(dart), c.gone);
  }
}

TEST(Bullets, HitTheSameOneAgainAfterAWhile) {
  Field field;
  field.bullet(Field::Dart).ThroughCount = -1, field.bullet(Field::Dart).HitMiddleTime = 0.25f;
  const int onion = field.monster({0, 3});
  field.fire(BulletParam_Const{}, {0, 3});
  // The first hit falls in frame 1 and 0.25 seconds are 15 frames, so the second is due in frame
  // 16.
  field.frames(15);
  EXPECT_EQ(field.hp(onion), 90);
  field.frames(1);
  EXPECT_EQ(field.hp(onion), 80);
}

TEST(Bullets, HitTheOtherSideOnly) {
  Field field;
  const int near = field.monster({2, 0});
  // The last argument puts the shot on the monsters' side: it passes through the one at 2 and
  // hurts the hero behind it.
  field.shot({4, 0}, {-1, 0}, Field::Dart, false);
  field.play(0.5f);
  EXPECT_EQ(field.hp(near), 100);
  EXPECT_EQ(field->player->Hp, 90);
  field.of<CId>(near)->ComponentFlags |= ComponentFlags::CUnHittable;
  field.shot({0, 0}, {1, 0});
  field.play(0.5f);
  EXPECT_EQ(field.hp(near), 100);
}

TEST(WideBullets, HitToBothSidesWhicheverWayTheyFly) {
  for (const vec2 way : {vec2(0, 1), vec2(1, 0), vec2(-0.6f, 0.8f)}) {
    Field field;
    BulletRow& blade = field.bullet(Field::Dart);
    // The width of 3 lies across the flight once the box turns with it. Half of it, 1.5, and the
    // body's radius reach a monster 1.8 aside but not one at 2.9.
    blade.ShapeType = 1, blade.ShapeParam = {3, 0.5f};
    blade.ThroughCount = -1, blade.RotateWithDirection = 1;
    const vec2 aside(way.y, -way.x);
    const int left = field.monster(way * 4.f - aside * 1.8f), right = field.monster(way * 4.f + aside * 1.8f);
    const int beyond = field.monster(way * 4.f + aside * 2.9f);
    field.shot({0, 0}, way);
    // Thirteen steps bring the blade to 2.6, still short of the monsters at 4; after 30 frames it
    // is past them.
    field.frames(14);
    EXPECT_EQ(field.hp(left), 100) << "not there yet";
    field.frames(16);
    EXPECT_EQ(field.hp(left), 90);
    EXPECT_EQ(field.hp(right), 90);
    EXPECT_EQ(field.hp(beyond), 100);
  }
}

TEST(Bullets, SlowAndBleedAndPushTheirVictims) {
  Field field;
  field.bullet(Field::Dart).DeBuff = {
      Field::json(R"({"Id":1,"Rate":0.5,"During":2})"),
      Field::json(R"({"Id":4,"During":3,"Interval":1,"ApRateValue":0.5,"ApConstValue":1})")};
  field.bullet(Field::Dart).HitStrength = 3;
  const int onion = field.monster({2, 0});
  field.frames(2);
  field.shot({1, 0}, {1, 0});
  field.frames(1);
  EXPECT_EQ(field.of<CDebuffDeceleration>(onion)->GetRate(), 0.5f);
  // Half of the 10 damage plus the constant 1.
  EXPECT_EQ(field.of<CDebuffBleed>(onion)->Value, 6);
  EXPECT_EQ(field.seen("fx 2005"), "fx 2005 on 1\n");
  field.frames(10);
  // Each frame pushes by 0.016 times the strength, which then falls by 1: 3, 2 and 1 add up to
  // 0.096. At -1 the push is over.
  EXPECT_NEAR(field.at(onion).x, 2 + 0.016f * (3 + 2 + 1), 1e-4);
  EXPECT_EQ(field.of<CHitBack>(onion)->Strength, -1);
}

TEST(Damage, GrowsWithCritsAndAgainstTheHealthy) {
  const struct {
    const char* what;
    int stat;
    float value;
    // The plain hit of 10 is the base. An addition of 1 doubles it to 20 and one of 2 makes it 30,
    // while the bonus against elites leaves an onion's loss at 10.
    int left;
  } cases[] = {
      {"nothing", StatsGroup::Unknow, 0, 90},
      {"a crit", StatsGroup::CritProb, 100, 80},
      {"a super crit", StatsGroup::SuperCritProb, 100, 0},
      {"an end at once", StatsGroup::SeckillProb, 100, 0},
      {"against the healthy", StatsGroup::HitHighHpPercentApRateAddition, 1, 80},
      {"against the unhurt", StatsGroup::HitFullHpApRateAddition, 2, 70},
      {"against elites only", StatsGroup::ApFinalAdditionPercent_BossElite, 3, 90},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    field->stats->AddPlayerModifier(c.stat, c.value);
    // Refreshed before the shot, so that the new modifier is part of the stats it uses.
    field->stats->RefreshPlayerStats();
    const int onion = field.monster({1, 0});
    field.shot({1, 0}, {1, 0});
    field.frames(1);
    EXPECT_EQ(field.hp(onion), c.left);
  }
}

TEST(Damage, IsNoneToWhoeverHasJustFallen) {
  Field field;
  field.start.playerAttributes.Stats = {{StatsGroup::SeckillProb, 50}};
  const int boss = field.monster({1, 0});
  field.of<CId>(boss)->ComponentFlags |= ComponentFlags::CBoss;
  // A plain hit leaves 1 - 10 = -9. If an end at once took whatever Hp is left, it would then take
  // -9 and lift the boss back to 0; with twenty shots at even odds that would hardly fail to show.
  field.of<CHp>(boss)->Value = 1;
  for (int i = 0; i < 20; ++i) field.shot({1, 0}, {1, 0});
  field.frames(1);
  EXPECT_LT(field.hp(boss), 0) << "nobody heals the boss";
}

TEST(Damage, IsToldToAllWhoListen) {
  Field field;
  std::string heard;
  field->HitEvents += Delegate<const std::vector<HitEventData>&>::with(
      {}, [&](const std::vector<HitEventData>& hits) { heard += "hits " + std::to_string(hits.size()) + "\n"; });
  field->KillEvents +=
      Delegate<const std::vector<HitEventData>&>::with({}, [&](const std::vector<HitEventData>& kills) {
        heard += "kill at " + std::to_string(int(kills[0].Pos.x)) + "\n";
      });
  field->EnemyKilled += Delegate<int, int, vec2>::with(
      {}, [&](int id, int slot, vec2) { heard += std::to_string(id) + " in slot " + std::to_string(slot) + "\n"; });
  field.monster({1, 0});
  const int weak = field.monster({5, 0});
  field.of<CHp>(weak)->Value = 10;
  field.shot({1, 0}, {1, 0}), field.shot({5, 0}, {1, 0});
  field.frames(2);
  // Both hits of a frame arrive in one event, followed by the kill and then by the end of the
  // monster.
  EXPECT_EQ(heard, "hits 2\nkill at 5\n10101 in slot 2\n");
}

TEST(Shields, AreCountedDownButDontProtect) {
  Field field;
  const int onion = field.monster({1, 0});
  field.of<CShield>(onion)->Value = 1;
  for (int i = 0; i < 2; ++i) field.shot({1, 0}, {1, 0});
  field.frames(1);
  EXPECT_EQ(field.hp(onion), 80);
  // The second hit finds the shield at 0 and doesn't take it below; the shield is reported once.
  EXPECT_EQ(field.of<CShield>(onion)->Value, 0);
  EXPECT_EQ(field.seen("shield"), "shield 0 at 1 0\n");
}
