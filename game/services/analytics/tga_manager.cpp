/*
 * Sends each event to the event log and, while that is open, to MMPManager as well. Callers pass
 * an event's own properties to Track(); the data that all events share come from ofAllEvents(),
 * which Init() hands to the log as a function, so that they need not be passed along. The player's
 * figures are read through standing(), which also feeds the user properties and the groups in the
 * header. The calls for start, pause and quit share inFrontSince to measure the time in the
 * foreground, and quitting closes the log last.
 */
#include "game/services/analytics/tga_manager.h"

#include <fmt/format.h>

#include <ctime>
#include <random>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/items.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/shop/month_cards.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/app_build_config.h"
#include "game/services/analytics/event_log.h"
#include "game/services/analytics/mmp_manager.h"
#include "game/tables/equip.h"

namespace game::TGAManager {

namespace {

// Holds the time of the first start. As long as it reads 0, OnAppStart() has not yet reported
// first_open.
constexpr const char* FirstActive = "Tga_first-active-time";

EventLog service;
double inFrontSince = 0;  // when the game came to the foreground, in seconds since the start

// Other code reaches this one through these two hooks, so UpdateUserData() has to cope with a log
// that isn't open.
AT_START(neighbours().refreshUserProperties = &UpdateUserData, onAnotherPlayer += Delegate<>::to<&Forget>());

// ---- times

std::string utc(int64_t seconds, const char* look) {
  const time_t time = seconds;
  tm parts;
  char text[32];
  // strftime returns the number of characters written, which becomes the string's length. It
  // returns 0 if the text does not fit, and the result is then empty. The longest look used here
  // needs 20 characters, far below 32.
  return {text, std::strftime(text, sizeof text, look, gmtime_r(&time, &parts))};
}
// Second 0 gives "1970-01-01T00:00:00Z" here and "01/01/1970 00:00:00" from clock().
std::string date(int64_t seconds) { return utc(seconds, "%FT%TZ"); }
std::string clock(int64_t seconds) { return utc(seconds, "%m/%d/%Y %T"); }

std::string newGuid() {
  static std::random_device seed;  // not the game's generator: that one is for battles, which must be repeatable
  static std::mt19937_64 chance(uint64_t{seed()} << 32 | seed());
  const uint64_t a = chance(), b = chance();
  // The form of a random UUID, version 4: the third group starts with the fixed digit 4, followed
  // by 12 random bits. In the fourth group, 0x8000 with 14 random bits gives a first digit from 8
  // to b. The last group takes the low 48 bits of b, which don't overlap the 14 used before it.
  return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:012x}", a >> 32, a >> 16 & 0xffff, a & 0xfff,
                     0x8000 | (b >> 48 & 0x3fff), b & 0xffff'ffff'ffff);
}

// The day of registration is day 1. Days begin at midnight in the device's time zone.
int registerDays(int64_t registered) {
  // No registration is known, which is reported as day 0. Without this line, 0 would be taken for
  // a day in 1970 and give a count of many thousands.
  if (registered == 0) return 0;
  const time_t time = registered;
  tm parts;
  localtime_r(&time, &parts);
  parts.tm_hour = parts.tm_min = parts.tm_sec = 0;
  constexpr int Day = 24 * 60 * 60;
  return int((Utils::GetLocalTime() - timegm(&parts)) / Day) + 1;
}

// ---- the player

struct Standing {  // the defaults are for unknown players
  uint64_t id = 0;
  int level = 1, chapter = 1, chapterLevel = 1, chapterWave = 1;
  int greatTalents = 0, talents = 0;
  double paid = 0;
  int gold = 0, diamonds = 0, strands = 0, power = 0;
  int loginDays = 0, registerDays = 0;
};

// Takes one snapshot of the player. Before there is a user it returns the defaults, so that events
// of that time still carry every property, with id 0 and level 1.
Standing standing() {
  GameDataUser* user = VekGame::User();
  if (!user) return {};
  const UserInfoData& info = user->UserInfo;
  return {.id = user->AccountInfo.UserID,
          .level = info.Level,
          .chapter = user->MissionInfo.GetCurChapter(),
          .chapterLevel = user->MissionInfo.BestWaveInChapter,
          .chapterWave = user->MissionInfo.GetWaveId(),
          .greatTalents = user->TalentInfo.TalentAdvanced,
          .talents = user->TalentInfo.TalentOrdinary,
          .paid = info.TotalRechargeAmount,
          .gold = info.Gold,
          .diamonds = info.Diamond,
          .strands = VornethOutside::ItemRules::GetDnaCount(),
          .power = info.Power,
          .loginDays = info.LoginTotalDays,
          .registerDays = registerDays(int64_t(user->AccountInfo.RegisterTime))};
}

std::string monthCards() {
  const auto holds = [](MonthCardType type) {
    const int64_t end = MonthCardManager::Instance().GetCard(type).EndTime;
    // An end of 0 means no card, whatever the clock says. A card still counts in the very second
    // in which it ends.
    return end != 0 && end >= GameUtils::TimeMgr::FakeServeUTC();
  };
  const bool small = holds(MonthCardType::Card), big = holds(MonthCardType::Card_Super);
  return small && big ? "Small_N_Big" : small ? "Small" : big ? "Big" : "None";
}

// The full id would allow others to sign in as the player, so only its end is reported.
std::string loginSource() {
  const std::string id = PlayerPrefsMgr::ChannelLoginId.Get();
  // "abcdef" becomes "…cdef", and an empty id stays empty, without the dots. The minimum keeps the
  // subtraction from wrapping: with three characters, size() - 4 would be a huge position and
  // substr would throw.
  return id.empty() ? id : "…" + id.substr(id.size() - std::min<size_t>(id.size(), 4));
}

// Goes into the shared data of events and into the user properties, so a property added here
// appears in both.
Properties progress(const Standing& now) {
  return {{"user_level", now.level},
          {"max_chapter", now.chapter},
          {"max_chapterlevel", now.chapterLevel},
          {"max_chapterwave", now.chapterWave},
          {"talent_big_max", now.greatTalents},
          {"talent_small_max", now.talents},
          {"total_iap", now.paid},
          {"month_card", monthCards()},
          {"login_source", loginSource()}};
}

Properties ofAllEvents() {
  constexpr int Beijing = 8 * 60 * 60;
  // Read once, so that the three times of an event agree. The Beijing time is the same moment
  // moved on by eight hours before formatting: 22:00 becomes 06:00 of the next day.
  const int64_t time = Utils::GetLocalTime();
  const Standing now = standing();
  return {{"event_time_utc", clock(time)},
          {"event_time_beijing", clock(time + Beijing)},
          {"event_time_utc_t", date(time)},
          {"guid", newGuid()},
          {"version_code", facts().versionCode},
          {"platform", "ANDROID"},
          {"server_id", now.id},
          {"coin_count", now.gold},
          {"dna_count", now.strands},
          {"debug_mode_enable", "false"},
          progress(now),
          {"server_data", AppBuildConfig::IsDebugBuild() ? "test" : "official"},
          {"app_hot_version", PlayerPrefsMgr::HotFixVersion.Get()}};
}

Json toJson(const EquipItemData& piece) {
  const EquipCfgRow* row = piece.CfgRow();
  // A piece whose id has no row in the table becomes an empty object. It still takes its place in
  // a list, so the number of entries stays right.
  if (!row) return Json::object();
  return {{"id", piece.EquipId},
          {"part", row->part},
          {"name", piece.GetName()},
          {"quality", row->quality},
          {"level", piece.Level}};
}

Properties days() {
  const Standing now = standing();
  return {{"regdays", now.registerDays}, {"logindays", now.loginDays}};
}

void endStretch() {  // ends a period in the foreground
  // The exchange also moves the start to the present, so no second is counted in two stretches.
  // Fractions are cut: 12.9 seconds are reported as 12.
  const int seconds = int(now().realTime - std::exchange(inFrontSince, now().realTime));
  Track("app_end", {gear(), {"duration", seconds}, wallet(), days()});
}

}  // namespace

void Init() {
  inFrontSince = 0;
  service.dynamic = ofAllEvents;
  // On the very first start nothing is stored, so the present time is used. It must not be stored
  // here: OnAppStart() recognises a first start by the missing value.
  const int64_t installed = PlayerPrefsEncrypt::GetLong(FirstActive, GameUtils::TimeMgr::FakeServeUTC());
  service.Open(dataFolder() / "events.jsonl", {{"register_time", date(installed)}, {"device_id", facts().model}});
  MMPManager::Init();
}

void Login(uint64_t account) { service.Login(std::to_string(account)); }
void Forget() { service.Forget(); }
void UpdateUserData() {
  // Can be called before Init() or after the end of a run; the player's data are then not even
  // read.
  if (service.IsOpen()) service.SetUser(progress(standing()));
}
void Track(std::string_view event, const Properties& properties) {
  service.Track(event, properties);
  // Only the event's own properties are passed on here, without those from ofAllEvents().
  if (service.IsOpen()) MMPManager::OnEvent(event, properties.json);
}

Properties gear() {
  Json worn = Json::array();
  for (const EquipItemData* piece : EquipManager::Instance().GetWornEquips()) worn.push_back(toJson(*piece));
  Items patterns = EquipManager::Instance().GetScrollDropList();
  // Patterns the player has none of are left out of the report.
  std::erase_if(patterns, [](const DropItemData& pattern) { return pattern.DropCount <= 0; });
  // The qualifier picks the function for items rather than this namespace's listOf(), which takes
  // equipment.
  return {ifAny("equipment", worn), ifAny("scrolls_count", game::listOf(patterns))};
}

Properties wallet() {
  const Standing now = standing();
  return {{"coin_count", now.gold},
          {"diamond_count", now.diamonds},
          {"dna_count", now.strands},
          {"power_count", now.power}};
}

Json listOf(std::span<const EquipItemData> pieces) {
  Json all = Json::array();
  for (const EquipItemData& piece : pieces) all.push_back(toJson(piece));
  return all;
}

void OnAppStart(bool resumed) {
  // Comes before first_open, so a first start reports both, in this order.
  Track("app_start", {gear(), {"resume_from_background", resumed}, wallet(), days()});
  if (PlayerPrefsEncrypt::GetLong(FirstActive) != 0) return;
  // From now on the check above ends the function, so later starts and returns from the background
  // don't report first_open again.
  PlayerPrefsEncrypt::SetLong(FirstActive, GameUtils::TimeMgr::FakeServeUTC());
  Track("first_open");
}

void OnAppPause(bool paused) {
  if (paused) return endStretch();
  // The pause had set the start to its own time; setting it anew keeps the time in the background
  // out of the next duration.
  inFrontSince = now().realTime;
  OnAppStart(true);
}

void OnAppQuit() {
  // Both events must precede Close(), since a closed log drops them.
  endStretch();
  Track("app_quit");
  service.Close();
}

}  // namespace game::TGAManager
