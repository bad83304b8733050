/*
 * Answers web requests for mails, announcements and the configuration, and stores new letters. The
 * public `page` locks the server, finds the account that owns the token, chooses a handler by
 * method and path, and wraps its JSON in a common envelope. Rewards are stored with a mail as JSON
 * pairs of item and count: `sendMail` writes them, `rewardsOf` reads them back, and `claim` pays
 * them out.
 */
#include "server/mail.h"

#include <fmt/chrono.h>
#include <google/protobuf/util/json_util.h>

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/base/log.h"
#include "game/protocol/common.pb.h"
#include "game/tables/language.h"
#include "server/identity.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using Json = nlohmann::ordered_json;

namespace {

constexpr int64_t MailKept = 30 * ADay;
constexpr int64_t MailPaid = MailKept + ADay;  // a letter that expires while it is read still gives what lies in it
constexpr Name Heard{"heard"};                 // by announcement: 1 once it was read

// Time 0 gives 1970-01-01T00:00:00Z.
std::string date(int64_t time) { return fmt::format("{:%FT%TZ}", fmt::gmtime(time)); }

// Reads the leading digits, so "12x" gives 12. Text without any, or with too large a number, gives
// 0.
int64_t number(std::string_view text) {
  int64_t value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

std::string told(const std::string& text, const std::string& language) {
  const LanguageRow* row = CsvAssistant::GetLanguageCsv().GetLanguageRowByKey(text);
  // A text that isn't a key of the table is shown as it stands, so a mail can carry either.
  return row ? withLineBreaks(row->*languageColumn(language)) : text;
}

// The text [[1,50],[4,2]] gives 50 of item 1 and 2 of item 4.
std::vector<Count> rewardsOf(const std::string& text) {
  std::vector<Count> rewards;
  for (const auto& reward : Json::parse(text)) rewards.push_back({reward[0].get<int>(), reward[1].get<int64_t>()});
  return rewards;
}

Json listMails(Server& server, int64_t player, const Json& request) {
  Json mails = Json::array();
  // Falls back to English if the request names no language.
  const std::string language = request.value("/clientData/appLanguage"_json_pointer, "en");
  Rows rows = server.database.read(
      "SELECT id, title, text, begins, rewards, read, claimed FROM mail WHERE player = ? AND begins > ? ORDER BY id",
      player, server.now() - MailKept);
  while (rows.next()) {
    Json rewards = Json::array();
    for (const Count& reward : rewardsOf(rows.text(4))) {
      rewards.push_back({{"id", std::to_string(reward.item)}, {"count", reward.count}, {"extraData", ""}});
    }
    const int64_t begins = std::min(rows.number(3), server.now());  // in case the clock was put back
    mails.push_back({{"mailId", rows.text(0)},
                     {"mailType", rewards.empty() ? 2 : 1},
                     {"mailScope", 1},
                     {"mailTitle", told(rows.text(1), language)},
                     {"mailContent", told(rows.text(2), language)},
                     {"effectiveAt", date(begins)},
                     {"expireAt", date(begins + MailKept)},
                     {"rewards", rewards},
                     {"readed", rows.number(5) != 0},
                     {"claimed", rows.number(6) != 0}});
  }
  return {{"mails", mails}};
}

// Returns the same block as a game answer. A mail that was claimed before shows its rewards again but pays nothing,
// since the first answer may have been lost.
Json claim(Server& server, int64_t account, const std::string& id) {
  // Remains unset if no mail matches, which differs from a mail with an empty list of rewards.
  std::optional<std::vector<Count>> rewards;
  bool claimed = false;
  {
    // The condition on the player keeps anyone from claiming another's mail. The inner scope ends
    // this read before the transaction starts.
    Rows rows = server.database.read("SELECT rewards, claimed FROM mail WHERE id = ? AND player = ? AND begins > ?",
                                     number(id), account, server.now() - MailPaid);
    if (rows.next()) {
      rewards = rewardsOf(rows.text(0));
      claimed = rows.number(1) != 0;
    }
  }
  if (!rewards) return {{"code", int(Refused)}, {"data", nullptr}};

  // The mark on the mail and the player's new state are committed together, so neither is stored
  // without the other.
  Transaction step(server.database);
  Player player(server, account);
  if (claimed) player.rewards = *rewards;
  if (!claimed) {
    for (const Count& reward : *rewards) player.give(reward.item, reward.count);
    ++player[TransId];
    server.database.run("UPDATE mail SET read = 1, claimed = 1 WHERE id = ?", number(id));
  }
  Proto::Common::CommonData block;
  player.tellAll = true;
  tellChanges(player, block);
  player.save();
  std::string text;
  (void)google::protobuf::util::MessageToJsonString(block, &text);
  step.commit();
  // The block is sent as a string that itself contains JSON, not as a nested object.
  return {{"code", 0}, {"data", {{"customRewards", text}}}};
}

Json claimMails(Server& server, int64_t player, const Json& request) {
  Json results = Json::array();
  // Each mail has its own transaction and result code, so one that is refused doesn't hold up the
  // others.
  for (const Json& id : request.at("mailIds")) results.push_back(claim(server, player, id));
  return {{"rewards", results}};
}

Json readMail(Server& server, int64_t player, const Json& request) {
  // A missing id becomes an empty text and thus the number 0.
  server.database.run("UPDATE mail SET read = 1 WHERE id = ? AND player = ?", number(request.value("mailId", "")),
                      player);
  return Json::object();
}

Json deleteMails(Server& server, int64_t player, const Json& request) {
  for (const Json& id : request.at("mails")) {
    // Mails go whether or not their rewards were claimed.
    server.database.run("DELETE FROM mail WHERE id = ? AND player = ?", number(id.get<std::string>()), player);
  }
  return Json::object();
}

Json configuration(Server& server, int64_t, const Json&) { return {{"jsonStr", server.configuration}}; }

// /users/PLAYER/announcements, or a single one with its id appended.
Json announcements(Server& server, int64_t account, std::string_view path, bool read) {
  Transaction step(server.database);
  Player player(server, account);
  // The id follows the last slash: /users/7/announcements/12 gives 12. Without an id the last part
  // isn't a number, and the resulting 0 asks for the whole list. The account comes from the token,
  // not from the path.
  const int64_t one = read ? number(path.substr(path.rfind('/') + 1)) : 0;
  // Set before the list is built, so that the answer already shows the announcement as read.
  if (one) player[Heard(one)] = 1;
  Json all = Json::array();
  Rows rows = server.database.read("SELECT id, title, text, begins FROM announcement WHERE begins > ? ORDER BY id",
                                   server.now() - MailKept);
  while (rows.next()) {
    if (one && rows.number(0) != one) continue;
    all.push_back({{"id", rows.text(0)},
                   {"title", rows.text(1)},
                   {"content", rows.text(2)},
                   {"effectiveAt", date(rows.number(3))},
                   {"expireAt", date(rows.number(3) + MailKept)},
                   {"status", player[Heard(rows.number(0))]}});
  }
  player.save();
  step.commit();
  if (!one) return {{"list", all}};
  // The item is null if the announcement doesn't exist or is too old.
  return {{"item", all.empty() ? Json() : all[0]}};
}

struct Route {
  const char *method, *path;
  Json (*answer)(Server&, int64_t player, const Json& request);
  // If true, the page is answered without a known token too, and the handler gets 0 as its player.
  bool isForAll = false;
};
constexpr Route routes[] = {
    {"POST", "/api/v1/mails/list", listMails},       {"POST", "/api/v1/mails/reward/receive", claimMails},
    {"PATCH", "/api/v1/mails/read", readMail},       {"DELETE", "/api/v1/mails", deleteMails},
    {"POST", "/api/v1/config", configuration, true},
};

Page page(int status, int code, const char* message, const Json& data) {
  const Json envelope{{"code", code}, {"message", message}, {"data", data}};
  // By default `dump` throws on invalid UTF-8; `replace` writes a substitute character instead.
  return {status, envelope.dump(-1, ' ', false, Json::error_handler_t::replace)};
}

}  // namespace

Page page(Server& server, std::string_view method, std::string_view path, std::string_view body,
          std::string_view token) {
  // Held until the answer is complete, so requests are handled one at a time and handlers need no
  // locks of their own.
  const std::lock_guard guard(server.busy);
  try {
    const int64_t player = ownerOf(server, token);
    // A missing login is told by the code in the envelope, while the HTTP status stays 200.
    const Page stranger = page(200, LoginFail, "sign in first", nullptr);
    // These paths contain a player and perhaps an id, so they can't be found by the exact
    // comparison with `routes`.
    if (path.starts_with("/users/") && path.find("/announcements") != path.npos) {
      return player ? page(200, 0, "", announcements(server, player, path, method == "PATCH")) : stranger;
    }
    for (const Route& route : routes) {
      if (method != route.method || path != route.path) continue;
      // Parsed only once a route matches: an unknown path gives 404 whatever its body, and a bad
      // body gives 400 even without a login.
      const Json request = Json::parse(body);
      return player || route.isForAll ? page(200, 0, "", route.answer(server, player, request)) : stranger;
    }
    return page(404, Refused, "no such page", nullptr);
  } catch (const Json::exception&) {  // invalid JSON, or unexpected members
    return page(400, Refused, "not understood", nullptr);
  } catch (const std::exception& failure) {
    log(Severity::Error, fmt::format("{}: {}", path, failure.what()));
    return page(500, ServerException, "failed", nullptr);
  }
}

void sendMail(Server& server, int64_t player, std::string_view title, std::string_view text,
              const std::vector<Count>& rewards) {
  Json list = Json::array();
  // Both members are numbers, so the braces make an array such as [1,50], the form that
  // `rewardsOf` reads.
  for (const Count& reward : rewards) list.push_back({reward.item, reward.count});
  server.database.run("INSERT INTO mail (player, title, text, begins, rewards) VALUES (?, ?, ?, ?, ?)", player, title,
                      text, server.now(), list.dump());
}

void announce(Server& server, std::string_view title, std::string_view text) {
  // One row serves all players; who has read it is kept with each player, under `Heard`.
  server.database.run("INSERT INTO announcement (title, text, begins) VALUES (?, ?, ?)", title, text, server.now());
}

}  // namespace server
