// Which milestones are reported, and how they reach the server that a deployment names.
#include "engine/app/frame.h"
#include "engine/app/routine.h"
#include "game/data/server_clock.h"
#include "game/services/analytics/mmp_channel.h"
#include "game/services/analytics/mmp_manager.h"
#include "game/services/analytics/tga_manager.h"
#include "tests/game/data/player.h"
#include "tests/site.h"

using namespace game;

namespace {

// Takes the log as one JSON object per line and joins the names of its milestones in the order
// they were written, with a space after each. A missing file counts as an empty log. The file is
// removed afterwards, so the next call sees only what has been written since.
std::string toldIn(const std::filesystem::path& file) {
  std::string names;
  const std::string lines = readFile(file).value_or("");
  for (const std::string_view line : split(lines, '\n')) {
    if (line.empty()) continue;
    const Json event = Json::parse(line);
    if (event.contains("event") && event["event"] == "milestone") {
      names += event["properties"]["name"].get<std::string>() + " ";
    }
  }
  std::filesystem::remove(file);
  return names;
}

}  // namespace

TEST(Milestones, AreToldWhenTheyAreReachedAndThoseOfALifeOnce) {
  Player player;
  const int64_t clock = GameUtils::TimeMgr::synDeltaTime;
  // Each call is a whole run of the manager, from Init to OnAppQuit, and the log is read after the
  // quit. Whatever isn't told again in a later call must therefore have been remembered beyond
  // that run.
  const auto told = [&](const char* event, const Properties& properties, int times = 1) {
    TGAManager::Init();
    for (int i = 0; i < times; ++i) TGAManager::Track(event, properties);
    TGAManager::OnAppQuit();
    return toldIn(player.folder / "events.jsonl");
  };
  // Two starts within one run give a single first_open.
  EXPECT_EQ(told("app_start", {{"resume_from_background", false}}, 2), "first_open ");
  EXPECT_EQ(told("log_in", {{"log_step", 100}}), "");
  // Moves the server's clock on by 86400 seconds, so that the same event that told nothing a
  // moment ago now counts as the next day's. The clock is shared by the whole program, hence its
  // return to the old value below.
  GameUtils::TimeMgr::synDeltaTime += 24 * 60 * 60;
  EXPECT_EQ(told("log_in", {{"log_step", 100}}, 2), "day1_retention ");
  GameUtils::TimeMgr::synDeltaTime = clock;

  EXPECT_EQ(told("ad", {{"step", "REWARD"}, {"result", "FAIL"}, {"source", "廣告體力"}}), "");
  // Each of the five gives rv and powerbuy_rv, and the fifth gives rv_5 between them. Had the
  // failed one above been counted, rv_5 would have come with the fourth.
  EXPECT_EQ(told("ad", {{"step", "REWARD"}, {"result", "SUCCESS"}, {"source", "廣告體力"}}, 5),
            "rv powerbuy_rv rv powerbuy_rv rv powerbuy_rv rv powerbuy_rv rv rv_5 powerbuy_rv ");
  EXPECT_EQ(told("talent_learn", {{"result", "SUCCESS"}, {"type", "BIG"}, {"talentid", 2005}}), "big_talent_5 ");
  EXPECT_EQ(told("talent_learn", {{"result", "SUCCESS"}, {"type", "SMALL"}, {"talentid", 1005}}), "");

  const Properties won{{"result", "Finish"}, {"source", "主線關卡"}, {"first_clear_times", 0}, {"chapter", 5}};
  EXPECT_EQ(told("game_end", won), "chapter_5 ") << "at the first attempt";
  // The entry after won replaces the one of the same name in it, so each case differs from the
  // first in one property.
  EXPECT_EQ(told("game_end", {won, {"first_clear_times", -1}}), "") << "it was cleared before";
  EXPECT_EQ(told("game_end", {won, {"source", "挑戰關卡"}}), "") << "it is a trial";
  player->MissionInfo.SetCurChapter(6);
  const Properties offer{{"step", "FINISH_SERVER"}, {"source", "成長基金"}, {"product_price", 4.99}};
  EXPECT_EQ(told("iap", {offer, {"result", "FAIL"}}), "");
  // With chapter 6 as the current one, the first purchase also tells p_chapter_3 and p_chapter_5.
  // The second purchase below repeats neither.
  EXPECT_EQ(told("iap", {offer, {"result", "SUCCESS"}}), "invest first_iap p_chapter_3 p_chapter_5 iap_24h ");
  // The total is raised by hand to the price of the offer. The next success is then iaptimes_2
  // instead of first_iap, while invest and iap_24h are told again.
  player->UserInfo.TotalRechargeAmount = 4.99;
  EXPECT_EQ(told("iap", {offer, {"step", "CLICK"}}), "");
  EXPECT_EQ(told("iap", {offer, {"result", "SUCCESS"}}), "invest iaptimes_2 iap_24h ");
}

TEST(TheChannel, KeepsAnEventUntilTheServerAcceptsIt) {
  const Player player;
  std::mutex lock;
  std::string heard;
  bool isBusy = true;
  Site<> site;
  // Runs on a thread of the server, so it takes the lock before it adds to what was heard. A busy
  // server refuses "second" by the statusCode in the body alone; the HTTP answer itself is a
  // success.
  site.Post("/submitEvent", [&](const httplib::Request& request, httplib::Response& answer) {
    const std::lock_guard guard(lock);
    const Json body = Json::parse(request.body);
    heard += body["event"].get<std::string>() + (body.contains("args") ? body["args"].dump() : "") + " ";
    answer.set_content(isBusy && body["event"] == "second" ? R"({"statusCode":1})" : R"({"statusCode":0})",
                       "application/json");
  });
  // Runs frames until the expected text has arrived, at most 3000 times. Ten more frames follow,
  // so that the channel can take in the answer and a surplus request would show up. What was heard
  // is handed over and emptied for the next step. If nothing comes, as in the last check, all 3000
  // passes go by first.
  const auto heardUntil = [&](const std::string& last) {
    for (int i = 0; i < 3000; ++i) {
      gameFrame();
      const std::lock_guard guard(lock);
      if (heard.ends_with(last)) break;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    for (int i = 0; i < 10; ++i) gameFrame(), std::this_thread::sleep_for(std::chrono::milliseconds(2));
    return std::exchange(heard, "");
  };

  MMPChannelAPI::Init(site.at("/"));
  MMPChannelAPI::TrackEvent("first", Json::array({12}));
  EXPECT_EQ(heardUntil("first[12] "), "first[12] ");
  MMPChannelAPI::TrackEvent("second");
  EXPECT_EQ(heardUntil("second "), "second ");
  stopAllRoutines();  // the game ends; in its next run the server works again
  isBusy = false;
  // No event is tracked after this Init, so the "second" heard next can only be the one kept from
  // the run before.
  MMPChannelAPI::Init(site.at("/"));
  EXPECT_EQ(heardUntil("second "), "second ");
  stopAllRoutines();
  MMPChannelAPI::Init(site.at("/"));
  EXPECT_EQ(heardUntil("second "), "") << "it was accepted";
  stopAllRoutines();
  MMPChannelAPI::Init("");
}
