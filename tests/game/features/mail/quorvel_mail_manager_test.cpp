// The mail service as the player sees it.
#include "game/features/mail/quorvel_mail_manager.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/player_rules.h"
#include "game/features/mail/mail_manager.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/protocol/common.pb.h"
#include "tests/game/data/player.h"
#include "tests/site.h"

using namespace game;

namespace {

// Lets the game's mail model talk to a local web server through the debug address. One handler
// answers every request with code and answer, so both must be set before a call and left alone
// until settle() returns. Methods other than POST are collected in done, which makes a deletion
// visible.
class Mails : public testing::Test {
 protected:
  Player player;
  Site<> site;
  std::string answer;  // the "data" of whatever is asked for
  int code = 0;
  std::string done;  // requests that the service has received
  QuorvelMailManager model;

  Mails() {
    const auto serve = [this](const httplib::Request& request, httplib::Response& response) {
      if (request.method != "POST") done += request.method + " ";
      response.set_content("{\"code\":" + std::to_string(code) + ",\"data\":{" + answer + "}}", "application/json");
    };
    site.Post(".*", serve).Patch(".*", serve).Delete(".*", serve);
    PlayerPrefsMgr::DebugMailUrl.Set(site.at(""));
  }
  ~Mails() override { PlayerPrefsMgr::DebugMailUrl.Set(""); }

  static void settle() {
    while (!MailManager::IsIdle()) gameFrame();
  }
  void list(const std::string& mails) {
    answer = "\"mails\":[" + mails + "]";
    model.RequestMailList();
    settle();
  }
  static std::string mail(const std::string& id, const std::string& from, const std::string& more) {
    return R"({"mailId":")" + id + R"(","expireAt":"2999-01-01T00:00:00Z","effectiveAt":")" + from + "T00:00:00Z\"," +
           more + "}";
  }
  // Keeps the order of the model's list, so a comparison checks the sorting as well as the
  // content.
  std::string ids() const {
    std::string all;
    for (const MailData& one : model.mailList) all += one.mailId + " ";
    return all;
  }
};

const char* const Reward = R"("mailType":1,"rewards":[{"id":"1","count":5}])";

}  // namespace

TEST_F(Mails, StandInOrderAndStayWhenTheServiceIsGone) {
  // "future" hasn't begun and "read" is read and has no reward, so both are missing. "gift", with
  // its reward, comes before "plain" of the same day, and "old" is last by its date.
  list(mail("old", "2020-01-01", R"("mailType":2,"mailTitle":"A title of 20 chars.")") + "," +
       mail("plain", "2024-01-01", R"("mailType":2,"mailTitle":"A title of 21 chars..")") + "," +
       mail("gift", "2024-01-01", Reward) + "," + mail("future", "2998-01-01", Reward) + "," +
       mail("read", "2024-01-01", R"("mailType":2,"readed":true)"));
  EXPECT_EQ(ids(), "gift plain old ");
  EXPECT_EQ(model.NeedAttentionCount(), 3);
  // Exactly 20 characters stay whole. Of 21 the first 20 are kept and three dots follow, so that
  // title ends in four dots: one of its own and the three.
  EXPECT_EQ(model.FindMail("old")->mailTitleSliced, "A title of 20 chars.");
  EXPECT_EQ(model.FindMail("plain")->mailTitleSliced, "A title of 21 chars....");

  // A failed request keeps the last list, and a new model finds the same mails through Init().
  code = 500;
  list("");
  EXPECT_EQ(ids(), "gift plain old ");
  QuorvelMailManager next;  // as the next start finds them
  next.Init();
  EXPECT_EQ(next.mailList.size(), 3u);
  stopAllRoutines();

  // An empty list from a working service is an answer, unlike the failure above, and clears the
  // mails.
  code = 0;
  // Set up only now, so that the earlier lists can't be the source of the event.
  Events events{EventType::MainMail_Update};
  list("");
  EXPECT_EQ(ids(), "");
  EXPECT_FALSE(events.take().empty());
}

TEST_F(Mails, GiveTheirRewardAndGo) {
  list(mail("gift", "2024-01-01", Reward));
  std::string heard;
  const auto claim = [&](const std::string& rewards) {
    answer = "\"rewards\":[" + rewards + "]";
    for (int taps = 0; taps < 2; ++taps) {  // the second one, before there is an answer, changes nothing
      model.CallReceiveReward(
          "gift",
          [&](const auto& changes) {
            heard += "+" + std::to_string(changes.updateusercurrency().usercurrency().coins());
          },
          [&](int why) { heard += " -" + std::to_string(why); });
    }
    settle();
  };
  // customRewards is JSON inside a JSON string, hence the second layer of escapes.
  const std::string right =
      R"({"code":0,"data":{"customRewards":"{\"updateUserCurrency\":{\"isChange\":true,\"userCurrency\":{\"coins\":70}}}"}})";
  // Each claim is heard once for its two taps. A refusal passes on its own code, 3, while two
  // results for one mail and unreadable reward data both give 9996. The mail stays in all three
  // cases and can be claimed again.
  claim(R"({"code":3})");
  claim(right + "," + right);
  claim(R"({"code":0,"data":{"customRewards":"{broken"}})");
  EXPECT_EQ(heard, " -3 -9996 -9996");
  EXPECT_EQ(ids(), "gift ");
  // One good result pays the 70, takes the mail out of the list and deletes it at the service.
  claim(right);
  EXPECT_EQ(heard, " -3 -9996 -9996+70");
  EXPECT_EQ(player->UserInfo.Gold, 70);
  EXPECT_EQ(ids() + done, "DELETE ");

  heard.clear();
  player->AccountInfo.UserID = 7;
  answer = "\"rewards\":[" + right + "]";
  model.CallReceiveReward(
      "gift", [&](const auto&) { heard += "+"; }, [&](int why) { heard += std::to_string(why); });
  // Has to happen between the call and settle(), while the answer is still to come.
  player->AccountInfo.UserID = 8;  // somebody else has signed in meanwhile
  // The claim before left 70, the same amount as in this answer. Starting from 100, a payout to
  // the wrong player would show.
  player->SetGold(100);
  settle();
  EXPECT_EQ(heard, "9999");
  EXPECT_EQ(player->UserInfo.Gold, 100);
}

TEST_F(Mails, ComeWithTheConfigurationOfTheGame) {
  std::string heard;
  const auto ask = [&](const std::string& data) {
    answer = data;
    RemoteConfigLoader::RequestCloudConfig([&](bool arrived) { heard += arrived ? "+" : "-"; });
    settle();
  };
  ask(R"("jsonStr":"{\"upgradeType\":2,\"events\":[\"spring\"]}")");
  EXPECT_TRUE(RemoteConfigLoader::IsForceUpdate());
  // An answer without jsonStr is reported as a failure, but the configuration from before stays in
  // force, and in the preferences too.
  ask("");
  EXPECT_TRUE(RemoteConfigLoader::IsForceUpdate());
  EXPECT_EQ(heard, "+-");
  EXPECT_EQ(QuorvelCloudConfigData::FromJson(PlayerPrefsMgr::QuorvelCloudConfigJson.Get()).events.front(), "spring");
}
