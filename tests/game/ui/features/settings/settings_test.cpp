// What the player can set, by script.
#include "engine/base/settings.h"

#include <gtest/gtest.h>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/flow/main_object.h"
#include "game/sound/sound_manager.h"
#include "server/server.h"
#include "server/web.h"
#include "tests/game/panels/played.h"

using namespace game;

namespace {

// Starts the game on a device where it was never played, with a server of its own.
struct Phone {
  // The process id keeps test programs that run side by side apart. The server and the game both
  // keep their data below this folder. It comes first among the members because the server is made
  // from it, and the web from the server.
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("device-" + std::to_string(::getpid()));
  server::Server server{folder / "data/server"};
  server::Web web{server};
  // Filled in every frame, but a set keeps an account once however long it is signed in.
  std::set<uint64_t> accounts;  // that have been signed in
  ~Phone() { std::filesystem::remove_all(folder); }

  // One start of the game from beginning to end. A script that prints Language and ends well gives
  // "Language\n0". The folder stays until the Phone is gone, so a second call is the second start
  // on the same device.
  std::string play(const std::string& script) {  // returns what was printed, then the exit code
    writeFile(folder / "script", "veteran\n" + script);
    std::string printed;
    // The delegate writes to a local string, so it has to be cleared before this method returns.
    onLog = Delegate<Severity, std::string>::with({}, [&](Severity severity, const std::string& line) {
      // What a script prints comes as plain lines too. These two beginnings tell the game's own
      // log apart, so a printed text that starts with a bracket would be lost.
      const bool isGame = line.starts_with('[') || line.starts_with("GLog");  // its own log
      if (severity == Severity::Plain && !isGame) printed += line + "\n";
    });
    // Runs inside run(). The addresses are set before Main is created, so that the game already
    // finds this server when it starts.
    const auto begin = [&] {
      const std::string address = "http://127.0.0.1:" + std::to_string(web.port()) + "/";
      PlayerPrefsMgr::DebugNetwork.Set(address);
      PlayerPrefsMgr::DebugMailUrl.Set(address);
      create("Main").add<Main>();
      hang(Phase::End, Delegate<float>::with({}, [&](float) {
             // There is no user at first and the id is 0 until somebody has signed in. Neither may
             // be counted as an account.
             const GameDataUser* user = VekGame::User();
             if (user && user->AccountInfo.UserID) accounts.insert(user->AccountInfo.UserID);
           }));
    };
    const Start start{.headless = true, .script = folder / "script", .data = folder / "data"};
    const int code = run(start, Delegate<>::with({}, begin));
    onLog.clear();
    return printed + std::to_string(code);
  }
};

// Given to played by the tests that need a host. The file name of a page is put right behind this
// address, so the slash at the end has to stay.
void useHost() { settings().set("Debug_Pages", std::string("https://kestrune.example/")); }

}  // namespace

TEST(TheLanguagePanel, ChangesAllTextsByATapAndStaysOpen) {
  // The title is printed before and after the tap, then the chosen name, and last the head of the
  // menu in the settings below. The final 0 is the exit code.
  EXPECT_EQ(played("tap Settings\nwait 0.5\ntap Language/All\nwait 0.5\n"
                   "print LanguageUIPanel/Root/Card/Title/Text\n"
                   "tap Languages/Deutsch\nwait 0.2\nprint LanguageUIPanel/Root/Card/Title/Text\n"
                   "print Languages/Deutsch/ChosenName\n"
                   "tap LanguageUIPanel/Root/Card/Close\nwait 0.5\nprint Language/Menu/Frame/Head/Text"),
            "Language\nSprache\nDeutsch\nDeutsch\n0");
}

TEST(TheSettings, TakeEffectAtOnceAndAreStillThereWhenThePanelComesBack) {
  std::string heard;
  // A coroutine reads its captures from the lambda it was made by. So the lambda has a name and
  // lives as long as the test, not just until the coroutine has started.
  const auto listen = [&]() -> Routine {
    // Looks once a frame and notes changes only. The continue below still passes through co_await,
    // so a frame without a change does not keep the loop spinning. It starts from music being on.
    for (bool music = true;; co_await nextFrame()) {
      if (SoundManager::Instance().GetMusicEnable() == music) continue;
      music = !music;
      heard += music ? "music " : "silence ";
    }
  };
  // The head of the menu is printed right after the choice and again after the panel was closed
  // and opened. The music is switched twice, once before and once after that, which gives "silence
  // music ".
  EXPECT_EQ(played("tap Settings\nwait 0.5\ntap Music/Switch\nwait 0.2\n"
                   "tap Graphics/Menu/Frame/Head\nwait 0.5\ntap Frame/MainSetting_Quality_1\nwait 0.2\nprint "
                   "Graphics/Menu/Frame/Head/Text\n"
                   "tap SettingUIPanel/Root/Card/Edge/Close\nwait 0.6\ntap Settings\nwait 0.5\n"
                   "print Graphics/Menu/Frame/Head/Text\ntap Music/Switch\nwait 0.2",
                   [&] { start(listen()); }),
            "Simple\nSimple\n0");
  EXPECT_EQ(heard, "silence music ");
}

TEST(TheSettings, CloseOneThingAtAPressOfTheBackKey) {
  for (const char* opens : {"Pages/Makers", "Pages/Terms", "Graphics/Menu/Frame/Head", "Language/Menu/Frame/Head"}) {
    // Nothing is printed, so the exit code is the whole result. After the first press the switch
    // must be within reach, so the settings are still open; after the second, the button that
    // opens them.
    EXPECT_EQ(played("tap Settings\nwait 0.5\ntap " + std::string(opens) +
                     "\nwait 0.5\nkey back\nwait 0.5\ntap Music/Switch\nkey back\nwait 0.5\ntap Settings"),
              "0")
        << opens;
  }
}

TEST(TheCredits, LieAboveTheSettingsUntilTheyAreClosed) {
  // Closing the credits has to leave the settings open, as their own Close is tapped next.
  EXPECT_EQ(played("tap Settings\nwait 0.5\ntap Makers\nwait 0.1\nprint Credits/Card/Title/Text\n"
                   "tap Credits/Card/Close\nwait 0.1\ntap SettingUIPanel/Root/Card/Edge/Close\nwait 0.5\ntap Settings"),
            "Credits\n0");
}

TEST(PagesOfHelp, AreTheGamesOwnWithoutAHost) {
  // Each page opens as a window of the game with its own card, and closing the first leaves the
  // settings ready for the second.
  EXPECT_EQ(played("tap Settings\nwait 0.5\ntap Pages/Privacy\nwait 0.1\nprint PrivacyPage/Card/Title/Text\n"
                   "tap PrivacyPage/Card/Close\nwait 0.1\ntap Pages/Terms\nwait 0.1\ntap TermsPage/Card/Close"),
            "Privacy\n0");
}

TEST(PagesOfHelp, HaveAnAddressToCopyWhereThereIsAHost) {
  // With a host the same button asks in a dialog instead, and OK puts the address of the page on
  // the clipboard.
  EXPECT_EQ(played("tap Settings\nwait 0.5\ntap Pages/Terms\nwait 0.5\nprint PopCommon/Root/Card/Title/Text\n"
                   "tap PopCommon/Root/Card/One/OK\nwait 0.5\ntap SettingUIPanel/Root/Card/Edge/Close",
                   useHost),
            "Terms\n0");
  EXPECT_EQ(clipboard(), "https://kestrune.example/termsOfService.html");
  // There is no wait between the two taps. The first one wins, so the title is Terms and not
  // Privacy.
  EXPECT_EQ(played("tap Settings\nwait 0.5\ntap Pages/Terms\ntap Pages/Privacy\nwait 0.5\n"
                   "print PopCommon/Root/Card/Title/Text",
                   useHost),
            "Terms\n0")
      << "two thumbs ask for one page";
}

TEST(WritingToUs, IsOnlyOfferedWhereThereIsAHost) {
  const std::string look = "tap Settings\nwait 0.5\nprint Write/Text";
  EXPECT_EQ(played(look, useHost), "Write to us\n0");
  // Any other result will do here, since without a host there is no such text to print.
  EXPECT_NE(played(look), "Write to us\n0");
}

TEST(AnAccount, IsDeletedByThreeAnswersInARow) {
  Phone device;
  // Every answer is followed by a wait, because the next question comes up in the same panel.
  const std::string ask = "tap Account/Delete\nwait 0.8\n", sure = "tap Two/Sure\nwait 0.8\n";
  const std::string title = "print PopListCommonUIPanel/Root/Card/Title/Text\n";
  // The first attempt is given up at the second question. The next one prints Delete account?
  // again, so it begins anew and does not go on where the other stopped. After two more answers
  // the title is Last question, and the third answer deletes.
  EXPECT_EQ(
      device.play("until MainUIPanel\nwait 1\ntap Settings\nwait 0.5\n" + ask + sure + "tap Two/Cancel\nwait 0.8\n" +
                  ask + title + sure + sure + title + sure + "wait 1\nuntil MainUIPanel\nwait 1"),
      "Delete account?\nLast question\n0");
  // The deleted account and the one after it. Had the refusal in the first attempt deleted
  // anything, there would be three.
  EXPECT_EQ(device.accounts.size(), 2) << "a new one begins at once";
}

TEST(Consent, HoldsUpTheFirstStartOnly) {
  Phone device;
  // Set before the first start, as the game asks the server for it on its way in.
  device.server.configuration = R"({"IfShowGDPR":true})";
  // The privacy page is read and closed above the consent, which must still be there to be agreed
  // to afterwards.
  EXPECT_EQ(device.play("until Consent\nprint Title/Text\ntap Card/Privacy\nwait 9\ntap PrivacyPage/Card/Close\nwait "
                        "0.1\nprint Agree/Text\n"
                        "tap Card/Agree\nuntil MainUIPanel"),
            "Before you start\nI agree\n0");
  // The same device again, and nobody taps Agree. The main panel is reached only if the first
  // answer was kept.
  EXPECT_EQ(device.play("until MainUIPanel"), "0");
}
