// The way to the main screen and what a player meets there, by script.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/scene/object.h"
#include "engine/text/text.h"
#include "game/data/battle_data.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/login_activities.h"
#include "game/flow/main_object.h"
#include "game/framework/services.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/ui/loading/loading_panel.h"
#include "game/ui/main/main_entry_flow.h"
#include "server/server.h"
#include "server/web.h"
#include "tests/game/panels/played.h"

using namespace game;

namespace {

// Plays with a player whom `known` has set up. Returns what was printed, with the tips and payments in between.
std::string playedBy(std::function<void(GameDataUser&)> known, const std::string& script) {
  // Events are gathered here while the game runs and put before the printed text at the end,
  // whatever the real order was. "-5;30/30\n25/30\n0" is one payment, two prints and the result of
  // the run, which is 0, or 1 if an "until" ran out.
  std::string told;
  const auto tell = EventDelegate::with({}, [&](const Event& event) {
    told += event.eventID == EventType::Tips_ShowString ? event.GetString(0) : "-" + std::to_string(event.GetInt(0));
    told += ";";
  });
  // The player's data exists only once it has been read during the run, so the set-up has to wait
  // for that moment.
  const auto read = Delegate<>::with({}, [=] { known(*VekGame::User()); });
  services().dataRead += read;
  for (const int event : {EventType::Tips_ShowString, EventType::Currency_ConsumeVitality}) {
    EventManager::Dispatcher().AddReceiver(event, tell);
  }
  const std::string printed = played(script);
  for (const int event : {EventType::Tips_ShowString, EventType::Currency_ConsumeVitality}) {
    // The receiver writes into a local variable, so it must be gone before this function returns.
    EventManager::Dispatcher().RemoveReceiver(event, tell);
  }
  // Otherwise the next run would also set up its player in this way.
  services().dataRead -= read;
  return told + printed;
}

void nobody(GameDataUser&) {}
// Chapter 2 is open but only chapter 1 has been celebrated, so the panel for chapter 2 is still
// due at home. The 65 seconds are read there as "Best: 1m 5s".
void hasWon(GameDataUser& user) {
  user.MissionInfo.SetCurChapter(2);
  user.MissionInfo.SurvivalSeconds = 65;
  user.MissionInfo.SetCelebratedChapter(1);
}

}  // namespace

// The first tap comes before the screen has been seen and costs nothing: the count still reads
// 30/30. The second, 1.1 seconds later, pays once and leaves 25/30.
TEST(TheMainScreen, SellsOneBattleForFiveSparksOnceItHasBeenSeen) {
  EXPECT_EQ(
      playedBy(nobody, "tap Start\nwait 0.3\nprint Power/Count\nwait 0.8\ntap Start\nwait 0.1\nprint Power/Count"),
      "-5;30/30\n25/30\n0");
}

// A new player has neither page yet, and the two tips name different conditions. Tips are gathered
// apart from prints, which is why they come first.
TEST(TheMainScreen, SaysOfClosedPagesWhatOpensThem) {
  EXPECT_EQ(playedBy(nobody,
                     "tap Button_4/child/child/Button\ntap Button_3/child/child/Button\nwait 0.3\n"
                     "print GameModeMainMission/Top/Title"),
            "Play chapter 1 to open Talents;Clear chapter 3 to open Trials;1. The Kitchen Garden\n0");
}

TEST(TheMainScreen, MarksATabAsSoonAsItOpens) {
  const auto findGear = []() -> Routine {
    co_await realSeconds(1);
    EquipItemData piece;
    piece.UniqueId = "7";
    piece.EquipId = 3010101;
    EquipManager::Instance().AddNewEquip(piece);
  };
  const auto knowsAllButGear = [&](GameDataUser& user) {
    // All bits are set except the one for the gear page, so that its opening is the one thing left
    // to announce. The shift is done in 64 bits, like the mask.
    user.SetSystemUnlockMask(~(int64_t(1) << int(SystemType::Page_Equip)));
    start(findGear());
  };
  // Another panel is opened and closed first, and the announcement still has to come within five
  // seconds. The drag that ends where it began is a tap on a place instead of a named object. The
  // red mark must then show within one second.
  EXPECT_EQ(playedBy(knowsAllButGear,
                     "wait 1.5\nopen MissionBoxPanel\nwait 0.5\nclose MissionBoxPanel\n"
                     "until SystemUnlockUIPanel 5\nwait 2\ndrag 540 200 540 200 0.05\nwait 1.5\n"
                     "until Button_1/child/child/Button/fg/Red/child 1"),
            "0");
}

// The panel and the title both name chapter 2, with its best time. Dragging to the right in the
// selection goes back to chapter 1, and after "Select" the main screen shows that one, as cleared.
TEST(TheMainScreen, CelebratesANewChapterAndPlaysIt) {
  EXPECT_EQ(playedBy(hasWon,
                     "until ChapterUnlockUIPanel\nprint Card/Name\nwait 0.5\ntap Close/child/Button\n"
                     "wait 1\nprint GameModeMainMission/Top/Title\nprint GameModeMainMission/Top/Best\n"
                     "tap Chapter/Touch\nuntil MissionSelectUIPanel\ndrag 300 1000 700 1000 0.2\nwait 1\n"
                     "tap Open/Select\nwait 0.2\n"
                     "print GameModeMainMission/Top/Title\nprint GameModeMainMission/Top/Best"),
            "2. Pumpkin Patch\n2. Pumpkin Patch\nBest: 1m 5s\n1. The Kitchen Garden\nCleared\n0");
}

TEST(TheMainScreen, PresentsOffersOnceAfterAStart) {
  const auto isOn = [](GameDataUser& user) {
    user.SetSystemUnlockMask(-1);  // all features have been announced
    TimeLimitEquipBoxManager::Instance().activities = {
        {1, 0, 86400, "UI/LoginActivity/LoginActivity_TimeLimitSEquipUpBox"}};
  };
  // The offer has to come within three seconds of the start. After a battle that the player quits,
  // in the same run, it must stay away, so here the last wait is meant to run out and end the
  // script with 1.
  const std::string printed = playedBy(isOn,
                                       "until LoginActivityPanel 3\nclose LoginActivityPanel\n"
                                       "battle 1\nwait 2\ntap Top/Pause\nwait 0.6\ntap Card/Quit\nwait 0.6\n"
                                       "tap Two/Cancel\nuntil MainUIPanel\nuntil LoginActivityPanel 5");
  EXPECT_TRUE(printed.ends_with("LoginActivityPanel has not become active\n1")) << printed;
  // The manager outlives the run, and its offer would turn up in later tests.
  TimeLimitEquipBoxManager::Instance().ResetActivities();
}

TEST(TheMainScreen, SettlesABattleThatWentOnTooOften) {
  bool isSettled = false;
  // A coroutine finds its captures in the lambda object, not in its own frame, so this lambda has
  // to live until the run is over.
  const auto watch = [&]() -> Routine {
    co_await until([] { return !VekGame::BattleData()->HasResume; });
    isSettled = true;
  };
  const auto wasCutShort = [&](GameDataUser&) {
    GameDataBattle& battle = *VekGame::BattleData();
    battle.RecordStart(GameMode::MainMission, {.MissionId = 1});
    battle.Player.Hp = battle.Player.Level = 1;
    // The loop includes the limit, so it counts one resumption more than is allowed.
    for (int times = 0; times <= GameDataBattle::MaxResumeTimes; ++times) PlayerPrefsMgr::AddResumeGameTimes();
    // Started after the battle has been recorded, because it waits for HasResume to be false and
    // mustn't look before there is anything to resume.
    start(watch());
  };
  playedBy(wasCutShort, "wait 1");
  EXPECT_TRUE(isSettled);
}

TEST(TheMainScreen, AsksAboutAnInterruptedBattleAfterAnyOtherQuestion) {
  const auto asksSomethingElse = []() -> Routine {
    UIManager& panels = UIManager::Instance();
    co_await until([&] { return panels.TryGetUI(WindowID::PopListCommonUIPanel) != nullptr; });
    panels.Back();  // it will be asked again
    co_await realSeconds(0.5f);
    panels.ShowPopListCommon({.Title = "Something else"});
    // Starts the flow while the other question occupies the very window that this one needs. The
    // question about the battle may neither replace it nor get lost.
    MainEntryFlow::StartFlow();
    co_await realSeconds(0.5f);
    panels.CloseUI(WindowID::PopListCommonUIPanel);
  };
  const auto wasCutShort = [&](GameDataUser&) {
    VekGame::BattleData()->RecordStart(GameMode::MainMission, {.MissionId = 1});
    VekGame::BattleData()->Player.Hp = VekGame::BattleData()->Player.Level = 1;
    start(asksSomethingElse());
  };
  // After three seconds the other question has been closed and this one is back. Its text has a
  // non-breaking space between "Go" and "on".
  EXPECT_EQ(playedBy(wasCutShort, "wait 3\nprint PopListCommonUIPanel/Root/Card/Content"),
            "You left in the middle of a battle. Go\u00a0on? Otherwise, nothing from it counts.\n0");
}

// Key 27 is the back key. The talents page, open to a player who has cleared chapter 1, must then
// come within a second of the tap, which shows that the panel is out of the way.
TEST(TheMainScreen, LetsTheBackKeyCloseAllThatAwaitsThePlayer) {
  EXPECT_EQ(playedBy(hasWon,
                     "until ChapterUnlockUIPanel\nwait 0.5\nkey 27\n"
                     "wait 1\ntap Button_4/child/child/Button\nuntil PageTalent 1\n"),
            "0");
}

TEST(TheMainScreen, AsksAboutLeavingWhenNoPanelTakesTheBackKey) {
  const auto knowsAll = [](GameDataUser& user) { user.SetSystemUnlockMask(-1); };
  EXPECT_EQ(playedBy(knowsAll,
                     "wait 1\ntap Button_4/child/child/Button\nuntil PageTalent 1\nwait 0.5\nkey 27\n"
                     "wait 0.1"),
            "Once more to leave;0");
}

// The purchase leads through several panels, and "Go" in the last one has to clear them all: the
// tab is tapped right afterwards and must react.
TEST(TheMainScreen, ShowsThePageToWhichAPanelLeadsHoweverManyLieOverIt) {
  const auto knowsAll = [](GameDataUser& user) { user.SetSystemUnlockMask(-1); };
  EXPECT_EQ(playedBy(knowsAll,
                     "open MissionBoxPanel\nwait 1\ntap Bar/Power\nwait 1\ntap Diamonds/Buy\n"
                     "until PopMaterialNeededPanel\nwait 1\ntap Place/Go\nwait 1\n"
                     "tap Button_4/child/child/Button\nuntil PageTalent 1"),
            "0");
}

// This player has a new chapter to celebrate, so the panel would come if the notice didn't hold it
// back. The wait for it is meant to run out, hence the 1 at the end.
TEST(TheMainScreen, HasNothingMoreToTellInAVersionThatIsTooOld) {
  const auto isOld = [](GameDataUser& user) {
    hasWon(user);
    PlayerPrefsMgr::QuorvelCloudConfigJson.Set(R"({"upgradeType":2})");
  };
  const std::string told = playedBy(isOld, "until NotificationBoard\nkey 27\nwait 3\nuntil ChapterUnlockUIPanel 3");
  EXPECT_TRUE(told.ends_with("ChapterUnlockUIPanel has not become active\n1")) << told;
}

TEST(TheLoadingBar, IsNeverFullBeforeTheServerHasAnswered) {
  const auto folder = std::filesystem::temp_directory_path() / ("late-" + std::to_string(::getpid()));
  // So long a limit is as good as none: the script mustn't give up while the answer is still on
  // its way.
  writeFile(folder / "script", "veteran\nuntil PageBattle 1000000000");
  server::Server server(folder / "data/server");
  // Delays an answer, so that there are frames in which the bar has to wait.
  server.faults.push_back({server::Fault::Delay, 10101, 1});
  const server::Web web(server);
  int most = 0;
  const auto look = [&](float) {
    const auto& screen = ApplicationLifecycleLoadingPanel::Instance;
    // Frames without the screen don't count, nor do those after the login, when the bar may fill
    // up.
    if (!screen || NetworkManager::IsLogin()) return;
    // atoi stops at the percent sign, and a text without a number counts as 0.
    most = std::max(most, std::atoi(screen->object().find("View/Percent")->get<Text>()->get().c_str()));
  };
  const auto begin = [&] {
    // Set before Main exists, so that its first request already goes to the server of this test.
    PlayerPrefsMgr::DebugNetwork.Set("http://127.0.0.1:" + std::to_string(web.port()) + "/");
    create("Main").add<Main>();
    hang(Phase::End, Delegate<float>::with({}, look));
  };
  const Start start{.headless = true, .patient = false, .script = folder / "script", .data = folder / "data"};
  EXPECT_EQ(run(start, Delegate<>::with({}, begin)), 0);
  EXPECT_TRUE(NetworkManager::IsLogin());
  // The lower bound shows that the bar was really watched and moved on while waiting, the upper
  // one that it left room for the answer.
  EXPECT_GE(most, 80);
  EXPECT_LE(most, 90);
  std::filesystem::remove_all(folder);
}
