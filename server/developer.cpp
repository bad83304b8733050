// Commands for developers and tests. One line of text moves the clock, sends a mail or makes a later request fail:
//
//   time +86400                        reset                       (a new account at the next login)
//   next 10405 drop-after-commit       seed 7                      (draws repeat)
//   next 10405 drop-before             config {"IfShowGDPR":true}  (replaces members)
//   next any code 104                  mail 2,500 1,20             (item and count)
//   next 10101 short                   announce Title|Text
//   delay 10801 9                      chapter 5                   (is the last one open; 99: all are won)

#include <nlohmann/json.hpp>
#include <sstream>

#include "game/protocol/common.pb.h"
#include "game/protocol/develop.pb.h"
#include "game/tables/mission.h"
#include "server/identity.h"
#include "server/mail.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::Develop;

namespace {

// Of the request only the type is used, and it is echoed; everything else comes from the player,
// with a new token.
void loginAs(Player& player, const DevelopLoginRequest& request, DevelopLoginResponse& answer) {
  Proto::Common::CommonParams& envelope = *answer.mutable_commonparams();
  envelope.set_version(9);
  envelope.set_accesstoken(newToken(player.server, player.id));
  envelope.set_transid(uint64_t(player[TransId]));
  answer.set_userid(player.id);
  answer.set_logintype(request.type());
  answer.set_coins(int32_t(player[Item(Gold)]));
  answer.set_diamonds(int32_t(player[Item(Diamonds)]));
  answer.set_level(uint32_t(player[Level]));
  answer.set_exp(uint32_t(player[Exp]));
  answer.set_chapterid(int32_t(player[Chapter]));
  answer.set_missionid(uint32_t(player[Chapter]));
}

void changeResource(Player& player, const DevelopChangeResourceRequest& request, DevelopChangeResourceResponse&) {
  if (request.resnum() >= 0) player.give(request.itemid(), request.resnum());
  // Widened before the minus, because the smallest negative number has no positive counterpart in
  // its own type.
  if (request.resnum() < 0) player.pay(request.itemid(), -int64_t(request.resnum()));
}

// "next 10405 code 112", "delay 10801 9"
Fault readFault(const std::string& order, std::istringstream& line) {
  static const std::map<std::string, Fault::Kind> kinds{{"drop-before", Fault::DropBefore},
                                                        {"drop-after-commit", Fault::DropAfterCommit},
                                                        {"code", Fault::Code},
                                                        {"short", Fault::Short}};
  std::string request, kind;
  // Delay is the kind that stays for the order "delay", which has no word for it. "next 10405 code
  // 112" ends as Code for request 10405 with value 112, and "delay 10801 9" as Delay for 10801
  // with value 9.
  Fault fault{Fault::Delay, 0, 0};
  line >> request;
  if (order == "next") {
    line >> kind;
    const auto known = kinds.find(kind);
    need(known != kinds.end());
    fault.kind = known->second;
  }
  // These two kinds need a number and are refused without one; the others keep the value 0.
  if (fault.kind == Fault::Code || fault.kind == Fault::Delay) need(bool(line >> fault.value));
  fault.request = request == "any" ? 0 : std::atoi(request.c_str());
  return fault;
}

void openChapter(Player& player, int64_t chapter) {
  // Counts up from key 1 and stops at the first gap. With missions 1 to 20 it ends at 21, so
  // chapter 99 becomes 21, and 20 counts as cleared.
  int64_t end = 1;  // one past the last chapter
  while (CsvAssistant::GetMissionCsv().GetRowByKey(int(end))) ++end;
  need(chapter >= 1);
  player[Chapter] = std::min(chapter, end);
  // These records belong to the current chapter. Left alone, the old best wave would make gifts of
  // the new chapter look reached.
  player[BestWave] = player[BestSeconds] = 0;
}

// The first word chooses the branch, and the rest of the line stays in the stream for that branch
// to read. Faults, clock, dice and configuration belong to the server, not to this player.
void tools(Player& player, const DevelopToolsRequest& request, DevelopToolsResponse& answer) {
  Server& server = player.server;
  std::istringstream line(request.params());
  std::string order;
  line >> order;
  if (order == "next" || order == "delay") {
    server.faults.push_back(readFault(order, line));
  } else if (order == "time") {
    int64_t seconds = 0;
    need(bool(line >> seconds));
    // Shifts add up: "time +86400" sent twice puts the clock two days ahead, and a negative number
    // takes it back.
    server.ahead += seconds;
  } else if (order == "chapter") {
    int64_t chapter = 0;
    // If no number can be read, chapter is 0 and openChapter refuses it.
    line >> chapter;
    openChapter(player, chapter);
  } else if (order == "seed") {
    uint64_t seed = 0;
    need(bool(line >> seed));
    server.dice = Random(seed);
  } else if (order == "reset") {
    server.database.run("DELETE FROM account WHERE id = ?", player.id);
    player.gone = true;
  } else if (order == "config") {
    // With exceptions turned off, broken JSON gives a discarded value, which is not an object and
    // so is refused below.
    const auto members = nlohmann::ordered_json::parse(line, nullptr, false);
    need(members.is_object());
    auto all = nlohmann::ordered_json::parse(server.configuration);
    // Only top-level members are merged. A nested object is replaced whole, so members missing
    // from the new one are lost.
    all.update(members);
    server.configuration = all.dump();
  } else if (order == "mail") {
    std::vector<Count> rewards;
    char comma = 0;
    // Reads pairs until one doesn't parse: "2,500 1,20" gives 500 of item 2 and 20 of item 1.
    // Without any pair the mail is sent with no rewards.
    for (Count reward{}; line >> reward.item >> comma >> reward.count;) rewards.push_back(reward);
    sendMail(server, player.id, "From the gardeners", "With our thanks.", rewards);
  } else if (order == "announce") {
    std::string title, text;
    // Skips the space after the order, then reads up to the bar. Without a bar the whole rest is
    // the title and the text stays empty.
    std::getline(line >> std::ws, title, '|');
    std::getline(line, text);
    announce(server, title, text);
  } else {
    refuse();
  }
  answer.set_respdata("done");
}

}  // namespace

Rules developerRules() {
  return {rule<loginAs>(false, true), rule<changeResource>(false, true), rule<tools>(false, true)};
}

}  // namespace server
