// Requests to services that speak JSON.
#include "game/net/http/http_manager.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "game/net/http/path_object.h"
#include "game/net/http/quorvel_log.h"
#include "game/spare/event_dispatch.h"
#include "tests/game/data/player.h"
#include "tests/game/log.h"
#include "tests/site.h"

using namespace game;

namespace {

struct Answer {
  int value = 0;
  static constexpr auto members = std::tuple(FIELDS(Answer, value));
};
// Travels as {"text":"why"}: the tests compare request bodies, a header and a log line with
// exactly that text.
struct Question {
  std::string text;
  static constexpr auto members = std::tuple(FIELDS(Question, text));
};

// What the callback hears: "data 5", or "error 77".
std::string asked(HttpManager& http, const std::string& url, HTTPMethodType type = HTTPMethodType::POST,
                  HttpTransport transport = HttpTransport::Callback, bool invalid = false) {
  // Both outcomes are appended, so a callback that ran twice would show up as "data 5data 5" and
  // not pass for one.
  std::string heard;
  const auto hear = [&](const BaseResponse<Answer>* answer, const std::string&, int code) {
    heard += answer ? "data " + std::to_string(answer->data.value) : "error " + std::to_string(code);
  };
  // The callback writes into the local heard by reference, so frames have to run until the manager
  // is idle before this function may return.
  http.StartRequest<BaseResponse<Answer>>(
      url, type, Question{"why"}, HttpManager::HttpResponseEvent<BaseResponse<Answer>>(hear), 10, invalid, transport);
  while (!http.IsIdle()) gameFrame();
  return heard;
}

}  // namespace

TEST(AJsonService, IsHeardOnceWhateverItSays) {
  Site<> site;
  std::string body;
  int status = 200;
  // Holds status and body by reference, so each case below changes what this one handler answers.
  site.Post("/", [&](const httplib::Request& request, httplib::Response& answer) {
    EXPECT_EQ(request.body, R"({"text":"why"})");
    answer.status = status;
    answer.set_content(body, "application/json");
  });
  HttpManager http("Test");
  // A JSON body with a code of its own is heard with that code, 77, even under status 500. A body
  // that isn't JSON gives 4 even under status 200.
  const struct {
    int status;
    std::string body, heard;
  } cases[] = {
      {200, R"({"code":0,"data":{"value":5}})", "data 5"},
      {200, "<html>", "error 4"},
      {500, R"({"code":77,"message":"full"})", "error 77"},
      {503, "", "error 503"},
  };
  for (const auto& c : cases) {
    status = c.status;
    body = c.body;
    EXPECT_EQ(asked(http, site.at("/")), c.heard) << c.body;
  }
  EXPECT_EQ(asked(http, "http://127.0.0.1:1/"), "error 4");
  // The site still answers as in the last case, which was heard as error 503. The invalid flag
  // turns that into error 4.
  EXPECT_EQ(asked(http, site.at("/"), HTTPMethodType::POST, HttpTransport::Callback, true), "error 4");
  const auto broken = [](const std::string&) -> std::string { throw std::runtime_error("no key"); };
  status = 200;
  http.UseCrypto = true;
  // With no encryption hook set yet, the request still leaves as the plain text that the handler
  // expects. The exception has to reach the callback as an error and must not escape from the
  // frame loop.
  http.DecryptContentDelegate = broken;
  EXPECT_EQ(asked(http, site.at("/")), "error 4") << "its answer can't be read";
  http.EncryptContentDelegate = broken;
  EXPECT_EQ(asked(http, site.at("/")), "error 4");
}

TEST(AJsonService, IsSilentOnceACallbackHasCancelledIt) {
  Site<> site;
  site.Post("/",
            [](const httplib::Request&, httplib::Response& answer) { answer.set_content("{}", "application/json"); });
  const Heard log;
  HttpManager http("Test");
  std::shared_ptr<HttpObject> request;
  bool isUnwanted = false;
  // The second pass disposes of the request as it starts. That needs request to hold the new
  // object by the time the event fires, or the object of the first pass would be disposed of
  // again.
  http.OnHttpStartEvent += Delegate<const HttpObject&>::with({}, [&](const HttpObject&) {
    if (isUnwanted) request->Dispose();
  });
  // The loop value is the number of calls expected: 1 where the callback disposes of its own
  // request while it runs, 0 where the request is disposed of at its start.
  for (const int answers : {1, 0}) {
    int heard = 0;
    isUnwanted = answers == 0;
    const auto hear = [&](const Answer*, const std::string&, int) {
      ++heard;
      request->Dispose();
    };
    request = http.StartPost<Answer>(site.at("/"), Question{"why"}, hear, 10);
    while (!http.IsIdle()) gameFrame();
    EXPECT_EQ(heard, answers);
  }
  // Calling an empty std::function throws std::bad_function_call, so this name in the log would
  // mean that a cleared callback was still called.
  EXPECT_FALSE(log.has("bad_function_call"));
}

TEST(AJsonService, SpeaksInCipherWhereItIsToldTo) {
  Site<> site;
  site.Post("/", [](const httplib::Request& request, httplib::Response& answer) {
    const bool isPlain = request.body == R"({"text":"why"})";
    const std::string mark = isPlain ? "" : request.body.substr(0, 1);
    EXPECT_EQ(request.get_header_value("Content-Type"), isPlain ? "application/json" : "application/octet-stream");
    // Puts the first character of a ciphered body in front of the JSON, so that dropping one
    // character restores it. The value tells which form arrived: 1 for plain, 2 for ciphered.
    answer.set_content(mark + R"({"data":{"value":)" + (isPlain ? "1" : "2") + "}}", "application/json");
  });
  const auto before = [](const char* mark) { return [=](const std::string& body) { return mark + body; }; };
  const auto without = [](const std::string& body) { return body.substr(1); };
  HttpManager http("Test");
  http.EncryptContentDelegate = before("x");
  EXPECT_EQ(asked(http, site.at("/")), "data 1") << "a hook alone does nothing";
  http.UseCrypto = true;
  HttpManager::allHttpEncryptDelegate = before("y"), HttpManager::allHttpDecryptDelegate = without;
  EXPECT_EQ(asked(http, site.at("/")), "data 2");
  // The hooks are static, so they would outlive this manager and reach those of later tests.
  HttpManager::allHttpEncryptDelegate = HttpManager::allHttpDecryptDelegate = {};
}

TEST(AJsonService, GivesUpWithALine) {
  const Player player;
  const Heard log;
  HttpManager http("Test");
  EXPECT_EQ(asked(http, "http://127.0.0.1:1/", HTTPMethodType::GET, HttpTransport::Retrying), "error 4");
  EXPECT_TRUE(log.has("[QuorvelLog][Test]: SendRequest Error = Request Finished with Error! "));
}

TEST(TheLogOfServices, LeavesOutWhatIsBelowItsLevel) {
  using namespace QuorvelLog;
  // Each digit stands for one call below: 1 for the JSON line, 2 for the warning, 3 for the error,
  // 4 for the exception. With Error as the least level, 3 and 4 remain.
  const struct {
    DLogType least;
    std::string lines;
  } cases[] = {{DLogType::Log, "1234"}, {DLogType::Warning, "234"}, {DLogType::Error, "34"}, {DLogType::NoLog, ""}};
  for (const auto& c : cases) {
    MinLogType = c.least;
    // A new listener for each level, so that lines of the level before don't count.
    const Heard log;
    LogJson("", "1", Question{"why"});
    LogWarning("Net", 2);
    LogError("Net");
    LogException("Net", "sent", std::runtime_error("torn"));
    LogAssertion("Net", "nothing");
    std::string lines;
    if (log.has(R"([QuorvelLog][N]: 1 + {"text":"why"} )")) lines += "1";
    if (log.has("[QuorvelLog][Net]: 2 ")) lines += "2";
    if (log.has("[QuorvelLog][Net]: Null ")) lines += "3";
    if (log.has("[QuorvelLog][Net]: [Exception]torn ")) lines += "4";
    EXPECT_EQ(lines, c.lines) << int(c.least);
    EXPECT_FALSE(log.has("nothing"));
  }
  // The level is global and has to be put back for the tests that follow.
  MinLogType = DLogType::Log;
}

TEST(AJsonService, IsAskedForTheSamePageOnlyOnce) {
  const Player player;
  Site<> site;
  int sent = 0, asks = 0;
  site.Get("/page", [&](const httplib::Request& request, httplib::Response& answer) {
    ++asks;
    // A GET carries its question in the Data header and not in a body.
    EXPECT_EQ(request.get_header_value("Data"), R"({"text":"why"})");
    answer.set_header("ETag", "one");
    if (request.get_header_value("If-None-Match") == "one") {
      answer.status = 304;
    } else {
      // Counts the full pages sent, so a page fetched anew would be heard as "data 2" and not as
      // the stored "data 1".
      answer.set_content(R"({"data":{"value":)" + std::to_string(++sent) + "}}", "application/json");
    }
  });
  HttpManager http("Test");
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(asked(http, site.at("/page"), HTTPMethodType::GET, HttpTransport::Retrying), "data 1");
  }
  // One full page and three questions make 1 * 10 + 3 = 13: the second and third were answered
  // with 304.
  EXPECT_EQ(sent * 10 + asks, 13);
}

TEST(AnAddress, HasItsValuesBehindIt) {
  PathObject path("users/7", "https://server");
  path.AddKeyword("status", "1");
  path.AddListKeyword("tag", "a");
  path.AddKeyword("status", "2");
  path.AddKeyword("empty", "");
  path.AddListKeyword("tag", "b&c d");
  path.AddArray("ids", std::vector<std::string>{"1", "", "2"}, ",");
  // The second status replaces the first, while each tag stays. The list keywords come last,
  // although the first tag was added before ids.
  EXPECT_EQ(path.GetRequestUrl(), "https://server/users/7?status=2&ids=1%2c2&tag=a&tag=b%26c+d");
  const std::string odd = "100% — a+b/c?\n\"ü\"";
  EXPECT_EQ(UnEscapeURL(EscapeURL(odd)), odd);
  // A percent sign without two hex digits behind it stays as it is.
  EXPECT_EQ(UnEscapeURL("50%&%zz%4"), "50%&%zz%4");
}

TEST(EventsByType, ReachThoseWhoAreThere) {
  EventDispatch events;
  std::string heard;
  // Only the addresses matter: they tell the listeners apart when they register and leave.
  const int one = 1, two = 2, three = 3;
  events.Reg<std::string>(&one, [&](const std::string& text) { heard += "1" + text; });
  events.Reg<std::string>(&one, [&](const std::string&) { heard += "again"; });
  events.Reg<std::string>(&two, [&](const std::string& text) {
    heard += "2" + text;
    events.UnReg<std::string>(&one);
  });
  events.Reg<int>(&three, [&](int number) { heard += std::to_string(number); });
  // The second listener is called before the first and removes it in the middle of the sending, so
  // neither "1a" nor "again" is heard.
  events.Send<std::string>("a");
  events.Send(7);
  events.UnRegAllEvent(&two);
  events.Send<std::string>("b");
  EXPECT_EQ(heard, "2a7");
}
