// The night harvest as players take it, with the real server.
#include "engine/text/text.h"
#include "game/data/kept_offers.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/player_rules.h"
#include "game/data/server_clock.h"
#include "game/panels/widgets/button_ctrl.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Collects the night harvest and buys the quick one through their panels, and compares the user's
// gold and power before and after. There are two clocks: letPass moves the server's, SynTimestamp
// the game's idea of it, and a test that lets time pass for both must move both. withHarvest
// prepares the page and puts the shared hook and the clock's shift back afterwards. The quick
// harvest is opened while the harvest's own panel stays open.
constexpr WindowID Harvest = WindowID::OfflineEarningsUIPanel, Quick = WindowID::QuickEarningsUIPanel;
const char* const Collect = "Root/Card/Content/Buttons/Collect/Button";

// The hook for unlocked systems and synDeltaTime are shared by all tests, so both are put back
// once the page is gone.
void withHarvest(const std::function<void(OpenPage&)>& happens) {
  const auto open = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage("PageBattle", {}, [&](OpenPage& page) {
    constexpr int Experience = 5;
    GameUtils::Develop::DoRequestChangeResource(50'000, Experience);  // a new level would bring gold and sparks, too
    // Waits for the answer, so that the gold a test reads first already holds whatever the new
    // levels brought.
    page.client.settle();
    happens(page);
  });
  neighbours().isUnlocked = open;
  GameUtils::TimeMgr::synDeltaTime = 0;
}

// Moves the server's clock by this many seconds from where it stands; a negative number sets it
// back.
void letPass(OpenPage& page, int seconds) { page.client.order("time " + std::to_string(seconds)); }

std::string textOf(OpenPage& page, WindowID panel, const char* path) { return page.at(panel, path).get<Text>()->get(); }

// The gold that players get for coming back after that time.
int harvestAfter(OpenPage& page, int seconds) {
  letPass(page, seconds);
  GameUtils::TimeMgr::SynTimestamp(GameUtils::TimeMgr::FakeServeUTC() + seconds);  // as each login does
  open(page, Harvest);
  // Read between opening and tapping, so the difference holds only what collecting brought.
  const int before = page.client->UserInfo.Gold;
  page.tap(page.at(Harvest, Collect));
  const int got = page.client->UserInfo.Gold - before;
  // Both windows are closed, so the next call opens the harvest anew and no reward lies over its
  // button.
  UIManager::Instance().CloseUI(Harvest);
  UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel);
  return got;
}

}  // namespace

// An hour brings 220 gold, so two hours bring 440 and three 660. The calls build on each other,
// since each harvest starts where the last one was taken; their order matters. With the clock set
// back the harvest is 0, not less, and it counts from the earlier time afterwards: otherwise the
// last three hours would bring nothing.
TEST(TheNightHarvest, PaysEachHourOnceHoweverTheClockIsSet) {
  withHarvest([](OpenPage& page) {
    EXPECT_EQ(harvestAfter(page, 2 * Hour), 440);
    EXPECT_EQ(harvestAfter(page, 0), 0) << "it has been taken";
    EXPECT_EQ(harvestAfter(page, 7 * Day), 16 * 220) << "the baskets are full after sixteen hours";
    EXPECT_EQ(harvestAfter(page, -7 * Day), 0) << "the clock was set back";
    EXPECT_EQ(harvestAfter(page, 3 * Hour), 660) << "and from there it grows again";
  });
}

TEST(TheNightHarvest, TellsHowLongItHasGrownAndTriesAgainWithoutAnAnswer) {
  withHarvest([](OpenPage& page) {
    letPass(page, 3 * Hour);
    // The server answers the next request with this number with an error, and only that one, so
    // the tap on Again gets through.
    page.client.order("next 10901 code 103");
    open(page, Harvest);
    EXPECT_FALSE(page.at(Harvest, "Root/Card/Content").active());
    page.tap(page.at(Harvest, "Root/Card/Net/Failed/Again"));
    EXPECT_TRUE(page.at(Harvest, "Root/Card/Content").active());
    // Position 0 means that the text begins with this; what follows the hours is left open.
    EXPECT_EQ(textOf(page, Harvest, "Root/Card/Since/Text").find("Gathered for 03"), 0u);
    EXPECT_EQ(textOf(page, Harvest, "Root/Card/Gold/Text"), "220/h");

    page.client.order("next 10903 code 103");
    const int before = page.client->UserInfo.Gold;
    page.tap(page.at(Harvest, Collect));
    EXPECT_TRUE(UIManager::Instance().TryGetUI(Harvest)) << "refused, so it stays";
    EXPECT_EQ(page.client->UserInfo.Gold, before);
  });
}

TEST(TheNightHarvest, GetsItsDotAtHomeAfterTwoHoursByItself) {
  withHarvest([](OpenPage& page) {
    Object& dot = page.at("Earnings/Icon/Red/child");
    // Writing the start makes the harvest an hour old without moving a clock. Another hour is
    // taken off below, which makes two.
    HangUpManager::Instance().StartTimestamp = GameUtils::TimeMgr::FakeServeUTC() - Hour;
    // A little over a second of frames. No event is sent, so the dot has to notice the time by
    // itself.
    pass(70);
    EXPECT_FALSE(dot.active());
    HangUpManager::Instance().StartTimestamp -= Hour;
    pass(70);
    EXPECT_TRUE(dot.active());
  });
}

// Each purchase costs 15 power and brings five hours of gold, 5 * 220 = 1100. After three of them
// only the advert is left, and after that nothing until the next day.
TEST(TheQuickHarvest, IsSoldThreeTimesADayAndAgainTomorrow) {
  withHarvest([](OpenPage& page) {
    const UserInfoData& user = page.client->UserInfo;
    open(page, Harvest);
    for (int times = 0; times < 3; ++times) {
      // Pays for the coming purchase in advance, so that a lack of power can't be what ends the
      // sale.
      GameUtils::Develop::DoRequestChangeResource(15, Constant::ItemVitalityId);
      page.client.settle();
      const int gold = user.Gold, power = user.Power;
      open(page, Quick);
      page.tap(page.at(Quick, "Root/Card/Buttons/Buy"));
      EXPECT_EQ(user.Gold, gold + 5 * 220) << times;
      EXPECT_EQ(user.Power, power - 15) << times;
      EXPECT_FALSE(UIManager::Instance().TryGetUI(Quick));
      UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel);
    }
    const auto& button = *page.at(Harvest, "Root/Card/Content/Buttons/Quick/Button").get<ButtonCtrl>();
    for (const int watched : {0, 1}) {
      // The count is set before the panel is closed and opened again, so that it is shown with the
      // new number.
      PlayerPrefsMgr::SetAdShowTimes(AdsShowType::eQuickEarnings, watched);
      UIManager::Instance().CloseUI(Quick);
      open(page, Quick);
      EXPECT_FALSE(page.at(Quick, "Root/Card/Buttons/Buy").active());
      EXPECT_EQ(page.at(Quick, "Root/Card/Buttons/Advert").active(), watched == 0);
      EXPECT_EQ(button.IsEnable(), watched == 0) << "then there is nothing behind it today";
    }

    // Both clocks go on by a day while the panel stays open from the last round. The frames let
    // the game notice, settle waits for the answers, and the last frames show them.
    letPass(page, Day);
    GameUtils::TimeMgr::SynTimestamp(GameUtils::TimeMgr::FakeServeUTC() + Day);
    pass(120);
    page.client.settle();
    pass(5);
    EXPECT_TRUE(page.at(Quick, "Root/Card/Buttons/Buy").active()) << "the day has ended while it was open";
  });
}

// The price is red exactly when power is below 15. The loop ends with 14, so the tap on Buy below
// meets a player who can't pay, and nothing may be sold.
TEST(TheQuickHarvest, TellsWhoIsTooTiredWhereToGetPower) {
  withHarvest([](OpenPage& page) {
    for (const int power : {15, 14}) {
      VornethOutside::Currency::SetPower(power);
      UIManager::Instance().CloseUI(Quick);
      open(page, Quick);
      const Text& price = *page.at(Quick, "Root/Card/Buttons/Buy/Price/Gold/Text").get<Text>();
      EXPECT_EQ(price.colour == Colour(1, 0, 0), power < 15);
    }
    page.tap(page.at(Quick, "Root/Card/Buttons/Buy"));
    EXPECT_TRUE(UIManager::Instance().TryGetUI(WindowID::PopMaterialNeededPanel));
    EXPECT_EQ(HangUpManager::Instance().QuickCount, 0);
  });
}
