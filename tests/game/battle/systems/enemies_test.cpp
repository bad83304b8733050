// Monsters: how they walk, how they end, what they leave.
#include <gtest/gtest.h>

#include <set>

#include "tests/game/battle/field.h"
#include "tests/game/tables/changes.h"

using namespace game;

// Follows monsters from their walk to their end: how they approach, when they may be targeted,
// what happens far out or at an arena's edge, and what a death leaves behind. Monsters are handled
// by slot, and slot 0 belongs to the hero. A death asked for through DestroyEntityByGoIndex is
// carried out in the following frame, with its events, kill count and drops. The slot comes free
// some time later, and the entity itself goes last.
TEST(Enemies, WalkToTheHeroAndStandAroundHim) {
  Field field;
  field.entity(Field::Onion).MoveSpeed = 6;
  const int onion = field.monster({4, 0});
  // A speed of 6 is 0.1 a frame, so eleven frames with one spent looking around make ten steps,
  // from 4 to 3.
  field.frames(11);
  EXPECT_NEAR(field.at(onion).x, 3, 1e-4) << "it takes a frame to look around";
  EXPECT_FALSE(field.of<CRollingOver>(onion)->FaceRight);
  // The slowdown has to outlast the next ten frames; at half speed they cover 0.5.
  field.of<CDebuffDeceleration>(onion)->PendantTime = 9, field.of<CDebuffDeceleration>(onion)->PendantRate = 0.5f;
  field.frames(10);
  EXPECT_NEAR(field.at(onion).x, 2.5f, 1e-4);
  field.play(2);
  EXPECT_NEAR(field.at(onion).x, 1, 0.05) << "they touch";
  EXPECT_EQ(field->player->Position, vec2(0)) << "the hero doesn't give way";
  EXPECT_EQ(field->go->NearestEnemyPos, field.at(onion));
}

TEST(Enemies, BehindAFenceAreNoTargets) {
  constexpr int Crate = 50001;
  const struct {
    const char* what;
    float sides;  // how far the map's edges reach; 0: the arena has a fence there, too
    vec2 at;
    bool isTarget;
  } cases[] = {
      {"below the fence", 5, {0, -14}, false}, {"beside it", 0, {13, 0}, false}, {"in the edge", 5, {13, 0}, true}};
  for (const auto& [what, sides, at, isTarget] : cases) {
    SCOPED_TRACE(what);
    Field field;
    field.mission().MapSize = {24, 40}, field.mission().LREdgeSize = sides;
    field.entity(Crate).ThroughWall = 1;
    BattlePlayerState& hero = *field->player;
    hero.BarrierActive = true, hero.BarrierSize = {12, 13};
    const int onion = field.monster(at * 0.5f), crate = field.monster(at, Crate);
    // Position and body are moved together. For the crate at (0, -14) the hero stands at (0,
    // -11.2), 2.8 from it and 4.2 from the onion at (0, -7), so by distance alone the crate would
    // be chosen.
    hero.Position = field->go->bodies.at[0] = at * 0.8f;  // nearer to the crate
    field.frames(2);
    EXPECT_EQ(field->go->NearestEnemyPos, field.at(isTarget ? crate : onion));
    EXPECT_EQ(field->go->GetEnemiesInView().size(), isTarget ? 2u : 1u);
  }
}

TEST(Enemies, ComeBackFromTheOtherSide) {
  Field field;
  const int onion = field.monster({51, 0});
  field.frames(2);
  // The place is measured from the hero, not from the middle of the map; the tolerance leaves room
  // for a step.
  EXPECT_NEAR(field.at(onion).x, field->player->Position.x - 40, 0.2);
}

TEST(Enemies, TurnOnTheHeroWhereAnArenaEnds) {
  Field field;
  field.mission().MapSize = {40}, field.mission().LREdgeSize = field.mission().UDEdgeSize = 5;
  field.entity(Field::Onion).MoveSpeed = 6;
  const int onion = field.monster({17, 6}, Field::Onion, EntityBehaviourType::EnemyStraightMoveRight);
  // Four seconds are 24 units of walking. The start is 18 from the hero, so the monster must turn
  // back soon after it sets out to arrive in time.
  field.play(4);
  EXPECT_LT(glm::length(field.at(onion)), 2);
}

TEST(Enemies, CountAsKillsOnlyWhenTheyFall) {
  constexpr int Fence = 40001, Crate = 50001;
  Field field;
  std::multiset<int> ended;
  field->EnemyKilled += Delegate<int, int, vec2>::with({}, [&](int id, int, vec2) { ended.insert(id); });
  const int sentAway = field.monster({9, 0});
  // This flag keeps a death out of the kill count, as being a fence or a crate does; EnemyKilled
  // is still raised for all four.
  field.of<CId>(sentAway)->ComponentFlags |= ComponentFlags::CSystemKill;
  for (const int slot : {sentAway, field.monster({5, 0}, Fence), field.monster({0, 5}, Crate), field.monster({0, 9})}) {
    field->go2ecs->DestroyEntityByGoIndex(slot);
  }
  field.frames(1);
  EXPECT_EQ(field->killCount, 1);
  // Two onions have the same id, so a plain set would lose one, and the order of the events
  // doesn't matter here.
  EXPECT_EQ(ended, (std::multiset{Field::Onion, Field::Onion, Fence, Crate}));
}

TEST(Enemies, GoTheirWayAndAreForgotten) {
  Field field;
  field.entity(Field::Onion).MoveSpeed = 60;
  const int onion = field.monster({0, 3}, Field::Onion, EntityBehaviourType::EnemyStraightMoveRight);
  field.frames(11);
  EXPECT_NEAR(field.at(onion).x, 10, 1e-3);
  // At one unit a frame it would now be at 55. Those that fly straight are dropped there, without
  // being brought round and without leaving an item.
  field.frames(45);
  EXPECT_FALSE(field.alive(onion));
  EXPECT_EQ(field->itemWorld.size(), 0u);
}

TEST(Enemies, LeaveDewAndGiveTheirPlaceBack) {
  Field field;
  changeRow(CsvAssistant::GetDropCsv(), 1001).DropId = {{100, 1, 1}};
  field.entity(Field::Onion).drop_id = {1001};
  const int onion = field.monster({3, 0});
  // The entity is fetched while the slot still leads to it, because it outlives the slot.
  const ecs::Entity entity = field->go->GetData(onion)->Entity;
  field->go2ecs->DestroyEntityByGoIndex(onion);
  field.frames(1);
  EXPECT_FALSE(field.alive(onion));
  EXPECT_EQ(field->killCount, 1);
  EXPECT_EQ(field->itemWorld.size(), 1u);
  // The hero and the dissolving body each hold a slot; later just the hero's is missing from the
  // pool.
  EXPECT_EQ(field->go->PoolCount(), GoManager::MAX - 2) << "it dissolves";
  field.frames(41);
  EXPECT_EQ(field->go->PoolCount(), GoManager::MAX - 1);
  EXPECT_TRUE(field->world.alive(entity)) << "for those who still look at it";
  field.play(0.5f);
  EXPECT_FALSE(field->world.alive(entity));
}

TEST(Enemies, LeaveOthersWhereTheyFall) {
  Field field;
  JsonObject creator;
  std::string reason;
  creator.parse(R"({"Index":4,"EntityId":10102,"Count":3})", reason);
  field.entity(Field::Onion).ComponentParam = {creator};
  const int onion = field.monster({5, 0});
  field->go2ecs->DestroyEntityByGoIndex(onion);
  field.frames(1);
  // The first newcomer is announced where the onion fell, the next ones 2 to the right and 2 to
  // the left. They count as enemies once the warning is over.
  EXPECT_EQ(field.seen("warning"), "warning circle 1 at 5 0\nwarning circle 1 at 7 0\nwarning circle 1 at 3 0\n");
  EXPECT_EQ(field->go->EnemyCount, 0);
  field.play(2);
  EXPECT_EQ(field->go->EnemyCount, 3);
}
