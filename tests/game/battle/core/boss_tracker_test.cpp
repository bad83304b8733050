// Who wins when bosses fall.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

namespace {

// The only wave brings bosses that stand still.
struct ThreeBosses : Field {
  // Changes the rows first and then runs frames until a boss reports its health, so a test begins
  // with the bosses on the field.
  ThreeBosses() {
    wave(First) = {.ID = First, .BossPool = {{Boss, Boss, Boss}}, .ViewNumber = {20}};
    mission().TimePart = {0, 5};
    mission().WavePool = {First};
    EntityRow& row = entity(Boss);
    row.ControllerId = row.SpinId = 0, row.MoveSpeed = 0, row.MaxHp = 100, row.drop_id.clear();
    row.Special_Drop_id_equip.clear(), row.Special_Drop_id_scroll.clear();
    while (!battle().bosses->GetBossHpInfo()) frames(1);
  }
  // Finds only living bosses, so a test has to note the slots before the first one falls.
  std::vector<int> bosses() {
    std::vector<int> found;
    battle().go->EachAlive([&](const EntityGoData& one) {
      if (one.Config->ID == Boss) found.push_back(one.Index);
    });
    return found;
  }
  void fell(int slot) {
    // Only marks the boss; the systems remove it in the frames that follow.
    battle().world.find<CDestroy>(battle().go->GetData(slot)->Entity)->Destroy = true;
    frames(2);
  }
};

}  // namespace

TEST(Bosses, OfSeveralTheLastOneToFallWins) {
  ThreeBosses field;
  field.play(4);
  const std::vector<int> all = field.bosses();
  field.fell(all[0]);
  field.play(1);
  EXPECT_TRUE(field->isInGame());
  field->player->TakeDamage(1000, 0, DamageSource::Bullet);
  // Both are marked without a frame between them, right after the hero's fall, so that defeat and
  // victory meet in the same frame.
  for (const int slot : {all[1], all[2]}) field->world.find<CDestroy>(field->go->GetData(slot)->Entity)->Destroy = true;
  field.frames(3);
  EXPECT_TRUE(field->over.finished) << "also when the hero has fallen with them";
  // With the three frames before, this makes 2.95 s. The battle closes about 3 s after the last
  // boss, within the next 0.2 s.
  field.play(2.9f);
  EXPECT_EQ(field->state(), BattleState::InGame);
  field.play(0.2f);
  EXPECT_EQ(field->state(), BattleState::GameOver);
}
