// Runs and trials, as their pages start them and pay for them.
#include "engine/text/text.h"
#include "game/data/rules/daily_play.h"
#include "game/data/server_clock.h"
#include "game/features/battles/game_mode_data.h"
#include "game/net/vorneth_network.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Starts runs and trials from their pages and checks what they cost and pay when the server
// agrees, refuses or answers into the void. A test orders how the server treats the next requests,
// taps through the page and compares the user's numbers with those of DailyPlayManager. TodaysRun
// leads to the first item of the list, so the tests of runs rely on the gold run standing there.
constexpr int GoldRun = 1;
constexpr WindowID Runs = WindowID::DailyMissionPanel;
const std::string TodaysRun = "Root/Card/Scroll/Content/item_0/Known/";

// Puts back the shared hook and the clock's shift, as one of the tests moves the game a day ahead.
void withFeatures(const std::string& name, Gifts gifts, const std::function<void(OpenPage&)>& happens) {
  const auto open = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage(name, gifts, happens);
  neighbours().isUnlocked = open;
  GameUtils::TimeMgr::synDeltaTime = 0;
}

Object& partOf(OpenPage& page, const char* path) { return page.at(Runs, (TodaysRun + path).c_str()); }

void openRuns() {
  UIManager::Instance().OpenUI(Runs);
  pass(10);
}

}  // namespace

// The tap pays power for the run, and the refusal has to undo it: the panel stays, power is as
// before and the one play is still there.
TEST(TheGoldRun, GivesThePowerBackWhenTheServerRefusesIt) {
  withFeatures("PageBattle", {}, [](OpenPage& page) {
    openRuns();
    const int power = page.client->UserInfo.Power;
    page.client.order("next 10403 code 103");
    page.tap(partOf(page, "Play/Button"));
    EXPECT_TRUE(UIManager::Instance().TryGetUI(Runs));
    EXPECT_EQ(page.client->UserInfo.Power, power);
    EXPECT_EQ(DailyPlayManager::Instance().GetChallengeCount(GoldRun), 1);
  });
}

TEST(TheGoldRun, IsNotOfferedOnceMoreWhenItsStartGotLost) {
  withFeatures("PageBattle", {}, [](OpenPage& page) {
    openRuns();
    // The server books the start but its answer is lost. Two such orders are needed because the
    // game asks twice.
    for (int tries = 0; tries < 2; ++tries) page.client.order("next 10403 drop-after-commit");
    page.tap(partOf(page, "Play/Button"));
    page.client.order("time 0");  // an unrelated request
    // The play is already used up on the server, so this second tap must not leave one in the
    // game's count.
    page.tap(partOf(page, "Play/Button"));
    page.client.settle();
    EXPECT_EQ(DailyPlayManager::Instance().GetChallengeCount(GoldRun), 0);
  });
}

TEST(TheGoldRun, CanBePlayedOnceADayAndTwiceMoreForDiamonds) {
  withFeatures("PageBattle", {{Diamonds, 60}}, [](OpenPage& page) {
    // Uses up the free play, which is why Play is hidden and More stands in its place.
    page.win(GameMode::Daily, GoldRun);
    openRuns();
    EXPECT_FALSE(partOf(page, "Play").active());
    const int diamonds = page.client->UserInfo.Diamond;
    page.tap(partOf(page, "More/Button"));
    EXPECT_EQ(page.client->UserInfo.Diamond, diamonds - 50);
    EXPECT_TRUE(partOf(page, "Play").active());
    EXPECT_EQ(partOf(page, "Play/Left").get<Text>()->get(), "Plays left: 1");

    // Moves the server by 86400 seconds, and the next line moves the game by the same 24 * 3600.
    page.client.order("time 86400");
    GameUtils::TimeMgr::SynTimestamp(GameUtils::TimeMgr::FakeServeUTC() + 24 * 3600);
    bool isCovered = false;
    for (int frame = 0; frame < 90; ++frame) {
      pass(1);
      // The cover may be there for only some of the 90 frames, so each frame is looked at and one
      // sighting is enough.
      isCovered |= isOpen(WindowID::NetDoing);
    }
    EXPECT_TRUE(isCovered) << "yesterday's runs could be bought";
    page.client.settle();
    pass(5);
    // One of the two purchases was used above, so 2 shows that the new day's numbers have arrived.
    EXPECT_EQ(DailyPlayManager::Instance().GetMissionData(GoldRun)->BuyCount, 2) << "it is another day";
    EXPECT_EQ(partOf(page, "Play/Left").get<Text>()->get(), "Plays left: 1");
  });
}

TEST(Trials, OpenOneAfterTheOtherAndEachPaysOnce) {
  withFeatures("PageBattle", {}, [](OpenPage& home) {
    home.win(GameMode::MainMission, 1);
    // The page is made by itself on its own canvas, so the test has to call Init, Show and
    // OnLanguageChange in place of the main screen.
    auto& page = *UIResourceCreator::Create<MainUIPageBase>("UI/MainUI/PageChallenge", &makeCanvas());
    page.Init();
    page.Show();
    page.OnLanguageChange();
    pass(10);
    // Won after the page was shown, so the page must catch up by itself: trial 1 offers its gift,
    // trial 2 opens and trial 3 stays locked.
    home.win(GameMode::Challenge, 101);  // its report comes late
    Object& chapter = *page.object().find("Scroll/Content/item_0");
    const auto part = [&](const char* path) -> Object& { return *chapter.find(path); };
    EXPECT_TRUE(part("Trials/Trial1/Card/Won/Gift").active());
    EXPECT_FALSE(part("Trials/Trial2/Card/Lock").active());
    EXPECT_TRUE(part("Trials/Trial3/Card/Lock").active());
    EXPECT_TRUE(page.object().find("Scroll/Content/item_1/Locked")->active()) << "chapter 2 isn't cleared";

    home.tap(part("Trials/Trial3/Card"));
    EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::ChallengeInfoPanel)) << "the one before isn't won";

    const int diamonds = home.client->UserInfo.Diamond;
    home.tap(part("Trials/Trial1/Card"));
    EXPECT_EQ(home.client->UserInfo.Diamond, diamonds + 20);
    EXPECT_FALSE(part("Trials/Trial1/Card/Won/Gift").active());
    UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel);
    // The same tap once more: the first brought 20 diamonds, this one must bring none.
    home.tap(part("Trials/Trial1/Card"));
    EXPECT_EQ(home.client->UserInfo.Diamond, diamonds + 20);
    page.Close();
  });
}
