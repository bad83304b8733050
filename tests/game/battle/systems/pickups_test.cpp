// What lies on the ground, and what it does for the hero.
#include <gmock/gmock.h>

#include "game/battle/core/reward_collector.h"
#include "tests/game/battle/field.h"
#include "tests/game/tables/changes.h"

using namespace game;

// Puts items on the ground or into the air, lets a battle run, and checks what has become of them
// and of the hero. Each test builds its own Field. Items come in three ways: CreateItemEntity lays
// one down, QueueItemFlight throws one from one place to another, and an id put into
// items->WaitCollect works as if that item had just been picked up. play takes seconds and frames
// takes frames; after that the tests count what is left in itemWorld, read the player and the
// rewards, or compare the text that seen returns.
TEST(Pickups, FlyToTheHeroWhenHeComesNear) {
  Field field;
  field->factory->CreateItemEntity({2, 0}, 100);
  field->factory->CreateItemEntity({0, 2.6f}, 101);  // a little too far
  field->factory->CreateItemEntity({0, 0}, 100);     // right below the hero
  field.play(1);
  EXPECT_EQ(field->itemWorld.size(), 1u);
  // The items at distance 2 and 0 have been collected, the one at 2.6 hasn't. An item_value of 1
  // is worth 20 Exp, as the case of item 100 in HelpInTheirOwnWays shows, so two items give 2 * 20
  // * item_value.
  EXPECT_EQ(field->player->Exp, 2 * 20 * field.item(100).item_value);
  field->items->WaitCollect.push_back(130);  // a magnet
  field.play(2);
  EXPECT_EQ(field->itemWorld.size(), 0u);
}

TEST(Pickups, ShineUntilTheyFly) {
  Field field;
  field.item(100).CreateFx = 2004;
  field->factory->QueueItemFlight({9, 0}, {12, 0}, field.item(100));
  field.play(1);
  // The fx appears where the flight begins, at 9 0, and not at its target 12 0. It has to last
  // while the item lies there, so no end may be seen before the magnet pulls the item away.
  EXPECT_EQ(field.seen("fx"), "fx 2004 at 9 0\n");
  EXPECT_EQ(field.seen("end"), "");
  field->items->WaitCollect.push_back(130);  // a magnet
  field.frames(2);
  EXPECT_EQ(field.seen("end"), "end of fx\n");
}

TEST(Pickups, StayBeyondABossesFenceUnlessTheyWouldSaveTheHero) {
  constexpr int Dew = 100, Meat = 110, Present = 151;
  for (const auto& [hp, left] : {std::pair(100, std::vector{Dew, Meat, Present, Meat}), {40, {Dew, Present, Meat}}}) {
    Field field;
    for (const int item : {Dew, Meat, Present}) field->factory->CreateItemEntity({20, 0}, item);
    field->factory->CreateItemEntity({8, 0}, Meat);  // within reach, so the hero has to fetch it
    field->player->BarrierSize = {14}, field->player->BarrierActive = true, field->player->Hp = hp;
    field.play(2);
    // A vector and not a set, because Meat lies there twice and its number is what differs: with
    // 100 health both pieces stay, with 40 only one does.
    std::vector<int> lying;
    field->itemWorld.each<CId>([&](CId& id) { lying.push_back(id.EntityId); });
    EXPECT_THAT(lying, testing::UnorderedElementsAreArray(left)) << hp;
  }
}

TEST(Pickups, LandWhereTheHeroCanGetThem) {
  // A width of 30 around the middle puts the edge at 15. A throw to 12 lands there unchanged,
  // while one to 18 is brought back to 14, one unit inside the edge. The 5 of LREdgeSize isn't
  // taken off the map, or else 12 would be out of bounds too.
  for (const auto& [thrown, lies] : {std::pair(12.f, 12.f), {18, 14}}) {  // the edge is at 15
    Field field;
    field.mission().MapSize = {30, 40};
    field.mission().LREdgeSize = field.mission().UDEdgeSize = 5;
    field->factory->QueueItemFlight({9, 0}, {thrown, 0}, field.item(100));
    field.play(3);
    field->itemWorld.each<CItemMoveData>([&](CItemMoveData& place) { EXPECT_NEAR(place.Position.x, lies, 0.01f); });
    // The loop above checks nothing if the world is empty, so the item must be counted as well.
    EXPECT_EQ(field->itemWorld.size(), 1u);
  }
}

TEST(Pickups, LieBesideARockAndNeverInIt) {
  Field field;
  field->map->blocks = {{CsvAssistant::GetBlockCsv().GetRowByKey(2), {20, 0}}};
  field.frames(1);
  // Both items are meant to end half a unit from the middle of the rock, one laid down and one
  // thrown, so that both ways of arriving have to push the item out.
  field->factory->CreateItemEntity({20.5f, 0}, 100);
  field->factory->QueueItemFlight({20, 9}, {20, 0.5f}, field.item(100));
  field.play(1);
  field->itemWorld.each<CItemMoveData>([](CItemMoveData& place) {
    EXPECT_GT(glm::distance(place.Position, vec2(20, 0)), 1.7f) << place.Position.x << " " << place.Position.y;
  });
}

TEST(Pickups, AreThrownAFewAFrame) {
  Field field;
  // Twelve are more than two frames can throw at five a frame: 5 after the first, 10 after the
  // second, and the last 2 in the third.
  for (int i = 0; i < 12; ++i) field->factory->QueueItemFlight({9, 0}, {12, 0}, field.item(100));
  field.frames(1);
  EXPECT_EQ(field->itemWorld.size(), 5u);
  field.frames(2);
  EXPECT_EQ(field->itemWorld.size(), 12u);
  field.frames(20);
  field->itemWorld.each<CItemMoveData>([](CItemMoveData& place) { EXPECT_EQ(place.Position, vec2(12, 0)); });
}

TEST(Pickups, HelpInTheirOwnWays) {
  // The hero starts each case with 50 health. Item 110 with a value of 25 makes that 75, and item
  // 120 adds its 6 to Gold while 122 adds its 30 to TalentDropGold. An empty text in heard is a
  // check too: none of the three events may be raised.
  const struct {
    int id;
    float exp, hp;
    int gold, talentGold;
    const char* heard;
  } cases[] = {
      {100, 20, 50, 0, 0, ""},      {110, 0, 75, 0, 0, ""},      {120, 0, 50, 6, 0, "gold "},
      {122, 0, 50, 0, 30, "gold "}, {140, 0, 50, 0, 0, "bomb "}, {1101, 0, 50, 0, 0, "pattern "},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.id);
    Field field;
    field.item(100).item_value = 1, field.item(110).item_value = 25;
    field.item(120).item_value = 6, field.item(122).item_value = 30;
    std::string heard;
    const auto listen = [&](const char* event, const char* word) {
      // The callback runs later, during frames, so it keeps its own copy of the pointer word,
      // which is a parameter of listen. The string heard is shared by reference, since it is read
      // after the frames.
      field->listener.Add(event, Listener::Callback::with({}, [&heard, word](const EventArgs&) { heard += word; }));
    };
    listen("InGame_Event_GoldChange", "gold "), listen("InGame_Event_ScreenBombExplosion", "bomb ");
    listen("InGame_Event_CollectEquipmentOrScroll", "pattern ");
    field->player->Hp = 50;
    field->items->WaitCollect = {c.id};
    field.frames(1);
    EXPECT_EQ(field->player->Exp, c.exp);
    EXPECT_EQ(field->player->Hp, c.hp);
    EXPECT_EQ(field->rewards->Gold, float(c.gold));
    EXPECT_EQ(field->rewards->TalentDropGold, float(c.talentGold));
    EXPECT_EQ(heard, c.heard);
    EXPECT_EQ(field->items->CollectedCounts[c.id], 1);
  }
}

TEST(Bosses, LeaveGearAndPatternsUpToALimit) {
  const struct {
    GameMode mode;
    std::set<int> left;
  } cases[] = {{GameMode::MainMission, {1101, 3010501}}, {GameMode::Daily, {100}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(int(c.mode));
    Field field;
    field.start.mode = c.mode;
    field.mission().EquipLimit = 1, field.mission().ScrollLimit = 3;
    field.mission().DropTimesEquip = field.mission().DropTimesScroll = 1;
    // The return type must be spelled out as a reference; without it the lambda would return a
    // copy and the assignments below wouldn't reach the table.
    const auto group = [](int id) -> IntGroups& { return changeRow(CsvAssistant::GetDropCsv(), id).DropId; };
    group(1001) = {{100, 1, 1}}, group(2101) = {{3010501, 1, 1}}, group(2200) = {{1101, 1, 1}};
    EntityRow& boss = field.entity(Field::Onion);
    boss.Type = 3, boss.drop_id = {1001};
    boss.Special_Drop_id_equip = {2101}, boss.Special_Drop_id_scroll = {2200, 2200};
    field->waves->IsLastWave = true;
    for (int i = 0; i < 2; ++i) field->go2ecs->DestroyEntityByGoIndex(field.monster({20, 0}));
    field.frames(5);
    std::set<int> left;
    field->itemWorld.each<CId>([&](CId& id) { left.insert(id.EntityId); });
    // The main mission shows the special drops and not the ordinary item 100; a daily run shows
    // just the opposite.
    EXPECT_EQ(left, c.left);
    // Two bosses offer 2 pieces of gear and 4 patterns. The limits of 1 and 3 cut this down to 4.
    // The set above can't show that, as it holds each id once.
    EXPECT_EQ(field->rewards->SpecialDropIds.size(), c.mode == GameMode::MainMission ? 4u : 0u);
  }
}

TEST(Magnets, AttractTheirOwnKinds) {
  const struct {
    int magnet;
    std::set<int> left;
  } cases[] = {{130, {110, 120}}, {131, {110}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.magnet);
    Field field;
    // At distance 12 the items are far out of the hero's own reach, so only a magnet can bring
    // them. Magnet 130 takes 100 alone, 131 takes 100 and 120, and neither takes 110.
    for (const int id : {100, 110, 120}) field->factory->CreateItemEntity({12, 0}, id);
    field->items->WaitCollect = {c.magnet};
    field.play(2);
    std::set<int> left;
    field->itemWorld.each<CId>([&](CId& id) { left.insert(id.EntityId); });
    EXPECT_EQ(left, c.left);
  }
}

TEST(Presents, AreOpenedAndPointedAtFromAfar) {
  Field field;
  const struct {
    vec2 at, arrow;  // the view is 22.5 wide and 40 high
    // Half of the view is 11.25 by 20, and arrows keep 2.25 away from its border: 20 - 2.25 =
    // 17.75 and 11.25 - 2.25 = 9. On the diagonal the side is reached first, hence 9 9. Angles
    // count from the right towards the top, unlike those of MathVek.
    float angle;
  } cases[] = {{{0, 45}, {0, 17.75f}, 90}, {{-30, 0}, {-9, 0}, 180}, {{30, 30}, {9, 9}, 45}};
  for (const auto& c : cases) field->factory->CreateItemEntity(c.at, 150);
  field->factory->CreateItemEntity({5, 5}, 150);  // in view
  field->factory->CreateItemEntity({0, 45}, 100);
  field.frames(1);
  // A reference, so that it shows the new arrows after the second call of frames. Neither the
  // present in view nor the distant item 100 gets one.
  const std::vector<DropIndicator>& arrows = field->items->Indicators;
  ASSERT_EQ(arrows.size(), std::size(cases));
  for (size_t i = 0; i < arrows.size(); ++i) {
    EXPECT_NEAR(glm::distance(arrows[i].at, cases[i].arrow), 0, 1e-3);
    EXPECT_NEAR(arrows[i].angle, cases[i].angle, 1e-3);
  }
  field->items->TopBarShare = 0.1f;
  field.frames(1);
  // A tenth of the height of 40 is 4, and 20 - 4 = 16, which is lower than the usual 17.75.
  EXPECT_NEAR(arrows[0].at.y, 16, 1e-3) << "clear of what the HUD shows there";
  field->items->WaitCollect = {150};
  field.play(1);
  EXPECT_EQ(field.seen("open").substr(0, 15), "open present 1 ");
}

TEST(Victories, BringWhatStillLiesThere) {
  const struct {
    bool won;
    GameMode mode;
    size_t left;
    bool hasFallen = false;  // the hero died a moment before
    vec2 way{0};             // of the stick
  } cases[] = {{true, GameMode::MainMission, 0},
               {true, GameMode::MainMission, 0, true},
               {true, GameMode::Daily, 2},  // daily runs are about fetching; only dew comes by itself
               {true, GameMode::Daily, 1, false, {1, 0}},
               {false, GameMode::MainMission, 3}};
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    Field field;
    field.start.mode = c.mode;
    field.item(120).item_value = 6, field.item(150).item_value = 80;
    field->factory->CreateItemEntity({12, 0}, 120);
    field->factory->CreateItemEntity({0, 18}, 150);
    field->factory->CreateItemEntity({-15, 0}, 103);
    if (c.hasFallen) field->player->TakeDamage(1000, 0, DamageSource::Bullet);
    if (c.won) field->GameOver(true, false);
    // The stick is moved only after the victory. Walking to the right, the hero comes by the gold
    // at 12, so one item less is left than in the daily run without it.
    field->player->MoveInput = c.way;
    field.play(2.5f);
    EXPECT_EQ(field->itemWorld.size(), c.left);
    // Both sides are truth values: the total must reach 56 when nothing is left, and must stay
    // below that in the other cases.
    EXPECT_EQ(field->rewards->GetGoldTotal() >= 6 + 80 - 3 * 10, c.left == 0);
    EXPECT_EQ(field.seen("open"), "") << "the hero needs no more skills";
    EXPECT_EQ(field->player->Exp, 0) << "nor levels";
  }
}
