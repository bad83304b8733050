// A battle as a whole: steered, fought, won and lost.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/systems/systems.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

// A short chapter: onions walk in from all sides, and the hero throws darts.
struct Chapter : Field {
  Chapter() {
    entity(Hero).WeaponId = {Darts};
    entity(Hero).MaxHp = 1000;
    entity(Onion).MoveSpeed = 3, entity(Onion).MaxHp = 20;
    entity(Onion).drop_id = {1001};
    weapon(Darts).CdTime = 0.2f;
    // Three times bound two waves: the first lasts from 0 to 20 s, the second until 21 s.
    mission().TimePart = {0, 20, 21}, mission().WavePool = {10001, 10002};
    WaveRow& first = wave(10001);
    first.CircleMonsterPool = {Onion}, first.CircleRefreshCount = 45, first.CircleRefreshTime = 1000;
    first.CircleRefreshType = {8, 9, 8, 9};
    wave(10002).CircleRefreshTime = wave(10002).CircleRefreshTime2 = 0;
  }
};

}  // namespace

TEST(Battle, IsFoughtAndWon) {
  Chapter field;
  int levels = 0;
  field->player->OnLevelUp += Delegate<>::with({}, [&] { ++levels; });
  field->player->MoveInput = {0.5f, 0};
  while (field->go->EnemyCount == 0) field.frames(1);
  // Half a push of the joystick gives half the speed, 3 instead of 6.
  EXPECT_NEAR(field->player->Position.x, 3 * field->time(), 0.1);
  // This is what is still to come: 45 onions less the first 20. Two more frames bring 20 and 5.
  EXPECT_EQ(field->waves->GetCreateCount(1), 25) << "twenty come in a frame";
  field.frames(2);
  EXPECT_EQ(field->waves->GetCreateCount(1), 0);
  field->player->MoveInput = vec2(0);
  field.play(18);
  EXPECT_GT(field->killCount, 30);
  EXPECT_GT(levels, 0) << "dew was dropped, collected and counted";
  EXPECT_EQ(field->state(), BattleState::InGame);
  // The 18 s before stayed within the waves, which end at 21 s. These 6 s go past that end, and
  // the battle is won.
  field.play(6);
  EXPECT_EQ(field->state(), BattleState::GameOver);
  EXPECT_TRUE(field->over.finished);
  EXPECT_GT(field->over.killCount, 30);
}

TEST(Battle, IsLostWhenTheHeroFalls) {
  Field field;
  field.monster({0.9f, 0});
  field.play(0.5f);
  EXPECT_EQ(field->player->Hp, 50) << "a tenth of a second passes between two bites";
  field.play(2);
  EXPECT_TRUE(field->player->IsDead());
  field.play(1);
  EXPECT_EQ(field->state(), BattleState::GameOver);
  EXPECT_FALSE(field->over.finished);
}

TEST(Battle, StandsStillWhileTheGameIsPaused) {
  Chapter field;
  field.play(3);
  const double time = field->time();
  const std::string seen = field.seen();
  // A pause reaches the battle as updates of length zero. Sixty of them must leave the time
  // exactly as it was, and nothing new may be shown.
  for (int i = 0; i < 60; ++i) field->Update(0);
  EXPECT_EQ(field->time(), time);
  EXPECT_EQ(field.seen(), "");
}

TEST(BattleManager, HoldsOneBattleAtATime) {
  Field field;
  // The battle inside the field isn't the manager's, so it doesn't count here.
  EXPECT_EQ(BattleManager::State(), BattleState::Outside);
  BattleManager::EnterGame(field.start, std::make_unique<BattleView>());
  Battle* battle = BattleManager::Current();
  // Entering while a battle is held changes nothing: the first one stays, as the unchanged pointer
  // shows.
  BattleManager::EnterGame(field.start, std::make_unique<BattleView>());
  EXPECT_EQ(BattleManager::Current(), battle);
  battle->StartBattle();
  // The manager's battle moves with the frames of the game; nobody has to call its Update here.
  gameFrame();
  EXPECT_GT(battle->time(), 0);
  BattleManager::FinishBattle();
  EXPECT_EQ(BattleManager::State(), BattleState::InGame) << "it has to be over first";
  battle->GameOver(false, true);
  BattleManager::FinishBattle();
  EXPECT_EQ(BattleManager::State(), BattleState::Outside);
}

TEST(BattleSystems, KeepTheirOrder) {
  // In each pair the first system has to run somewhere before the second. Other systems may stand
  // between them, and an order that no pair names, directly or through a chain, is left open.
  const std::pair<const char*, const char*> constraints[] = {
      {"SInterval", "SBulletTimeDispose"},
      {"SCollisionPlayer", "SDestroyEntity"},
      {"SCollisionPlayer", "SDestroyBullet"},
      {"SDestroyBullet", "SBulletHitCheckEntity"},
      {"SBulletHitCheckEntity", "SBulletDistanceDispose"},
      {"SBulletDistanceDispose", "SBulletMoveAction"},
      {"SBulletRotateByNextPos", "SBulletMoveAction"},
      {"SBulletMoveAction", "SBulletMoveCalculateStraight"},
      {"SBulletMoveCalculateStraight", "SBulletReflectScreen"},
      {"SEntityMoveCalculateFollow", "SEntityModifierMoveHitBack"},
      {"SEntityMoveCalculateStraight", "SEntityModifierMoveHitBack"},
      {"SEntityMoveCalculateStraight", "SEntityModifierMoveOtherSide"},
      {"SEntityMoveCalculateFollow", "SSummon"},
      {"SEntityMoveCalculateStraight", "SSummon"},
      {"SEntityModifierMoveHitBack", "SEntityRotateAction"},
      {"SEntityModifierMoveOtherSide", "SEntityRotateAction"},
      {"SEntityRotateAction", "SEntityMoveAction"},
      {"SEntityMoveAction", "SEntityNearestPosCheck"},
  };
  std::map<std::string, int> places;
  // The size is read before the name goes in, so places count from 0.
  for (const ecs::System& system : battleSystems) places.emplace(system.name, int(places.size()));
  for (const auto& [first, second] : constraints) {
    // Has to come before the comparison: operator[] would add a missing name with place 0, and a
    // renamed system would seem to run first.
    ASSERT_TRUE(places.contains(first) && places.contains(second)) << first;
    EXPECT_LT(places[first], places[second]) << first;
  }
}
