// Merging stats, and what comes of them.
#include <gtest/gtest.h>

#include "game/tables/json_object.h"
#include "tests/game/battle/field.h"

using namespace game;

TEST(Stats, AreMergedAsTheirTableSays) {
  // Nothing below uses this by name, but the rules for merging are in the tables it sets up.
  const Field tables;
  const auto merged = [](int stat, float first, float second) {
    return StatsGroup().MergeStat(stat, first).MergeStat(stat, second).GetStat(stat);
  };
  EXPECT_EQ(merged(StatsGroup::CdTimeLimit, 5, 3), 3) << "replaced";
  EXPECT_EQ(merged(StatsGroup::Ap, 5, 3), 8) << "added";
  EXPECT_EQ(merged(StatsGroup::ApRate, 5, 3), 15) << "multiplied";

  // Merge takes the first value as it is, 0.2. Accumulate starts from the default of a rate, which
  // is 1, and gives 1.2.
  const StatsItem more{StatsGroup::ApRate, 0.2f};
  EXPECT_EQ(StatsGroup().Merge({&more, 1}).GetStat(StatsGroup::ApRate), 0.2f) << "the first one sets it";
  EXPECT_EQ(StatsGroup().Accumulate({&more, 1}).GetStat(StatsGroup::ApRate), 1.2f) << "added to the default";

  StatsGroup group;
  // An index of -1 is passed over without harm. What was never set reads as its default, so attack
  // and health are 0 here.
  group.MergeStat(StatsGroup::Count, 1).MergeStat(-1, 1);
  EXPECT_EQ(group.GetAp(), 0);
  EXPECT_EQ(group.GetMaxHp(), 0);
  EXPECT_EQ(group.ToBulletStats().LifeDurability, -1);
}

TEST(Stats, AnswerAttackWaitAndDamage) {
  const Field tables;
  StatsGroup group;
  group.SetStat(StatsGroup::ApRoot, 100).SetStat(StatsGroup::Ap, 20).SetStat(StatsGroup::ApRate, 2);
  group.SetStat(StatsGroup::ApFinalPercent, 0.5f);
  // The root and the flat part are added before the rates apply: (100 + 20) * 2 * (1 + 0.5) = 360.
  EXPECT_EQ(group.GetAp(), 360);
  EXPECT_EQ(group.ToBulletStats().Ap, 0) << "a bullet without harm";

  group.SetStat(StatsGroup::CdTime, 2).SetStat(StatsGroup::CdTimeLimit, 0.3f);
  EXPECT_EQ(group.GetCd(), 2);
  // The argument is in seconds and is added: 2 - 0.5 = 1.5.
  EXPECT_EQ(group.GetCd(-0.5f), 1.5f);
  group.SetStat(StatsGroup::CdTimeRate, 0.5f).SetStat(StatsGroup::CdTimeRateReduce, 0.6f);
  // However far the rates would shorten the wait, CdTimeLimit is the least it can be.
  EXPECT_EQ(group.GetCd(), 0.3f);

  EXPECT_EQ(group.GetDamageTaken(0), 0);
  group.SetStat(StatsGroup::ApReducePercentOutGame, 0.5f).SetStat(StatsGroup::ApReducePercentInGame, 0.5f);
  EXPECT_EQ(group.GetDamageTaken(100), 25) << "each takes its part of what the other leaves";
  group.SetStat(StatsGroup::ApReduce, 100);
  // Only 0 stays 0. A hit that the reductions would use up entirely still costs 1.
  EXPECT_EQ(group.GetDamageTaken(3), 1);
}

TEST(Stats, ComeFromJsonAndFromWaves) {
  Field field;
  JsonObject json;
  std::string reason;
  ASSERT_TRUE(json.parse(R"({"MaxHpRate":2, "DarkView":0.5, "Nonsense":1, "Ap":3})", reason));
  const std::vector<StatsItem> items = StatsGroup::JsonToStatsItems(json, true);
  // DarkView and Nonsense are no stats and are left out, the other two keep their order.
  // AccumulateExtraAttributes is the counterpart: it takes up DarkView, 1 + 0.5 = 1.5, and leaves
  // the rest.
  ASSERT_EQ(items.size(), 2u);
  EXPECT_EQ(items[1].Index, StatsGroup::Ap);
  std::map<std::string, float> extra{{"DarkView", 1}};
  StatsGroup::AccumulateExtraAttributes(extra, json);
  EXPECT_EQ(extra, (std::map<std::string, float>{{"DarkView", 1.5f}}));

  field.wave(10001).MonsterAttr = json;
  EXPECT_EQ(field->stats->GetEntityStats(Field::Onion, 10001).MaxHp, 200);
  field->stats->AddBattleAddition(StatsGroup::MaxHpRate, 3);
  // The wave's rate and the battle's multiply: 100 * 2 * 3 = 600. Wave 0 has no attributes of its
  // own, so 300 remain.
  EXPECT_EQ(field->stats->GetEntityStats(Field::Onion, 10001).MaxHp, 600);
  EXPECT_EQ(field->stats->GetEntityStats(Field::Onion, 0).MaxHp, 300);
}

TEST(StatsRegistry, ChangesTheHeroUntilTheModifierIsTakenBack) {
  Field field;
  StatsRegistry& stats = *field->stats;
  int heard = 0;
  stats.StatsChanged += Delegate<>::with({}, [&] { ++heard; });
  const int handle = stats.AddPlayerModifier(StatsGroup::ApRate, 3);
  EXPECT_EQ(stats.PlayerGroup.GetAp(), 10) << "not before the refresh";
  stats.RefreshPlayerStats();
  EXPECT_EQ(stats.PlayerGroup.GetAp(), 30);
  // A handle works once; the second try reports false and changes nothing.
  EXPECT_TRUE(stats.RemovePlayerModifier(handle));
  EXPECT_FALSE(stats.RemovePlayerModifier(handle));
  stats.RefreshPlayerStats();
  EXPECT_EQ(stats.PlayerGroup.GetAp(), 10);
  // One call for each refresh; adding and removing alone tell nobody.
  EXPECT_EQ(heard, 2);

  EXPECT_EQ(stats.RollUnifiedCrit(), EnumCritUnified::None);
  // Chances are in percent, so 100 makes the roll certain and the test needs no luck.
  stats.PlayerGroup.SetStat(StatsGroup::SeckillProb, 100);
  EXPECT_EQ(stats.RollUnifiedCrit(), EnumCritUnified::Seckill);
}
