/*
 * Holds a queue of events, mirrored in the encrypted preferences, and posts them as JSON.
 * TrackEvent starts a pass over the queue at once unless one is running; a timer that Init starts
 * does the same each minute for what is left. Init has to come first, because an empty server
 * address turns the rest off.
 */
#include "game/services/analytics/mmp_channel.h"

#include <deque>

#include "engine/app/device.h"
#include "engine/net/request.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/app_build_config.h"
#include "game/framework/glog.h"
#include "game/framework/json.h"
#include "game/net/network_global_define.h"

namespace game::MMPChannelAPI {

namespace {

constexpr const char* Stored = "savedChannelEvents";
constexpr size_t Most = 500;

std::string server;
std::deque<Json> events;  // {"evt":name,"time":seconds,"args":list or null}
Run sending;

void save() {
  while (events.size() > Most) events.pop_front();
  PlayerPrefsEncrypt::SetString(Stored, Json(events).dump(-1, ' ', false, Json::error_handler_t::replace));
}

// The user is looked up when the event is sent, not when it happened. Without a known user, userId
// is left out.
std::string bodyOf(const Json& event) {
  const GameDataUser* user = VekGame::User();
  const uint64_t id = user ? user->AccountInfo.UserID : 0;
  Json body{{"event", event["evt"]}};
  if (!event["args"].empty()) body["args"] = event["args"];
  body["eventTime"] = event["time"];
  if (id != 0) body["userId"] = id;
  body.update({{"debug", AppBuildConfig::IsDebugBuild()},
               {"os", 0},
               {"osVer", facts().system},
               {"appBundle", facts().packageId},
               {"appVersion", facts().version},
               {"appVerCode", facts().versionCode},
               {"deviceModel", facts().model},
               {"netVersion", NetworkGlobalDefine::HTTP_PROTO_VERSION}});
  return body.dump(-1, ' ', false, Json::error_handler_t::replace);
}

// A successful request isn't enough: the answer must be an object whose statusCode is 0. If
// statusCode is missing, the null default doesn't equal 0 and the event stays in the queue.
bool isAccepted(const Request& sent) {
  Json answer;
  return sent.outcome() == Outcome::Ok && Utils::TryJsonConvert(sent.body(), answer) && answer.is_object() &&
         answer.value("statusCode", Json()) == 0;
}

Routine sendAll() {
  // Works on a copy, because TrackEvent can add to the queue and save can shorten it while a
  // request is awaited. Events added meanwhile wait for a later pass.
  for (std::deque<Json> due = events; !due.empty(); due.pop_front()) {
    const Json event = due.front();
    const Request sent = ask({.method = "POST",
                              .address = server + "submitEvent?action=clientSubmit",
                              .body = bodyOf(event),
                              .headers = {{"Content-Type", "application/json"}}});
    co_await done(sent);
    const bool accepted = isAccepted(sent);
    GLog::Log("[MMP Channel] {0}: {1}, {2}", event["evt"].get<std::string>(), accepted, sent.status());
    // The event may have moved since the copy was made, or been dropped by the limit, so it is
    // searched by value.
    const auto place = std::ranges::find(events, event);
    if (accepted && place != events.end()) events.erase(place), save();
  }
}

Routine sendEachMinute() {
  // The wait comes after the first round, so events from earlier runs are sent right at the start.
  for (;; co_await seconds(60)) {
    if (!events.empty() && !sending.running()) sending = start(sendAll());
  }
}

}  // namespace

void Init(std::string address) {
  server = std::move(address);
  events.clear();
  if (server.empty()) return;
  Json stored;
  Utils::TryJsonConvert(PlayerPrefsEncrypt::GetString(Stored), stored);
  for (const Json& event : stored) {
    // Sending reads these keys without checking them, so incomplete entries are left behind here.
    const bool isWhole = event.is_object() && event.contains("evt") && event["evt"].is_string() &&
                         event.contains("time") && event.contains("args");
    if (isWhole) events.push_back(event);
  }
  start(sendEachMinute());
}

void TrackEvent(const std::string& name, const Json& args) {
  if (server.empty()) return;
  events.push_back({{"evt", name}, {"time", Utils::GetLocalTime()}, {"args", args.empty() ? Json() : args}});
  save();
  if (!sending.running()) sending = start(sendAll());
}

}  // namespace game::MMPChannelAPI
