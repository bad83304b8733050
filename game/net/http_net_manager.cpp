/*
 * Carries requests to the game server and brings each sender an answer. SendMessage() fills in the
 * envelope, stores the request if asked to, and starts deliver(), which waits for stored requests
 * where that matters, gets an answer through exchange() and hands it to finish(). Stored requests
 * go out through sendKept(), which uses the same exchange() and marks a request as done for the
 * deliver() that waits for it. The routines share isCacheSyncing_, which keeps deliver() and
 * TrySyncAllCache() from starting a second pass, and waiting_, which links a stored name to its
 * sender.
 */
#include "game/net/http_net_manager.h"

#include <optional>

#include "engine/app/run.h"
#include "engine/base/guard.h"
#include "engine/net/request.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/net/account.h"
#include "game/net/audience.h"
#include "game/net/network_global_define.h"
#include "game/net/network_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/frame.h"
#include "game/protocol/values.h"

namespace game {

namespace {

// This counts repeats, so with the first attempt a request is sent at most four times.
constexpr int MostResends = 3;
constexpr uint16_t LoginId = 10101, PurchaseId = 10701, PurchaseQueryId = 10707;
constexpr float TimeOutSeconds = 8, TimeOutSecondsLong = 25;
constexpr int64_t LongestDelay = 60, LongestFailing = 7 * 86400;  // seconds for which the server fails at one request

// Builds the web request anew for each attempt. The signature covers the bytes of the frame, so it
// must be made after the last change to them.
Ask requestTo(const std::string& server, uint16_t id, const std::string& frame, const std::string& name) {
  Ask request{.method = "PUT", .address = server, .body = frame, .mostBytes = LongestFrame};
  request.timeout = id == PurchaseId || id == PurchaseQueryId ? TimeOutSecondsLong : TimeOutSeconds;
  if (started().headless && started().patient) request.timeout = 0;  // a repeatable run must not depend on the load
  request.headers = {{"VekVersion", std::to_string(NetworkGlobalDefine::HTTP_PROTO_VERSION)}, {"VekTime", "0"}};
  if (!name.empty()) request.headers.emplace_back("messageGuid", name);
  request.headers.emplace_back("VekCheck", signature(NetworkGlobalDefine::signingText(), frame));
  request.headers.emplace_back("VekType", std::to_string(id));
  request.headers.emplace_back("GAME_PLATFORM", "Android");
  return request;
}

// The answer has the class that belongs to the request, so a callback can read a failure in the
// same way as a real answer.
std::unique_ptr<Message> errorAnswer(const Message& request, int32_t code) {
  auto answer = PackageFactory::CreateMessage(answerId(GetMessageId(request)));
  setCode(*answer, code);
  return answer;
}

// read() treats the result as a condition, so this relies on Success being zero.
int32_t failure(Outcome outcome) {
  if (outcome == Outcome::Ok) return Success;
  if (outcome == Outcome::BadStatus) return ProtocolError;
  return outcome == Outcome::BadData ? DataProcessingError : ConnectionError;
}

// Turns the outcome of a web request into an answer: the server's own if it can be read, otherwise
// one from errorAnswer().
std::unique_ptr<Message> read(const Request& web, const Message& request) {
  if (const int32_t failed = failure(web.outcome())) {
    GLog::LogError("NetworkManager == RequestResultErrorCode:{0}  RequestNetworkError:{1}", failed, web.error());
    return errorAnswer(request, failed);
  }
  const std::string& bytes = web.body();
  const auto frame = splitFrame(bytes);
  auto answer = frame ? PackageFactory::CreateMessage(frame->id) : nullptr;
  const auto apply = [&](const Proto::Common::CommonData& changes) {
    guarded([&] { NetworkManager::ApplyChanges(changes, GetMessageId(request)); });
  };
  // A non-null answer implies that there is a frame, so frame->body can be used here.
  if (answer && readMessage(frame->body, *answer, apply)) {
    if (code(*answer) == Success) guarded([&] { audience().accepted(*answer); });
    return answer;
  }
  // The tests go from the latest stage to the earliest: a known class with an unreadable body, an
  // unknown id, no bytes, and last a frame that couldn't be split. They differ only in the log;
  // the sender gets DataProcessingError for each.
  if (answer) {
    GLog::LogError("NetworkManager == MessageMergeError {0}", frame->id);
  } else if (frame) {
    GLog::LogError("NetworkManager == PackageFactory.CreateMessage is null {0}", frame->id);
  } else if (bytes.empty()) {
    GLog::LogError("NetworkManager == RequestSuccess but download nothing!");
  } else {
    GLog::LogError("NetworkManager == ByteArrayToMessage size:{0} != length:{1}", namedLength(bytes), bytes.size());
  }
  return errorAnswer(request, DataProcessingError);
}

// The request isn't at fault, so it is tried again later.
bool staysKept(int32_t code) {
  // The first test is a numeric range, so it also covers the codes that are numbered between the
  // two. Renumbering them changes which stored requests survive.
  return (code >= DataProcessingError && code <= NotConnect) || code == ServerMaintain || code == ServerException ||
         code == ServerMaintaining || code == ServerRequestTooOften;
}

void notify(NotificationKind kind, const std::string& message) {
  UIManager::Instance().OpenUI(WindowID::NotificationBoard, NotificationBoardData{kind, message});
}

// Reacts to codes that concern the whole session, whether or not the player waits for the request.
// Codes without a case here are ignored.
void DealWithErrorMsg(uint16_t id, const Proto::Common::ErrorMsg& error) {
  switch (error.code()) {
    case UpdateWarn:
      return notify(NotificationKind::eForceUpdate, error.msg());
    case ServerMaintain:
      return notify(NotificationKind::eServerOff, error.msg());
    case AccountBanned:
      return notify(NotificationKind::eBanned, error.msg());
    case LoginOnOtherDevice:
      return notify(NotificationKind::eLoginOnOtherDevice, {});
    case AccessTokenError:
    case LoginFail:  // a failed login is repeated automatically
      // A failed login must not start another one from here, or the two could go on in a circle.
      if (id != LoginId) NetworkManager::TryLogin();
      return;
    case ServerRequestTooOften:
      return GameUtils::Tips::Show(ETips::Tips_RequestTooOften);
  }
}

// finish() calls this only for requests with ifForce, as it may show the player an error.
void DealWithErrorCode(uint16_t id, int32_t code) {
  if (isNotEnough(code)) GameUtils::User::DoRequestUserGetInfo([] { GLog::Log("RequestUserGetInfo Success"); });
  if (id != LoginId && code == AccessTokenError) {
    EventManager::Dispatcher().PushEvent(EventType::Network_TryLogin);
    GLog::LogError("Network == Error AccessToken try login again");
  }
  // Either the game doesn't know what the server has done, or it offered something that the server refuses.
  const bool isBehind =
      code == ConnectionError || code == DataProcessingError || code == Refused || code == RewardAlreadyGot;
  if (id != LoginId && isBehind) NetworkManager::CatchUp();
  // NotConnect can also mean that stored requests held this one up while the network was there.
  // That case goes to HandleError() instead of the tip about the network.
  if (code == NotConnect && !NetworkManager::IsNetConnect()) {
    GameUtils::Tips::Show(ETips::Tips_NetError);
  } else {
    GameUtils::NetError::HandleError(id, code);
  }
  GLog::LogError("NetworkManager == SendCode:[{0}] errorCode:[{1}]", id, code);
}

}  // namespace

// The state of one request, shared by the routines that handle it and, while its sender waits for
// a stored one, by waiting_. The last member is filled in on construction, so it names the player
// of that moment.
struct HttpNetManager::GameRequest {
  std::shared_ptr<Message> message;
  Answered callback;
  bool ifForce = false;
  std::string name;   // in the cache; empty: not stored
  std::string frame;  // as sent
  std::shared_ptr<Message> answer;
  bool done = false;       // `answer` is final
  bool signedOut = false;  // the login has expired, and signing in again has failed
  std::optional<ScreenHold> busy;
  uint64_t player = VekGame::User()->AccountInfo.UserID;  // who sent it; 0: not known yet

  // Whether another player has signed in since the request was made. A login itself may change the player.
  bool isAnothers() const {
    // If player 7 sent the request and player 9 is signed in now, this is true. With 0 as the
    // sender it is false, so requests from before the first login remain valid after it.
    return player != 0 && player != VekGame::User()->AccountInfo.UserID && GetMessageId(*message) != LoginId;
  }
};

// Lets sendKept() report its result: the caller keeps a shared pointer and reads it when the
// routine has ended.
struct HttpNetManager::Sending {          // of stored requests
  bool canGoOn = false;                   // none of them holds up other requests
  std::shared_ptr<Message> trouble = {};  // the answer that ended it
};

// Calling cache() here opens the stored requests of the current account before the first one is
// sent.
bool HttpNetManager::Init(int moduleType) {
  cache();
  return ModuleBase::Init(moduleType);
}

void HttpNetManager::Reset(int moduleType) {
  ModuleBase::Reset(moduleType);
  kept_ = {};
  waiting_.clear();
  underWay_ = 0;
}

// The order matters: the request is on the disk before it is sent, and it is in waiting_ before
// deliver() starts, so that sendKept() finds this object with its callback instead of reading a
// copy from the disk.
void HttpNetManager::SendMessage(std::shared_ptr<Message> message, Answered callback, bool ifForce, bool ifCache,
                                 const std::string& name) {
  if (!message) return GLog::LogError("NetworkManager == SendMessage message is null!!!");
  if (ifCache) Keep(*message, name);
  // Keep() has removed the access token from this same message, so the envelope must be filled in
  // again before the frame is made.
  if (auto* envelope = commonParams(*message)) *envelope = NetworkManager::GetCommonParams();
  const auto request = std::make_shared<GameRequest>(GameRequest{message, std::move(callback), ifForce});
  request->frame = toFrame(*message);
  if (ifCache) {
    request->name = name;
    waiting_[name] = request;
  }
  // deliver() takes this back just before finish(), so a callback that asks IsIdle() no longer
  // counts its own request.
  ++underWay_;
  engine::start(deliver(request));
}

void HttpNetManager::Keep(Message& message, const std::string& name) {
  if (auto* envelope = commonParams(message)) {
    *envelope = NetworkManager::GetCommonParams();
    envelope->clear_accesstoken();  // it is a secret, and readKept() uses the current one
  }
  cache().append(toFrame(message), name);
}

// Starts the sending and returns at once. Nobody reads the Sending object here; senders that still
// wait learn the result through their own requests.
bool HttpNetManager::TrySyncAllCache() {
  if (cache().names().empty() || isCacheSyncing_) return false;
  engine::start(sendKept(std::make_shared<Sending>(), "login"));
  return true;
}

// Handles one request from start to end.
Routine HttpNetManager::deliver(SharedRequest shared) {
  // The reference stays valid across each co_await because the routine holds the shared pointer as
  // its own parameter.
  GameRequest& request = *shared;
  const bool isKept = !request.name.empty();
  if (request.ifForce) request.busy.emplace(NetDoingType::netdoing_http);
  // Requests that are neither forced nor stored skip this block and go out at once, even while
  // stored ones are being sent.
  if (request.ifForce || isKept) {
    // A pass that is already running may pick this request up from waiting_ and finish it, so the
    // wait also ends when it is done.
    const auto free = [&] { return request.done || !isCacheSyncing_; };
    co_await until(free);
    // canGoOn starts as the state of the network. Offline, sendKept() isn't started and the
    // request fails below; online with nothing stored, it stays true and a forced request goes on
    // to exchange().
    const auto others = std::make_shared<Sending>(Sending{NetworkManager::IsNetConnect()});
    if (others->canGoOn && !request.done && !cache().names().empty()) {
      const Run sending = engine::start(sendKept(others, std::to_string(GetMessageId(*request.message))));
      co_await done(sending);
    }
    // A stored request is sent only by sendKept(). If that hasn't settled it, the sender is told
    // NotConnect now, while the request itself stays on the disk for a later pass.
    if (!request.done && (isKept || !others->canGoOn)) {
      // If maintenance stopped the stored requests, a waiting player gets the server's own answer,
      // so that finish() can show its notice.
      const bool isClosed = others->trouble && code(*others->trouble) == ServerMaintain;
      request.answer = isClosed && request.ifForce ? others->trouble : errorAnswer(*request.message, NotConnect);
      request.done = true;
    }
    // From here on the sender no longer waits. If the request is still stored, a later pass reads
    // it with readKept() and this callback isn't called again.
    waiting_.erase(request.name);
  }
  if (!request.done) {
    const Run asking = engine::start(exchange(shared));
    co_await done(asking);
  }
  --underWay_;
  finish(request);
}

// Repeats the request until its answer is final.
Routine HttpNetManager::exchange(SharedRequest shared) {
  GameRequest& request = *shared;
  const uint16_t id = GetMessageId(*request.message);
  request.signedOut = false;
  // Runs with left at 3, 2, 1 and 0. A lost connection is repeated only in the first round; later
  // rounds follow a new login or a corrected transaction number.
  for (int left = MostResends;; --left) {
    const Request web = ask(requestTo(NetworkGlobalDefine::HTTP_SERVER_URL(), id, request.frame, request.name));
    co_await done(web);
    // The server may have acted anyway. It recognises the repeated frame, and answers again.
    if (left == MostResends && web.outcome() == Outcome::NoConnection && NetworkManager::IsNetConnect()) continue;
    // For another player the answer isn't even read, because reading it would apply its changes to
    // the data of the player who is signed in now.
    request.answer = request.isAnothers() ? errorAnswer(*request.message, NotConnect) : read(web, *request.message);
    const int32_t result = code(*request.answer);
    if (left == 0) co_return;
    // A server that has restored yesterday's copy doesn't know the login any more. Stored requests must still reach it.
    const bool isForgotten = result == LoginFail && !request.name.empty();
    if ((result == AccessTokenError || isForgotten) && id != LoginId) {
      GLog::LogError("HttpNetManager.SendMessage sendcode:{0} receivecode:{1} start ", id, result);
      // Empty while the login runs, then true or false. The callbacks hold their own copies of the
      // pointer, so the value exists for as long as either side needs it.
      const auto loggedIn = std::make_shared<std::optional<bool>>();
      NetworkManager::Login(
          {.loggedIn = [=](const auto&) { *loggedIn = true; }, .failed = [=](int) { *loggedIn = false; }});
      const auto answered = [&] { return loggedIn->has_value(); };
      co_await until(answered);
      request.signedOut = !**loggedIn;
      // A new login can bring in another player, and the request must not be repeated with that
      // player's token.
      if (request.signedOut || request.isAnothers()) co_return;
      if (auto* who = commonParams(*request.message)) {
        // The token is part of the frame, so the frame is rebuilt; requestTo() then signs the new
        // bytes in the next round.
        who->set_accesstoken(NetworkManager::GetCommonParams().accesstoken());
        request.frame = toFrame(*request.message);
      }
    } else if (result == OutOfOrder && commonParams(*request.message)) {
      GLog::LogError("HttpNetManager.SendWebRequest id:{0} code == 100", id);
      // Continues from the last number known here: if TransId is 41, the request is repeated with
      // 42.
      commonParams(*request.message)->set_transid(VekGame::User()->AccountInfo.TransId + 1);
      request.frame = toFrame(*request.message);
    } else {
      co_return;
    }
  }
}

// Sends stored requests, one after the other, until none is left or the server can't take them.
Routine HttpNetManager::sendKept(std::shared_ptr<Sending> sending, std::string why) {
  // Clears the flag on each way out of the routine, including the early co_return. If it stayed
  // set, deliver() would wait on and no further pass could start.
  struct Busy {
    bool& flag;
    explicit Busy(bool& flag) : flag(flag) { flag = true; }
    ~Busy() { flag = false; }
  } const busy(isCacheSyncing_);
  sending->canGoOn = false;
  size_t skipped = 0;  // the oldest ones, at which the server keeps failing
  GLog::Log("HttpNetManager == SyncCachedRequest Begin with cached Count:{0} from {1}", cache().names().size(), why);
  // Removing a request moves the next one to the same index. With A, B and C stored and A skipped,
  // index 1 is B; once B is removed it is C, and once C is removed the size equals skipped and the
  // loop ends.
  while (cache().names().size() > skipped) {
    // Both are copies, since the list and the account can change while the routine waits for the
    // answer.
    const std::string name = cache().names()[skipped], account = cache().account();
    const auto waits = waiting_.find(name);
    const bool isAwaited = waits != waiting_.end();
    // If the sender still waits, its own object is used, so the answer reaches its callback.
    // Otherwise the request is rebuilt from the disk.
    const SharedRequest request = isAwaited ? waits->second : readKept(name);
    if (!request) {
      GLog::LogError("NetworkManager == SyncCachedRequest can't find content by key:{0}", name);
      // An unreadable entry has to go, or the loop would come back to it without end.
      cache().remove(name);
      continue;
    }
    const Run asking = engine::start(exchange(request));
    co_await done(asking);
    if (cache().account() != account) {  // another player has signed in; that player's requests come next
      // The count refers to the list of the earlier account and means nothing in the new one.
      skipped = 0;
      continue;
    }
    const int32_t result = code(*request->answer);
    GLog::Log("HttpNetManager == SyncCachedRequest {0} Code {1}", GetMessageId(*request->message), result);
    // Only ServerException is timed. After 30 seconds of failing the whole pass stops, after 90
    // seconds this request is skipped, and after 604801 seconds it is removed below like a refused
    // one.
    const int64_t failing = result == ServerException ? cache().failingFor(name) : 0;
    if (failing > LongestFailing) {
      GLog::LogError("HttpNetManager == the server always fails at {0} {1}, so it is given up",
                     GetMessageId(*request->message), name);
    } else if (failing > LongestDelay) {
      ++skipped;
      continue;
    } else if (staysKept(result) || request->signedOut) {
      GLog::Log("HttpNetManager == SyncCachedRequest SendWebRequest {0} Fail All as Code is [{1}]", name, result);
      // The server is in trouble or the login is lost, so the later requests would fare no better.
      // canGoOn stays false, which also holds up the forced request that started this pass.
      sending->trouble = request->answer;
      co_return;
    }
    if (result != Success) {
      GLog::Log("HttpNetManager == SyncCachedRequest SendWebRequest {0} Fail One as Code is [{1}] will discard", name,
                result);
      const auto* error = dynamic_cast<const Proto::Common::ErrorMsg*>(request->answer.get());
      // If a sender waits, finish() handles the same error, so doing it here too would show it
      // twice.
      if (error && !isAwaited) DealWithErrorMsg(GetMessageId(*request->message), *error);
    }
    cache().remove(name);
    guarded([&] { audience().settled(name); });
    // Set last, because it releases the deliver() that waits for this request; by then the answer
    // is final and the entry is gone from the disk.
    request->done = true;
  }
  // Reached also when some requests were skipped: they stay stored but don't hold up others.
  sending->canGoOn = true;
}

// Rebuilds a request from its stored frame. The result is null if the content is missing, can't be
// split, has an unknown id or can't be parsed; sendKept() then drops the entry.
HttpNetManager::SharedRequest HttpNetManager::readKept(const std::string& name) {
  const auto bytes = cache().frame(name);
  const auto frame = bytes ? splitFrame(*bytes) : std::nullopt;
  const std::shared_ptr<Message> message = frame ? PackageFactory::CreateMessage(frame->id) : nullptr;
  if (!message || !message->ParseFromString(std::string(frame->body))) return nullptr;
  // A server that has restored yesterday's copy may not know the old login, so use the current one.
  if (auto* who = commonParams(*message)) who->set_accesstoken(NetworkManager::GetCommonParams().accesstoken());
  // There is no callback, and the request belongs to the player who is signed in now. The name
  // goes along as messageGuid, as it did when the request was first sent.
  return std::make_shared<GameRequest>(GameRequest{.message = message, .name = name, .frame = toFrame(*message)});
}

// The callback comes first, so the game has dealt with the answer before error windows open. The
// screen is uncovered last, after those reactions have begun.
void HttpNetManager::finish(GameRequest& request) {
  const int32_t result = code(*request.answer);
  const uint16_t id = GetMessageId(*request.message);
  if (request.callback) guarded([&] { request.callback(*request.answer); });
  if (const auto* error = dynamic_cast<const Proto::Common::ErrorMsg*>(request.answer.get()))
    DealWithErrorMsg(id, *error);
  if (!request.ifForce) return;
  if (result != Success) DealWithErrorCode(id, result);
  request.busy.reset();
}

void HttpNetManager::LogCachedQueue() {
  for (size_t i = 0; i < cache().names().size(); ++i) {
    const std::string& name = cache().names()[i];
    const auto bytes = cache().frame(name);
    const auto frame = bytes ? splitFrame(*bytes) : std::nullopt;
    if (!frame) {
      GLog::LogError("cachedQueue {0}:{1} with no content!!!", i, name);
    } else {  // the content could identify the player
      GLog::Log("HttpNetManager == cachedQueue {0}:{1}: {2}, {3} bytes", i, name, frame->id, bytes->size());
    }
  }
}

// Compares accounts on each call, so a change of player takes effect at the next use without a
// signal. A reference to the names must therefore not be kept across a wait.
RequestCache& HttpNetManager::cache() {
  const std::string account = GameUtils::Common::GetAccountID();
  if (account == kept_.account()) return kept_;
  // Requests from before the first login are stored under the device's id.
  if (kept_.account() == GameUtils::Common::GetDeviceID()) {
    // The requests from before the login move along to the account. For any other change the old
    // account's list is left and the new one is opened.
    kept_.moveTo(account);
  } else {
    kept_.open(account);
  }
  if (!kept_.names().empty()) GLog::Log("HttpNetManager == InitCachedRequest with {0}", kept_.names().size());
  return kept_;
}

}  // namespace game
