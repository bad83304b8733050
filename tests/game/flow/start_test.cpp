// The program from its first line to its last, headless and by script.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/flow/application_lifecycle.h"
#include "game/flow/game_logic_manager.h"
#include "game/flow/main_object.h"

using namespace game;

namespace {

struct Played {
  std::vector<std::string> log;
  std::string heard;  // + and - for the background, t for each tip
  float seconds = 0;
};

void begin() { engine::create("Main").add<Main>(); }

Played play(const std::string& script) {
  static Played played;
  played = {};
  const auto file = std::filesystem::temp_directory_path() / ("script-" + std::to_string(::getpid()));
  std::ofstream(file) << script;
  engine::onLog = engine::Delegate<engine::Severity, std::string>::with(
      {}, [](engine::Severity, const std::string& line) { played.log.push_back(line); });
  const auto paused = EventDelegate::with({}, [](const Event& event) { played.heard += event.GetBool(0) ? '+' : '-'; });
  const auto tip = EventDelegate::with({}, [](const Event&) { played.heard += 't'; });
  EventDispatcher& bus = EventManager::Dispatcher();
  bus.AddReceiver(EventType::ApplicationPause, paused);
  bus.AddReceiver(EventType::Tips_ShowString, tip);

  EXPECT_EQ(engine::run({.headless = true, .script = file}, engine::Delegate<>::to<&begin>()), 0);
  played.seconds = float(engine::now().realTime);

  bus.RemoveReceiver(EventType::ApplicationPause, paused);
  bus.RemoveReceiver(EventType::Tips_ShowString, tip);
  engine::onLog.clear();
  std::filesystem::remove(file);
  return played;
}

}  // namespace

TEST(TheProgram, StartsInItsOrderAndRepeats) {
  const Played first = play("wait 0.2");
  std::string order;
  for (const std::string& line : first.log) {
    for (const char* step :
         {"ApplicationInit", "InitPlugins", "InitSystem", "GLog.Awake", "StartLoading.Enter",
          "type : GameLogicStartLoading", "StartLoadingInit===========Finish", "type : GameLogicMain"}) {
      if (line.find(step) != std::string::npos) order += std::string(step) + "\n";
    }
  }
  EXPECT_EQ(order,
            "ApplicationInit\nInitPlugins\nInitSystem\nGLog.Awake\nStartLoading.Enter\ntype : GameLogicStartLoading\n"
            "StartLoadingInit===========Finish\ntype : GameLogicMain\n");
  EXPECT_EQ(play("wait 0.2").log, first.log);
}

TEST(TheProgram, TellsWhenItGoesAwayAndComesBack) { EXPECT_EQ(play("wait 0.1\naway\naway").heard, "+-+-"); }

TEST(TheProgram, QuitsOnlyAtTwoQuickBackPresses) {
  const Played quick = play("wait 0.5\nkey 27\nwait 1.4\nkey 27\nwait 10");
  EXPECT_EQ(quick.heard, "t");
  EXPECT_LT(quick.seconds, 3);
  const Played slow = play("wait 0.5\nkey 27\nwait 1.6\nkey 27\nwait 10");
  EXPECT_EQ(slow.heard, "tt");
  EXPECT_GT(slow.seconds, 12);
}
