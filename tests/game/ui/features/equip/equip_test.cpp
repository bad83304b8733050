// What the gear page does to the player's record.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/show_tips.h"
#include "game/panels/widgets/mark.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

constexpr int Patterns = 1101, Brolly = 3010104, Tunic = 3020101;
constexpr const char* FirstInBag = "Scroll/View/Content/item_0/Item/Root/Back";
constexpr WindowID Details = WindowID::EquipInfoUIPanel;

// The piece must be owned, as the end of the list is not checked for. Of several equal ones it
// returns the first. The tests call it anew after each step instead of holding on to the
// reference, because the list can change in between.
const EquipItemData& piece(int id) {
  return *std::ranges::find(EquipManager::Instance().all(), id, &EquipItemData::EquipId);
}

}  // namespace

TEST(TheGearPage, DressesTheHeroAndUndressesHim) {
  withPage("PageEquip", {{Tunic, 1}, {Brolly, 1}}, [](OpenPage& page) {
    // The tunic is given first, yet the brolly has the higher quality (04 against 01), so it takes
    // the first place in the bag.
    page.tap(page.at(FirstInBag));
    page.tap(page.at(Details, "Root/Card/Lower/Wear"));
    EXPECT_EQ(piece(Brolly).WearPos, 0) << "the better piece comes first";
    EXPECT_FALSE(isOpen(Details));
    // A new login loads the record again, so the next check is about what the server has stored
    // and not about what the page has set.
    page.client.login();
    EXPECT_EQ(piece(Brolly).WearPos, 0) << "the server knows";

    page.tap(page.at("Scroll/View/Content/Slot_0/Worn/Item/Root/Back"));
    // A worn piece can only be taken off, so the same window now hides the other button.
    EXPECT_FALSE(page.at(Details, "Root/Card/Lower/Wear").active());
    page.tap(page.at(Details, "Root/Card/Lower/TakeOff"));
    EXPECT_FALSE(piece(Brolly).IsWorn());
    EXPECT_FALSE(page.at("Scroll/View/Content/Slot_0/Worn").active());
  });
}

TEST(TheGearPage, TellsTheServerOfTheLastPieceLast) {
  withPage("PageEquip", {{Tunic, 1}, {Brolly, 1}}, [](OpenPage& page) {
    page.client.order("delay 10303 1");
    // Two pieces go on without a pause between them while an answer is delayed. Both have to be on
    // after the login, whichever request is dealt with first.
    EquipManager::Instance().WearEquipTo(0, piece(Brolly).UniqueId);
    EquipManager::Instance().WearEquipTo(1, piece(Tunic).UniqueId);
    page.client.settle();
    page.client.login();
    EXPECT_EQ(piece(Brolly).WearPos, 0);
    EXPECT_EQ(piece(Tunic).WearPos, 1);
  });
}

TEST(TheGearPage, KeepsAPieceThatIsOnItsWayWhenThePlayerLeaves) {
  withPage("PageEquip", {{Brolly, 1}}, [](OpenPage& page) {
    page.tap(page.at(FirstInBag));
    // The bare finger doesn't wait for the answer as page.tap does. The piece is therefore still
    // on its way in the next line.
    page.finger.tap(page.at(Details, "Root/Card/Lower/Wear"));
    EXPECT_FALSE(piece(Brolly).IsWorn());
    // The page is switched off before it closes, so the change can't depend on the page still
    // running.
    page.page->object().setActive(false);
    page.page->Close();
    EXPECT_TRUE(piece(Brolly).IsWorn());
  });
}

TEST(TheGearPage, LeadsKeysAndGamepadFromNewPiecesToUpgrades) {
  // Gold and patterns are needed here: once the brolly is worn, they make an upgrade possible, and
  // the mark moves to the worn piece.
  withPage("PageEquip", {{Brolly, 1}, {Gold, 5000}, {Patterns, 5}}, [](OpenPage& page) {
    const auto next = [&] { return page.page->object().get<MarkedPage>()->First->name; };
    EXPECT_EQ(next(), "item_0");
    page.tap(page.at(FirstInBag));
    page.tap(page.at(Details, "Root/Card/Lower/Wear"));
    EXPECT_EQ(next(), "Worn");
  });
}

TEST(TheGearPage, ExplainsTheHerosStrengthUntilTheNextTap) {
  withPage("PageEquip", {}, [](OpenPage& page) {
    // The same tap opens the bubble, closes it and opens it again.
    for (const bool opens : {true, false, true}) {
      page.tap(page.at("Scroll/View/Content/Attack"));
      EXPECT_EQ(isOpen(WindowID::TipsBubblePanel), opens);
    }
  });
}

TEST(APieceOfEquipment, KeepsItsLevelWhenTheHeroChangesClothes) {
  constexpr int Worn = 3010101, Better = 3010102;
  withPage("PageEquip", {{Worn, 1}, {Better, 1}, {Gold, 5000}, {Patterns, 30}}, [](OpenPage& page) {
    EquipManager::Instance().WearEquipTo(0, piece(Worn).UniqueId);
    // Nine levels on top of the first make 10. They belong to the piece and not to the place where
    // it is worn, so the better piece below starts at 1.
    EquipManager::Instance().RequestUpgradeEquip(piece(Worn).RowId, 9, {}, {});
    page.client.settle();
    UIManager::Instance().OpenUI(Details, piece(Better));
    pass(30);
    page.tap(page.at(Details, "Root/Card/Lower/Wear"));
    page.client.login();
    EXPECT_EQ(piece(Better).Level, 1);
    EXPECT_EQ(piece(Worn).Level, 10);
  });
}

TEST(APieceOfEquipment, GivesBackWhatItsLevelsCost) {
  withPage("PageEquip", {{Brolly, 1}, {Gold, 1000}, {Patterns, 4}}, [](OpenPage& page) {
    // Taken after the gifts have arrived and before the first upgrade, so it is the sum that has
    // to be there again at the end.
    const int gold = page.client->UserInfo.Gold;
    page.tap(page.at(FirstInBag));
    page.tap(page.at(Details, "Root/Card/Lower/Upgrade"));
    EXPECT_EQ(piece(Brolly).Level, 2);
    EXPECT_EQ(page.client->UserInfo.Gold, gold - EquipManager::GetLevelUpCost(1));
    // Upgrades as often as patterns and gold allow, which is more than once from level 2.
    page.tap(page.at(Details, "Root/Card/Lower/Quick"));
    const int level = piece(Brolly).Level;
    EXPECT_GT(level, 3);
    EXPECT_FALSE(piece(Brolly).CanLevelUp()) << "as far as patterns and gold go";

    ETips told{};
    const auto tell = EventDelegate::with({}, [&](const Event& event) { told = ETips(event.GetInt(0)); });
    EventManager::Dispatcher().AddReceiver(EventType::Tips_ShowEnum, tell);
    page.tap(page.at(Details, "Root/Card/Lower/Upgrade"));
    // The receiver writes to the local variable told, so it has to be gone before the test ends.
    EventManager::Dispatcher().RemoveReceiver(EventType::Tips_ShowEnum, tell);
    EXPECT_EQ(told, ETips::Tips_EquipMaterialNotEnough);
    EXPECT_EQ(piece(Brolly).Level, level);

    // Taking apart keeps the piece but sets it back to level 1. All the gold and the 4 patterns
    // return, those of the single upgrade as well as those of the quick one.
    page.tap(page.at(Details, "Root/Card/Details/Head/Apart"));
    page.tap(page.at(WindowID::EquipBreakDownDialog, "Root/Card/Sure"));
    EXPECT_EQ(piece(Brolly).Level, 1);
    EXPECT_EQ(page.client->UserInfo.Gold, gold);
    EXPECT_EQ(EquipManager::Instance().TryGetScroll(Patterns)->Count, 4);
    EXPECT_FALSE(isOpen(Details));
    EXPECT_TRUE(isOpen(WindowID::CommonRewardUIPanel));
  });
}
