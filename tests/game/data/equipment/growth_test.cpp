// What the game names as the next step to more strength.
#include "game/data/equipment/growth.h"

#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/talents.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

TEST(WhatMakesTheHeroStronger, IsNeverAWorsePiece) {
  constexpr int Gold = 2, Patterns = 1101, Worn = 3010402, Worse = 3010501, Better = 3010503;
  withPage("PageEquip", {{Worn, 1}, {Worse, 1}, {Gold, 2000}, {Patterns, 12}}, [](OpenPage& page) {
    const auto idOf = [](int equipId) {
      return std::ranges::find(EquipManager::Instance().all(), equipId, &EquipItemData::EquipId)->UniqueId;
    };
    EquipManager::Instance().WearEquipTo(0, idOf(Worn));
    page.client.settle();
    ASSERT_FALSE(WaysToGrow().empty());
    EXPECT_EQ(WaysToGrow().front().way, Growth::Upgrade);
    const auto steps = EquipManager::PlanUpgrades(EquipManager::Instance().GetWornEquips(), GoldForGear());
    EquipManager::Instance().RequestUpgrades(steps, [](const auto&, int) {});
    page.client.settle();
    for (const Growth& way : WaysToGrow()) EXPECT_EQ(way.way, Growth::Talent) << "nothing else is left to do";

    GameUtils::Develop::DoRequestChangeResource(1, Better);
    page.client.settle();
    const std::vector<Growth> ways = WaysToGrow();
    ASSERT_FALSE(ways.empty());
    EXPECT_EQ(ways.front().way, Growth::Wear) << "it takes over the levels";
    EXPECT_EQ(ways.front().piece, idOf(Better));
  });
}

TEST(UpgradingAllGear, LeavesTheGoldForTalentsThatBringMore) {
  constexpr int Gold = 2, Patterns = 1101, Worn = 3010402;
  withPage("PageEquip", {{Worn, 1}, {Gold, 2000}, {Patterns, 200}}, [](OpenPage& page) {
    EquipManager& manager = EquipManager::Instance();
    manager.WearEquipTo(0, manager.all().front().UniqueId);
    page.client.settle();
    EXPECT_EQ(GoldForGear(), page.client->UserInfo.Gold) << "talents are still locked";
    page.win(GameMode::MainMission, 1);
    EXPECT_LT(GoldForGear(), page.client->UserInfo.Gold);
    manager.RequestUpgrades(EquipManager::PlanUpgrades(manager.GetWornEquips(), GoldForGear()),
                            [](const auto&, int) {});
    page.client.settle();
    EXPECT_TRUE(VornethOutside::TalentRules::HasUnlockable());
  });
}
