// What the game names as the next step to more strength.
#include "game/data/equipment/growth.h"

#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/talents.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

TEST(UpgradingAllGear, LeavesTheGoldForTalentsThatBringMore) {
  constexpr int Gold = 2, Patterns = 1101, Worn = 3010402;
  withPage("PageEquip", {{Worn, 1}, {Gold, 2000}, {Patterns, 200}}, [](OpenPage& page) {
    EquipManager& manager = EquipManager::Instance();
    manager.WearEquipTo(0, manager.all().front().UniqueId);
    page.client.settle();
    // With the talents locked nothing is held back, so the budget for gear equals the whole purse
    // of 2000.
    EXPECT_EQ(GoldForGear(), page.client->UserInfo.Gold) << "talents are still locked";
    page.win(GameMode::MainMission, 1);
    // The won battle unlocks the talents, and from here a part of the gold is kept out of the
    // budget.
    EXPECT_LT(GoldForGear(), page.client->UserInfo.Gold);
    // The plan gets the reduced budget, not the purse; otherwise the upgrades could use up the
    // gold which the last check needs for a talent.
    manager.RequestUpgrades(EquipManager::PlanUpgrades(manager.GetWornEquips(), GoldForGear()),
                            [](const auto&, int) {});
    page.client.settle();
    EXPECT_TRUE(VornethOutside::TalentRules::HasUnlockable());
  });
}
