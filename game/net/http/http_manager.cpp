/*
 * Carries a request from its start to its result, spread over several frames. start puts the
 * object into httpObjectMap_ and launches a routine: refuse for missing parameters, otherwise
 * send. send has prepare build the letter, waits for the answer, and hands the text to onFinish_
 * or an error to onError_. Both routines, and Dispose, take the object out of the map through
 * leave, which sets the state to done and reports the end. The routines do so before they run a
 * callback, so callbacks find the request already closed.
 */
#include "game/net/http/http_manager.h"

#include "engine/app/frame.h"
#include "engine/base/guard.h"
#include "game/net/http/http_cache.h"
#include "game/net/http/quorvel_log.h"

namespace game {

namespace {

constexpr int Attempts = 3;
constexpr float BetweenAttempts = 0.02f;
constexpr int Failed = 4;  // used if there is no better code
constexpr size_t LongestPage = 4 << 20;

const char* nameOf(HTTPMethodType type) {
  // The order must follow HTTPMethodType; none is sent as GET.
  constexpr const char* names[] = {"GET", "GET", "POST", "PUT", "DELETE", "HEAD", "PATCH", "OPTIONS"};
  return names[size_t(type)];
}

struct HttpErrorObject {
  std::optional<std::string> responseJson;  // none: there was no answer
  std::string errorMessage;
  static constexpr auto members = std::tuple(FIELDS(HttpErrorObject, responseJson, errorMessage));
};
struct HttpBaseResponse {
  int code = -1;
  std::string message;
  static constexpr auto members = std::tuple(FIELDS(HttpBaseResponse, code, message));
};

struct Failure {
  std::string message;
  int code = 0;
};
Failure failureOf(const Request& request) {
  switch (request.outcome()) {
    case Outcome::ConnectTimeout:
      return {"Connecting to the server is timed out", 6};
    case Outcome::Timeout:
      return {"The request didn't finished in the given time.", 7};
    case Outcome::Ok:
    case Outcome::BadStatus:
      // Only 200 and 304 count as success. A 204 is an error with the code 204.
      if (request.status() == 200 || request.status() == 304) return {};
      return {"Http error .StatusCode = " + std::to_string(request.status()), request.status()};
    default:
      return {"Request Finished with Error! " + request.error(), Failed};
  }
}

int64_t milliseconds(double since) { return std::llround((now().realTime - since) * 1000); }

bool isAnswered(const Request& request) {
  return request.outcome() == Outcome::Ok || request.outcome() == Outcome::BadStatus;
}

// An address can identify the player, so only its last part is logged.
std::string_view lastPart(std::string_view url) {
  url = url.substr(0, url.find('?'));
  // "shop/list?id=7" gives "list". Without a slash rfind returns npos, and adding 1 makes 0, so
  // the whole text stays.
  return url.substr(url.rfind('/') + 1);
}

// The text of an answer. If the server says that the page hasn't changed, the text comes from the disk.
std::string keep(const std::string& url, const Request& request) {
  HttpCacheManager& cache = HttpCacheManager::Instance();
  HttpCacheObject page{url, request.header("etag"), request.header("last-modified"), request.body()};
  if (request.status() == 304) {
    const HttpCacheObject* kept = cache.GetCache(url);
    if (!kept) return "";
    page.responseData = kept->responseData;
    // AddCache ignores pages without an ETag, so the old one is carried over if the 304 didn't
    // repeat it.
    if (page.ETag.empty()) page.ETag = kept->ETag;
  }
  if (request.status() == 200 || request.status() == 304) cache.AddCache(page);
  return page.responseData;
}

}  // namespace

HttpObject::HttpObject(HttpManager& manager, std::string url)
    : Key([] {
        static int last = 0;
        return ++last;
      }()),
      Url(std::move(url)),
      slowTimeBoundaries(manager.slowTimeBoundaries),
      manager_(manager) {}

void HttpObject::Dispose() {
  // leave has set this state before a callback runs, so a callback that disposes of its own
  // request doesn't destroy the function that is being executed.
  if (state == HttpState::done) return;
  onFinish_ = {};
  onError_ = {};
  running_.stop();
  request_.abort();
  manager_.leave(*this);
}

bool HttpManager::IsParamMissing(std::span<const std::string> params) {
  return std::any_of(params.begin(), params.end(), [](const std::string& param) { return param.empty(); });
}

void HttpManager::ClearAllHttpRequest() {
  // Dispose removes objects from the map, which would invalidate the loop's iterator. The copy
  // also keeps each object alive until its Dispose has returned.
  const auto all = httpObjectMap_;
  for (const auto& [key, object] : all) object->Dispose();
}

bool HttpManager::IsIdle() const {  // a request that was under way when a run ended never completes
  return std::ranges::none_of(httpObjectMap_, [](const auto& one) { return one.second->running_.running(); });
}

std::shared_ptr<HttpObject> HttpManager::start(std::string url, HTTPMethodType type, std::string body,
                                               std::function<bool(const std::string&)> onFinish,
                                               std::function<void(const std::string&, int)> onError, float timeOut,
                                               bool invalid, HttpTransport transport) {
  const auto object = std::make_shared<HttpObject>(*this, std::move(url));
  object->type_ = type;
  object->transport_ = transport;
  object->body_ = std::move(body);
  object->headers_ = publicHeaders_;
  object->timeOut_ = timeOut;
  object->onFinish_ = std::move(onFinish);
  object->onError_ = std::move(onError);
  object->state = HttpState::waitSend;
  httpObjectMap_[object->Key] = object;
  object->running_ = engine::start(invalid ? refuse(object) : send(object));
  return object;
}

Routine HttpManager::refuse(std::shared_ptr<HttpObject> object) {
  // StartRequest thus returns before the callback runs. The state is still waitSend, so leave
  // reports no end of a request that never began.
  co_await nextFrame();
  leave(*object);
  QuorvelLog::LogFormat(Tag, "[StartRequest+ParamsInvalid]: Params are invalid. URL:{0}", lastPart(object->Url));
  object->onError_("Params is invaild", Failed);  // callers know it by this spelling
}

Routine HttpManager::send(std::shared_ptr<HttpObject> object) {
  HttpObject& it = *object;
  co_await nextFrame();
  const double sent = now().realTime;
  const int64_t slowAfter = it.slowTimeBoundaries;
  const int attempts = it.transport_ == HttpTransport::Retrying ? Attempts : 1;
  for (int attempt = 1; attempt <= attempts && !isAnswered(it.request_); ++attempt) {
    if (attempt > 1) co_await realSeconds(BetweenAttempts);
    Ask letter;
    if (!guarded([&] { letter = prepare(it); })) break;  // encryption has failed
    it.request_ = ask(std::move(letter));
    it.state = HttpState::sending;
    QuorvelLog::LogFormat(Tag, "[HttpRequest+Send]: URL = {0},body = {1}", lastPart(it.Url), it.body_.size());
    if (attempt == 1) OnHttpStartEvent(it);
    while (it.request_.outcome() == Outcome::Running) {
      co_await nextFrame();
      // With a boundary of 3000, a request counts as slow from 3001 ms on; a negative boundary
      // switches this off.
      if (it.state != HttpState::sending || slowAfter < 0 || milliseconds(sent) <= slowAfter) continue;
      it.state = HttpState::timeTooLong;
      OnHttpTimeTooLong(++slow_);
    }
  }
  if (attempts > 1 && !isAnswered(it.request_)) {
    QuorvelLog::LogErrorFormat(Tag, "SendRequest Error = {0}", failureOf(it.request_).message);
  }
  if (it.state == HttpState::done) co_return;  // one of the callbacks has cancelled it
  leave(it);

  const bool isPage = it.transport_ == HttpTransport::Retrying && it.type_ == HTTPMethodType::GET;
  // keep stores the text as it arrived, before decryption, so a text from the disk goes through
  // the same decryption as a fresh one.
  std::string json = isPage ? keep(it.Url, it.request_) : it.request_.body();
  const auto read = [&] { json = cipher(DecryptContentDelegate, allHttpDecryptDelegate, json); };
  const bool isRead = guarded(read);
  QuorvelLog::LogFormat(Tag, "[HTTPResponse]:Url = {0},delayTime = {1}, StatusCode = {2} Json = {3}", lastPart(it.Url),
                        milliseconds(sent), it.request_.status(), json.size());
  Failure failure = failureOf(it.request_);
  if (failure.code == 0) {
    // A success ends here. A text that can't be decrypted, or that onFinish_ refuses, becomes a
    // failure with code 4 although the status was fine.
    if (isRead && it.onFinish_(json)) co_return;
    failure = {"DeserializeObject fail.", Failed};
  }
  const auto body = FromJson<HttpBaseResponse>(json);
  const auto answer = isAnswered(it.request_) ? std::optional(json) : std::nullopt;
  // A code of at least 1 in the reply wins: status 500 with code 1203 gives 1203, without a code
  // 500. HttpBaseResponse starts with −1, so a missing code can't be taken for a real one.
  it.onError_(ToJson(HttpErrorObject{answer, failure.message}), body.code >= 1 ? body.code : failure.code);
}

Ask HttpManager::prepare(const HttpObject& object) const {
  Ask what{.method = nameOf(object.type_), .address = object.Url, .timeout = object.timeOut_, .mostBytes = LongestPage};
  auto headers = object.headers_;
  // This is set after the other headers are copied, so it replaces a Content-Type that a caller
  // has set.
  headers["Content-Type"] = UseCrypto ? "application/octet-stream" : "application/json";
  if (object.transport_ == HttpTransport::Retrying && object.type_ == HTTPMethodType::GET) {
    if (!object.body_.empty()) headers["Data"] = object.body_;
    if (const HttpCacheObject* kept = HttpCacheManager::Instance().GetCache(object.Url)) {
      // With these a server can answer 304 without a text, and keep then supplies the stored one.
      headers["If-None-Match"] = kept->ETag;
      if (!kept->LastModified.empty()) headers["If-Modified-Since"] = kept->LastModified;
    }
  } else if (!object.body_.empty()) {
    what.body = cipher(EncryptContentDelegate, allHttpEncryptDelegate, object.body_);
  }
  what.headers.assign(headers.begin(), headers.end());
  return what;
}

// The hooks may throw, so send calls this inside guarded, both directly and through prepare.
std::string HttpManager::cipher(const Cipher& own, const Cipher& common, const std::string& body) const {
  const Cipher& hook = own ? own : common;
  return UseCrypto && hook ? hook(body) : body;
}

void HttpManager::leave(HttpObject& object) {
  // Only the first call finds the key, so the events below can't be repeated for a request.
  if (httpObjectMap_.erase(object.Key) == 0) return;
  const HttpState before = std::exchange(object.state, HttpState::done);
  // A request that is still in waitSend never had its OnHttpStartEvent, so it gets no finishing
  // event either.
  if (before != HttpState::waitSend) OnHttpFinishedEvent(object);
  if (before == HttpState::timeTooLong) OnHttpTimeTooLong(--slow_);
}

}  // namespace game
