// Tasks and the first week as players use them, with the real server.
#include "engine/text/text.h"
#include "game/data/ask.h"
#include "game/data/server_clock.h"
#include "game/events/event_type.h"
#include "game/events/subscriptions.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/panels/widgets/mark.h"
#include "game/protocol/mission.pb.h"
#include "game/ui/features/tasks/task_widgets.h"
#include "game/ui/main/feature_icons.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

std::string said(OpenPage& page, WindowID panel, const char* text) { return page.at(panel, text).get<Text>()->get(); }

// Picks the row by the words the player reads, so the order in which tasks are sorted doesn't
// matter. FAIL leaves only this helper when no row has them: the test is marked as failed but goes
// on.
void tap(OpenPage& page, WindowID panel, const std::string& task, const char* button) {
  for (BaseTaskCellCtrl* row : page.at(panel, "Root").allBelow<BaseTaskCellCtrl>(false)) {
    if (row->object().find("Words")->get<Text>()->get() == task) return page.tap(*row->object().find(button));
  }
  FAIL() << "there is no task \"" << task << '"';
}

// What the rewards page shows; closes it.
std::string collected() {
  constexpr WindowID Page = WindowID::CommonRewardUIPanel;
  std::string items;
  // No open page gives an empty string, so a test can tell "nothing was paid" from a list of
  // gifts.
  if (!isOpen(Page)) return items;
  for (const RewardItemCtrl* cell : UIManager::Instance().TryGetUI(Page)->object().allBelow<RewardItemCtrl>()) {
    const DropItemData& item = cell->RewardData();
    // Cells that are switched off are left out. Ten of item 8 become "8:10 ", with a blank at the
    // end that expected strings must have too.
    if (cell->object().activeSelf()) items += Utils::FormatString("{0}:{1} ", item.DropId, item.DropCount);
  }
  UIManager::Instance().CloseUI(Page);
  return items;
}

}  // namespace

TEST(TheTasks, PayOnceAndTakeTheirDotWithThem) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr WindowID Panel = WindowID::GameAchievementPanel;
    // Set before the page opens; otherwise the last check would also pass if the dot had never
    // been there.
    PlayerPrefsMgr::SetAchievementRedDot(true);
    open(page, Panel);
    tap(page, Panel, "Drop by", "Take");
    EXPECT_EQ(collected(), "8:10 ");
    EXPECT_EQ(said(page, Panel, "Root/Content/Road/Points/Text"), "10");
    page.tap(page.at(Panel, "Root/Close"));
    EXPECT_FALSE(PlayerPrefsMgr::TaskRedDot.Get());
  });
}

TEST(TheTasks, LeadKeysToTheChestAfterTheLastTask) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr WindowID Panel = WindowID::GameAchievementPanel;
    // Three victories fulfil "Play 3 battles", so two daily tasks wait when the page first opens.
    for (int i = 0; i < 3; ++i) page.win(GameMode::MainMission, 1);
    // Looked up anew at each call, since the page is closed and opened between tasks and its first
    // mark moves when something is taken.
    const auto first = [&]() -> Object& { return *page.at(Panel, "").get<MarkedPage>()->First; };
    for (const char* task : {"Play 3 battles", "Drop by"}) {
      open(page, Panel);
      page.tap(page.at(Panel, "Root/Content/Tabs/Daily"));
      EXPECT_EQ(first().name, "Take");
      tap(page, Panel, task, "Take");
      collected();
      page.tap(page.at(Panel, "Root/Close"));
    }
    open(page, Panel);
    page.tap(page.at(Panel, "Root/Content/Tabs/Daily"));
    // Both tasks are taken, so the mark has gone from a Take button to the chest. The test stops
    // here if it hasn't, since the next step taps whatever is marked.
    ASSERT_EQ(first().parent()->name, "Box");
    page.tap(first());
    EXPECT_NE(collected(), "");
    EXPECT_EQ(first().name, "Feats") << "something waits there";
  });
}

TEST(TheTasks, LeadOnlyToWhatIsOpen) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr WindowID Panel = WindowID::GameAchievementPanel;
    open(page, Panel);
    // Go leaves the page open when its goal can't be visited yet, and closes it when it leads
    // somewhere, as for the battles below.
    tap(page, Panel, "Upgrade gear 3 times", "Go");
    EXPECT_TRUE(UIManager::Instance().TryGetUI(Panel)) << "the player has no gear yet";
    tap(page, Panel, "Play 3 battles", "Go");
    EXPECT_FALSE(UIManager::Instance().TryGetUI(Panel));
  });
}

TEST(TheFirstWeek, OpensItsNextDayWhileThePlayerLooksOn) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr WindowID Panel = WindowID::CarnivalPanel;
    constexpr int ADay = 24 * 60 * 60;
    EXPECT_FALSE(CarnivalManager::Instance().IsOpen());
    // The week isn't open before the first victory. Its data are then asked for by hand, before
    // the page is opened.
    page.win(GameMode::MainMission, 1);
    CarnivalManager::Instance().RequestCarnivalGetInfo();
    page.client.settle();
    open(page, Panel);
    int tips = 0;
    Subscriptions told;
    told.add(EventType::Tips_ShowEnum, [&](auto&) { ++tips; });
    // The first try is made without a connection. The same task can be taken afterwards, which
    // shows that the failed try hasn't used it up.
    setOnline(false);
    tap(page, Panel, "Drop by on day 1", "Take");
    setOnline(true);
    EXPECT_EQ(tips, 1) << "there is no connection, and the page doesn't ask for more";
    tap(page, Panel, "Drop by on day 1", "Take");
    EXPECT_TRUE(collected().ends_with(" 8:10 ")) << "its gift and its points";
    EXPECT_EQ(said(page, Panel, "Root/Road/Points/Text"), "10");
    tap(page, Panel, "Clear chapter 1", "Take");
    collected();
    EXPECT_EQ(said(page, Panel, "Root/Road/Points/Text"), "20");

    // A night moves two clocks: the server's by one more day, and the game's to the local time
    // plus the nights so far. The second call therefore passes two days, not one, which is why the
    // lambda keeps a count.
    auto sleep = [&, nights = 0]() mutable {
      page.client.order(Utils::FormatString("time +{0}", ADay));
      GameUtils::TimeMgr::SynTimestamp(GameUtils::TimeMgr::LocalUTC() + ++nights * ADay);
    };
    // The same button is used before and after the night, so the open page has to unlock it in
    // place.
    Object& tomorrow = page.at(Panel, "Root/Days/Day2/Button");
    page.tap(tomorrow);
    EXPECT_FALSE(tomorrow.find("Big")->active()) << "it is locked";
    sleep();
    pass(90);
    page.client.settle();
    page.tap(tomorrow);
    EXPECT_TRUE(tomorrow.find("Big")->active());
    tap(page, Panel, "Drop by on day 2", "Take");
    collected();
    // 10 for dropping by on day 1, 10 for chapter 1 and 10 for day 2.
    EXPECT_EQ(CarnivalManager::Instance().ActivePoints, 30);
    EXPECT_EQ(page.at(Panel, "").get<MarkedPage>()->First->parent()->name, "Box1") << "keys go on to the chest";

    page.tap(page.at(Panel, "Root/Close"));
    sleep();
    const auto isUnlocked = std::exchange(neighbours().isUnlocked, [](SystemType) { return true; });
    // Only the next answer is spoilt. openFeature says true both times because it returns before
    // the server has answered; whether the page opens is known after settle.
    page.client.order("next 11201 code 109");
    EXPECT_TRUE(openFeature(SystemType::Carnival7Days));
    page.client.settle();
    EXPECT_FALSE(isOpen(Panel)) << "the server refused";
    EXPECT_TRUE(openFeature(SystemType::Carnival7Days));
    neighbours().isUnlocked = isUnlocked;
    page.client.settle();
    pass(60);
    EXPECT_TRUE(page.at(Panel, "Root/Days/Day3/Button/Big").active()) << "something waits there";
    // The shift is static and outlives this page, so later tests would start two days ahead
    // without this.
    GameUtils::TimeMgr::synDeltaTime = 0;
  });
}
