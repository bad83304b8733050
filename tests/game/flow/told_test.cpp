// What players are told when they come home, and the music on the way, in whole runs of the game with its server.
#include <gtest/gtest.h>

#include <set>

#include "engine/app/frame.h"
#include "engine/app/link.h"
#include "engine/app/run.h"
#include "engine/app/script.h"
#include "engine/audio/sound.h"
#include "engine/audio/source.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "engine/base/strings.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "engine/text/text.h"
#include "game/data/data_center.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/adverts/ad_network.h"
#include "game/features/guide/guide_data_module.h"
#include "game/flow/main_object.h"
#include "game/framework/debug_mgr.h"
#include "game/framework/services.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/currency_level_ctrl.h"
#include "game/sound/sound_manager.h"
#include "game/storage/file_mgr.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/panel.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "server/server.h"
#include "server/web.h"

using namespace game;

namespace {

namespace fs = std::filesystem;

// A player with files and a server, for any number of runs of the game.
struct Life {
  Life() {
    server.developer = true;
    // At 15:00 this is minus three hours, at 9:00 plus three.
    server.ahead = server::ADay / 2 - server.now() % server::ADay;  // noon, so that countdowns read alike
    // A relative path, so the tests have to be started from the folder that holds "build".
    setContentFolder("build/content");
  }
  ~Life() {
    // Scripts may end while offline, which would carry over to the next test.
    setOnline(true);
    fs::remove_all(folder);
  }

  // The script is replaced, but the data folder stays, so a second call is the same player
  // starting the game again. The routine is created inside the run, after Main.
  void play(const std::string& script, const std::function<Routine()>& beside) {
    writeFile(folder / "script", script);
    const auto begin = [&] {
      PlayerPrefsMgr::DebugNetwork.Set("http://127.0.0.1:" + std::to_string(web.port()) + "/");
      create("Main").add<Main>();
      start(beside());
    };
    const Start how{.headless = true, .script = folder / "script", .data = folder / "data"};
    EXPECT_EQ(run(how, Delegate<>::with({}, begin)), 0);
  }

  // Copies what would be left on the disk if the program were killed now. The run is faster than real time, so this
  // first waits for what is being written.
  void keepDisk() {
    // Comes before the flushes, so that they cover what it writes.
    DataCenter::Instance().Pause(true);  // writes all that has changed
    FileMgr::Instance().Flush();
    settings().flush();
    protectedSettings().flush();
    copyPlayer("data", "disk");
  }
  void goBackToDisk() { copyPlayer("disk", "data"); }
  // Replaces what the source has, entry by entry. What exists in the target alone stays there.
  void copyPlayer(const char* from, const char* to) const {
    fs::create_directories(folder / to);
    for (const auto& file : fs::directory_iterator(folder / from)) {
      // The server goes on when a game is killed, so it keeps what it has already booked.
      if (file.path().filename() == "server") continue;
      fs::remove_all(folder / to / file.path().filename());
      fs::copy(file.path(), folder / to / file.path().filename(), fs::copy_options::recursive);
    }
  }

  // The order of these three matters: the server stores its files below the folder and the web
  // part refers to the server. They are destroyed in reverse.
  const fs::path folder = fs::temp_directory_path() / ("life-" + std::to_string(::getpid()));
  server::Server server{folder / "data/server"};
  const server::Web web{server};
};

// Reads each pop-up that has news and closes it, then reads how things stand at home.
struct Reader {
  std::multiset<std::string> told;  // in any order, since answers may come in any order
  std::string home;
  // Called when a text has been noted but its panel is still open.
  std::function<void(WindowID)> onNews = [](WindowID) {};

  Routine read() {
    constexpr std::pair<WindowID, const char*> news[] = {{WindowID::ExpLevelUpUIPanel, "Name/Text"},
                                                         {WindowID::ChapterUnlockUIPanel, "Card/Name/Text"}};
    UIManager& panels = UIManager::Instance();
    const auto isFree = [&] { return !panels.TryGetUI(WindowID::NetDoing); };  // the game isn't waiting for the server
    while (true) {
      // Gives way in every round, as this loop has no end of its own and stops with the run.
      co_await nextFrame();
      if (panels.TryGetUI(WindowID::MainUIPanel)) {
        // Overwritten in each frame at home, so what remains is how things stood last.
        home = Utils::FormatString("plays {0}, gifts {1}", VekGame::User()->MissionInfo.GetSelectedMission(),
                                   VornethOutside::MissionBoxRules::CountOpenableBoxes());
      }
      for (const auto& [window, text] : news) {
        if (!panels.TryGetUI(window)) continue;
        told.insert(panels.TryGetUI(window)->object().find(text)->get<Text>()->get());
        onNews(window);
        co_await realSeconds(1);
        // Back names no panel, so it waits until the one for the server is out of the way.
        co_await until(isFree);
        panels.Back();
      }
    }
  }
};

const std::string fight = "veteran\nuntil PageBattle\nwait 1\ngive 5 60\nbattle 1\nwait 1\n";
// The seven seconds are for Reader, which spends at least one on each pop-up.
const std::string home = "until InGameGameOver\nwait 4\ntap Buttons/OK\nuntil MainUIPanel\nwait 7\n";

struct WayHome {
  std::string how, script, told;
  bool isKilled = false;
};

// The news is sorted as text, so the chapter, which begins with a digit, comes before the level.
// The state at home follows.
const std::string won = "2. Pumpkin Patch; Level 2; plays 2, gifts 3";
const std::string lost = "plays 1, gifts 0";

// Comes home that way and starts the game once more. By then the player has been told everything, and only once.
void comeHome(const WayHome& way) {
  SCOPED_TRACE(way.how);
  Life life;
  // One reader serves both runs, and a multiset keeps duplicates, so news that is told again after
  // the restart appears twice and fails the comparison.
  Reader reader;
  std::multiset<std::string> before;
  if (way.isKilled) {
    reader.onNews = [&](WindowID news) {
      // The level is already in the reader's list but its panel is still open. This is the moment
      // of the kill: the player has seen the news, so the next start mustn't repeat it.
      if (news == WindowID::ExpLevelUpUIPanel) life.keepDisk(), before = reader.told;
    };
  }
  life.play(way.script, [&] { return reader.read(); });
  if (way.isKilled) {
    // The first run isn't really cut off but plays to its end. Both what was read and the files
    // then go back to the moment of the kill.
    reader.told = before;
    life.goBackToDisk();
  }
  // The second run mustn't take another copy.
  reader.onNews = [](WindowID) {};
  life.play("until MainUIPanel\nwait 7\n", [&] { return reader.read(); });
  std::string told;
  for (const std::string& news : reader.told) told += news + "; ";
  EXPECT_EQ(told + reader.home, way.told);
}

// A clock, a countdown, or the player's number: they differ in every run.
bool isFleeting(std::string_view word) {
  const auto digits = std::ranges::count_if(word, [](char c) { return c >= '0' && c <= '9'; });
  // "12:30" and "5m" are fleeting, and so is a number of seven digits; "30/30" and "Level" are
  // not.
  return digits > 6 || (digits > 0 && word.find_first_of(":dhms") != word.npos);
}

// What can be read at home and on every panel that opens there.
Routine lookAround(std::string& seen) {
  DebugMgr::SetInfo("");  // how far the start has come, which developers see
  UIManager& panels = UIManager::Instance();
  const auto read = [&](WindowID window) {
    seen += std::string(nameOf(window)) + ":";
    for (const Text* text : panels.TryGetUI(window)->object().allBelow<Text>()) {
      // Kept in a variable because split gives views into it. A hidden text counts as empty.
      const std::string said = text->object().active() ? text->get() : "";
      for (const std::string_view word : split(said, ' ')) {
        // "1h 5m" becomes a single "#", so it reads the same as "59m".
        if (word.empty() || (isFleeting(word) && seen.ends_with('#'))) continue;  // a time has one part or two
        seen += isFleeting(word) ? " #" : " " + std::string(word);
      }
    }
    seen += "\n";
  };
  read(WindowID::MainUIPanel);
  for (const PanelUIRow& row : CsvAssistant::GetPanelUICsv().GetTable()) {
    const auto window = WindowID(row.ID);
    // Leaves out what is open already, such as the main panel, and whatever refuses to open now.
    if (panels.TryGetUI(window) || !panels.OpenUI(window)) continue;
    co_await realSeconds(1);
    // The panel may have closed itself within that second.
    if (panels.TryGetUI(window)) read(window);
    panels.CloseUI(window);
  }
}

// The pieces of music that play, one after another, and each pause of half a second.
Routine hearMusic(std::string& heard) {
  constexpr int Pause = 30;  // frames
  const auto recorded =      // independent of the pieces in the build
      std::make_shared<LoadedAsset>(LoadedAsset{true, std::make_shared<const Sound>(Sound{.seconds = 60})});
  SoundManager& sounds = SoundManager::Instance();
  for (int last = 0, silent = 0;; co_await nextFrame()) {
    // Set in every frame, so that the pieces stay known even if the game drops them in between.
    for (const char* piece : {"Sound/Music/M1", "Sound/Music/M101"}) assetKind<Sound>().known[piece] = recorded;
    const int playing = sounds.Playing(MusicPlayLayer::Main);
    // Music that has almost faded out counts as silent, as does any while listening is off.
    const bool isHeard = playing != 0 && isListening() && sounds.object().find("Main")->get<Source>()->volume > 0.02f;
    silent = isHeard ? 0 : silent + 1;
    // Equality notes a long silence once. Forgetting the last piece makes the same one count anew,
    // as in "1 silence 1"; a shorter gap leaves no trace, nor does the quiet before the first
    // note.
    if (last != 0 && silent == Pause) heard += "silence ", last = 0;
    // The exchange happens only when something is heard, so a piece is written once, at its first
    // frame.
    if (isHeard && std::exchange(last, playing) != playing) heard += std::to_string(playing) + " ";
  }
}

Routine showAdvert() {
  showPoster()([](bool) {});
  // Makes this a coroutine, which a word of the script has to be.
  co_return;
}
// Adds "advert" to the words that scripts can use, before any test runs.
AT_START(word("advert", showAdvert));

class AnswersThatAreLate : public testing::TestWithParam<int> {};

}  // namespace

TEST_P(AnswersThatAreLate, TellThePlayerOfEachThingOnceOnEveryWayHome) {
  // The delay begins after the battle has started, so it doesn't hold up the start of the game.
  const std::string seconds = std::to_string(GetParam()), late = fight + "late " + seconds + "\n";
  // The first two ways wait for the delay again at home, so the answer still reaches the first
  // run. The closed and the killed game don't, and the rest has to come at the next start. The
  // last way ends half a second into the pop-up, before Reader closes it.
  const WayHome ways[] = {
      {"a victory", late + "finish won\n" + home + "wait " + seconds + "\n", won},
      {"a defeat", late + "finish lost\n" + home + "wait " + seconds + "\n", lost},
      {"the player leaves", late + "key 27\nwait 1\ntap Quit\nwait 1\ntap Two/Cancel\nuntil MainUIPanel\nwait 5\n",
       lost},
      {"the game is closed on the result", late + "finish won\nuntil InGameGameOver\nwait 1\n", won},
      {"the game is killed while it tells the player",
       late + "finish won\nuntil InGameGameOver\nwait 4\ntap Buttons/OK\nuntil ExpLevelUpUIPanel 99\nwait 0.5\n", won,
       true},
  };
  for (const WayHome& way : ways) comeHome(way);
}
// From no delay at all to one that far outlasts the seven seconds at home.
INSTANTIATE_TEST_SUITE_P(Seconds, AnswersThatAreLate, testing::Values(0, 1, 5, 60));

TEST(AnswersThatNeverCome, TellThePlayerOfEachThingOnce) {
  // The server books the result but its answer is lost, so the game has to ask again without the
  // victory counting twice.
  const std::string lose = "server next 10405 drop-after-commit\n";
  // In the last way a second battle is lost while the first victory is still unknown. The defeat
  // must take nothing from it, so the outcome is the same as for the others.
  const WayHome ways[] = {
      {"it is lost, and the next one too", fight + lose + lose + "finish won\n" + home + "wait 10\n", won},
      {"without a network", fight + "offline\nfinish won\n" + home + "online\nwait 20\n", won},
      {"the next battle has begun before it is known",
       fight + "late 30\nfinish won\n" + home + "late 0\ntap Start\nuntil InGameBattle\nplay 12\nfinish lost\n" + home,
       won},
  };
  for (const WayHome& way : ways) comeHome(way);
}

TEST(ANewPage, OpensWhileThePlayerIsAtHome) {
  Life life;
  Reader reader;
  // Nothing is compared here, because play itself fails unless the script ends well, and that
  // needs the red mark within three seconds. The answer takes 12 seconds, of which four pass on
  // the result, so it comes when the player is at home.
  life.play(
      "veteran\nuntil PageBattle\nwait 1\nserver chapter 2\nsign-in\nwait 5\nbattle 2\nwait 1\nlate 12\nfinish won\n" +
          home + "late 0\nwait 9\nuntil Button_0/child/child/Button/fg/Red/child 3\n",
      [&] { return reader.read(); });
}

TEST(AnotherPlayer, SeesNothingOfTheLastOneAfterSigningInAtHome) {
  Life life;
  Reader reader;
  std::string shown;
  const auto change = [&]() -> Routine {
    start(reader.read());
    // There is no user until the data has been read.
    const auto isHome = [] { return VekGame::User() && VekGame::User()->MissionInfo.CurChapter == 2; };
    const auto show = [&] {
      shown += findFirst<MainUIGameModeMainMission>()->object().find("Top/Title")->below<Text>()->get();
      shown += Utils::FormatString(", level {0}; ", findFirst<CurrencyLevelCtrl>()->Level());
    };
    co_await until(isHome);
    // Long enough for the reader to close the news of the victory.
    co_await realSeconds(10);
    show();
    UIManager& panels = UIManager::Instance();
    // Two panels of the first player are put in the queue just before the change.
    for (const WindowID old : {WindowID::MailUIPanel, WindowID::SettingUIPanel}) {
      panels.TryOpenPopDelay({.WindowId = old});
    }
    // Another device means another player to the server.
    PlayerPrefsMgr::DebugDeviceId.Set("another");
    NetworkManager::TryLogin();
    co_await realSeconds(2);
    show();
    EXPECT_EQ(panels.OpenWindowIds(), std::vector{WindowID::MainUIPanel}) << "what waited for the first one is gone";
  };
  // The waits in the script have to cover the twelve seconds that the change takes once chapter 2
  // is known, or the run would end before the second look.
  life.play(fight + "finish won\n" + home + "wait 5\n", change);
  EXPECT_EQ(shown, "2. Pumpkin Patch, level 2; 1. The Kitchen Garden, level 1; ");
}

// If this fails, a manager keeps what it should forget: see game/flow/another_player.cpp. Without a network, no answer
// of the server replaces it.
static void compareWithAFirstStart(bool online) {
  std::string first, second, rich;
  const auto lookAtHome = [&]() -> Routine {
    setOnline(online);
    co_await realSeconds(5);
    start(lookAround(first));
  };
  const std::string veteran = "veteran\nuntil PageBattle\n", look = "wait 120\n";
  // This Life is a temporary and removes its folder at the end of the statement. The next one uses
  // the same folder name, so it has to begin after that.
  Life().play(veteran + look, lookAtHome);

  const auto isDeleted = [=] {
    // Goes offline only now, since deleting the account needs the server.
    setOnline(online);
    services().signInAgain();
  };
  const auto leave = [&]() -> Routine {
    const auto isRich = [] { return VekGame::User() && VekGame::User()->MissionInfo.CurChapter > 5; };
    co_await until(isRich);
    co_await realSeconds(5);
    // Opening every panel as the rich player fills the managers with that player's data, which
    // gives them something to forget.
    const auto looking = start(lookAround(rich));
    co_await done(looking);
    GuideDataModule::KnowAll();
    NetworkManager::DeleteAccount(isDeleted, [](int code) { ADD_FAILURE() << code; });
    co_await realSeconds(10);
    start(lookAround(second));
  };
  // Items, mail, a late chapter and a shifted clock make this player differ from a new one in many
  // places. Signing in fetches what was changed at the server.
  const std::string live =
      "give 2 38400\ngive 1 1240\ngive 3 60\ngive 1101 40\ngive 3010404 1\ngive 3020203 1\n"
      "give 2101 1\nserver mail 2,500\nserver chapter 8\nserver time +30000\nsign-in\n";
  Life().play(veteran + live + "wait 300\n", leave);
  // Without this difference, the comparison below would prove nothing.
  EXPECT_NE(rich, first);
  EXPECT_EQ(second, first);
}

TEST(AnotherPlayer, FindsAllAsAtAFirstStart) { compareWithAFirstStart(true); }
TEST(AnotherPlayer, FindsAllAsAtAFirstStartWithoutANetwork) { compareWithAFirstStart(false); }

TEST(AFirstStart, HasMusicFromItsFirstNoteToTheSecondBattle) {
  const std::string story = "until VideoPanel\nwait 4\ntap Skip\n";
  const std::string lesson = "until InGameBattle\nwait 3\ndrag 540 600 640 700 1\nwait 4\nfinish lost\n";
  // With a network the story leads into a battle and its result, so 1 and 101 are heard, then a
  // silence, then both again. Without one it leads straight home, where 1 goes on unbroken until
  // the battle.
  const struct {
    bool online;
    std::string script;
    const char* heard;  // silence: below the fanfare
  } starts[] = {{true, story + lesson + home + "battle 1\nwait 5\n", "1 101 silence 1 101 "},
                {false, story + "until MainUIPanel\nwait 9\nbattle 1\nwait 5\n", "1 101 "}};
  for (const auto& way : starts) {
    SCOPED_TRACE(way.online ? "with a network" : "without one");
    Life life;
    std::string heard;
    // An ordinary function that returns a routine, so the network is set at once and not at the
    // routine's first step.
    const auto listen = [&]() -> Routine {
      setOnline(way.online);
      return hearMusic(heard);
    };
    life.play(way.script, listen);
    EXPECT_EQ(heard, way.heard);
  }
}

TEST(AnAdvert, IsSilentAndGivesTheMusicBackThatWasThere) {
  const std::string begins = "veteran\nuntil PageBattle\nwait 2\n", battle = begins + "battle 1\nwait 3\n";
  const std::string watched = "advert\nwait 8\n", closed = "advert\nwait 1.5\ntap Advert/Close\nwait 3\n";
  // Each advert brings one silence, after which the piece from before returns: 101 in a battle,
  // not 1. Leaving the game during an advert adds no second silence, and with the music switched
  // off an advert mustn't switch it on.
  const struct {
    std::string script;
    bool hasMusic;
    const char* heard;
  } cases[] = {{begins + watched + closed, true, "1 silence 1 silence 1 "},
               {begins + "advert\nwait 1\naway\nwait 7\n", true, "1 silence 1 "},
               {battle + watched + closed, true, "1 101 silence 101 silence 101 "},
               {begins + watched, false, ""}};
  for (const auto& c : cases) {
    Life life;
    std::string heard;
    life.play(c.script, [&] {
      SoundManager::Instance().SetMusicEnable(c.hasMusic);
      return hearMusic(heard);
    });
    EXPECT_EQ(heard, c.heard) << c.script;
  }
}

TEST(ALink, AtTheVeryFirstStartWaitsUntilThePlayerHasReadEverything) {
  const std::string link = "kestrune://home/link/talentPanel";
  // Waits for a panel, leaves time to read it and closes it with the back key.
  const auto reads = [](const std::string& panel) { return "until " + panel + "\nwait 1.5\nkey 27\n"; };
  for (const bool isGiven : {true, false}) {  // else a second start brings it, in the middle of the story
    Life life;
    const auto begin = [&]() -> Routine {
      PlayerPrefsMgr::DebugMailUrl.Set(PlayerPrefsMgr::DebugNetwork.Get());  // the configuration comes from there
      co_return;
    };
    life.server.configuration = R"({"IfShowGDPR":true})";
    // Set before the run, as a link that opens the game is there from its start.
    givenLink() = isGiven ? link : "";
    // There is no "veteran" here, so the player passes consent, story, first battle and guide.
    // While the guide is open the battle page must still be there, which the limit of 0.1 seconds
    // checks. The link may lead to the talents only after "Skip".
    life.play("until Consent\nwait 1\ntap Card/Agree\nuntil VideoPanel\nwait 4\n" +
                  (isGiven ? "" : "link " + link + "\n") +
                  "tap Skip\nuntil InGameBattle\nwait 3\ndrag 540 600 640 700 1\nwait 4\nfinish won\n" + home +
                  reads("ChapterUnlockUIPanel") +
                  "until GuideUIPanel\nwait 1\nuntil PageBattle 0.1\ntap Skip\nuntil PageTalent 3\n",
              begin);
    // The link belongs to the whole process and would open the talents in later tests too.
    givenLink().clear();
  }
}
