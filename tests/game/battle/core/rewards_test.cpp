// What a battle brings the player: drops of bosses, the day's share, the result and its report.
#include <gtest/gtest.h>

#include "game/battle/core/drops.h"
#include "game/battle/core/reward_collector.h"
#include "tests/game/battle/field.h"
#include "tests/game/data/player.h"
#include "tests/game/tables/changes.h"

using namespace game;

namespace {

using Kills = std::vector<int>;

constexpr int Coins = 2, Piece = 3010501, Pattern = 1101;

}  // namespace

// Thresholds count from the kills already made that day, and as many of the first ones are left
// out as have fallen. After 350 kills and two drops, 800 and 1300 become 450 and 950. After 790
// kills and three drops only 1300 - 790 = 510 is left, though 800 was not reached yet.
TEST(TheDaysShare, FallsAfterSoManyKills) {
  const struct {
    const char* what;
    int count, killed;
    size_t fallen;
    Kills gold;
  } cases[] = {{"new", 4, 0, 0, {100, 300, 800, 1300}},
               {"goes on", 4, 350, 2, {450, 950}},
               {"has fallen a little early", 4, 790, 3, {510}},
               {"used up", 4, 1300, 4, {}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    EXPECT_EQ(KillDropPlan::Create({}, c.count, 0, 0, {.kills = c.killed, .gold = c.fallen})->goldThresholds, c.gold);
  }
  const auto pieces = KillDropPlan::Create({Piece, Piece + 1}, 0, 0, 0, {.kills = 20000});
  // The first piece is behind him after 20000 kills and leaves both lists, so that thresholds and
  // items still match by position. The second one is due at 1010000 kills, which leaves 990000.
  EXPECT_EQ(pieces->equipThresholds, Kills{990000});
  EXPECT_EQ(pieces->equipItems, Kills{Piece + 1});
  // With nothing to drop there is no plan at all, rather than an empty one.
  EXPECT_FALSE(KillDropPlan::Create({}, 0, 0, 0, {}));
}

// Kills are reported straight to the battle and no frame runs between them, so nothing moves or
// gets picked up. Each result therefore also holds what fell in the calls before.
TEST(TheDaysShare, LiesWhereTheFirstOneFell) {
  Field field;
  field.start.killDropPlan = KillDropPlan{
      .equipThresholds = {3}, .equipItems = {Piece}, .goldThresholds = {3, 4, 5}, .scrollThresholds = {100}};
  // The last number is the amount: one coin drop puts two items of 120 on the ground.
  changeRow(CsvAssistant::GetDropCsv(), 40002).DropId = {{120, 1, 2}};
  const auto kill = [&](int count) {
    std::vector<HitEventData> kills(size_t(count), HitEventData{.Pos = {30, 0}});
    field->KillEvents(kills);
    std::multiset<int> lying;
    field->itemWorld.each<CId, CItemMoveData>([&](CId& id, CItemMoveData& place) {
      EXPECT_EQ(place.Position, vec2(30, 0));
      lying.insert(id.EntityId);
    });
    return lying;
  };
  using Lying = std::multiset<int>;
  EXPECT_EQ(kill(2), Lying());
  // Eight kills have passed the thresholds 3, 4 and 5, yet one call lets only one coin drop fall.
  // The next call brings the second.
  EXPECT_EQ(kill(6), (Lying{120, 120, Piece})) << "once for all six";
  EXPECT_EQ(kill(1), (Lying{120, 120, 120, 120, Piece}));
  // Drops of two count as two against the three planned: 2, then 4, and then no more. The fifth
  // item is the piece.
  EXPECT_EQ(kill(1).size(), 5u) << "three were due, and four have come";
  EXPECT_EQ(field->rewards->CoinDropCount, 4);
  EXPECT_EQ(field->rewards->EquipDropIds, Kills{Piece});
}

// The loser's finish reward is halved and rounded down for each item: 5 becomes 2, and 1 becomes 0
// but stays in the list. What was collected during the battle is paid in full either way.
TEST(TheResult, PaysHalfToWhoLoses) {
  for (const bool won : {true, false}) {
    SCOPED_TRACE(won);
    Field field;
    field.mission().FinishReward = {{Coins, 5}, {3, 1}};
    field.start.killDropPlan = KillDropPlan{.goldThresholds = {100, 300}};
    BattleRewardCollector& rewards = *field->rewards;
    GameOverData over{.finished = won};
    rewards.CollectGameOverReward(over);
    EXPECT_EQ(over.rewardItems, won ? (ItemCounts{{Coins, 5}, {3, 1}}) : (ItemCounts{{Coins, 2}, {3, 0}}));
    EXPECT_EQ(over.rewardsReport, R"({"items":[]})");

    // Both sums are cut to whole coins before they are added: 10 + 3 = 13, where 14.8 together
    // would have given 14.
    rewards.Gold = 10.9f, rewards.TalentDropGold = 3.9f;
    rewards.AddCoinDrop(120);
    for (const int item : {Pattern, Pattern}) rewards.AddScrollDrop(item);
    for (const int item : {Piece, Piece}) rewards.AddEquipDrop(item);
    rewards.AddSpecialDrop(Pattern);
    // A second call with the same record has to start over. The winner gets 5 + 13 = 18 and the
    // loser 2 + 13 = 15, without the finish reward of the first call on top.
    rewards.CollectGameOverReward(over);
    // Equal patterns are added up, two ordinary ones and a special one, while each piece of
    // equipment keeps its own entry.
    EXPECT_EQ(over.displayItems, (ItemCounts{{Coins, 13}, {Piece, 1}, {Piece, 1}, {Pattern, 3}}));
    EXPECT_EQ(over.rewardItems.front(), std::pair(Coins, won ? 18 : 15));
    EXPECT_EQ(over.reportItems, (ItemCounts{{Coins, 10}, {Pattern, 1}}));
    // The report leaves out the 10 coins and the special pattern, which are in reportItems. It
    // lists the 3 coins of the talent, counts one coin drop, and gives the plan's two gold
    // thresholds as the number at the start.
    EXPECT_EQ(over.rewardsReport, R"({"items":[[2,3],[1101,2],[3010501,1],[3010501,1]],"coinCnt":1,"coinCntStart":2})");
  }
}

TEST(Trials, AddUpTheirAffixes) {
  const auto parsed = [](const char* text) { return ChallengeModifiers::Parse(Field::json(text)); };
  const ChallengeModifiers both =
      ChallengeModifiers::Combine(parsed(R"({"ApRate":1.5,"ScreenMaskRadius":0.5})"),
                                  parsed(R"({"ApRate":2,"Ap":10,"BossCount":1,"ScreenMaskRadius":0.2})"));
  // Rates multiply, 1.5 * 2 = 3, and a value that only one side names is taken over. The mask
  // radii are neither added nor multiplied: 0.5 stays.
  EXPECT_EQ(both.apRate, 3);
  EXPECT_EQ(both.ap, 10);
  EXPECT_EQ(both.bossCount, 1);
  EXPECT_EQ(both.screenMaskRadius, 0.5f);

  const struct {
    const char* affix;
    int64_t hp;
  } cases[] = {{R"({"MaxHpRate":2})", 200}, {R"({"MaxHpRate":0.5})", 100}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.affix);
    Field field;
    // Set before field.monster() starts the battle. A rate of 2 doubles the onion's 100 health, a
    // rate of 0.5 leaves it alone, and the hero is not touched by either.
    field.start.modifiers = parsed(c.affix);
    EXPECT_EQ(field.hp(field.monster({5, 0})), c.hp) << "nobody gets weaker";
    EXPECT_EQ(field->player->MaxHp, 100);
  }
}

// The small tables form a chain: the boss names drop 1 twice for equipment and drop 2 for scrolls.
// Drop 2 gives two of item 2001, a gift that is opened at once and draws from drop 3, so patterns
// 1101 come out.
TEST(SpecialDrops, StayWithinTheirLimits) {
  Player player{{"Drop", "id DropId", {"1 3010101,1,1", "2 2001,1,2", "3 1101,5,1|0,0,1", "4 0,1,1"}},
                {"Item", "id type type2 useable", {"2001 4 0 1", "1101 2 2 0", "3010101 1 0 0"}},
                {"RandomGift", "id reward", {"2001 3"}},
                {"Entity", "ID Special_Drop_id_equip Special_Drop_id_scroll", {"1 1|1 2"}},
                {"Mission", "ID EquipLimit ScrollLimit DropTimesEquip DropTimesScroll", {"1 5 9 2 1.5"}}};
  const EntityRow& boss = *CsvAssistant::GetEntityCsv().GetRowByKey(1);
  const MissionRow& mission = *CsvAssistant::GetMissionCsv().GetRowByKey(1);
  std::vector<int> drops;
  // Two of five pieces have been used up, so there is room for 3, while 2 drops * 2 times would
  // make 4. The scrolls are at their limit of 9 already and add nothing.
  AddSpecialDrops(boss, mission, 2, 9, drops);
  EXPECT_EQ(drops, std::vector(3, 3010101)) << "four would have fallen";
  std::set<size_t> counts;
  // The 1.5 times for scrolls mean one pass or two, by chance. Fifty tries make it practically
  // certain that both show up. Equipment is at its limit of 5 this time.
  for (int i = 0; i < 50; ++i) {
    drops.clear();
    AddSpecialDrops(boss, mission, 5, 0, drops);
    counts.insert(drops.size());
  }
  EXPECT_EQ(counts, (std::set<size_t>{2, 4})) << "one pass or two, and a gift of two patterns";
  drops.clear();
  // Item 0 stands for nothing, and row 99 doesn't exist. Both are reported as no drop.
  EXPECT_FALSE(DrawDrop(4, drops));
  EXPECT_FALSE(DrawDrop(99, drops));
}
