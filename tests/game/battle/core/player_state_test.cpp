// The hero's health, experience and arena.
#include "game/battle/core/player_state.h"

#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

TEST(HeroHealth, IsProtectedForAMomentAfterEachHit) {
  Field field;
  BattlePlayerState& hero = *field->player;
  hero.TakeDamage(10, 0, DamageSource::Bullet);
  // No time has passed since the first hit, so this one is ignored: 100 - 10 = 90, not 80.
  hero.TakeDamage(10, 0, DamageSource::Bullet);
  EXPECT_EQ(hero.Hp, 90);
  // Seven frames, about 0.12 seconds, are enough for the protection to end. The next hit gets
  // through and uses up the shield instead of health.
  field.frames(7);
  hero.AddShield(1);
  hero.TakeDamage(10, 0, DamageSource::Bullet);
  EXPECT_EQ(hero.Hp, 90);
  EXPECT_EQ(hero.ShieldCount, 0);
  // A shorter protection must not cut a longer one: 0.9 seconds later the full second still holds,
  // though 0.1 would be over.
  hero.SetInvincible(1), hero.SetInvincible(0.1f);
  field.play(0.9f);
  hero.TakeDamage(10, 0, DamageSource::Bullet);
  EXPECT_EQ(hero.Hp, 90);
  EXPECT_EQ(hero.CountPlayerHit, 2) << "one took health, one the shield";
}

TEST(HeroHealth, IsSavedFromDeathOnce) {
  Field field;
  // The attributes have to be in place before the next line, whose use of the battle starts it.
  // The value is the length of the rescue in seconds, so 2.1 seconds later he can die.
  field.start.playerAttributes.Stats = {{StatsGroup::DyingInvincible, 2}};
  BattlePlayerState& hero = *field->player;
  hero.TakeDamage(1000, 0, DamageSource::Collision);
  EXPECT_EQ(hero.Hp, 1);
  field.play(2.1f);
  hero.TakeDamage(1000, 0, DamageSource::Collision);
  EXPECT_TRUE(hero.IsDead());
  hero.Heal(50, HealSource::Meat);
  EXPECT_TRUE(hero.IsDead()) << "meat wakes nobody";
  hero.Heal(50, HealSource::Reborn);
  EXPECT_EQ(hero.Hp, 50);
}

TEST(HeroHealth, FollowsItsMaximum) {
  Field field;
  BattlePlayerState& hero = *field->player;
  hero.TakeDamage(40, 0, DamageSource::Collision);
  const int more = field->stats->AddPlayerModifier(StatsGroup::MaxHp, 50);
  field->stats->RefreshPlayerStats();
  EXPECT_EQ(hero.MaxHp, 150);
  // The gain in maximum is added to the current health as well: 100 - 40 + 50 = 110. When it goes,
  // health is only cut to the new maximum, 100, and doesn't fall back to 60.
  EXPECT_EQ(hero.Hp, 110);
  field->stats->RemovePlayerModifier(more);
  field->stats->RefreshPlayerStats();
  EXPECT_EQ(hero.Hp, 100);
}

TEST(HeroLevel, RisesWhenThereIsMoreThanEnough) {
  Field field;
  BattlePlayerState& hero = *field->player;
  int heard = 0;
  hero.OnLevelUp += Delegate<>::with({}, [&] { ++heard; });
  // Leaves 20 missing, which the next call fills exactly. A level needs more than that, so the
  // hero stays at 1.
  hero.Exp = float(hero.ExpToNextLevel - 20);
  hero.AddExp(1);
  EXPECT_EQ(hero.Level, 1) << "just enough is not more";
  hero.AddExp(50);
  EXPECT_GT(hero.Level, 2);
  // One call can bring several levels, and listeners hear of each of them. He starts at level 1,
  // hence the difference.
  EXPECT_EQ(heard, hero.Level - 1);
}

TEST(BossArena, KeepsEverybodyInside) {
  Field field;
  BattlePlayerState& hero = *field->player;
  // One number makes the arena a circle with that radius; two, as below, make a box with half its
  // width and half its height. In the circle a body of radius 3 at 7 just fits, since 7 + 3 = 10.
  hero.BarrierActive = true, hero.BarrierSize = {10};
  EXPECT_EQ(hero.ClampPosition({20, 0}), vec2(10, 0));
  EXPECT_TRUE(hero.IsInBarrier({7, 0}, 3));
  EXPECT_TRUE(hero.IsInBarrierInner({6, 0}));
  hero.BarrierSize = {10, 20};
  EXPECT_EQ(hero.ClampPosition({12, -25}), vec2(10, -20));
  EXPECT_FALSE(hero.IsInBarrier({7, 0}, 3)) << "in a box the border doesn't count";
  for (int i = 0; i < 50; ++i) EXPECT_TRUE(hero.IsInBarrierInner(hero.GetRandomPosInBarrier(0, 1)));
}
