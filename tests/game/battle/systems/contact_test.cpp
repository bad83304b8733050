// All collisions except bullets with characters.
#include <gtest/gtest.h>

#include "engine/base/random.h"
#include "game/battle/systems/ecs_math.h"
#include "tests/game/battle/field.h"

using namespace game;

// Puts bullets, monsters and the hero so close that they touch, and looks at what a few frames of
// contact do: which bullets are marked for destruction, and who is crushed, pushed or hurt. Table
// rows are set first, because what is spawned takes its traits from them. Between bullets a shared
// entry in CollisionDestroyType decides whether they meet, and the hero's bullet pays with its hit
// budget. The crowded fight compares the battle's result with a plain check of all pairs.
TEST(BulletsOfBothSides, MeetIfTheyShareAKind) {
  const struct {
    const char* what;
    std::vector<int> mine, theirs;
    int budget;
    bool struck, spent;
    // The last hit leaves the counter at 1 and shows in CDestroy instead; a budget of 2 drops to
    // 1, and -1 stays as it is.
    int left;
  } cases[] = {{"the last hit", {1}, {1, 2}, 1, true, true, 1},
               {"one of two", {1}, {1}, 2, true, false, 1},
               {"of endless ones", {1}, {1}, -1, true, false, -1},
               {"another kind", {1}, {2}, 1, false, false, 1},
               {"no kind at all", {}, {1}, 1, false, false, 1}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    BulletRow &mine = field.bullet(Field::Dart), &theirs = field.bullet(20011);
    // The copy takes the ID along, so it has to be set again.
    theirs = mine, theirs.ID = 20011;
    mine.CollisionDestroyType = c.mine, mine.ThroughCount = c.budget, theirs.CollisionDestroyType = c.theirs;
    const ecs::Entity dart = field.fire(BulletParam_Const{}, {5, 0});
    const ecs::Entity shot = field.fire(BulletParam_Const{}, {5.9f, 0}, 20011, false);
    field.frames(1);
    EXPECT_EQ(field.of<CDestroy>(shot)->Destroy, c.struck);
    EXPECT_EQ(field.of<CDestroy>(dart)->Destroy, c.spent);
    EXPECT_EQ(field.of<CBulletHitThrough>(dart)->Value, c.left);
  }
}

TEST(BulletsOfBothSides, MissNobodyInAThickFight) {
  Field field;
  BulletRow &mine = field.bullet(Field::Dart), &theirs = field.bullet(20011);
  // With an endless budget no dart is used up, so the result doesn't depend on the order in which
  // pairs are found.
  mine.CollisionDestroyType = {1}, mine.ThroughCount = -1;
  theirs = mine, theirs.ID = 20011;
  std::vector<ecs::Entity> darts, shots;
  const auto lay = [&](std::vector<ecs::Entity>& bullets, int id, bool isHero) {
    const vec2 at(chance().range(-20, 20), chance().range(-20, 20));
    bullets.push_back(field.fire(BulletParam_Const{}, at, id, isHero));
    // About one bullet in ten is far larger than the rest, so its partners may lie well away from
    // its centre.
    const float size = chance().range(0, 1) < 0.1f ? 5 : 0.6f;
    *field.of<CBulletShapeData>(bullets.back()) = {.ShapeType = chance().pick(0, 4),
                                                   .CubeWidth = size * chance().range(0, 2),
                                                   .CubeHeight = size,
                                                   .CubeAngle = chance().range(0, 360),
                                                   .CircleRadius = size,
                                                   .SectorMarkAngle = chance().range(0, 360),
                                                   .SectorRadian = 60};
  };
  for (int i = 0; i < 60; ++i) lay(darts, Field::Dart, true), lay(shots, 20011, false);
  field.frames(1);

  int struck = 0;
  for (const ecs::Entity shot : shots) {
    const auto meets = [&](ecs::Entity dart) {
      return EcsMath::CheckInRange(field.of<CBulletTransformData>(dart)->Position, *field.of<CBulletShapeData>(dart),
                                   field.of<CBulletTransformData>(shot)->Position, *field.of<CBulletShapeData>(shot));
    };
    EXPECT_EQ(field.of<CDestroy>(shot)->Destroy, std::ranges::any_of(darts, meets));
    struck += field.of<CDestroy>(shot)->Destroy;
  }
  // Both bounds keep the comparison meaningful: if nearly none or nearly all were struck, a wrong
  // search for pairs could go unnoticed.
  EXPECT_GT(struck, 10);
  EXPECT_LT(struck, 50);
}

TEST(Bosses, CrushTheCrowd) {
  for (const int type : {3, 6}) {
    SCOPED_TRACE(type);
    Field field;
    const int near = field.monster({5.9f, 0}), far = field.monster({7.5f, 0});
    // The type changes between spawns, so the order matters: the first two keep the row's own
    // type, this one gets 2, the boss its own. The elite is 0.9 from the boss, just like the one
    // that dies.
    field.entity(Field::Onion).Type = 2;
    const int elite = field.monster({5, 0.9f});
    field.entity(Field::Onion).Type = type;
    const int boss = field.monster({5, 0});
    field.frames(1);
    EXPECT_FALSE(field.alive(near));
    EXPECT_TRUE(field.alive(far) && field.alive(elite) && field.alive(boss));
    EXPECT_EQ(field->killCount, 0) << "the hero has killed none of them";
  }
}

TEST(Bosses, PushTheHeroAway) {
  Field field;
  EntityRow& boss = field.entity(20103);  // as wide as 1.44
  boss.ControllerId = 0, boss.MoveSpeed = 0;
  field.monster({10, -4.5f}, boss.ID);
  field->player->SetInvincible(99);
  // Slot 0 is the hero's body. He starts 0.5 above the boss's centre and has to end more than 1.7
  // above it.
  field->go->bodies.at[0] = {10, -4};
  field.play(1);
  EXPECT_GT(field->player->Position.y, -4.5f + 1.7f);
}

TEST(Contact, HurtsTheHeroThoughAWallIsNearer) {
  Field field;
  // The nearer body does no harm; it must not hide the other one, whose touch takes 10 of the
  // hero's 100.
  field.entity(40001).Ap = 0;
  field.monster({0, 0.5f}, 40001);
  field.monster({1, 0});
  field.frames(2);
  EXPECT_EQ(field->player->Hp, 90);
}
