// The program from its first line to its last, headless and by script.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/flow/application_lifecycle.h"
#include "game/flow/game_logic_manager.h"
#include "game/flow/main_object.h"

using namespace game;

namespace {

// Runs the whole program by script and judges it by its log, the events it sent and the time it
// took. play writes the script and a folder of data, listens to the log and to two events, starts
// the program, and takes its listeners off again before it returns a copy of the record. The tests
// read from that the order of the start, whether it repeats exactly, what happens on leaving and
// returning, how a state is entered again, and when the back key ends the game.
struct Played {
  std::vector<std::string> log;
  std::string heard;  // + and - for the background, t for each tip
  float seconds = 0;
};

void begin() { create("Main").add<Main>(); }

// Calls onTip at each tip. The first press of the back key shows one.
Played play(
    const std::string& script, std::function<void()> onTip = [] {}) {
  // Static, so that the handlers can reach it without a capture. It is emptied for each run and
  // returned as a copy, which lets a test keep one run while it plays the next.
  static Played played;
  played = {};
  const auto folder = std::filesystem::temp_directory_path() / ("start-" + std::to_string(::getpid()));
  const auto file = folder / "script", data = folder / "data";
  writeFile(file, "veteran\n" + script);
  writeFile(data / "facts.json", R"({"online": false})");  // a server never answers the same way twice
  onLog =
      Delegate<Severity, std::string>::with({}, [](Severity, const std::string& line) { played.log.push_back(line); });
  const auto paused = EventDelegate::with({}, [](const Event& event) { played.heard += event.GetBool(0) ? '+' : '-'; });
  const auto tip = EventDelegate::with({}, [=](const Event&) {
    played.heard += 't';
    onTip();
  });
  EventDispatcher& bus = EventManager::Dispatcher();
  bus.AddReceiver(EventType::ApplicationPause, paused);
  bus.AddReceiver(EventType::Tips_ShowString, tip);

  EXPECT_EQ(run({.headless = true, .script = file, .data = data}, Delegate<>::to<&begin>()), 0);
  played.seconds = float(now().realTime);
  // The data made the game offline, and that setting would outlast the run.
  setOnline(true);

  // The dispatcher stays for the next run, where a receiver left behind would write each mark
  // twice.
  bus.RemoveReceiver(EventType::ApplicationPause, paused);
  bus.RemoveReceiver(EventType::Tips_ShowString, tip);
  onLog.clear();
  std::filesystem::remove_all(folder);
  return played;
}

std::string text(const Played& played) { return fmt::format("{}", fmt::join(played.log, "\n")); }

}  // namespace

TEST(TheProgram, StartsInItsOrderAndRepeats) {
  const Played first = play("until PageBattle\nwait 0.2");
  std::string order;
  for (const std::string& line : first.log) {
    for (const char* step :
         {"ApplicationInit", "InitPlugins", "InitSystem", "GLog.Awake", "StartLoading.Enter",
          "type : GameLogicStartLoading", "StartLoadingInit===========Finish", "type : GameLogicMain"}) {
      // A step that is logged twice is noted twice, so a repetition fails as well as a wrong
      // order.
      if (line.find(step) != std::string::npos) order += std::string(step) + "\n";
    }
  }
  EXPECT_EQ(order,
            "ApplicationInit\nInitPlugins\nInitSystem\nGLog.Awake\nStartLoading.Enter\ntype : GameLogicStartLoading\n"
            "StartLoadingInit===========Finish\ntype : GameLogicMain\n");
  const std::string log = text(first);
  // Compares every line, so nothing that changes from run to run, such as a time of day, may get
  // into the log.
  EXPECT_EQ(text(play("until PageBattle\nwait 0.2")), log);
}

TEST(TheProgram, TellsWhenItGoesAwayAndComesBackUnlessThatWasItsOwnDoing) {
  EXPECT_EQ(play("until PageBattle\naway\naway").heard, "+-+-");
  // The flag is set at the tip and swallows one return: "+" for leaving, nothing for coming back,
  // then "+-" for the second time.
  EXPECT_EQ(
      play("until PageBattle\nkey 27\naway\naway", [] { ApplicationLifecycle::DoNotExecuteFrontEvent = true; }).heard,
      "t++-");
}

TEST(TheProgram, EntersTheSameStateAgainInTheOrderOfAChange) {
  for (const bool immediate : {true, false}) {
    const Played played = play("until PageBattle\nkey 27\nwait 0.1", [=] {
      GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside, immediate);
    });
    std::string order;
    for (const std::string& line : played.log) {
      const size_t at = line.find("GameLogicMain");
      // The name has 13 letters and a separator follows, so the step begins at 14. Lines with
      // "type" tell of the change itself and are left out.
      if (at != std::string::npos && line.find("type") == std::string::npos) order += line.substr(at + 14, 6) + " ";
    }
    // The first two are the start. On entering again, the old state's exit falls between the two
    // steps of the new entry.
    EXPECT_EQ(order, "Enter< EnterA Enter< Exit EnterA ");
  }
}

TEST(TheProgram, LeavesNobodyListeningWhenItEnds) {
  play("until PageBattle");
  // Passes if nothing breaks: a receiver left from the run would be called here and reach for a
  // player who is gone.
  EventManager::Dispatcher().PushEvent(EventType::MainLimitGiftCheck);  // there is no player any more
}

// The limit lies between 1.4 and 1.6 seconds. A quick second press ends the run long before the
// last wait is over; a slow one brings another tip, and the wait of ten seconds runs to its end.
TEST(TheProgram, QuitsOnlyAtTwoQuickBackPresses) {
  const Played quick = play("until PageBattle\nkey 27\nwait 1.4\nkey 27\nwait 10");
  EXPECT_EQ(quick.heard, "t");
  EXPECT_LT(quick.seconds, 3);
  const Played slow = play("until PageBattle\nkey 27\nwait 1.6\nkey 27\nwait 10");
  EXPECT_EQ(slow.heard, "tt");
  EXPECT_GT(slow.seconds, 11);
}
