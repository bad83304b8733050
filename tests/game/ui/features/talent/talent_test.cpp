// The talent page: what can be learned, and what that costs.
#include "game/panels/ui_neighbours.h"
#include "game/panels/widgets/mark.h"
#include "game/tables/constants.h"
#include "game/ui/features/talent/talent_item_ctrl.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Taps talents, learns them and checks the account and the info card that opens beside the list.
// The list runs from the end to the beginning, so card counts backwards: with 30 ordinary talents,
// row 0 would be Item_(30) and row 1 Item_(29). All talents share one info card and one button to
// learn, so what these show depends on the card tapped last. Learning keeps to the order of the
// talents, and the first test walks them in that order.
Object* card(const OpenPage& page, int row) {                      // 0: the first ordinary talent
  const int last = VornethOutside::TalentRules::Ordinary().count;  // item 0 is the great lamp
  return page.at("Scroll/Content/List").find("Item_(" + std::to_string(last - row) + ")/Ordinary/Button");
}

void withTalents(Gifts gifts, const std::function<void(OpenPage&)>& happens) {
  // The page stands alone here, without the main panel that would tell where its top is. The
  // answer has to be in place before the page opens.
  uiNeighbours().mainTop = [] { return vec3(0, 1920, 0); };
  withPage("PageTalent", gifts, happens);
}

}  // namespace

TEST(TheTalentPage, TeachesOneTalentAfterTheOther) {
  withTalents({{Gold, 150}}, [](OpenPage& page) {
    // Read after the gift, so it holds the 150 as well. The two talents learned below cost 200
    // together.
    const int gold = page.client->UserInfo.Gold;  // with that of a new player: enough for two
    Object &info = page.at("Scroll/Content/Info"), &learn = page.at("Scroll/Content/Info/Card/Learn");
    page.tap(*card(page, 1));
    EXPECT_TRUE(info.active());
    EXPECT_FALSE(learn.active()) << "the first one comes first";
    page.tap(*card(page, 1));
    EXPECT_FALSE(info.active()) << "a second tap closes it";
    page.tap(*card(page, 1));
    // True means that the key was used up. The card needs some frames to leave, after which the
    // next press returns false.
    EXPECT_TRUE(page.page->OnBackKey());
    pass(60);
    EXPECT_FALSE(info.active()) << "and so does the back key";
    EXPECT_FALSE(page.page->OnBackKey()) << "which then is free for others";

    page.tap(*card(page, 0));
    page.tap(learn);
    EXPECT_EQ(page.client->TalentInfo.TalentOrdinary, 1001);
    EXPECT_FALSE(info.active()) << "the player chooses what comes next";
    page.tap(*card(page, 1));
    page.tap(learn);
    EXPECT_EQ(page.client->TalentInfo.TalentOrdinary, 1002);
    EXPECT_EQ(page.client->UserInfo.Gold, gold - 200);

    // The third talent is next in order, but the account's level holds it back. Its price is shown
    // nevertheless.
    page.tap(*card(page, 2));
    EXPECT_FALSE(learn.active()) << "the account is of level 1";
    EXPECT_TRUE(page.at("Scroll/Content/Info/Card/Price").active());
  });
}

TEST(TheTalentPage, LeadsKeysToAGreatTalentIfThereIsNoGoldForOthers) {
  withTalents({{Constant::ItemDNAId, 10}, {Constant::ItemExpId, 2000}}, [](OpenPage& page) {
    // The mark names the object that the keys go to first. No gold is given, only what a great
    // talent costs.
    const Object* first = page.page->object().get<MarkedPage>()->First.get();
    // Null is ruled out before the talent is read, and the rest of the test needs a great one.
    ASSERT_TRUE(first && first->get<TalentItemCtrl>()->TalentData()->IsAdvanced());
    page.tap(*first->find("Button"));
    page.tap(page.at("Scroll/Content/Info/Card/Learn"));
    EXPECT_EQ(page.client->TalentInfo.TalentAdvanced, 2001);
  });
}

TEST(TheTalentPage, OpensWithASaveThatNamesNoTalent) {
  withTalents({}, [](OpenPage& page) {
    // Closed before the save is changed and shown again afterwards, so that the page has to read
    // the new number. The ordinary talents learned above begin at 1001, so 999 is none of them.
    page.page->Close();
    page.client->TalentInfo.TalentOrdinary = 999;
    page.page->Show();
    // The card being found is enough: the list was built in spite of the unknown number.
    EXPECT_TRUE(card(page, 0));
  });
}
