// From a signed frame to its answer: finds the account, checks for repeats, runs the rule, adds the changes.
//
// Each request is one transaction. The rule has its own transaction inside, so that a refused request stores nothing
// but its refusal.
#include <fmt/format.h>

#include "engine/base/log.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/develop.pb.h"
#include "game/protocol/digest.h"
#include "game/protocol/frame.h"
#include "game/protocol/hangup.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/user.pb.h"
#include "server/identity.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::Common;

namespace {

constexpr uint16_t LoginId = 10101, ReportId = 10405;

const Rule* ruleFor(uint16_t request) {
  static const auto rules = [] {
    std::map<uint16_t, Rule> all;
    for (const Rules& module :
         {accountRules(), itemRules(), equipmentRules(), battleRules(), chapterRules(), goldRunRules(), taskRules(),
          shopRules(), boxRules(), stallRules(), cardRules(), purchaseRules(), harvestRules(), talentRules(),
          fundRules(), firstWeekRules(), packRules(), developerRules()}) {
      for (const Rule& rule : module) all.emplace(rule.request, rule);
    }
    return all;
  }();
  const auto found = rules.find(request);
  return found == rules.end() ? nullptr : &found->second;
}

std::unique_ptr<Message> error(int32_t code) {
  auto message = std::make_unique<ErrorMsg>();
  message->set_code(code);
  return message;
}

// An answer of the request's own type with a code, or an ErrorMsg if there is no such type.
std::unique_ptr<Message> refused(uint16_t request, int32_t code) {
  auto answer = PackageFactory::CreateMessage(answerId(request));
  if (!answer || !answer->GetTypeName().ends_with("Response")) return error(code);
  setCode(*answer, code);
  return answer;
}

// The answer for a code that a developer has ordered. Codes for which the game shows a notice come as an ErrorMsg.
std::unique_ptr<Message> fail(Server& server, uint16_t request, int32_t code) {
  switch (code) {
    case UpdateWarn:
    case LoginOnOtherDevice:
    case AccountBanned:
    case ServerRequestTooOften:
      return error(code);
    case ServerMaintain: {  // with its end, an hour from now; the game counts from 8:00 on 1 January 1970
      auto notice = error(code);
      static_cast<ErrorMsg&>(*notice).set_msg(std::to_string(server.now() + 3600 - 8 * 3600));
      return notice;
    }
    default:
      return refused(request, code);
  }
}

// How a repeated request is recognised: stored requests by their cache key and type, purchases by their order, all
// others by their whole content. Of the others, only the last one that changed something is remembered. Requests that
// only read are answered anew, since the answer may have changed.
struct Repeat {
  std::string name, fields;
  bool isKept = false;   // refusals are remembered as well
  bool forGood = false;  // a battle may be reported months later, and must not pay twice
};
Repeat repeatOf(const Message& request, std::string_view guid) {
  if (const auto* purchase = dynamic_cast<const Proto::Pay::PayInAppPurchaseRequest*>(&request)) {
    return {orderName(purchase->preorderid()), ""};
  }
  const uint16_t id = GetMessageId(request);
  if (!guid.empty()) return {std::string(guid), std::to_string(id), true, id == ReportId};
  const std::unique_ptr<Message> said(request.New());
  said->CopyFrom(request);
  uint64_t transaction = 0;
  if (CommonParams* envelope = commonParams(*said)) {
    transaction = envelope->transid();
    envelope->Clear();
  }
  return {"", digest(fmt::format("{} {} {}", id, transaction, said->SerializeAsString()))};
}

void remember(Player& player, const Repeat& repeat, const Message& answer) {
  player.server.database.run(
      "INSERT OR REPLACE INTO answered (player, name, fields, answer, at) VALUES (?, ?, ?, ?, ?)", player.id,
      repeat.name, Blob{repeat.fields}, Blob{answer.SerializeAsString()}, repeat.forGood ? INT64_MAX : player.time);
}

// The earlier answer, with current totals.
bool recall(Player& player, const Repeat& repeat, Message& answer) {
  Rows rows = player.server.database.read(
      "SELECT answer FROM answered WHERE player = ? AND name = ? AND fields IN (?, x'')",  // older entries have no type
      player.id, repeat.name, Blob{repeat.fields});
  if (!rows.next()) return false;
  answer.ParseFromString(rows.text());
  if (CommonData* block = commonData(answer)) refresh(player, *block);
  if (const auto* harvest = answer.GetDescriptor()->FindFieldByName("hangUpDto")) {
    Message* record = answer.GetReflection()->MutableMessage(&answer, harvest);
    static_cast<Proto::HangUp::HangUpDto*>(record)->set_nowtimestamp(uint64_t(player.time));
  }
  return true;
}

Asker identify(Server& server, Message& request) {
  if (const auto* login = dynamic_cast<const Proto::Develop::DevelopLoginRequest*>(&request)) {
    Rows rows = server.database.read("SELECT id FROM account WHERE id = ?", int64_t(login->userid()));
    return rows.next() ? Asker{rows.number()} : Asker{0, LoginFail};
  }
  const CommonParams& who = *commonParams(request);
  return GetMessageId(request) == LoginId ? Asker{accountFor(server, who)} : whoAsks(server, who);
}

std::unique_ptr<Message> act(Server& server, int64_t account, const Rule& rule, const Message& request,
                             const Repeat& repeat) {
  auto answer = PackageFactory::CreateMessage(answerId(rule.request));
  try {
    Transaction attempt(server.database);
    Player player(server, account);
    if (!recall(player, repeat, *answer)) {
      player.tellAll = rule.totals;
      rule.act(player, request, *answer);
      const bool changed = player.changed();
      player[TransId] += changed;
      CommonData* const block = commonData(*answer);
      if (block) tellChanges(player, *block);
      player.save();
      const bool isDeed = changed && block;
      if (!player.gone && (isDeed || !repeat.name.empty())) remember(player, repeat, *answer);
    }
    attempt.commit();
  } catch (const Refusal& refusal) {
    answer = refused(rule.request, refusal.code);
    Player player(server, account);
    player.tellAll = rule.totals;
    if (rule.totals) tellChanges(player, *commonData(*answer));
    player.save();
    if (repeat.isKept) remember(player, repeat, *answer);
  }
  return answer;
}

std::unique_ptr<Message> respond(Server& server, Message& request, std::string_view guid, int32_t ordered) {
  const uint16_t id = GetMessageId(request);
  const Rule* rule = ruleFor(id);
  if (!rule || (rule->developers && !server.developer)) return refused(id, Refused);
  Transaction step(server.database);
  const Asker asker = identify(server, request);
  if (asker.code == LoginFail) return error(LoginFail);
  if (asker.code) return refused(id, asker.code);
  std::unique_ptr<Message> answer;
  if (ordered) {
    answer = fail(server, id, ordered);
    Player player(server, asker.account);
    if (CommonData* block = commonData(*answer)) refresh(player, *block);
  } else {
    answer = act(server, asker.account, *rule, request, repeatOf(request, guid));
  }
  step.commit();
  report(Severity::Plain, fmt::format("{} of {}: {}", id, asker.account, code(*answer)));
  return answer;
}

std::optional<Fault> takeFault(Server& server, uint16_t request) {
  const auto fault = std::find_if(server.faults.begin(), server.faults.end(), [&](const Fault& f) {
    return f.request == request || (f.request == 0 && request >= 10000);  // except for developers' orders
  });
  if (fault == server.faults.end()) return std::nullopt;
  const Fault taken = *fault;
  server.faults.erase(fault);
  return taken;
}

}  // namespace

Reply answer(Server& server, std::string_view frame, std::string_view check, std::string_view guid) {
  const std::lock_guard guard(server.busy);
  server.beginDay();  // a game may run for days
  if (!same(signature(server.signingText, frame), check)) return {403};
  const auto parts = splitFrame(frame);
  if (!parts) return {400};
  const auto request = PackageFactory::CreateMessage(parts->id);
  if (!request) return {200, toFrame(*error(Refused))};
  if (!request->ParseFromArray(parts->body.data(), int(parts->body.size()))) return {400};

  const auto fault = takeFault(server, parts->id);
  const auto is = [&](Fault::Kind kind) { return fault && fault->kind == kind; };
  if (is(Fault::DropBefore)) return {.cut = true};
  Reply reply;
  try {
    reply.body = toFrame(*respond(server, *request, guid, is(Fault::Code) ? fault->value : 0));
  } catch (const StorageError& failure) {  // the game stores important requests and sends them again
    log(Severity::Error, failure.what());
    return {500};
  } catch (const std::exception& failure) {
    log(Severity::Error, fmt::format("{}: {}", parts->id, failure.what()));
    reply.body = toFrame(*refused(parts->id, ServerException));
  }
  if (is(Fault::Short)) ++reply.body[2];
  if (is(Fault::Delay)) reply.delay = fault->value;
  reply.cut = is(Fault::DropAfterCommit);
  return reply;
}

}  // namespace server
