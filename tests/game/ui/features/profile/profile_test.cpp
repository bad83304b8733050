// The player's profile and satchel.
#include "game/data/profile.h"

#include "engine/ui/controls.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Taps through the profile panel, the panel for a new name and the satchel, with the battle page
// open below them, and compares what is saved or shown. A tap on the page's own profile button
// opens the panel before anything in it is looked up, while the satchel is opened straight through
// the UIManager. The same object path is used for two lists, so what a tap on it means depends on
// the page of the panel that was tapped before.
constexpr WindowID Panel = WindowID::PersonalSettingsPanel, NewName = WindowID::ReviseNameUIPanel,
                   Satchel = WindowID::KnapsackPanel;
// Items count from 0, so (2) is the third. With frames from 5000001 on, the third is 5000003, the
// number expected after Use.
const char* const Third = "Root/Card/List/Content/Item_(2)";

}  // namespace

TEST(TheProfile, KeepsWhatIsChosenOnOnePageAtATime) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    page.tap(page.at("Profile/Button"));
    // This is still the list of portraits. The choice is dropped by the change to the frames,
    // which is why the portrait is 5100001 at the end.
    page.tap(page.at(Panel, Third));
    page.tap(page.at(Panel, "Root/Card/Frames"));  // the portrait was only tried on
    page.tap(page.at(Panel, Third));
    EXPECT_EQ(PersonalSettingsData::Saved().portraitFrame, 5000001) << "not yet";
    page.tap(page.at(Panel, "Root/Card/Use"));
    EXPECT_EQ(PersonalSettingsData::Saved().portraitFrame, 5000003);
    EXPECT_EQ(PersonalSettingsData::Saved().portrait, 5100001);
    // Use goes away once the marked frame is the saved one, as there is nothing left to take over.
    EXPECT_FALSE(page.at(Panel, "Root/Card/Use").active());
  });
}

TEST(TheProfile, TakesANewNameHome) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    // Belongs to the page below the panels, so the same object can be read before and after the
    // change.
    const Text& atHome = *page.at("Profile/Button/Name").get<Text>();
    EXPECT_EQ(atHome.get(), "Wick");
    page.tap(page.at("Profile/Button"));
    page.tap(page.at(Panel, "Root/Card/Rename"));
    Input& name = *page.at(NewName, "Root/Card/Name").get<Input>();
    // Sets the text and calls onChange by hand, as a keyboard would, because the panel may listen
    // to either. Then it confirms.
    const auto use = [&](const std::string& typed) {
      name.text = typed;
      name.onChange(typed);
      page.tap(page.at(NewName, "Root/Card/Use"));
    };
    // The panel has to stay open here: the next call types into the same Input and looks for Use
    // in the same window.
    use("   ");
    EXPECT_TRUE(UIManager::Instance().TryGetUI(NewName)) << "blanks are no name";
    use("Lantern Lou");
    EXPECT_FALSE(UIManager::Instance().TryGetUI(NewName));
    EXPECT_EQ(atHome.get(), "Lantern Lou");
  });
}

TEST(TheSatchel, HoldsAllButGearAndCurrencies) {
  constexpr int Gold = 2, Strands = 3, Key = 6, Pattern = 1101, Slingshot = 3010104;
  // Pairs of item and amount. Gold is a currency and the slingshot is gear, so of these five the
  // last check expects three.
  withPage("PageBattle", {{Gold, 50}, {Pattern, 7}, {Slingshot, 1}, {Strands, 4}, {Key, 2}}, [](OpenPage& page) {
    UIManager::Instance().OpenUI(Satchel);
    pass(40);
    std::set<std::string> items;
    for (const RewardItemCtrl* cell : page.at(Satchel, "Root/Card/List").allBelow<RewardItemCtrl>()) {
      if (!cell->object().active()) continue;
      // Written as item:amount, so four strands become "3:4". The set sorts by text, which keeps
      // the check free of the order in which the satchel shows its cells.
      items.insert(std::to_string(cell->RewardData().DropId) + ":" + std::to_string(cell->RewardData().DropCount));
    }
    EXPECT_EQ(items, (std::set<std::string>{"3:4", "6:2", "1101:7"}));
    EXPECT_FALSE(page.at(Satchel, "Root/Card/None").active());
  });
}
