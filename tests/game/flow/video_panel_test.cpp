// The first start of all, by script, with a server that doesn't know the player yet.
#include <gtest/gtest.h>

#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/data/player_prefs.h"
#include "game/flow/main_object.h"
#include "server/server.h"
#include "server/web.h"

using namespace game;

// Loses the battle and goes home. The first drag is the lesson on how to steer.
static const std::string GoHome =
    "wait 2.5\ndrag 540 500 640 600 0.2\nhurt 100000\nwait 3.5\ntap Buttons/OK\nuntil MainUIPanel 5\n";

// Four starts run one after another against one server. The first two use the same data folder, so
// the second finds what the first left there and is expected to reach the main panel without a
// video, while hurried and offline each begin with a folder of their own.
TEST(TheStory, IsToldOnceAndLeadsNewPlayersIntoABattle) {
  const auto folder = std::filesystem::temp_directory_path() / ("story-" + std::to_string(::getpid()));
  server::Server server(folder / "new/server");
  const server::Web web(server);
  const struct {
    const char* player;
    std::string script;
    bool online = true;
  } starts[] = {{"new", "until VideoPanel\nwait 4\nprint Words/Text\ntap Skip\nuntil InGameBattle 5\n" + GoHome +
                            "until GameStoryPanel 1\nwait 8.2\nprint GameStoryPanel/All/Words\nuntil GuideUIPanel 1"},
                {"new", "until MainUIPanel 5\nwait 1\nbattle 1\n" + GoHome + "until GuideUIPanel 2"},
                {"hurried", "battle 2\nuntil InGameBattle 1", false},
                {"offline", "until VideoPanel\nwait 16.5\nprint Words/Text\nuntil MainUIPanel 5", false}};
  std::string told;
  // The scripts print three texts, and their endings pick them out of the rest of the log, so a
  // text that is reworded may need its new ending here.
  onLog = Delegate<Severity, std::string>::with({}, [&](Severity, const std::string& line) {
    if (line.ends_with("out.") || line.ends_with("then.") || line.ends_with("Wick.")) told += line + "\n";
  });
  for (const auto& start : starts) {
    writeFile(folder / "script", start.script);
    const auto begin = [&] {
      setOnline(start.online);
      // The port is known once the web server runs, so the address is put together anew in each
      // start.
      PlayerPrefsMgr::DebugNetwork.Set("http://127.0.0.1:" + std::to_string(web.port()) + "/");
      create("Main").add<Main>();
    };
    EXPECT_EQ(run({.headless = true, .script = folder / "script", .data = folder / start.player},
                  Delegate<>::with({}, begin)),
              0)
        << start.script;
  }
  // The last start leaves the network off, and the log handler refers to a local text, so both are
  // put back before the test ends.
  setOnline(true);
  onLog.clear();
  EXPECT_EQ(told,
            "Tonight a sulky wind blew it out.\nOne garden at a time, then.\nSomebody still has a lantern. Off you go, "
            "Wick.\n");
  std::filesystem::remove_all(folder);
}
