// For services that speak JSON: you send a record and receive one, and a single callback reports the result.
//
//   HttpManager mail("QuorvelMail");
//   mail.StartPost<MailList>(url, request,
//                            [](const MailList* answer, const std::string& errorMsg, int errorCode) { … }, 60);
//
// If a request fails, the callback gets a text that includes the server's reply, and a code: the one in the reply,
// otherwise the HTTP status, otherwise 4 for a failed request, or 6 or 7 for a timeout.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/app/routine.h"
#include "engine/base/delegate.h"
#include "engine/base/guard.h"
#include "engine/net/request.h"
#include "game/engine.h"
#include "game/storage/json_text.h"

namespace game {

enum class HTTPMethodType : uint8_t { none, GET, POST, PUT, DELETE, HEAD, PATCH, OPTIONS };

template <class T>
struct BaseResponse {  // the format in which the services wrap their answers
  int code = 0;
  std::string message;
  T data;
  static constexpr auto members = std::tuple(FIELDS(BaseResponse, code, message, data));
};

enum class HttpState { none, waitSend, sending, timeTooLong, done };

// Retrying makes up to three attempts. For cached pages it only asks whether they have changed (http_cache.h), and the
// data of a GET are sent in the header "Data". No service uses it yet.
enum class HttpTransport { Callback, Retrying };

struct NoData {  // sends no body
  static constexpr std::tuple<> members = {};
  bool empty() const { return true; }
};

class HttpManager;

class HttpObject {  // one request
 public:
  const int Key;  // number within this run
  const std::string Url;
  HttpState state = HttpState::none;

  int64_t slowTimeBoundaries;  // initially the manager's; changes after sending have no effect

  void SetHeader(const std::string& key, const std::string& value) { headers_[key] = value; }  // before the next frame
  void Dispose();  // cancels the request; no callback runs

  HttpObject(HttpManager& manager, std::string url);  // only for the manager

 private:
  friend HttpManager;
  HttpManager& manager_;
  HTTPMethodType type_ = HTTPMethodType::GET;
  HttpTransport transport_ = HttpTransport::Callback;
  std::string body_;
  std::map<std::string, std::string> headers_;
  float timeOut_ = 0;
  std::function<bool(const std::string& json)> onFinish_;  // returns false if that isn't a valid answer
  std::function<void(const std::string& text, int code)> onError_;
  Request request_;
  Run running_;
};

class HttpManager {
 public:
  explicit HttpManager(std::string tag) : Tag(std::move(tag)) {}
  ~HttpManager() { ClearAllHttpRequest(); }
  HttpManager(const HttpManager&) = delete;

  const std::string Tag;   // for the log
  bool UseCrypto = false;  // passes bodies through the functions below; if they aren't set, through the static ones
  using Cipher = std::function<std::string(const std::string& body)>;
  Cipher EncryptContentDelegate, DecryptContentDelegate;
  static inline Cipher allHttpEncryptDelegate, allHttpDecryptDelegate;
  int64_t slowTimeBoundaries = -1;  // ms after which a request counts as slow; −1: never
  Calls<int> OnHttpTimeTooLong;     // the number of slow requests
  Calls<const HttpObject&> OnHttpStartEvent, OnHttpFinishedEvent;

  void SetPublicHeader(const std::string& key, const std::string& value) { publicHeaders_[key] = value; }
  void ClearAllHttpRequest();
  bool IsIdle() const;
  static bool IsParamMissing(std::span<const std::string> params);

  template <class T>
  using HttpResponseEvent = std::function<void(const T* response, const std::string& errorMsg, int errorCode)>;

  // isParamMissing: nothing is sent, and the callback gets an error.
  template <class T, class Data>
  std::shared_ptr<HttpObject> StartRequest(std::string url, HTTPMethodType type, const Data& requestData,
                                           HttpResponseEvent<T> onComplete, float timeOut, bool isParamMissing = false,
                                           HttpTransport transport = HttpTransport::Callback) {
    const auto finish = [=](const std::string& json) {
      T response;
      bool read = false;
      parseJsonText(json, [&](const JsonValue& value) { read = readStored(value, response); });
      if (read && onComplete) guarded([&] { onComplete(&response, "", 0); });
      return read;
    };
    const auto fail = [=](const std::string& text, int code) {
      if (onComplete) guarded([&] { onComplete(nullptr, text, code); });
    };
    return start(std::move(url), type, ToJson(requestData), finish, fail, timeOut, isParamMissing, transport);
  }
  template <class T, class... Rest>  // takes StartRequest's arguments without the method; the same below
  auto StartGetResponse(std::string url, Rest&&... rest) {
    return StartRequest<T>(std::move(url), HTTPMethodType::GET, std::forward<Rest>(rest)...);
  }
  template <class T, class... Rest>
  auto StartPost(std::string url, Rest&&... rest) {
    return StartRequest<T>(std::move(url), HTTPMethodType::POST, std::forward<Rest>(rest)...);
  }
  template <class T, class... Rest>
  auto StartPutSend(std::string url, Rest&&... rest) {
    return StartRequest<T>(std::move(url), HTTPMethodType::PUT, std::forward<Rest>(rest)...);
  }
  template <class T, class... Rest>
  auto StartDeleteSend(std::string url, Rest&&... rest) {
    return StartRequest<T>(std::move(url), HTTPMethodType::DELETE, std::forward<Rest>(rest)...);
  }
  template <class T, class... Rest>
  auto StartPatchSend(std::string url, Rest&&... rest) {
    return StartRequest<T>(std::move(url), HTTPMethodType::PATCH, std::forward<Rest>(rest)...);
  }

 private:
  friend HttpObject;
  std::shared_ptr<HttpObject> start(std::string url, HTTPMethodType type, std::string body,
                                    std::function<bool(const std::string&)> onFinish,
                                    std::function<void(const std::string&, int)> onError, float timeOut, bool invalid,
                                    HttpTransport transport);
  Routine send(std::shared_ptr<HttpObject> object);
  Routine refuse(std::shared_ptr<HttpObject> object);
  Ask prepare(const HttpObject& object) const;
  std::string cipher(const Cipher& own, const Cipher& common, const std::string& body) const;
  void leave(HttpObject& object);

  std::map<std::string, std::string> publicHeaders_;
  std::map<int, std::shared_ptr<HttpObject>> httpObjectMap_;
  int slow_ = 0;
};

}  // namespace game
