// The library that talks to the mail service.
#include "game/features/mail/mail_manager.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "tests/game/data/player.h"
#include "tests/site.h"

using namespace game;
using namespace game::MailManager;

namespace {

// Runs the mail library against a local web server that gives one prepared answer to every request
// and keeps what was sent. Set answer and code before a request, and settle() before changing
// them, as the handler reads them when the request arrives. The setting callback holds this, so
// the destructor puts back the one saved in before.
struct TheMailLibrary : testing::Test {
  const Player player;
  Site<> site;
  std::string sent, answer;  // the last request's address or body; the "data" of the next answer
  int code = 0;
  const std::function<MailSetting()> before = UpdateSettingDataEvent;

  TheMailLibrary() {
    const auto serve = [this](const httplib::Request& request, httplib::Response& response) {
      sent = request.method == "GET" ? request.target : request.body;
      response.set_content("{\"code\":" + std::to_string(code) + ",\"data\":{" + answer + "}}", "application/json");
    };
    site.Get(".*", serve).Post(".*", serve).Patch(".*", serve).Delete(".*", serve);
    UpdateSettingDataEvent = [this] { return MailSetting{site.at(""), "7", "en", "9", "8", StoreChannel::OneStore}; };
  }
  ~TheMailLibrary() override { UpdateSettingDataEvent = before; }

  // There is no limit: a request that never ends would hang the test here.
  static void settle() {
    while (!IsIdle()) gameFrame();
  }
};

}  // namespace

TEST_F(TheMailLibrary, RemembersTheLastList) {
  const auto list = [&](const char* mails) {
    answer = mails;
    GetMailList({});
    settle();
  };
  list(R"("mails":[{"mailId":"a"},{"mailId":"b"}])");
  std::string heard;
  const auto mark = [&](const char* id) {
    MarkMailAsRead(id, 1, [&](const MailData* mail, int why) {
      heard += std::to_string(why) + (!mail ? " none " : mail->readed ? " read " : " new ");
    });
    settle();
  };
  // "a" is accepted and comes back read. An id outside the list is accepted too, but there is no
  // mail to hand over. The refusal with 5 hands over none even though "b" is in the list, and "b"
  // stays unread.
  mark("a"), mark("never listed");
  code = 5;
  mark("b");
  EXPECT_EQ(heard, "0 read 0 none 5 none ");
  EXPECT_FALSE(GetMailDataFromCache("b")->readed);

  code = 0;
  // Results go by position, the first for "a" and the second for "b". The request as a whole
  // succeeds with 0 while "b" is refused with 3.
  answer = R"("rewards":[{"code":0},{"code":3}])";
  GetMailReward({"a", "b"}, [](const std::vector<MailRewardObject>* rewards, int) {
    ASSERT_TRUE(rewards);
    EXPECT_TRUE(rewards->at(0).mail->claimed);
    EXPECT_FALSE(rewards->at(1).mail->claimed) << "it was refused";
  });
  settle();
  list(R"("mails":[{"mailId":"c"}])");
  // A new list replaces the old one, so "a" is gone.
  EXPECT_FALSE(GetMailDataFromCache("a"));
  DeleteMails({"c"}, [&](int why) { heard = std::to_string(why); });
  settle();
  EXPECT_EQ(heard, "0");
  EXPECT_NE(sent.find(R"("mails":["c"])"), sent.npos);
}

TEST_F(TheMailLibrary, TellsTheServiceWhatTheGameWantsItToKnow) {
  SetCustomField("rank", 4);
  SetCustomField("club", "foxes");
  // The library's own value wins: the request says "en", and the custom fields end right after
  // "club".
  SetCustomField("appLanguage", "own");
  GetMaintenanceNotice({});
  settle();
  EXPECT_TRUE(sent.starts_with(R"({"userId":"","clientData":{"protocolVersion":"9","appLanguage":"en",)")) << sent;
  EXPECT_NE(sent.find(R"("rank":4,"club":"foxes")"), sent.npos) << sent;

  const auto ask = [&](int state) {
    GetAnnouncements(state, {});
    settle();
    return sent;
  };
  answer = R"("list":[{"id":"n","title":"News"}])";
  EXPECT_EQ(ask(0).find("status"), sent.npos);
  EXPECT_TRUE(ask(2).starts_with("/users/8/announcements?status=2&store=OneStore&appLanguage=en&")) << sent;
  // The refused round comes second. It still gets the announcement, but with a false status,
  // although the round before had marked it.
  for (const int refused : {0, 9}) {
    code = refused;
    MarkAnnouncementAsRead("n", [&](const AnnouncementObject* news, int why) {
      ASSERT_TRUE(news);
      EXPECT_EQ(news->title, "News");
      EXPECT_EQ(news->status, refused == 0);
      EXPECT_EQ(why, refused);
    });
    settle();
  }
  answer = "";
  ask(0);
  EXPECT_FALSE(GetAnnouncementFromCache("n")) << "the last answer had no list";
  // Custom fields belong to the library and not to the fixture, so they would go on into later
  // tests.
  ClearCustomData();
  SetCustomField("os", 2), SetCustomField("channelId", 2);  // the game's own
}
