// Bosses, and the damage that weapons do.
#include <gtest/gtest.h>

#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/dps_meter.h"
#include "tests/game/battle/field.h"

using namespace game;

// The onion's row becomes a boss row (Type 3) before the battle starts, so both monsters made
// later count as bosses.
TEST(Bosses, StopTheWavesUntilTheLastOneFalls) {
  Field field;
  field.entity(Field::Onion).Type = 3;
  field.play(0.6f);
  EXPECT_FALSE(field->bosses->GetBossHpInfo());
  const int first = field.monster({20, 0}), second = field.monster({0, 20});
  EXPECT_EQ(field.seen("music"), "music of bosses 1\n");
  // Both bosses have 100 health. With the first one set to 30, 30 + 100 = 130 is left of a total
  // of 200.
  field.of<CHp>(first)->Value = 30;
  EXPECT_EQ(field->bosses->GetBossHpInfo()->totalMaxHp, 200);
  EXPECT_EQ(field->bosses->GetBossHpInfo()->remainingHp, 130);
  field->go2ecs->DestroyEntityByGoIndex(first);
  // The flag is read after one more frame. With the second boss still alive, the waves have to
  // stay stopped.
  field.frames(1);
  EXPECT_TRUE(field->waves->GetStopFlushState());
  EXPECT_EQ(field.seen("music"), "");
  field->go2ecs->DestroyEntityByGoIndex(second);
  field.frames(1);
  EXPECT_FALSE(field->waves->GetStopFlushState());
  EXPECT_EQ(field.seen("music"), "music of bosses 0\n");
}

TEST(DpsMeter, CountsWhatAWeaponDoesWhileHeHasIt) {
  Field field;
  field.monster({3, 0});
  field.play(1);
  field->weapons->AddWeapon(Field::Darts, true);
  field.play(0.5f);
  EXPECT_EQ(field->meter->GetWeaponDamage(Field::Darts), 10);
  field->weapons->RemoveWeapon(Field::Darts);
  // This dart carries the stats of the removed weapon and has time to hit: the gap of 3 - 0.5 -
  // 0.5 = 2 units takes about 10 of the 30 frames. The sum still has to stay at 10.
  field.shot({0, 0}, {1, 0});
  field.play(0.5f);
  EXPECT_EQ(field->meter->GetWeaponDamage(Field::Darts), 10);
}
