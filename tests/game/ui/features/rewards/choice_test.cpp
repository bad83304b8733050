// A gift of which the player takes one item, and the way to missing materials.
#include "engine/text/text.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/items.h"
#include "game/data/rules/knapsack.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/ui/features/rewards/gift_data.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;
using VornethOutside::ItemRules::GetCount;

namespace {

// Opens the windows for gifts and for missing materials over the equipment page and follows what
// their buttons set off. The first test hands callbacks to the gift window and looks at which of
// them ran; the second spends a real letter from the satchel and looks at what the account holds
// afterwards. The third asks for materials and goes from the list of places to the window behind
// one of them. Windows open on top of each other here, so the upper one is closed before the lower
// one is tapped.
constexpr int HeirloomLetter = 2101, Diamond = 1, Sparks = 4;
constexpr WindowID Gift = WindowID::SelectGiftPanel, Offered = WindowID::ShopEquipDetailPanel,
                   Lacking = WindowID::PopMaterialNeededPanel;

}  // namespace

TEST(AChoiceOfGifts, TellsWhichOneThePlayerTakes) {
  withPage("PageEquip", {}, [](OpenPage& page) {
    // Not 0, which would be a real answer: the index of the first option.
    int taken = -1;
    bool closed = false;
    UIManager::Instance().OpenUI(Gift, SelectGiftData{.GiftId = HeirloomLetter,
                                                      .OnSelect = [&](int index) { taken = index; },
                                                      .OnClose = [&] { closed = true; }});
    pass(30);
    // A tap on an option takes nothing yet. It opens the details above the gift, and Confirm there
    // reports the index, 2 for child(2), and closes both windows.
    page.tap(page.at(Gift, "Root/Card/Options").child(2));
    page.tap(page.at(Offered, "Root/Card/Confirm"));
    EXPECT_EQ(taken, 2);
    // A gift that was taken does not count as closed, so OnClose must not have run.
    EXPECT_FALSE(closed || isOpen(Gift) || isOpen(Offered));

    // The same gift without OnSelect. There is nobody to tell about a choice, so the details come
    // without Confirm, and closing the gift itself now calls OnClose.
    UIManager::Instance().OpenUI(Gift, SelectGiftData{.GiftId = HeirloomLetter, .OnClose = [&] { closed = true; }});
    pass(30);
    page.tap(page.at(Gift, "Root/Card/Options").child(2));
    EXPECT_FALSE(page.at(Offered, "Root/Card/Confirm").active()) << "the player may only look";
    page.tap(page.at(Offered, "Root/Card/Corner/Close"));
    page.tap(page.at(Gift, "Root/Card/Corner/Close"));
    EXPECT_TRUE(closed);
  });
}

TEST(ALetterInTheSatchel, IsGoodForTheThingThatIsMarked) {
  constexpr WindowID Choice = WindowID::GiftPackSelectRewardUIPanel;
  withPage("PageEquip", {{HeirloomLetter, 1}}, [](OpenPage& page) {
    // The panel gets the satchel's own entry. The letter given above has to be the first in sorted
    // order, and front() needs a list with something in it.
    UIManager::Instance().OpenUI(Choice, KnapsackManager::SortedKnapsackItems().front());
    pass(30);
    Object& take = page.at(Choice, "Root/Card/Take");
    page.tap(take);
    EXPECT_EQ(GetCount(HeirloomLetter), 1) << "nothing is marked yet";
    // The second mark replaces the first. If both counted, or the first one stayed, the piece
    // found below would be another or there would be two.
    for (const int marked : {4, 2}) page.tap(*page.at(Choice, "Root/Card/Options").child(marked).find("Item"));
    page.tap(take);
    EXPECT_FALSE(isOpen(Choice));
    EXPECT_EQ(GetCount(HeirloomLetter), 0);
    // Stops here if there is no piece, because the next line reads the first one.
    ASSERT_EQ(EquipManager::Instance().all().size(), 1);
    EXPECT_EQ(EquipManager::Instance().all().begin()->EquipId, 3020104);
  });
}

TEST(WhatIsMissing, LeadsToWhereItCanBeFound) {
  withPage("PageEquip", {}, [](OpenPage& page) {
    bool left = false;
    // Takes what to do when the player leaves for one of the places, the amount that is missing
    // and the materials. The first material gives the title its name, hence Diamonds and 12.
    UIManager::Instance().ShowMaterialNeeded([&] { left = true; }, 12, {Diamond, Sparks});
    pass(30);
    EXPECT_EQ(page.at(Lacking, "Root/Card/Missing").get<Text>()->get(), "Diamonds missing: 12")
        << "the first of equals";
    EXPECT_EQ(page.at(Lacking, "Root/Card/Places").childCount(), 4) << "the shop, chapter gifts, trials and chapters";
    page.tap(page.at(Lacking, "Root/Card/Corner/Close"));
    // Closing the window is not leaving, so the callback stays unused.
    EXPECT_FALSE(left);

    UIManager::Instance().ShowMaterialNeeded([&] { left = true; }, 5, {Sparks});
    pass(30);
    // With one material there is one place to go. Go must call the callback, open that place and
    // close this window, all by the one tap.
    ASSERT_EQ(page.at(Lacking, "Root/Card/Places").childCount(), 1);
    page.tap(*page.at(Lacking, "Root/Card/Places").child(0).find("Go"));
    EXPECT_TRUE(left && isOpen(WindowID::PowerBuyPanel));
    EXPECT_FALSE(isOpen(Lacking));
  });
}
