// The server's other interfaces: mails, announcements and configuration as JSON, and the port they share with the game.
#include "server/web.h"

#include <fmt/chrono.h>
#include <google/protobuf/util/json_util.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "game/protocol/frame.h"
#include "server/mail.h"
#include "tests/server/peer.h"

using namespace server;
using Json = nlohmann::json;

namespace {

// Asks the server for its JSON pages as a player who has already logged in. The fixture calls
// page() directly, without a port, and passes the token of its peer; game requests from the same
// peer cause the mails, announcements and settings that the pages then show. Time is moved through
// the server's ahead, in seconds, and mostly takes effect at the next login. The Port test alone
// goes over HTTP, to see how game frames, pages and files share one address.
class Pages : public testing::Test {
 protected:
  House house;
  Peer peer{house};
  Pages() { peer.login(); }

  // Unwraps the envelope around each answer and returns its data. A code other than 0 fails the
  // test, so requests that should be refused call page() themselves.
  Json ask(const char* method, const std::string& path, Json body = Json::object()) {
    const Json envelope = Json::parse(page(*house.server, method, path, body.dump(), peer.token).text);
    EXPECT_EQ(envelope["code"], 0) << path;
    return envelope["data"];
  }
  Json mails(const char* language = "en") {
    return ask("POST", "/api/v1/mails/list", {{"clientData", {{"appLanguage", language}}}})["mails"];
  }
};

}  // namespace

TEST_F(Pages, PayAMailOnceIntoTheGamesAccount) {
  EXPECT_TRUE(mails().empty());
  peer.ask<DevelopToolsRequest>("params: 'mail 2,500 1101,3'");
  const Json mail = mails()[0];
  EXPECT_EQ(mail["mailType"], 1);
  EXPECT_EQ(mail["rewards"][1], Json({{"id", "1101"}, {"count", 3}, {"extraData", ""}}));
  EXPECT_FALSE(mail["claimed"]);
  EXPECT_EQ(mail["expireAt"].get<std::string>().back(), 'Z');

  // The second id belongs to no mail. It must get an error of its own and not spoil the first.
  const Json ids{{"mailIds", {mail["mailId"], "999"}}};
  for (const char* time : {"first", "again"}) {
    const Json results = ask("POST", "/api/v1/mails/reward/receive", ids)["rewards"];
    ASSERT_EQ(results.size(), 2u) << "one for each id";
    EXPECT_EQ(results[0]["code"], 0);
    EXPECT_NE(results[1]["code"], 0);
    Proto::Common::CommonData block;
    // The rewards are JSON inside a JSON string, in the form of a protobuf message, so they are
    // parsed a second time.
    const std::string rewards = results[0]["data"]["customRewards"];
    ASSERT_TRUE(google::protobuf::util::JsonStringToMessage(rewards, &block).ok());
    EXPECT_EQ(block.reward_size(), 2);
    // A new account has 100 coins and the mail adds 500. The repeated claim is answered with code
    // 0 and the same two rewards, but the balance stays at 600.
    EXPECT_EQ(block.updateusercurrency().usercurrency().coins(), 600u) << time;
  }
  EXPECT_TRUE(mails()[0]["claimed"]);

  Peer other(house, "other");
  other.login();
  for (const std::string& token : {other.token, std::string(), std::string("none of ours")}) {
    // The body names the owner's id each time, while the token is another player's, empty or
    // unknown. The token has to decide, not the body.
    const std::string foreign = R"({"userId":")" + std::to_string(peer.id) + R"(","mails":["1"]})";
    page(*house.server, "DELETE", "/api/v1/mails", foreign, token);
    EXPECT_EQ(mails().size(), 1u) << "nobody else's to delete";
  }
  ask("DELETE", "/api/v1/mails", {{"mails", {mail["mailId"]}}});
  EXPECT_TRUE(mails().empty());
}

TEST_F(Pages, BringLettersOfTheGardenInThePlayersLanguage) {
  const auto win = [&](int chapter) {
    peer.ask<MissionCompleteRequest>(
        "missionCompleteDto { battleType: 1 isWin: true chapterId: " + std::to_string(chapter) + " }",
        "battle " + std::to_string(chapter));
  };
  const auto titles = [&](const char* language = "en") {
    std::string all;
    for (const Json& mail : mails(language)) all += mail["mailTitle"].get<std::string>() + ", ";
    return all;
  };
  // Time alone brings no letter before the first chapter is won.
  house.server->ahead += 8 * ADay;
  peer.login();
  EXPECT_EQ(titles(), "") << "nobody in the garden knows the player yet";
  win(1);
  // The same win reported again must not bring the letter a second time.
  win(1);
  EXPECT_EQ(titles(), "Light at last, ");
  EXPECT_EQ(titles("de"), "Endlich Licht, ");
  // A language without texts of its own still gets the letter in English.
  EXPECT_EQ(mails("none")[0]["mailContent"].get<std::string>().find("Dear Wick,\n"), 0u);
  EXPECT_LE(mails()[0]["rewards"][0]["count"], 310) << "no more than a lost battle brings";
  win(2);
  win(3);
  EXPECT_EQ(titles(), "Light at last, From the field, ");
  house.server->ahead += 7 * ADay;
  peer.login();
  // The quiet week brings one letter, and the second login on that day adds none.
  peer.login();
  EXPECT_EQ(titles(), "Light at last, From the field, All quiet here, ");
}

// Days by which the clock is wrong when the letter comes, and at the visits after that.
TEST_F(Pages, KeepLettersWhateverTheClockSays) {
  const int64_t today = house.server->ahead;
  size_t letters = 0;
  // The first number is the day on which the letter is written, and all of them are then visited
  // in turn. With {-28, 0, 5} it is written four weeks back and read today and five days on; with
  // {400, 0} the clock ran ahead and was put right.
  for (const std::vector<int>& days : {std::vector{-400, 0}, {-28, 0, 5}, {400, 0}, {0, 400, 0}}) {
    SCOPED_TRACE(testing::PrintToString(days));
    house.server->ahead = today + days[0] * ADay;
    peer.login();
    peer.ask<DevelopToolsRequest>("params: 'mail 2,500'");
    for (const int day : days) {
      house.server->ahead = today + day * ADay;
      peer.login();
    }
    // The player stays the same through all rows, so letters of earlier rows must survive the
    // later clocks as well.
    ASSERT_EQ(mails().size(), ++letters);
    const Json letter = mails().back();
    // Times in this form have a fixed width, so comparing them as text gives their order in time.
    const std::string now = fmt::format("{:%FT%TZ}", fmt::gmtime(house.server->now()));
    EXPECT_LE(letter["effectiveAt"], now) << "otherwise the game hides it";
    EXPECT_GT(letter["expireAt"], now);
  }
}

TEST_F(Pages, TellWhatWasRead) {
  peer.ask<DevelopToolsRequest>("params: 'mail'");
  // Without rewards a mail is of type 2; the one with rewards above was of type 1.
  EXPECT_EQ(mails()[0]["mailType"], 2);
  ask("PATCH", "/api/v1/mails/read", {{"mailId", mails()[0]["mailId"]}});
  EXPECT_TRUE(mails()[0]["readed"]);

  peer.ask<DevelopToolsRequest>("params: 'announce New trials|They open tonight.'");
  const std::string path = "/users/" + std::to_string(peer.id) + "/announcements";
  EXPECT_EQ(ask("GET", path)["list"][0]["title"], "New trials");
  EXPECT_EQ(ask("GET", path)["list"][0]["status"], 0);
  EXPECT_EQ(ask("PATCH", path + "/1")["item"]["status"], 1);
  EXPECT_EQ(ask("GET", path)["list"][0]["status"], 1);
}

TEST_F(Pages, HandOutTheConfigurationWithItsChanges) {
  // The configuration comes as a string that holds JSON, hence the second parse.
  const auto configuration = [&] { return Json::parse(ask("POST", "/api/v1/config")["jsonStr"].get<std::string>()); };
  EXPECT_EQ(configuration()["daily_mission"], true);
  peer.ask<DevelopToolsRequest>("params: 'config {\"IfShowGDPR\":true}'");
  EXPECT_EQ(configuration()["IfShowGDPR"], true);
  // A change is merged into the configuration, so settings it doesn't name keep their values.
  EXPECT_EQ(configuration()["daily_mission"], true);
}

TEST(Port, ServesGamePagesAndFilesAndBreaksOffWhenTold) {
  House house;
  // Declared after the house, so it is destroyed before the server it refers to.
  const Web web(*house.server);
  httplib::Client client("127.0.0.1", web.port());
  const auto send = [&](const std::string& frame, const std::string& check, const std::string&) -> Reply {
    const auto result = client.Put("/", {{"VekCheck", check}}, frame, "application/octet-stream");
    return result ? Reply{result->status, result->body} : Reply{0};
  };
  Peer peer(send, house.server->signingText, "device");
  EXPECT_TRUE(peer.login().isnewuser());
  // Breaks off one request only: the next gets no answer, which send turns into status 0, and the
  // one after it gets 200.
  peer.ask<DevelopToolsRequest>("params: 'next 10103 drop-before'");
  peer.ask<UserGetInfoRequest>();
  EXPECT_EQ(peer.status, 0);
  peer.ask<UserGetInfoRequest>();
  EXPECT_EQ(peer.status, 200);
  // The frame itself was accepted a moment ago; only the check value is different now.
  EXPECT_EQ(client.Put("/", {{"VekCheck", "0"}}, peer.frame, "application/octet-stream")->status, 403);
  EXPECT_EQ(client.Put("/", std::string(game::LongestFrame + 1, 'x'), "application/octet-stream")->status, 413);

  EXPECT_EQ(client.Post("/api/v1/config", "{}", "application/json")->status, 200);
  EXPECT_EQ(client.Post("/api/v1/config", "{", "application/json")->status, 400);
  EXPECT_EQ(client.Get("/excel/1.0.0/excellist.txt")->status, 404);
  // Written while the server runs, so the file must be found without a restart.
  engine::writeFile(house.folder / "files/excel/1.0.0/excellist.txt", "1.0.17");
  const auto list = client.Get("/excel/1.0.0/excellist.txt");
  EXPECT_EQ(list->body, "1.0.17");
  EXPECT_TRUE(list->has_header("Last-Modified"));
  // Dots, plain or with an encoded slash, must not lead to the database, nor its bare name. The
  // root takes PUT from the game but has nothing for GET.
  for (const char* path : {"/excel/../players.db", "/excel/1.0.0/..%2f..%2fplayers.db", "/players.db", "/"}) {
    EXPECT_NE(client.Get(path)->status, 200) << path;
  }
}
