/*
 * Compares events with counters and times in the encrypted preferences, which outlive a run and
 * keep one-time milestones from being repeated. OnEvent picks the handler; the handlers update the
 * stored values and report. Reports that carry a number go straight to the channel and don't
 * appear in the log. Days and payments are taken from the player's data if it is loaded, otherwise
 * from counts kept on the device.
 */
#include "game/services/analytics/mmp_manager.h"

#include <ctime>
#include <map>

#include "engine/app/link.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/glog.h"
#include "game/net/network_global_define.h"
#include "game/services/analytics/mmp_channel.h"
#include "game/services/analytics/tga_manager.h"

namespace game::MMPManager {

namespace {

using namespace PlayerPrefsEncrypt;

double paidBefore = 0;  // what the player had paid in all when the current purchase began

void TrackEvent(std::string name) {
  // "p-chapter_3" becomes "p_chapter_3" in both places. OnEvent has no case for "milestone", so
  // one milestone can't set off another.
  std::ranges::replace(name, '-', '_');
  TGAManager::Track("milestone", {{"name", name}});
  MMPChannelAPI::TrackEvent(name);
}

// Raises a stored number; returns false if it wasn't lower.
bool reach(const char* key, int value) {
  if (value <= GetInt(key)) return false;
  SetInt(key, value);
  return true;
}

const UserInfoData* info() { return VekGame::User() ? &VekGame::User()->UserInfo : nullptr; }
// The device's own counts are a fallback, which is why updateLoginDays and onPurchase keep them up
// to date even when the player's data is there.
int getLoginDays() { return info() ? info()->LoginTotalDays : GetInt("Af_login-day-count"); }
bool isPaid() { return info() ? info()->TotalRechargeAmount > 0 : GetInt("Af_iap-times") > 0; }

void checkPayChapter() {
  const int chapter = VekGame::User() ? VekGame::User()->MissionInfo.GetCurChapter() : 0;
  // The order must be ascending, because reach stores the highest value. At chapter 6 with nothing
  // stored, 3 and then 5 are reported; the other way round, 5 would block 3. The callers make sure
  // that the player has paid.
  for (const int from : {3, 5}) {
    if (chapter >= from && reach("Af_track-pay-chapter", from)) TrackEvent("p-chapter_" + std::to_string(from));
  }
}

void checkPayDay() {
  for (const int from : {2, 7}) {
    if (getLoginDays() >= from && reach("Af_track-pay-days", from)) TrackEvent("p-day" + std::to_string(from));
  }
}

void tellOnce(const char* key, const char* name) {  // keeps the time
  // 0 means not yet told, so the stored time serves as the flag as well.
  if (GetLong(key) != 0) return;
  SetLong(key, GameUtils::TimeMgr::FakeServeUTC());
  TrackEvent(name);
}
void checkFirstActive() { tellOnce("Af_first-active-time", "first_open"); }

int dayOf(int64_t seconds) {  // in the device's time zone
  const time_t time = seconds;
  tm parts;
  localtime_r(&time, &parts);
  // Adding the offset to UTC makes the day change at local midnight. At UTC+8, second 57600 gives
  // (57600 + 28800) / 86400 = 1, although it is still day 0 in UTC.
  return int((seconds + parts.tm_gmtoff) / (24 * 60 * 60));
}

void updateLoginDays() {
  // The last time is read before it is overwritten, since it decides further down whether a new
  // day has begun. Without a first time there is nothing to count from, so checkFirstActive has to
  // run earlier.
  const int64_t first = GetLong("Af_first-active-time"), last = GetLong("Af_last-active-time");
  if (first == 0) return;
  const int64_t now = GameUtils::TimeMgr::FakeServeUTC();
  SetLong("Af_last-active-time", now);
  // Calendar days since the first one, whether the player came or not, unlike the login days
  // below. Someone who starts on day 100 and returns on 101 and 104 gets retention 1 and 4, and
  // day1_retention on 101; a first return on 102 skips day1_retention.
  const int day = dayOf(now) - dayOf(first);
  if (reach("Af_login-day", day)) {
    if (day == 1) TrackEvent("day1_retention");
    MMPChannelAPI::TrackEvent("retention", Json::array({day}));
  }
  if (dayOf(now) > dayOf(last)) SetInt("Af_login-day-count", GetInt("Af_login-day-count") + 1);
  const int days = getLoginDays();
  // Because only a rise counts, another account with fewer login days on the same device reports
  // nothing.
  if (reach("Af_track-day-count", days)) {
    if (days >= 2 && days <= 7) TrackEvent("si_day" + std::to_string(days));
    MMPChannelAPI::TrackEvent("si_day", Json::array({days}));
  }
  if (isPaid()) checkPayDay();
}

void onLogin() {  // only reports new players
  const uint64_t id = VekGame::User() ? VekGame::User()->AccountInfo.UserID : 0;
  // The last reported id is stored, so a repeated first_active of the same player is ignored.
  if (id == 0 || id == GetULong("Af_login-user")) return;
  SetULong("Af_login-user", id);
  TrackEvent("login_finish");
}

void onChapter(int chapter) {
  const bool isNamed = (chapter >= 1 && chapter <= 10) || chapter == 15 || chapter == 20;
  if (isNamed) TrackEvent("chapter_" + std::to_string(chapter));
  MMPChannelAPI::TrackEvent("chapter", Json::array({chapter}));
  // This chapter may be the one that a paying player still lacked; for others, onPurchase checks
  // it at the first purchase.
  if (isPaid()) checkPayChapter();
}

void onAdvert(const std::string& place) {
  const int count = GetInt("Af_ad-times") + 1;
  SetInt("Af_ad-times", count);
  TrackEvent("rv");
  for (const int each : {5, 10, 20}) {
    // Multiples count, not just the first time: the 20th advert reports rv, rv_5, rv_10 and rv_20,
    // and the 40th does so again.
    if (count % each == 0) TrackEvent("rv_" + std::to_string(each));
  }
  // The keys must match the sources that Track_Ad takes from advertPlaces in sdk_analytics.cpp; a
  // place that isn't listed here only counts towards the totals.
  static const std::map<std::string, const char*> places = {{"廣告金幣", "coin-rv"},
                                                            {"廣告體力", "powerbuy-rv"},
                                                            {"SMALL", "normalbox1-rv"},
                                                            {"LARGE", "epicbox1-rv"},
                                                            {"廣告復活", "revival-rv"}};
  if (const auto known = places.find(place); known != places.end()) TrackEvent(known->second);
}

void onTalent(bool isBig, int id) {
  const std::string kind = isBig ? "big_talent" : "talent";
  // Ids of big talents count from 2000 and others from 1000: 2005 becomes big_talent_5, and 1015
  // becomes talent_15. Numbers that aren't named still reach the channel.
  const int number = id - (isBig ? 2000 : 1000);
  const std::vector<int> named = isBig ? std::vector{1, 5, 20, 30, 60} : std::vector{1, 15, 30, 60, 90, 120};
  if (std::ranges::count(named, number)) TrackEvent(kind + "_" + std::to_string(number));
  MMPChannelAPI::TrackEvent(kind, Json::array({number}));
}

void onPurchase(const Json& told) {
  constexpr int Day = 24 * 60 * 60;
  if (told["source"] == "成長基金") TrackEvent("invest");
  MMPChannelAPI::TrackEvent("purchase", Json::array({told["product_price"]}));
  const int before = GetInt("Af_iap-times");
  SetInt("Af_iap-times", before + 1);
  // The total noted at the click is used, because the current one may already include this
  // purchase. Without the player's data, the device's count from before this purchase decides.
  const bool isFirst = info() ? paidBefore == 0 : before == 0;
  TrackEvent(isFirst ? "first_iap" : "iaptimes_2");
  // Chapters and days reached before paying weren't reported then, so they are caught up here.
  if (isFirst) checkPayChapter(), checkPayDay();
  const int64_t first = GetLong("Af_first-active-time");
  // Measured as elapsed time since the first opening, not as a calendar day.
  if (first > 0 && GameUtils::TimeMgr::FakeServeUTC() - first < Day) TrackEvent("iap_24h");
}

void onBox(const std::string& kind) {
  // The keys are the names that box_events.cpp writes as box_type; "NULL" matches none of them.
  static const std::map<std::string, const char*> boxes = {{"SMALL", "normalbox_1"},
                                                           {"LARGE", "epicbox_1"},
                                                           {"TEN", "epicbox_10"},
                                                           {"SUP", "supbox_1"},
                                                           {"SUP10", "supbox_10"}};
  if (const auto known = boxes.find(kind); known != boxes.end()) TrackEvent(known->second);
}

}  // namespace

void Init() { MMPChannelAPI::Init(NetworkGlobalDefine::MilestoneUrl()); }

void OnEvent(std::string_view event, const Json& told) {
  // A property that the event lacks counts as not equal, so the conditions below can ask for names
  // that only some events have.
  const auto is = [&](const char* name, const auto& value) { return told.contains(name) && told[name] == value; };
  const bool succeeds = is("result", "SUCCESS");
  if (event == "app_install") tellOnce("Af_install-time", "app_install");
  if (event == "first_active") onLogin();
  // A return from the background counts days at once. A fresh start only notes the first opening;
  // its days are counted when the login reaches step 100.
  if (event == "app_start") is("resume_from_background", true) ? updateLoginDays() : checkFirstActive();
  // The order matters: updateLoginDays does nothing until the first opening has a time.
  if (event == "log_in" && is("log_step", 100)) checkFirstActive(), updateLoginDays();
  if (event == "guide" && is("step", "FINISH_GROUP")) {
    if (is("guide_id", 5)) TrackEvent("guide_11");
    if (is("guide_id", 3)) TrackEvent("guide_10");
  }
  if (event == "game_end" && is("result", "Finish") && is("source", "主線關卡") && told["first_clear_times"] >= 0) {
    onChapter(told["chapter"]);  // cleared for the first time
  }
  if (event == "revive" && succeeds && is("step", "RESULT") && is("revive_type", 2)) TrackEvent("revival-gem");
  if (event == "buy_power" && succeeds && is("source", "DIAMOND")) TrackEvent("power-gem");
  if (event == "open_box" && succeeds) onBox(told["box_type"]);
  if (event == "ad" && succeeds && is("step", "REWARD")) onAdvert(told["source"]);
  if (event == "talent_learn" && succeeds) onTalent(is("type", "BIG"), told["talentid"]);
  // Noted at the click, before the payment can raise the total; onPurchase compares it with 0.
  if (event == "iap" && is("step", "CLICK")) paidBefore = info() ? info()->TotalRechargeAmount : 0;
  if (event == "iap" && succeeds && is("step", "FINISH_SERVER")) onPurchase(told);
}

void onConversionDataSuccess(const std::string& text) { GLog::Log("onConversionDataSuccess {0}", text); }
void onConversionDataFail(const std::string& text) { GLog::Log("onConversionDataFail {0}", text); }
void onAppOpenAttributionFailure(const std::string& text) { GLog::Log("onAppOpenAttributionFailure {0}", text); }

void onAppOpenAttribution(const std::string& text) {
  GLog::Log("onAppOpenAttribution {0}", text);
  // Parsing without exceptions turns malformed text into a value that isn't an object, so it is
  // ignored.
  const Json told = Json::parse(text, nullptr, false);
  const auto link = told.is_object() ? told.find("link") : told.end();
  if (link != told.end() && link->is_string()) onLink(link->get<std::string>());
}

}  // namespace game::MMPManager
