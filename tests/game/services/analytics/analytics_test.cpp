// The contents of the event file: after a whole run, after answers of the server, and when it gets too large.
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include <sstream>

#include "engine/app/device.h"
#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "engine/scene/object.h"
#include "game/data/kept_offers.h"
#include "game/flow/main_object.h"
#include "game/framework/text.h"
#include "game/net/audience.h"
#include "game/net/local_server.h"
#include "game/net/network_manager.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/user.pb.h"
#include "game/services/analytics/event_log.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/services/analytics/tga_manager.h"
#include "tests/game/data/player.h"

using namespace game;

namespace {

// Returns the events in the order of the file. Lines of another kind, without "event", are passed
// over, and a missing file gives no events.
std::vector<Json> eventsIn(const std::filesystem::path& file) {
  std::vector<Json> events;
  std::istringstream lines(readFile(file).value_or(""));
  for (std::string line; std::getline(lines, line);) {
    if (Json all = Json::parse(line); all.contains("event")) events.push_back(std::move(all));
  }
  return events;
}

// ---- the properties of each event: i a whole number, f a fraction, b yes or no, t a text, l a list; ? not always
// there

const std::string gear = "equipment:l? scrolls_count:l? ", items = "scrolls_num:l? equipment_num:l? item_num:l? ",
                  wallet = "coin_count:i diamond_count:i dna_count:i power_count:i ", days = "regdays:i logindays:i ",
                  counts = "coin_num:i diamond_num:i dna_num:i exp_num:i small_key_num:i large_key_num:i power_num:i ",
                  where = "source:t chapter:i difficulty:i wave:i wave_type:i ",
                  choice = "skill_already_learn:l? user_level:i skill_show:l ";
// A name may appear twice in one event, once in its own list and once in the list for all events,
// as user_level does for the skill events. faultsOf goes by the first mention.
const std::map<std::string, std::string> shapes = {
    {"app_start_loading", ""},
    {"app_install", ""},
    {"app_start", gear + "resume_from_background:b " + wallet + days},
    {"first_open", ""},
    {"first_active", ""},
    {"log_in", "log_step:i error_code:t? "},
    {"get", counts + items + "source:t product_id:t shop_id:i if_ad:b chapter:i? wave:i? "},
    {"cost", counts + items + "source:t if_ad:b chapter:i wave:i "},
    {"game_start",
     gear + wallet + "times:i? source:t chapter:i difficulty:i power_num:i step:t atk:i hpmax:i if_old:b "},
    {"game_skill_panel_pop", choice},
    {"game_learn_skill", choice + where + "skill_select:i "},
    {"guide", "guide_id:i guide_sub_id:i step:t "},
    {"open_window", "windowid:t "},
    {"wave_end", where + "chapter_level:i harm_num:i times:i recover_num:i hpmax_now:i blood_left:i coin_num:i atk:i "
                         "atk_now:i hpmax:i "},
    {"game_end", gear + where + wallet +
                     "coin_num:i exp_num:i diamond_num:i? dna_num:i? small_key_num:i? large_key_num:i? power_num:i? "
                     "skill_already_learn_list:l? duration:i duration_noboss:i boss_harm:f chapter_level:i "
                     "monster_num:i kill_source:i slot_times:i result:t revive:l new_record:b first_clear_times:i "
                     "items_list:l? slot_list:l? "},
    {"equip_levelup",
     "coin_count:i source:t equipment_id:i level:i level_num:i scrolls_id:i scroll_count:i coin_num:i "
     "result:t error_code:t "},
    {"equip_leveldown", "equipment_id:i equipment_lv:i scrolls_id:i scroll_count:i coin_num:i "},
    {"equip_merge", "equipment_get:l? equipment_cost:l? source:t result:t error_code:t "},
    {"ad", "item_num:l? source:t chapter:i step:t result:t error_code:t "},
    {"open_box", "source:t box_type:t equipment_num:l result:t error_code:t diamond_num:i "},
    {"buy_power", "source:t result:t error_code:t diamond_num:i times:i "},
    {"rate", "step:t rate:i "},
    {"app_end", gear + "duration:i " + wallet + days},
    {"app_quit", ""},
    {"milestone", "name:t "}};
// Expected in every event besides its own properties, even before anybody has signed in.
const std::string always =
    "event_time_utc:t event_time_beijing:t event_time_utc_t:t guid:t version_code:i platform:t server_id:i "
    "coin_count:i dna_count:i debug_mode_enable:t user_level:i max_chapter:i max_chapterlevel:i max_chapterwave:i "
    "talent_big_max:i talent_small_max:i total_iap:f server_data:t app_hot_version:t month_card:t login_source:t "
    "register_time:t device_id:t ";

char kindOf(const Json& value) {
  // Whole numbers have to be asked for first, since is_number is true for them as well. Null and
  // objects give '-', which matches no kind and so counts as a fault.
  if (value.is_number_integer()) return 'i';
  return value.is_number() ? 'f' : value.is_boolean() ? 'b' : value.is_string() ? 't' : value.is_array() ? 'l' : '-';
}

// Strikes each expected property from a copy of the event. What is left at the end was not
// expected and is reported too, so a property that is new in the game has to be entered in shapes
// or always. An empty result means that nothing is wrong.
std::string faultsOf(const Json& event) {
  const auto shape = shapes.find(event["event"].get<std::string>());
  if (shape == shapes.end()) return "unknown";
  Json left = event["properties"];
  std::string faults;
  std::istringstream wanted(shape->second + always);
  std::set<std::string> names;
  for (std::string each; wanted >> each;) {
    const std::string name = each.substr(0, each.find(':'));
    // The first mention has already struck the name from the copy, so a second one would wrongly
    // look missing.
    if (!names.insert(name).second) continue;
    const bool isMissing = !left.contains(name);
    if (isMissing && each.ends_with('?')) continue;
    // The letter of the kind follows the colon: in "times:i?" the name has 5 characters, so it is
    // at place 6. The test for a missing name must come first, because reading it with [] would
    // add it. A property marked with ? may be absent, but if it is there its kind has to fit.
    if (isMissing || kindOf(left[name]) != each[name.size() + 1]) faults += each + " ";
    left.erase(name);
  }
  return left.empty() ? faults : faults + "and has " + left.dump();
}

// ---- events after answers of the server

// The event's own properties, without empty ones and without those of the last battle.
std::string brief(const Json& event) {
  Json own;
  for (const auto& [name, value] : event["properties"].items()) {
    // The properties that all events share start with this one and are written after the event's
    // own, so everything of interest has been seen by now. This depends on Json keeping the order
    // of the file.
    if (name == "event_time_utc") break;
    const bool isBattle = name == "chapter" || name == "wave";
    if (value != 0 && value != "" && value != false && !isBattle) own[name] = value;
  }
  // Gives texts such as get{"power_num":5,"source":"…","if_ad":true}, short enough to be compared
  // as a whole.
  return event["event"].get<std::string>() + own.dump();
}

}  // namespace

// Plays the game from its first start to its end by a script, on the local server, and then reads
// the file that this leaves. The checks cover the shape of each event, the order of the story, a
// few results, and that nothing secret got into the file.
TEST(ARun, TellsItsStoryAndNoSecrets) {
  const auto folder = std::filesystem::temp_directory_path() / ("told-" + std::to_string(getpid()));
  const std::string account = "somebody-at-the-games-service-4711";
  writeFile(folder / "script", R"(veteran
until MainUIPanel
wait 1
give 1 100
give 2 5000
give 1101 50
give 3010101 1
wait 1
open ScoreUIPanel
wait 0.5
close ScoreUIPanel
tap Start
until InGameBattle
wait 2
play 25
open InGamePause
wait 0.5
close InGamePause
hurt 1000000
until InGameGameOver
wait 4
tap Buttons/OK
until SystemUnlockUIPanel
wait 2
tap Close/child/Button
wait 2
tap Button_1/child/child/Button
wait 1
tap item_0/Item/Root/Back
wait 1
tap Lower/Upgrade
wait 2
tap Head/Apart
wait 1
tap Card/Sure
wait 2
key 27
wait 0.6
tap Bar/Power
wait 0.6
tap Video/Watch
wait 9
tap Bar/Power
wait 0.6
tap Diamonds/Buy
wait 1
away
battle 1
wait 3)");
  // The path is relative, so the test has to be started from the folder that contains build.
  setContentFolder("build/content");
  std::string token, device;
  // The token and the device's number are made during the run, so they are picked up at the login
  // to be searched for afterwards.
  const auto hear = Delegate<const Proto::User::UserLoginResponse&, bool>::with({}, [&](const auto& answer, bool) {
    token = answer.accesstoken();
    device = facts().deviceId;
  });
  audience().loggedIn += hear;
  const auto begin = [&] {
    // The account has a telling name, so that any trace of it in the file can be found.
    settings().set("Debug_GamesAccount", account);
    create("Main").add<Main>();
  };
  const Start start{.headless = true, .script = folder / "script", .data = folder / "data"};
  ASSERT_EQ(run(start, Delegate<>::with({}, begin)), 0);
  // The delegate writes to locals of this test and must not be called after it.
  audience().loggedIn -= hear;
  LocalServer::stop();

  const std::filesystem::path file = folder / "data/events.jsonl";
  const std::vector<Json> events = eventsIn(file);
  // The test later reads the first and the last event, which an empty list does not have.
  ASSERT_FALSE(events.empty());
  std::string story, results;
  // A set, because neither the order of the login steps nor their repetition matters here, just
  // that each was reached.
  std::set<int> steps;
  for (const Json& event : events) {
    // Every event is checked for its shape, also the details that the story leaves out below.
    EXPECT_EQ(faultsOf(event), "") << event;
    const std::string name = event["event"];
    const Json& told = event["properties"];
    if (name == "log_in") steps.insert(told["log_step"].get<int>());
    if (name == "game_end") results += told["result"].get<std::string>() + " ";
    if (name == "get" && told["if_ad"] == true) results += "advert " + told["power_num"].dump() + " ";
    if (name == "equip_levelup") results += "level " + told["level"].dump() + " ";
    // "_skill" covers both the panel of skills and the learning of one.
    const bool isDetail =
        name == "log_in" || name == "milestone" || name == "wave_end" || name.find("_skill") != std::string::npos;
    if (!isDetail) story += name + " ";
  }
  // The story follows the script: four gets for the four gifts, two rate events for the score
  // panel that is opened and closed, app_end and app_start for going away and coming back. The
  // second battle is still going on when the script ends, so its game_end comes just before the
  // last app_end.
  EXPECT_EQ(
      story,
      "app_start_loading app_install app_start first_open first_active get get get get rate rate "
      "cost game_start open_window game_end get cost equip_levelup get equip_leveldown ad ad get ad buy_power get cost "
      "buy_power "
      "app_end app_start "
      "game_start game_end app_end app_quit ");
  // The player dies of the 1000000 damage, the upgrade leads to level 2, and the advert brings 5
  // power. The battle that the script cuts off ends with KillApp.
  EXPECT_EQ(results, "PlayerDead level 2 advert 5 KillApp ");
  EXPECT_EQ(steps, std::set({1, 10, 20, 30, 40, 50, 60, 70, 80, 90, 100}));

  // The first event comes before the login and the last one after it, so they show how the account
  // is filled in: empty at first, later the same number as server_id, written as text.
  const Json &first = events.front(), &last = events.back();
  EXPECT_EQ(first["account"], "");  // nobody is signed in yet
  EXPECT_EQ(first["properties"]["server_id"], 0);
  EXPECT_EQ(first["properties"]["user_level"], 1);
  EXPECT_EQ(last["account"], std::to_string(last["properties"]["server_id"].get<uint64_t>()));
  // Only the last four characters of the account are told, which is enough to tell accounts apart
  // roughly without naming them.
  EXPECT_EQ(last["properties"]["login_source"], "…4711");
  // The search goes through the raw text, so it also covers the lines that eventsIn passes over.
  const std::string all = readFile(file).value();
  for (const std::string& secret : {token, account, device}) {
    // Makes sure that the run really yielded the token and the device's number, without which the
    // search below would say nothing.
    EXPECT_FALSE(secret.empty());
    EXPECT_EQ(all.find(secret), std::string::npos) << secret;
  }
  std::filesystem::remove_all(folder);
}

TEST(AnAnswer, IsToldByWhatItBringsAndCosts) {
  Player player;
  Heard log;
  // A thing that is listed twice is told with its last count and not the sum: 100 and 50 coins
  // give 50. The unknown 99 is left out. Equipment, or a reward for a level without the level
  // itself, tells nothing. A request without a known source is told as "NULL" and logged as an
  // error.
  const struct {
    int request;
    const char *changes, *told;
  } cases[] = {
      {10605, "reward {configId: 4 count: 5}", R"(get{"power_num":5,"source":"購買體力","if_ad":true})"},
      {10503, "reward {configId: 2 count: 100} reward {configId: 2 count: 50} reward {configId: 99 count: 1}",
       R"(get{"coin_num":50,"source":"任務"})"},
      {10503, "equipment {equipId: 3010101} updateUserLevel {isChange: true levelUpReward {configId: 3 count: 2}}", ""},
      {NetworkManager::ByMail,
       "reward {configId: 8 count: 1} updateUserLevel {isChange: true userLevel {level: 3} levelUpReward {configId: 3 "
       "count: 2}}",
       R"(get{"item_num":[{"id":8,"count":1}],"source":"郵件"}levelup{"dna_num":2,"level":3})"},
      {10305, "costItems {key: 1101 value: 2} costItems {key: 2 value: 90} deleteEquipIds: 3010101",
       R"(cost{"coin_num":90,"scrolls_num":[{"id":1101,"count":2}],"equipment_num":[{"id":3010101,"count":1}],)"
       R"("source":"裝備升級"})"},
      {12345, "reward {configId: 1 count: 1}", R"(get{"diamond_num":1,"source":"NULL"})"},
  };
  // The click belongs to the first answer alone: its get has if_ad true and no later one does. It
  // comes before Init, so it leaves no event of its own in the first file.
  SdkAnalytics::Track_Ad(AdsShowType::ePowerBuy, SdkAnalytics::Const_Click);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.changes);
    Proto::Common::CommonData changes;
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(c.changes, &changes));
    // Each case has its own file: Init opens it, OnAppQuit finishes it so that it can be read, and
    // it is removed afterwards.
    TGAManager::Init();
    audience().changed(changes, c.request);
    TGAManager::OnAppQuit();
    std::string told;
    for (const Json& event : eventsIn(player.folder / "events.jsonl")) {
      // Starting and quitting add app_ events to each file, which are not part of the answer.
      if (!event["event"].get<std::string>().starts_with("app_")) told += brief(event);
    }
    EXPECT_EQ(told, c.told);
    std::filesystem::remove(player.folder / "events.jsonl");
  }
  EXPECT_TRUE(log.has("m_get_request_id:12345 error"));
}

TEST(AnAnswer, ToThePlayerIsNotForTheAdvertOfTheOneBefore) {
  Player player;
  TGAManager::Init();
  SdkAnalytics::Track_Ad(AdsShowType::ePowerBuy, SdkAnalytics::Const_Click);
  // The click and the answer are the ones that gave if_ad true in the test above. Forgetting the
  // player in between must also forget the click, or the next player's reward would be put down to
  // an advert.
  neighbours().forgetPlayer();
  Proto::Common::CommonData changes;
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString("reward {configId: 4 count: 5}", &changes));
  audience().changed(changes, 10605);
  TGAManager::OnAppQuit();
  const std::vector<Json> events = eventsIn(player.folder / "events.jsonl");
  const auto got = std::ranges::find(events, "get", [](const Json& event) { return event["event"]; });
  ASSERT_NE(got, events.end());
  EXPECT_EQ((*got)["properties"]["if_ad"], false);
}

TEST(TheFileOfEvents, KeepsTheNewestAndForgetsWhoHasGone) {
  // The file gets a folder of its own, because the whole folder is deleted at the end.
  const auto file = std::filesystem::temp_directory_path() / ("events-" + std::to_string(getpid())) / "events.jsonl";
  EventLog log;
  // These properties would be added to each event. Leaving them empty makes the last line of the
  // file predictable to the letter.
  log.dynamic = [] { return Properties(); };
  log.Track("too early", {});
  log.Open(file, {});
  const int count = 1000;
  // Each text takes a 400th of the largest size, so 1000 events make about two and a half times
  // what the file may hold.
  for (int i = 0; i < count; ++i) log.Track("full", {{"number", i}, {"text", std::string(EventLog::Most / 400, 'x')}});
  log.Flush();
  EXPECT_LE(std::filesystem::file_size(file), EventLog::Most);
  const std::vector<Json> kept = eventsIn(file);
  // Fewer than 400 events can fit. More than 100 must be left, so that shortening the file does
  // not throw away nearly everything.
  ASSERT_GT(kept.size(), 100);
  // The numbers must run without a gap up to the newest: if 300 are kept, they are 700 to 999.
  for (size_t i = 0; i < kept.size(); ++i) EXPECT_EQ(kept[i]["properties"]["number"], count - kept.size() + i);

  log.Login("1000001");
  log.Forget();
  log.Track("afterwards", {});
  log.Close();
  log.Track("too late", {});
  // Forget removed the earlier events as well as the account, so the only line is the one tracked
  // after it, with an empty account although Login had set one. What is tracked after Close is not
  // written.
  EXPECT_EQ(readFile(file), "{\"event\":\"afterwards\",\"account\":\"\",\"properties\":{}}\n");
  std::filesystem::remove_all(file.parent_path());
}
