// A boss has the stage to itself when it appears and when it dies.
#include <gtest/gtest.h>

#include "game/battle/core/dps_meter.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/skills/choice_queue.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

constexpr int Dew = 100, Coin = 120, Present = 150, Magnet = 130, Crate = 50001;
constexpr vec2 Outside(0, -12);

// The first wave brings bosses that stand still, the second one brings nothing.
struct BossesFirst : Field {
  explicit BossesFirst(int bosses = 1, bool isLast = false) {
    for (const int id : {First, Second}) wave(id) = {.ID = id, .ViewNumber = {20}};
    wave(First).BossPool = {std::vector(size_t(bosses), Boss)};
    mission().TimePart = isLast ? std::vector{0, 5} : std::vector{0, 5, 50};
    mission().WavePool = isLast ? std::vector{First} : std::vector{First, Second};
    EntityRow& row = entity(Boss);
    row.ControllerId = row.SpinId = 0, row.MoveSpeed = 0, row.MaxHp = 100, row.drop_id.clear();
    row.Special_Drop_id_equip.clear(), row.Special_Drop_id_scroll.clear();
    item(Coin).item_value = 6;
    while (!battle().bosses->GetBossHpInfo()) frames(1);
    seen();
  }
  std::vector<int> bosses() {
    std::vector<int> found;
    battle().go->EachAlive([&](const EntityGoData& one) {
      if (one.Config->ID == Boss) found.push_back(one.Index);
    });
    return found;
  }
  void fell(int slot) {
    battle().world.find<CDestroy>(battle().go->GetData(slot)->Entity)->Destroy = true;
    frames(2);
  }
};

}  // namespace

TEST(TheStage, BelongsToABossUntilTheFirstClashIsOver) {
  BossesFirst field;
  field->factory->CreateItemEntity(Outside, Present);
  field->factory->CreateItemEntity({0, 9}, Dew);
  field->choices->QueueLevelUpChoice();
  field->choices->QueueLottery(field.item(Present));
  field->items->WaitCollect = {Magnet};
  field.play(BossTracker::AnnouncedSeconds + BossTracker::ShownSeconds - 0.1f);
  EXPECT_EQ(field.seen("open"), "");
  EXPECT_EQ(field->itemWorld.size(), 2u) << "no magnet draws, and what lies outside stays there";
  field.play(4);
  EXPECT_EQ(field.seen("open"), "");
  EXPECT_EQ(field->itemWorld.size(), 1u) << "the present is part of the boss's treasure";
  field.play(4);
  EXPECT_EQ(field.seen("open").substr(0, 24), "open cards\nopen present ");
}

TEST(TheStage, IsFreeAgainWhenTheHeroHasHisTreasure) {
  BossesFirst field;
  field.play(9);
  field->factory->CreateItemEntity(Outside, Coin);
  field->factory->CreateItemEntity(Outside, Present);
  field->choices->QueueLevelUpChoice();
  field.play(1);
  EXPECT_EQ(field.seen("open"), "open cards\n");
  field.fell(field.bosses()[0]);
  EXPECT_EQ(field.seen("boss falls"), "boss falls\n");
  field.monster({4, 4}, Crate);  // doesn't fight
  field->choices->QueueLevelUpChoice();
  field.play(1);
  EXPECT_EQ(field->itemWorld.size(), 2u) << "first the boss falls";
  field.play(1);
  EXPECT_EQ(field->rewards->GetGoldTotal(), 6);
  field.play(0.4f);
  const std::string seen = field.seen("open");
  EXPECT_EQ(seen.substr(0, 13), "open present ") << "then its treasure comes, and opens at once";
  EXPECT_TRUE(seen.ends_with("\nopen cards\n")) << "and what is due follows it, as nobody is left to fight";
}

TEST(Treasures, WaitForAHeroWhoHasFallen) {
  BossesFirst field;
  field->factory->CreateItemEntity(Outside, Dew);
  field->player->DeathTask.Add({1, 50, 0});
  field.play(4);
  field->player->TakeDamage(1000, 0, DamageSource::Bullet);
  field.fell(field.bosses()[0]);
  field.play(1.2f);
  EXPECT_EQ(field->itemWorld.size(), 1u);
  field.play(3);
  EXPECT_EQ(field->player->Exp, 20 * field.item(Dew).item_value);
}

TEST(Bosses, OfSeveralTheLastOneToFallWins) {
  BossesFirst field(3, true);
  field.play(4);
  const std::vector<int> all = field.bosses();
  field.fell(all[0]);
  field.play(1);
  EXPECT_EQ(field.seen("elite falls"), "elite falls\n") << "the great moment is that of the last one";
  EXPECT_TRUE(field->isInGame());
  field->player->TakeDamage(1000, 0, DamageSource::Bullet);
  for (const int slot : {all[1], all[2]}) field->world.find<CDestroy>(field->go->GetData(slot)->Entity)->Destroy = true;
  field.frames(3);
  const std::string seen = field.seen();
  EXPECT_LT(seen.find("\nelite falls\n"), seen.find("\nlast boss falls\n")) << seen;
  EXPECT_TRUE(field->over.finished) << "also when the hero has fallen with them";
  field.play(2.9f);
  EXPECT_EQ(field->state(), BattleState::InGame);
  field.play(0.2f);
  EXPECT_EQ(field->state(), BattleState::GameOver);
}

TEST(Defeats, TellHowMuchTheBossHadLeft) {
  BossesFirst field;
  field.play(4);
  field->meter->AddTargetDamage(field.bosses()[0], 66);
  const GameOverData over = field->Result();
  EXPECT_EQ(over.bossId, Boss);
  EXPECT_EQ(over.bossLeft, 34);
}
