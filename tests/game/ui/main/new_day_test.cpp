// What pages do when the server's clock moves while they are open: midnight, a long sleep of the machine, a clock that
// is set back.
#include "game/data/server_clock.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/net/vorneth_network.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// How many requests there are within that many seconds.
int askedIn(OpenPage& page, int seconds) {
  // Puts a counter in front of the function that sends requests and passes each one on, so the
  // server still answers. The counter refers to locals here, hence the old function is put back
  // before returning.
  int count = 0;
  const auto ask = neighbours().ask;
  neighbours().ask = [&](auto request, bool busy, const auto& answered) {
    ++count;
    ask(std::move(request), busy, answered);
  };
  // Goes second by second, with answers handled in between, so that timers on the page run as they
  // would in play rather than in one leap.
  for (int second = 0; second < seconds; ++second) {
    now().realTime += 1;
    now().time += 1;
    page.client.settle();
  }
  neighbours().ask = ask;
  return count;
}

}  // namespace

TEST(AnOpenPage, AsksForTheNewDayOnceAMinuteAtMost) {
  constexpr WindowID pages[] = {WindowID::GameAchievementPanel,  WindowID::CarnivalPanel,
                                WindowID::DailyMissionPanel,     WindowID::OfflineEarningsUIPanel,
                                WindowID::QuickEarningsUIPanel,  WindowID::MailUIPanel,
                                WindowID::PersonalSettingsPanel, WindowID::KnapsackPanel};
  const auto open = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage("PageBattle", {}, [&](OpenPage& page) {
    GameModeData::SetMode(GameMode::MainMission, 1);  // the first week begins with the first victory
    VornethNetwork::DoGameStart(GameModeData::Start());
    VornethNetwork::DoGameEnd(GameModeData::Start(), {.finished = true});
    page.client.settle();
    CarnivalManager::Instance().RequestCarnivalGetInfo();
    page.client.settle();
    int all = 0;
    for (const WindowID panel : pages) {
      // The jumps cancel out, a day forth and back, then nine days forth and back, so every page
      // starts at the same time.
      for (const int jump : {Day, -Day, 9 * Day, -9 * Day}) {
        UIManager::Instance().OpenUI(panel);
        page.client.settle();
        page.client.order("time " + std::to_string(jump));
        // The server's clock has just been moved by the same amount; this brings the game's into
        // step with it.
        GameUtils::TimeMgr::SynTimestamp(GameUtils::TimeMgr::FakeServeUTC() + jump);
        const int asked = askedIn(page, 180);
        // Three minutes leave room for one request at once and one after each minute.
        EXPECT_LE(asked, 4) << nameOf(panel) << " after " << jump / Day << " days";
        all += asked;
        UIManager::Instance().CloseUI(panel);
      }
    }
    // Without this the test would also pass if no page ever asked.
    EXPECT_GT(all, 0) << "nobody hears of the new day";
  });
  neighbours().isUnlocked = open;
  // The shift is static and would carry over into later tests.
  GameUtils::TimeMgr::synDeltaTime = 0;
}
