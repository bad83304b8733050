// What touches, other than bullets their victims.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

TEST(BulletsOfBothSides, MeetIfTheyShareAKind) {
  const struct {
    const char* what;
    std::vector<int> mine, theirs;
    int budget;
    bool struck, spent;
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

TEST(Bosses, CrushTheCrowd) {
  for (const int type : {3, 6}) {
    SCOPED_TRACE(type);
    Field field;
    const int near = field.monster({5.9f, 0}), far = field.monster({7.5f, 0});
    field.entity(Field::Onion).Type = 2;
    const int elite = field.monster({5, 0.9f});
    field.entity(Field::Onion).Type = type;
    const int boss = field.monster({5, 0});
    field.frames(1);
    EXPECT_FALSE(field.alive(near));
    EXPECT_TRUE(field.alive(far) && field.alive(elite) && field.alive(boss));
  }
}

TEST(Bosses, PushTheHeroAwayAndHurtHimAsHighAsTheyStand) {
  Field field;
  EntityRow& boss = field.entity(20103);  // as wide as 1.44
  boss.ControllerId = 0, boss.MoveSpeed = 0;
  field.monster({0, -5.5f}, boss.ID);
  field.frames(2);
  EXPECT_EQ(field->player->Hp, 100);
  field.monster({10, -4.5f}, boss.ID);
  field->go->bodies.at[0] = {10, 0};
  field.frames(2);
  EXPECT_LT(field->player->Hp, 100) << "above its feet, he stands in it";
  field->player->SetInvincible(99);
  field->go->bodies.at[0] = {10, -4};
  field.play(1);
  EXPECT_GT(field->player->Position.y, -4.5f + 1.7f);
}

TEST(Contact, HurtsTheHeroThoughAWallIsNearer) {
  Field field;
  field.entity(40001).Ap = 0;
  field.monster({0, 0.5f}, 40001);
  field.monster({1, 0});
  field.frames(2);
  EXPECT_EQ(field->player->Hp, 90);
}
