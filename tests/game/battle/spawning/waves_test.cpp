// Waves: which monsters come, how, and with what effects.
#include <gtest/gtest.h>

#include "game/battle/core/dps_meter.h"
#include "game/battle/skills/choice_queue.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

constexpr int Elite = 10151, Wall = 40001, Crate = 50001;

// Two waves of 5 seconds, without any monsters yet.
struct Waves : Field {
  Waves() {
    mission().TimePart = {0, 5, 10}, mission().WavePool = {First, Second};
    // The whole row is replaced, so nothing comes in a wave but what a test puts there.
    for (const int id : {First, Second}) wave(id) = {.ID = id, .ViewNumber = {20}};
    for (const int id : {Elite, Boss}) {
      EntityRow& row = entity(id);
      // They stand still and have 100 health, so places and sums of health can be checked exactly.
      row.ControllerId = row.SpinId = 0, row.MoveSpeed = 0, row.MaxHp = 100;
      row.drop_id.clear();
    }
  }
  // The clock of the waves stands still for about the first half second of RealTime. This stops
  // just after it has started, so the times that tests play from here are very nearly CurrentTime.
  void begin() {
    while (battle().waves->RealTime < 0.52f) frames(1);
  }
  // Indexes of the living entities with this configuration, empty if there are none.
  std::vector<int> slots(int id) {
    std::vector<int> found;
    battle().go->EachAlive([&](const EntityGoData& record) {
      if (record.Config->ID == id) found.push_back(record.Index);
    });
    return found;
  }
};

}  // namespace

TEST(Waves, SendCrowdsThatMarchOn) {
  const std::pair<int, vec2> cases[] = {{2, {0, 1}}, {3, {0, -1}}, {4, {-1, 0}}, {5, {1, 0}}, {9, {-1, 0}}};
  for (const auto& [type, way] : cases) {
    SCOPED_TRACE(type);
    Waves field;
    WaveRow& row = field.wave(First);
    // The crowd of three comes one second into the wave. The refresh time of 1000 keeps a second
    // one from disturbing the count.
    row.DotMonsterPool = Field::Onion, row.DotRefreshCount = {1, 3}, row.DotRefreshTime = 1000;
    row.DotMove_type = type, row.DotRefresh_type = {{20, 0, 0}};
    field.entity(Field::Onion).MoveSpeed = 6;
    field.begin();
    field.play(0.9f);
    EXPECT_EQ(field->go->EnemyCount, 0);
    field.play(0.1f);
    ASSERT_EQ(field->go->EnemyCount, 3);
    const int leader = field.slots(Field::Onion)[0];
    const vec2 before = field.at(leader);
    // At 60 frames a second and a speed of 6, ten frames are exactly one unit of way.
    field.frames(10);
    EXPECT_NEAR(glm::distance(field.at(leader) - before, way), 0, 0.01);
  }
}

TEST(Waves, BringAnEliteAtOnceAndLeaveWithTheirOwn) {
  Waves field;
  field.wave(First).ElitePoll = {Elite}, field.wave(First).CircleRefreshType = {8, 9};
  field.wave(First).RecycleMonster = {Field::Onion}, field.wave(First).GetItemOnFinish = {101};
  field.entity(Field::Onion).drop_id = {1001};
  field.begin();
  ASSERT_EQ(field.slots(Elite).size(), 1u);
  // The hero hasn't moved from the origin, so the length of the place is the distance to the hero.
  const float away = glm::length(field.at(field.slots(Elite)[0]));
  EXPECT_TRUE(away >= 8 && away <= 9) << away;
  field.monster({20, 0});
  field.play(4.9f);
  // Two more are ordered just before the wave ends at 5, so those that have barely come are sent
  // away with the one that was there before.
  field->factory->SpawnEnemies(Field::Onion, {{vec2(20, 0), vec2(0, 20)}}, EntityBehaviourType::EnemyFollow, 0.5f,
                               true);
  field.play(0.9f);
  EXPECT_EQ(field->go->EnemyCount, 1) << "the elite stays";
  EXPECT_EQ(field->itemWorld.size(), 0u) << "who is sent away leaves nothing";
  EXPECT_EQ(field->player->Exp, 0);
  field.play(1);
  // Nothing had arrived when the wave was just over; what GetItemOnFinish promises is paid within
  // the next second.
  EXPECT_EQ(field->player->Exp, 20 * field.item(101).item_value);
}

TEST(Waves, PutCratesOutOfSight) {
  Waves field;
  // Two crates every second: 2 after 1.1 seconds, 8 after 4.1.
  field.wave(First).RoadBlockNumber = {2, 1};
  field.mission().MapSize = {40}, field.mission().ItemPoison = {{0, 0, 5}, {30, 0, 0}};
  field.begin();
  field.play(1.1f);
  EXPECT_EQ(field.slots(Crate).size(), 2u);
  field.play(3);
  const std::vector<int> crates = field.slots(Crate);
  EXPECT_EQ(crates.size(), 8u) << "one in each tile around the hero, but not in view";
  for (const int crate : crates) EXPECT_FALSE(field->camera->ContainInScreen(field.at(crate)));
}

TEST(Waves, LeaveFindsAboutTheArena) {
  Waves field;
  field.mission().ExpStartRange = {20, 25, 1101, 8};
  // The last two numbers are the seconds between two rounds and the finds in each: by 4.1 seconds
  // two rounds of 3 have joined the first 8, which makes 14.
  field.mission().ExpBattleRange = {20, 25, 1101, 2, 3};
  field.begin();
  EXPECT_EQ(field->itemWorld.size(), 8u);
  field.play(4.1f);
  EXPECT_EQ(field->itemWorld.size(), 14u);
}

TEST(Waves, GoOnWhereABrokenOffBattleStood) {
  Waves field;
  field.start.isResume = true, field.start.resume.Counters.WaveIndex = 1;
  // Read before any frame has run: the clock begins at the second entry of TimePart, not at 0.
  EXPECT_EQ(field->waves->CurrentTime, 5) << "the clock on the screen";
  field.begin();
  EXPECT_EQ(field->waves->CurrentWaveId(), Second);
  EXPECT_NEAR(field->waves->CurrentTime, 5, 0.05);
  field.play(4.8f);
  EXPECT_EQ(field->waves->CurrentWaveId(), Second);
  // 4.8 + 0.3 seconds lead from 5 past the last entry, 10. After that no wave is running and the
  // id is 0.
  field.play(0.3f);
  EXPECT_EQ(field->waves->CurrentWaveId(), 0);
}

TEST(Missions, AreWonWhenTheirGoalIsMet) {
  // KillId counts only that kind, while KillCount takes all kinds together: 2 onions and 1 other
  // make 3. A type that isn't known counts as met, so such a mission can't go on for ever.
  const struct {
    const char *goal, *what;
    int onions, darts;  // killed after a second
    bool won;
  } cases[] = {
      {R"({"Type":0})", "there is none", 3, 0, false},
      {R"({"Type":1,"KillId":10102})", "kill this one: another one fell", 1, 0, false},
      {R"({"Type":1,"KillId":10102})", "kill this one", 0, 1, true},
      {R"({"Type":2,"Time":2})", "hold out", 0, 0, true},
      {R"({"Type":2,"Time":9})", "hold out longer", 0, 0, false},
      {R"({"Type":3,"KillCount":3})", "kill so many: too few", 2, 0, false},
      {R"({"Type":3,"KillCount":3})", "kill so many", 2, 1, true},
      {R"({"Type":7})", "nobody knows it", 0, 0, true},
  };
  for (const auto& [goal, what, onions, others, won] : cases) {
    SCOPED_TRACE(what);
    Waves field;
    std::string reason;
    field.mission().Goal.parse(goal, reason);
    field.begin();
    field.play(1);
    for (int i = 0; i < onions; ++i) field->go2ecs->DestroyEntityByGoIndex(field.monster({20, 0}));
    for (int i = 0; i < others; ++i) field->go2ecs->DestroyEntityByGoIndex(field.monster({20, 0}, 10102));
    // Together with the second before, this is 2.2 seconds: enough for a Time of 2, not for 9.
    field.play(1.2f);
    EXPECT_EQ(!field->isInGame(), won);
  }
}

TEST(Bosses, ComeInAnArena) {
  // Sizes reach from the centre to the edge, so the box of 7, 14 is 14 wide and 28 high and takes
  // 60 walls, and the circle of radius 10 is 62.8 long and takes 45. The open ones lie 7 ahead of
  // the hero at 3, 0. A closed arena already has its edges and gets no walls.
  const struct {
    const char* what;
    float sides, ends;  // how far the edges reach; 0: open
    std::vector<float> range;
    vec2 center;
    std::vector<float> size;
    size_t walls;
    vec2 born;
  } cases[] = {
      {"open: a circle ahead of the hero", 0, 0, {10}, {3, 7}, {10}, 45, {3, 7}},
      {"open: a box", 0, 0, {7, 14}, {3, 7}, {7, 14}, 60, {3, 7}},
      {"corridor: from side to side", 4, 0, {10}, {0, 10}, {20, 13}, 60, {0, 10}},
      {"closed: all of it", 4, 4, {10}, {0, 0}, {20, 20}, 0, {0, 0}},
  };
  for (const auto& [what, sides, ends, range, center, size, walls, born] : cases) {
    SCOPED_TRACE(what);
    Waves field;
    field.mission().MapSize = {40}, field.mission().LREdgeSize = sides, field.mission().UDEdgeSize = ends;
    // The first list comes in any case; bossCount adds further ones. It isn't raised here, so two
    // bosses come and not four.
    field.wave(First).BossPool = {{Boss, Boss}, {Boss}, {Boss}};
    EntityRow& boss = field.entity(Boss);
    boss.BlockRange1 = range, boss.BlockRange2 = 13, boss.UnlockZBetweenBossAndPlayer = 7, boss.BlockID = Wall;
    boss.ControllerId = 30006;  // a controller that announces bosses
    // Off the middle, so that a centre taken from the hero differs from one taken from the arena.
    field->go->bodies.at[0] = {3, 0};
    field.begin();
    const BattlePlayerState& hero = *field->player;
    EXPECT_TRUE(hero.BarrierActive);
    EXPECT_EQ(hero.BarrierCenter, center);
    EXPECT_EQ(hero.BarrierSize, size);
    ASSERT_EQ(field.slots(Boss).size(), 2u);
    // Two bosses share the place side by side, the first one 3.5 to the left.
    EXPECT_NEAR(glm::distance(field.at(field.slots(Boss)[0]), born + vec2(-3.5f, 0)), 0, 1e-3);
    // The barrier holds from the start, but its walls take between 1.7 and 1.9 seconds to appear.
    field.play(1.7f);
    EXPECT_EQ(field.slots(Wall).size(), 0u);
    field.play(0.2f);
    EXPECT_EQ(field.slots(Wall).size(), walls);
  }
}

TEST(Bosses, HoldTheWavesUntilTheLastOneFalls) {
  Waves field;
  // One list in addition to the first, so two of the three bosses come.
  field.start.modifiers.bossCount = 1;
  field.wave(Second).BossPool = {{Boss}, {Boss}, {Boss}};
  field.begin();
  field.play(5.1f);
  const std::vector<int> bosses = field.slots(Boss);
  ASSERT_EQ(bosses.size(), 2u);
  EXPECT_EQ(field.seen("boss"), "boss music\n");
  EXPECT_EQ(field->waves->GetBossIndexes(), "20103|20103");
  // The bar adds up all bosses: 2 * 100 at most, less the 40 that the meter has noted.
  field->meter->AddTargetDamage(bosses[0], 40);
  const auto health = field->bosses->GetBossHpInfo();
  EXPECT_EQ(health->totalMaxHp, 200);
  EXPECT_EQ(health->remainingHp, 160);

  const float time = field->waves->CurrentTime;
  field->go2ecs->DestroyEntityByGoIndex(bosses[0]);
  // Far longer than the 5 seconds of the wave. The clock must not move at all while one boss
  // lives, so the times are compared exactly.
  field.play(9);
  EXPECT_EQ(field->waves->CurrentTime, time);
  EXPECT_EQ(field.seen("end of boss"), "");
  field->go2ecs->DestroyEntityByGoIndex(bosses[1]);
  field.frames(2);
  EXPECT_EQ(field.seen("end of boss"), "end of boss music\n");
  EXPECT_FALSE(field->bosses->GetBossHpInfo());
  EXPECT_GT(field->waves->CurrentTime, time);
}

TEST(Bosses, LeaveTheirFenceToTheEndOfTheWave) {
  Waves field;
  // The walls are listed as what leaves with the wave, which is why they outlast their boss.
  field.wave(First).BossPool = {{Boss}}, field.wave(First).RecycleMonster = {Wall};
  field.entity(Boss).BlockID = Wall, field.entity(Boss).BlockRange1 = {12};
  field.begin();
  field.play(3);
  field->go2ecs->DestroyEntityByGoIndex(field.slots(Boss)[0]);
  field.play(1);
  EXPECT_TRUE(field->player->BarrierActive);
  while (field->waves->CurrentWaveId() != Second) field.frames(1);
  EXPECT_FALSE(field->player->BarrierActive);
  field.play(1);
  EXPECT_EQ(field.slots(Wall).size(), 0u);
  // The boss counts as a kill, the walls that were taken away don't.
  EXPECT_EQ(field->killCount, 1);
}

TEST(Bosses, HurtNobodyOnceTheLastOneHasFallen) {
  Waves field;
  // One wave without an end, so the fall of its boss decides the battle. The tests below rely on
  // this, too.
  field.mission().TimePart = {0}, field.mission().WavePool = {First};
  field.wave(First).BossPool = {{Boss}};
  field.begin();
  field.play(1);
  // The last argument tells whose shot it is; left out, it is the hero's. Both fly far from the
  // hero, so neither is used up by a hit.
  const ecs::Entity theirs = field.shot({20, 0}, {0, 1}, Field::Dart, false), own = field.shot({20, 0}, {0, 1});
  field->go2ecs->DestroyEntityByGoIndex(field.slots(Boss)[0]);
  field.frames(2);
  EXPECT_FALSE(field->world.alive(theirs));
  EXPECT_TRUE(field->world.alive(own));
  const ecs::Entity late = field.shot({20, 0}, {0, 1}, Field::Dart, false);
  field.frames(2);
  EXPECT_FALSE(field->world.alive(late)) << "some fire while they fall";
  // Far more than the hero's health, yet the battle still ends as finished.
  field->player->TakeDamage(1000, Field::Onion, DamageSource::Collision);
  field.play(1.2f);
  EXPECT_TRUE(field->over.finished);
}

// Whatever the hero does in that moment, and even if the last shots arrive after the hero's death.
TEST(Bosses, DecideTheBattleAsTheLastOneFalls) {
  const struct {
    const char* what;
    bool hasFallen;
    std::function<void(Battle&)> then;
  } cases[] = {{"the hero has fallen, too", true, [](Battle&) {}},
               {"the player goes home at once", false, [](Battle& battle) { battle.GameOver(false, true); }},
               {"the hero has earned a card", false, [](Battle& battle) { battle.choices->QueueLevelUpChoice(); }}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Waves field;
    field.mission().TimePart = {0}, field.mission().WavePool = {First};
    field.wave(First).BossPool = {{Boss}};
    field.begin();
    field.play(1);
    if (c.hasFallen) field->player->TakeDamage(1000, 0, DamageSource::Bullet);
    // The hero has been down for half a second when the boss falls, and the victory still has to
    // count.
    field.play(0.5f);
    const int onion = field.monster({20, 0});
    field->go2ecs->DestroyEntityByGoIndex(field.slots(Boss)[0]);
    field.frames(1);
    EXPECT_FALSE(field->player->IsDead()) << "whoever has won stands";
    EXPECT_TRUE(field->over.finished) << "at once";
    field.frames(2);
    // Leaving may take a while: an onion passes if it is gone or already has its CDestroyDelay.
    // Only one that lives on without it fails.
    EXPECT_FALSE(field.of<CHp>(onion) && !field.of<CDestroyDelay>(onion)) << "the others leave";
    EXPECT_EQ(field->killCount, 1);
    // By now the battle is decided, so neither going home nor a card that was earned may change
    // its end or hold it up.
    c.then(field.battle());
    field.play(3.1f);
    EXPECT_EQ(field->state(), BattleState::GameOver);
    EXPECT_TRUE(field->over.finished);
    EXPECT_EQ(field.seen("open cards"), "") << "there is nothing left to learn for";
  }
}

TEST(Volleys, ThatCanWaitAreFiredAFewAFrame) {
  Waves field;
  for (int i = 0; i < 40; ++i) {
    field->waves->hosts.AddHostBullet({field->stats->GetPlayerWeaponStats(Field::Darts), Field::Dart, {0, 0}, 1, true});
  }
  // At most 15 of the waiting volleys are fired in a frame, each with one bullet: 15, 15, and the
  // 10 that are left.
  for (const int all : {15, 30, 40}) {
    field.frames(1);
    EXPECT_EQ(field.count<CBulletPropertyData>(), all);
  }
}
