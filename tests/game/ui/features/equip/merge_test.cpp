// Merging, as the player does it, with the real server.
#include "game/panels/widgets/button_ctrl.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// The last two digits are the quality.
constexpr int Darts = 3010401, Jacket = 3020401, PurpleDarts = 3010404, PurpleBrolly = 3010104;
constexpr WindowID Merging = WindowID::EquipCombineUIPanel, Made = WindowID::EquipCombineUpUIPanel,
                   AllMade = WindowID::EquipCombineAllUpUIPanel;

int owned(int id) { return int(std::ranges::count(EquipManager::Instance().all(), id, &EquipItemData::EquipId)); }

// A gear page that goes straight on to the merging window. The numbers for piece() are places in
// the list and not fixed pieces: the list is sorted anew after a choice, so the same number can
// mean another piece after a tap.
struct MergePage : OpenPage {
  explicit MergePage(Gifts gifts) : OpenPage("PageEquip", gifts) {
    tap(at("Scroll/View/Content/Buttons/Merge/Button"));
  }
  Object& piece(int i) { return at(Merging, "Root/Bag/List/Content").child(i); }
  int places() { return at(Merging, "Root/Places").childCount(); }
  // The button is shown only when all places are taken, so it tells whether merging is possible.
  bool isFull() { return at(Merging, "Root/Merge/Button").active(); }
  // An empty place is there too, but faded, so only full opacity counts as taken.
  bool isTaken(int place) { return at(Merging, "Root/Places").child(place).get<Group>()->alpha == 1.f; }
  void merge() { tap(at(Merging, "Root/Merge/Button")); }
};

void merging(Gifts gifts, const std::function<void(MergePage&)>& happens) {
  setContentFolder("build/content");
  onScreen({1080, 1920}, [&] {
    MergePage page(gifts);
    happens(page);
  });
}

}  // namespace

TEST(Merging, MakesOneBetterPieceOfThree) {
  merging({{Darts, 3}, {Jacket, 1}}, [](MergePage& page) {
    // The first piece decides what is made. It opens three places, its own and two for materials.
    page.tap(page.piece(0));
    EXPECT_EQ(page.places(), 3);
    // With three darts before it, the jacket is the fourth piece.
    page.tap(page.piece(3));
    EXPECT_FALSE(page.isTaken(1) || page.isTaken(2)) << "a jacket is no dart";
    page.tap(page.piece(0));  // possible materials come first now
    EXPECT_TRUE(page.isTaken(1));
    page.tap(page.piece(0));
    EXPECT_FALSE(page.isTaken(1)) << "a second tap takes it out again";
    page.tap(page.piece(0));
    page.tap(page.piece(1));
    ASSERT_TRUE(page.isFull());

    page.merge();
    EXPECT_EQ(owned(Darts), 0);
    EXPECT_EQ(owned(Darts + 1), 1);
    EXPECT_EQ(page.at(Made, "Root/Pieces").childCount(), 3) << "they are shown although they are gone";
    pass(300);
    page.tap(page.at(Made, "Root/Close/child/Button"));
    EXPECT_FALSE(isOpen(Made));
    EXPECT_EQ(page.places(), 0);
  });
}

TEST(Merging, KeepsWhatIsChosenWhenTheServerRefuses) {
  merging({{Darts, 3}}, [](MergePage& page) {
    // The first 0 picks the piece to improve. After that the materials move to the front, so 0 and
    // 1 are the two other darts.
    for (const int next : {0, 0, 1}) page.tap(page.piece(next));
    // The order holds for one request, so the second merge goes through with the same choice and
    // without new taps.
    page.client.order("next 10307 code 109");
    page.merge();
    EXPECT_FALSE(isOpen(Made));
    EXPECT_TRUE(page.isFull());
    page.merge();
    EXPECT_EQ(owned(Darts + 1), 1);
  });
}

TEST(Merging, AsksBeforeItUsesUpAnHeirloom) {
  merging({{PurpleDarts, 1}, {PurpleBrolly, 1}}, [](MergePage& page) {
    // The brolly is at 0 and the darts at 1, so the darts are improved and the brolly is the
    // material. One material is enough here.
    page.tap(page.piece(1));  // heirlooms come first
    page.tap(page.piece(0));
    page.merge();
    // Nothing may be used up until the player has agreed in the dialog.
    EXPECT_EQ(owned(PurpleBrolly), 1);
    page.tap(page.at(WindowID::PopCommon, "Root/Card/Two/Sure"));
    EXPECT_EQ(owned(PurpleBrolly), 0);
    EXPECT_EQ(owned(PurpleDarts + 1), 1);
  });
}

TEST(Merging, ForgetsAPieceThatFliesWhenThePageCloses) {
  merging({{Darts, 3}}, [](MergePage& page) {
    // The bare finger doesn't wait, so the piece is still flying when the page closes. The window
    // must come back without it.
    page.finger.tap(page.piece(0));
    ASSERT_TRUE(page.at(Merging, "Root/Flying").active());
    page.tap(page.at(Merging, "Root/Close"));
    EXPECT_FALSE(isOpen(Merging));
    UIManager::Instance().OpenUI(Merging);
    EXPECT_EQ(page.places(), 0);
    EXPECT_FALSE(page.at(Merging, "Root/Flying").active());
  });
}

TEST(MergingAll, TakesABagOfFiveHundredPieces) {
  merging({{Darts, 250}, {Jacket, 250}}, [](MergePage& page) {
    page.tap(page.at(Merging, "Root/Bag/Buttons/All"));
    ASSERT_TRUE(isOpen(AllMade));
    EXPECT_EQ(page.at(AllMade, "Root/Whirl").childCount(), 10) << "however much is used up";
    // 250 darts make 83 and leave 1, these make 27 and leave 2, and these make 9 and leave none.
    // That is 12 pieces, and as many jackets, so 24 remain in all.
    EXPECT_EQ(owned(Darts + 3), 9);  // 27 of the lowest make one purple piece
    EXPECT_LT(EquipManager::Instance().all().size(), 40u);
    pass(300);
    // Leftovers of the lowest quality were never made, so they are taken off: 24 - 1 - 1 = 22.
    const int made = int(EquipManager::Instance().all().size()) - owned(Darts) - owned(Jacket);
    EXPECT_EQ(page.at(AllMade, "Root/View/Made").childCount(), made);
    page.tap(page.at(AllMade, "Root/Close/child/Button"));
    // Fewer than three of a kind are left at each step, so there is nothing more to merge.
    EXPECT_FALSE(page.at(Merging, "Root/Bag/Buttons/All").get<ButtonCtrl>()->IsEnable());
  });
}

TEST(MergingAll, LeavesAPieceAloneThatWasPickedTheMomentBefore) {
  merging({{Darts, 6}}, [](MergePage& page) {
    // Both taps are made without any time between them, which page.tap would not allow. The second
    // one comes while the first pick is still under way, and the pick has to win.
    for (Object* button : {&page.piece(0), &page.at(Merging, "Root/Bag/Buttons/All")}) {
      const auto corners = button->rect()->corners();
      // The middle between two opposite corners is the centre of the button.
      page.finger.press(vec2(corners[0] + corners[2]) / 2.f);
      page.finger.lift();
    }
    page.client.settle();
    pass(60);
    EXPECT_TRUE(page.isTaken(0));
    EXPECT_FALSE(isOpen(AllMade));
    EXPECT_EQ(owned(Darts), 6);
  });
}

TEST(MergingAll, ShowsWhatComesBackForTheLevelsOfThePiecesUsedUp) {
  constexpr int Gold = 2, DartPattern = 1101;
  merging({{Darts, 3}, {Gold, 2000}, {DartPattern, 7}}, [](MergePage& page) {
    // A reference, so it follows the record, while before keeps the sum from the start.
    const int& gold = page.client->UserInfo.Gold;
    const int before = gold;
    EquipManager::Instance().RequestUpgradeEquip(EquipManager::Instance().all().back().RowId, 6, {}, {});
    page.client.settle();
    // If the upgrade had failed, the gold would be the same at the end too, and the test would
    // prove nothing.
    ASSERT_EQ(gold, before - 1170);
    page.tap(page.at(Merging, "Root/Bag/Buttons/All"));
    pass(300);
    page.tap(page.at(AllMade, "Root/Close/child/Button"));
    EXPECT_EQ(gold, before);
    EXPECT_TRUE(isOpen(WindowID::CommonRewardUIPanel));
  });
}

TEST(MergingAll, KeepsNobodyWaitingWhenNothingWasMade) {
  merging({}, [](MergePage&) {
    // Opened without a result to show, the window has to close by itself at once.
    UIManager::Instance().OpenUI(AllMade);
    EXPECT_FALSE(isOpen(AllMade));
  });
}
