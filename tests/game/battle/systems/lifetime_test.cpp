// How bullets and bound entities end, and monsters that summon others.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

// Checks what ends bullets and bound monsters besides hits: the end of a curve, the removal of a
// weapon, the loss of an owner. The last test covers summoners, which announce their minions first
// and get them later. Bonds are made by a weapon id given to the factory or by a component that
// names the owner's slot. The tests cut such a bond, run some frames and look at who is still
// alive.
TEST(Bullets, EndAtTheEndOfTheirCurve) {
  Field field;
  field.bullet(Field::Dart).LifeTime = 5;
  const ecs::Entity thrown = field.fire(BulletParam_Bezier{{6, 0}, {3, 3}});
  // The flight takes the straight distance divided by the speed: 6 / 12 is half a second, or 30
  // frames. The lifetime of 5 seconds plays no part.
  field.frames(29);
  EXPECT_TRUE(field->world.alive(thrown));
  field.frames(5);
  EXPECT_FALSE(field->world.alive(thrown));

  Field another;
  // Without speed or distance the flight time would be 0 / 0; the position has to stay exactly
  // where it was.
  another.bullet(Field::Dart).Speed = 0;
  const ecs::Entity laid = another.fire(BulletParam_Bezier{{3, 3}, {3, 3}}, {3, 3});
  another.frames(50);
  EXPECT_TRUE(another->world.alive(laid)) << "one that has no way to go lies there until its time is over";
  EXPECT_EQ(another.of<CBulletTransformData>(laid)->Position, vec2(3, 3));
}

TEST(Bullets, GoWithTheirWeapon) {
  Field field;
  const StatsGroup group = field->stats->CreateForPlayerWeapon(Field::Darts);
  const auto orbit = [&] {
    return field->factory->CreateBulletEntity(Field::Dart, group, {3, 0}, true, BulletParam_Const{}, Field::Darts);
  };
  const ecs::Entity bound = orbit(), free = field.fire(BulletParam_Const{});
  ecs::Entity renewed;
  field->weapons->RemovedWeaponIds = {Field::Darts};
  // The callback fires a bullet with the same weapon id while the removal is handled. It must run
  // after the old bullets are cleared away, or the new one would go with them.
  field->weapons->OnWeaponRemoveIdsQueue.push_back(Delegate<>::with({}, [&] { renewed = orbit(); }));
  field.frames(3);
  EXPECT_FALSE(field->world.alive(bound));
  EXPECT_TRUE(field->world.alive(free) && field->world.alive(renewed));
  EXPECT_TRUE(field->weapons->RemovedWeaponIds.empty());

  Field another;
  another->weapons->RemovedWeaponIds = {Field::Darts};  // of a boss that died without any bullets in the air
  // The id has to be used up in this frame although no bullet carries it.
  another.frames(1);
  const ecs::Entity next =
      another->factory->CreateBulletEntity(Field::Dart, group, {3, 0}, false, BulletParam_Const{}, Field::Darts);
  another.frames(3);
  EXPECT_TRUE(another->world.alive(next)) << "the next one who fires the same isn't robbed";
}

TEST(Parts, GoWithTheirOwner) {
  Field field;
  const int owner = field.monster({5, 0}), part = field.monster({8, 0}), other = field.monster({11, 0});
  field->world.add(field->go->GetData(part)->Entity, CDestroyWithEntity{owner});
  // A chain: the third depends on the second, not on the first. The second goes soon after its
  // owner, but its slot comes free only when it has dissolved, and that is what the third waits
  // for.
  field->world.add(field->go->GetData(other)->Entity, CDestroyWithEntity{part});
  field->go->Push(owner);
  field.frames(2);
  EXPECT_FALSE(field.alive(part));
  EXPECT_TRUE(field.alive(other)) << "until the part's own place is free";
  field.play(1);
  EXPECT_FALSE(field.alive(other));
}

TEST(Summoners, CallTheirMinionsAndStandStill) {
  Field field;
  EntityRow &summoner = field.entity(10102), &onion = field.entity(Field::Onion);
  summoner = onion, summoner.ID = 10102, summoner.MoveSpeed = 1;
  summoner.ComponentParam = {Field::json(R"({"Index":3,"EntityId":10101,"Count":4,"Cd":2,"Radius":3,"CallTimes":2})")};
  const int caller = field.monster({15, 0}, 10102);
  // Just short of the Cd of 2 seconds; the five frames after the check carry it over.
  field.play(1.95f);
  EXPECT_EQ(field.seen("warning"), "");
  field.frames(5);
  const float x = field.at(caller).x;
  EXPECT_EQ(field->otherWorld.size(), 4);
  field->otherWorld.each<CDelayCallEntity>(
      [&](CDelayCallEntity& call) { EXPECT_NEAR(glm::distance(call.Pos, field.at(caller)), 3, 0.1); });
  // At a speed of 1 the caller would get 0.8 further if it didn't stand still.
  field.play(0.8f);
  EXPECT_EQ(field.at(caller).x, x);
  field.play(1.5f);
  EXPECT_EQ(field->go->EnemyCount, 1 + 4);
  // Ten seconds would be enough for more calls, but CallTimes allows two, so it stays at two times
  // four.
  field.play(10);
  EXPECT_EQ(field->go->EnemyCount, 1 + 8);
}
