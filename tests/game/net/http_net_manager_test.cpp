// Requests on their way to the game server and back.
#include "game/net/http_net_manager.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include <csignal>
#include <fstream>

#include "engine/base/random.h"
#include "game/data/server_clock.h"
#include "game/net/audience.h"
#include "game/net/vorneth_network.h"
#include "game/protocol/frame.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/user.pb.h"
#include "tests/game/net/client.h"
#include "tests/game/panels/spy_panel.h"
#include "tests/site.h"

using namespace game;

namespace {

// Asks for the state of the missions. Returns the codes of all answers, 0 for success.
std::string ask(Client& client) {
  // Either callback appends here by reference, so a request answered twice gives two codes in a
  // row, and settle has to see it through before the return.
  std::string codes;
  NetworkManager::MissionGetInfoRequest([&](const auto&) { codes += "0"; },
                                        [&](int code) { codes += std::to_string(code); });
  client.settle();
  return codes;
}

}  // namespace

TEST(ARequest, HasOneAnswerWhateverHappens) {
  const struct {
    // Written as {4, "..."}, this is the vector's count constructor and holds four copies of the
    // order. One refusal with 104 is overcome by a new login, four are not.
    std::vector<std::string> orders;
    // Cases that name no panels expect the busy panel to open and close just once.
    const char *codes, *panels = "NetDoing:show NetDoing:close ";
  } cases[] = {
      {{}, "0"},
      {{"next 10401 code 104"}, "0"},  // signs in and asks again
      {{"next 10401 code 100"}, "0"},
      {{4, "next 10401 code 104"}, "104"},  // but not for ever
      {{"next 10401 code 303"}, "303"},
      {{"next 10401 code 113"}, "113", "NetDoing:show NotificationBoard:init NotificationBoard:show NetDoing:close "},
      {{"next 10401 drop-before"}, "0"},  // asks once more
      {{2, "next 10401 drop-before"},
       "9998",
       "NetDoing:show NetDoing:close NetDoing:show NetDoing:close "},  // signs in
      {{"next 10401 short"}, "9996", "NetDoing:show NetDoing:close NetDoing:show NetDoing:close "},
  };
  withPanels([&](UIManager&) {
    Client client;
    client.login();
    for (const auto& c : cases) {
      // Names the case in a failure message. The first case has no orders, and back() on an empty
      // vector would be undefined.
      SCOPED_TRACE(c.orders.empty() ? "well" : c.orders.back());
      for (const std::string& order : c.orders) client.order(order);
      // Discards what the panels told before, so that the comparison covers this request alone.
      SpyPanel::take();
      EXPECT_EQ(ask(client), c.codes);
      EXPECT_EQ(SpyPanel::take(), c.panels);
    }
  });
}

TEST(ARequest, SurvivesDamagedAnswers) {
  Client client;
  client.login();
  const std::string before = std::to_string(client->AccountInfo.UserID);
  // A nested currency and eight items with counts from 100 to 800 give the damage below lengths,
  // tags and numbers at several depths to hit.
  Proto::Mission::MissionReceiveBoxResponse whole;
  whole.mutable_commondata()->mutable_updateusercurrency()->set_ischange(true);
  whole.mutable_commondata()->mutable_updateusercurrency()->mutable_usercurrency()->set_coins(5000);
  for (uint32_t i = 1; i < 9; ++i) {
    auto& item = *whole.mutable_commondata()->add_items();
    item.set_rowid(i), item.set_itemid(i), item.set_count(i * 100);
  }
  const std::string frame = toFrame(whole);
  // The fixed seed makes the same damage in each run, so the index printed on a failure can be
  // reproduced.
  Random chance(4);
  std::string served;
  Site<> site;
  site.Put("/", [&](const httplib::Request&, httplib::Response& answer) { answer.set_content(served, "text/plain"); });
  // Comes after the login, which needs the real game server. From here on the requests go to the
  // site above.
  NetworkGlobalDefine::TestServerUrl(site.at("/"));
  for (int i = 0; i < 300; ++i) {
    served = frame;
    for (int damage = chance.pick(1, 6); damage > 0; --damage) {
      // Flips one bit of one byte. Two rounds may meet on the same bit and cancel each other out.
      served[size_t(chance.pick(0, int(served.size())))] ^= char(1 << chance.pick(0, 8));
    }
    // The rounds take turns: with i = 0 the frame is cut, with i = 1 it may grow, and with i = 2
    // it keeps its length and has just flipped bits.
    if (i % 3 == 0) served.resize(size_t(chance.pick(0, int(served.size()))));
    if (i % 3 == 1) served += std::string(size_t(chance.pick(0, 9)), 'x');
    int answers = 0;
    NetworkManager::RequestMissionReceiveBox(
        1, [&](const auto&) { ++answers; }, [&](int) { ++answers; });
    client.settle();
    // A damaged frame may still be readable, so success and failure both count. What matters is
    // that one of them comes, and comes once.
    ASSERT_EQ(answers, 1) << i;
  }
  EXPECT_EQ(std::to_string(client->AccountInfo.UserID), before);
  NetworkGlobalDefine::TestServerUrl("");
}

TEST(AKeptRequest, WaitsInItsPlaceWhileTheServerIsBusyWithItself) {
  Client client;
  client.login();
  const GameStartData battle{.mode = GameMode::MainMission, .isPaid = true};
  client.order("next 10403 code 112");
  VornethNetwork::DoGameStart(battle);
  client.settle();
  EXPECT_EQ(client.kept().size(), 32u);
  client.order("next 10403 code 112");
  VornethNetwork::DoGameEnd(battle, {.finished = true});
  client.settle();
  // One kept request takes 32 characters. Two take 65, which is 2 * 32 and one character between
  // them.
  EXPECT_EQ(client.kept().size(), 65u) << "the report is behind the start";
  EXPECT_EQ(client->MissionInfo.GetCurChapter(), 1);
  client.order("next 10403 code 112");
  // The kept start goes ahead of this question and meets the 112, which is then what the asker
  // hears.
  EXPECT_EQ(ask(client), "112") << "the player reads why";

  client.login();
  EXPECT_EQ(client.kept(), "");
  EXPECT_EQ(client->MissionInfo.GetCurChapter(), 2);
  // The chapter was won during a login, without a waiting callback, so the celebration must still
  // be due: 2 is above the chapter celebrated last.
  EXPECT_GT(client->MissionInfo.GetCurChapter(), client->MissionInfo.CelebratedChapter)
      << "nobody waited for it, and the player still hears of it";

  // Unlike 112, which leaves the request in its place, 303 removes it.
  client.order("next 10405 code 303");
  VornethNetwork::DoGameEnd(battle, {});
  client.settle();
  EXPECT_EQ(client.kept(), "") << "refused for good";
}

TEST(AKeptRequest, SaysWhyItIsRefusedEvenIfNobodyWaitsForIt) {
  withPanels([](UIManager&) {
    Client client;
    client.login();
    // Without a network the report stays kept until the login below sends it.
    setOnline(false);
    VornethNetwork::DoGameEnd({.mode = GameMode::MainMission}, {.finished = true});
    client.settle();
    setOnline(true);
    client.order("next 10405 code 113");
    // Drops what the panels told so far, so that the text below covers the login alone.
    SpyPanel::take();
    client.login();
    EXPECT_EQ(SpyPanel::take(), "NetDoing:show NotificationBoard:init NotificationBoard:show NetDoing:close ");
    EXPECT_EQ(client.kept(), "");
  });
}

TEST(AKeptRequest, IsSentAgainSoonWhenItsAnswerWasLost) {
  Client client;
  client.login();
  const GameStartData battle{.mode = GameMode::MainMission, .isPaid = true};
  VornethNetwork::DoGameStart(battle);
  client.settle();
  const int coins = client->UserInfo.Gold;
  // The server books the report but its answer is lost. It takes two orders because a lost request
  // is at once asked again.
  for (int i = 0; i < 2; ++i) client.order("next 10405 drop-after-commit");
  VornethNetwork::DoGameEnd(battle, {.finished = true, .reportItems = {{Constant::ItemGoldId, 70}}});
  client.settle();
  EXPECT_EQ(client->UserInfo.Gold, coins);
  // Lets 11 seconds of real time go by without a new request or login, so the report has to be
  // repeated by itself.
  for (const double end = now().realTime + 11; now().realTime < end;) client.settle();
  EXPECT_GT(client->UserInfo.Gold, coins);
  EXPECT_EQ(client->MissionInfo.GetCurChapter(), 2);
  EXPECT_EQ(client.kept(), "");
}

TEST(AKeptRequest, OutlastsDamagedSettings) {
  Client client;
  client.login();
  setOnline(false);
  VornethNetwork::DoGameEnd({.mode = GameMode::MainMission}, {.finished = true});
  client.settle();
  // The settings are emptied while a report is kept, and then the manager is reset and started
  // again. The report has to reach the server at the next login all the same.
  protectedSettings().clear();
  HttpNetManager::Instance().Reset(1);
  HttpNetManager::Instance().Init(1);
  setOnline(true);
  client.login();
  EXPECT_EQ(client.kept(), "");
  EXPECT_EQ(client->MissionInfo.GetCurChapter(), 2);
}

TEST(AKeptRequest, LetsOthersPassIfTheServerAlwaysFailsAtIt) {
  Client client;
  client.login();
  for (int i = 0; i < 5; ++i) client.order("next 10405 code -3");
  VornethNetwork::DoGameEnd({.mode = GameMode::MainMission}, {.finished = true});
  client.settle();
  // Right after the failure the kept report still holds others back, so the question ends with
  // 9999.
  EXPECT_EQ(ask(client), "9999") << "the server may just be busy";
  // Moves the game's clock on by 100 seconds without waiting. Then the question passes, while the
  // report is still kept.
  GameUtils::TimeMgr::synDeltaTime += 100;
  EXPECT_EQ(ask(client), "0");
  EXPECT_EQ(client.kept().size(), 32u);
  // Eight days later the report is no longer kept.
  GameUtils::TimeMgr::synDeltaTime += 8 * 86400;
  EXPECT_EQ(ask(client), "0");
  EXPECT_EQ(client.kept(), "");
}

// The server refuses reports of chapters that aren't open.
TEST(AKeptRequest, OfAVictoryIsNeverOvertakenByOneOfTheNextChapter) {
  Client client;
  client.login();
  // The jump of 100 seconds gets past the time in which a failed report holds up the others, so
  // that the next one can be sent.
  const auto win = [&] {
    VornethNetwork::DoGameEnd({.mode = GameMode::MainMission}, {.finished = true});
    client.settle();
    GameUtils::TimeMgr::synDeltaTime += 100;
  };
  for (int i = 0; i < 2; ++i) client.order("next 10405 code -3");
  win();
  EXPECT_EQ(client->MissionInfo.GetPlayableChapter(), 1) << "until the server has heard of the victory";
  // The playable chapter is still 1, so this victory is reported for chapter 1 as well, which the
  // server accepts. The first report stays behind as the one still kept.
  win();
  EXPECT_EQ(client->MissionInfo.GetPlayableChapter(), 2) << "the second report passed the first";
  EXPECT_EQ(client.kept().size(), 32u);
  client.login();
  EXPECT_EQ(client.kept(), "");
  // The late delivery of the first report doesn't count as a second step: the chapter stays at 2.
  EXPECT_EQ(client->MissionInfo.GetPlayableChapter(), 2);
}

TEST(AKeptRequest, OutlastsALoginThatHasExpiredAndCannotBeRenewed) {
  Client client;
  client.login();
  const GameStartData battle{.mode = GameMode::MainMission, .isPaid = true};
  VornethNetwork::DoGameStart(battle);
  client.settle();
  // The report is refused with 104, and the login that should renew its right fails too, along
  // with its repeat. It must then be kept and not be dropped as refused.
  client.order("next 10405 code 104");
  for (int i = 0; i < 2; ++i) client.order("next 10101 drop-before");
  VornethNetwork::DoGameEnd(battle, {.finished = true});
  client.settle();
  EXPECT_EQ(client.kept().size(), 32u);
  client.login();
  EXPECT_EQ(client.kept(), "");
  EXPECT_EQ(client->MissionInfo.GetCurChapter(), 2);
}

TEST(AKeptRequest, OutlastsAServerThatHasForgottenTheLogin) {
  Client client;
  client.login();
  client.order("next 10405 code 102");
  VornethNetwork::DoGameEnd({.mode = GameMode::MainMission}, {.finished = true});
  client.settle();
  EXPECT_EQ(client.kept(), "");
  // The test itself doesn't sign in again: the client has done so and repeated the report within
  // settle.
  EXPECT_EQ(client->MissionInfo.GetCurChapter(), 2);
}

TEST(AKeptRequest, IsGivenUpWhenNoLoginHelps) {
  Client client;
  client.login();
  // More refusals than the client will use up, so that its own limit ends the repeats and not a
  // lack of orders.
  for (int i = 0; i < 20; ++i) client.order("next 10405 code 104");
  int logins = 0;
  const auto count = Delegate<const Proto::User::UserLoginResponse&, bool>::with({}, [&](auto&, bool) { ++logins; });
  audience().loggedIn += count;
  VornethNetwork::DoGameEnd({.mode = GameMode::MainMission}, {});
  client.settle();
  // The delegate refers to the local counter and has to be gone before the test returns.
  audience().loggedIn -= count;
  EXPECT_EQ(logins, 3) << "else it would go on for ever, and hold up all others";
  EXPECT_EQ(client.kept(), "");
}

TEST(AKeptRequest, IsSentForItsOwnPlayerAlone) {
  Client client;
  client.load();
  GameUtils::User::DoRequestUserUpdateSystemMask(5, true);  // before the first login, without a network
  setOnline(false);
  client.settle();
  EXPECT_EQ(client.kept().size(), 32u);
  setOnline(true);
  client.login();
  EXPECT_EQ(client.kept(), "");
  // The login's answer was made before the kept change reached the server, so it takes the second
  // login to show the bit.
  EXPECT_EQ(client->UserInfo.SystemUnlockMask, 0) << "as it was at login";
  client.login();
  EXPECT_EQ(client->UserInfo.SystemUnlockMask, 1 << 5);

  setOnline(false);
  GameUtils::User::DoRequestUserUpdateSystemMask(6, true);
  client.settle();
  setOnline(true);
  const std::string first = GameUtils::Common::GetAccountID();
  // Another device id leads to another account, while the change of bit 6 is still kept for the
  // first one.
  PlayerPrefsMgr::DebugDeviceId.Set("another");
  client.login();
  EXPECT_NE(GameUtils::Common::GetAccountID(), first);
  EXPECT_EQ(client->UserInfo.SystemUnlockMask, 0);
  EXPECT_EQ(client.kept(), "");
  PlayerPrefsMgr::DebugDeviceId.Set("");
  client.login();
  // The first login back delivers the kept change, the second reads it: bits 5 and 6 together make
  // 32 + 64 = 96.
  client.login();
  EXPECT_EQ(GameUtils::Common::GetAccountID(), first);
  EXPECT_EQ(client->UserInfo.SystemUnlockMask, 1 << 5 | 1 << 6);
}

TEST(ARequest, OfOnePlayerChangesNothingOfTheNext) {
  Client client;
  client.login();
  VornethNetwork::DoGameStart({.mode = GameMode::MainMission, .isPaid = true});  // is kept, and goes first
  std::string codes;
  // Both requests are still on their way when the player changes, as nothing settles in between.
  // The purchase waits behind the kept start.
  NetworkManager::RequestShopBuyCoins(
      1, true, false, [&](const auto&) { codes += "0"; }, [&](int code) { codes += std::to_string(code); });
  PlayerPrefsMgr::DebugDeviceId.Set("another");
  client.login();
  EXPECT_EQ(codes, "9999") << "it was for the first one";
  EXPECT_EQ(client->UserInfo.Gold, Constant::UserDefaultGold);
  PlayerPrefsMgr::DebugDeviceId.Set("");
}

TEST(TheLocalServer, ComesBackWhenItHasDied) {
  Client client;
  client.login();
  const uint64_t player = client->AccountInfo.UserID;
  pid_t server = 0;
  // Linux lists the children of a thread here, and the main thread has the number of the process.
  // The first child read is taken for the server.
  std::ifstream("/proc/self/task/" + std::to_string(getpid()) + "/children") >> server;
  // Has to stop the test: kill with 0 would strike the whole process group, this test included.
  ASSERT_GT(server, 0);
  kill(server, SIGKILL);
  siginfo_t ended;
  // Waits until the process is dead, but WNOWAIT leaves it to be collected by its owner, who can
  // still learn of its end.
  waitid(P_PID, id_t(server), &ended, WEXITED | WNOWAIT);
  EXPECT_EQ(ask(client), "0");
  EXPECT_EQ(client->AccountInfo.UserID, player);
}

TEST(APlayer, WhoStaysAtHomeOverMidnightIsToldOfTheNewDay) {
  static int logins;
  const auto counted =
      Delegate<const Proto::User::UserLoginResponse&, bool>::with({}, [](const auto&, bool) { ++logins; });
  Client client;
  client.login();
  audience().loggedIn += counted;
  // Plays the seconds as 60 frames each, so 25 seconds are 1500 frames. The counter starts anew
  // with each call.
  const auto loginsIn = [&](int seconds) {
    logins = 0;
    for (int i = 0; i < seconds * 60; ++i) gameFrame();
    client.settle();
    return logins;
  };
  EXPECT_EQ(loginsIn(25), 0);
  // A whole day later the same 25 seconds bring exactly one login.
  GameUtils::TimeMgr::synDeltaTime += 86400;
  EXPECT_EQ(loginsIn(25), 1);
  audience().loggedIn -= counted;
}
