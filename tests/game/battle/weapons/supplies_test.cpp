// What supplies do to the hero, and what charms add to them.
#include "game/battle/weapons/supplies.h"

#include <gtest/gtest.h>

#include "game/battle/skills/battle_skill_manager.h"
#include "tests/game/battle/field.h"

using namespace game;

// Applies supplies to the stats and takes them off again. The first test works on the registry
// directly: AddSupply and AddShareOfSupply yield modifiers, their handles are collected, and
// RemoveModifiers must restore the value from before. The second goes through skills and a worn
// charm, where the order of learning decides what is doubled.
TEST(Supplies, CanDoAShareOfTheirEffectOnceMore) {
  const struct {
    int id;
    const char* params;
    int stat;
    // A rate grows by half of its gain: 1.2 + 0.1 = 1.3. A cooldown is multiplied by one with half
    // of the cut: 0.8 * 0.9 = 0.72. The recovery just adds half: 10 + 5.
    float once, more;  // more: with half of it once more
  } cases[] = {
      {11101, R"({"ApRate":1.2})", StatsGroup::ApRate, 1.2f, 1.2f * (0.1f / 1.2f + 1)},
      {11041, R"({"CdTimeRate":0.8})", StatsGroup::CdTimeRate, 0.8f, 0.8f * 0.9f},
      {11071, R"({"HpAutoRecoverPercent":10})", StatsGroup::HpAutoRecoverPercent, 10, 15},
      {11051, R"({"CritProb":5})", StatsGroup::CritProb, 5, 10},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.params);
    Field field;
    std::string reason;
    // A copy, so that the new params don't change the table.
    SupplyRow row = *CsvAssistant::GetSupplyCsv().GetRowByKey(c.id);
    ASSERT_TRUE(row.Params.parse(c.params, reason));
    StatsRegistry& stats = *field->stats;
    const float before = stats.PlayerGroup.GetStat(c.stat);
    std::vector<int> handles;
    const auto now = [&] {
      // The group is brought up to date first, so that the value read includes modifiers just
      // added or removed.
      stats.RefreshPlayerStats();
      return stats.PlayerGroup.GetStat(c.stat);
    };
    AddSupply(stats, row, handles);
    EXPECT_FLOAT_EQ(now(), c.once);
    std::vector<StatsItem> share;
    AddShareOfSupply(row, 0.5f, share);
    for (const StatsItem& change : share) handles.push_back(stats.AddPlayerModifier(change.Index, change.Value));
    EXPECT_FLOAT_EQ(now(), c.more);
    RemoveModifiers(stats, handles);
    EXPECT_FLOAT_EQ(now(), before);
  }
}

TEST(EnergyNecklace, HelpsTheFirstSupplyAndTheLast) {
  Field field;
  field.start.playerAttributes.WeaponIds = {63023};  // doubles both
  const auto stat = [&](int index) { return field->stats->PlayerGroup.GetStat(index); };
  field->skills->LearnSkill(11071);  // 1 percent every five seconds …
  // The supply's own 1, 1 more for being first and 1 more for being last.
  EXPECT_EQ(stat(StatsGroup::HpAutoRecoverPercent), 3) << "being first and last";
  field->skills->LearnSkill(11081), field->skills->LearnSkill(11051);
  field->skills->LearnSkill(11072);  // … then 2
  // The better version keeps the first place of the one it replaces, so 2 is doubled to 4. The
  // last place now belongs to 11051, whose 5 becomes 10.
  EXPECT_EQ(stat(StatsGroup::HpAutoRecoverPercent), 4);
  EXPECT_EQ(stat(StatsGroup::CritProb), 10);
  EXPECT_FLOAT_EQ(stat(StatsGroup::ApReducePercentOutGame), 0.06f) << "the one between is as it was";
  field->weapons->RemoveWeapon(63023);
  EXPECT_EQ(stat(StatsGroup::HpAutoRecoverPercent), 2);
}
