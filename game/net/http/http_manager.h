// Services that speak JSON: a record goes out, a record comes back, and one callback hears how it went.
//
//   HttpManager mail("QuorvelMail");
//   mail.StartPost<MailList>(url, request,
//                            [](const MailList* answer, const std::string& errorMsg, int errorCode) { … }, 60);
//
// Without an answer the callback gets a text with the server's own body in it, and a code: the one that the body gives,
// else the status of HTTP, else 4 for a request that failed, 6 and 7 for one that took too long.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/app/routine.h"
#include "engine/base/delegate.h"
#include "engine/base/guard.h"
#include "engine/net/request.h"
#include "game/engine.h"
#include "game/storage/json_text.h"

namespace game {

enum class HTTPMethodType : uint8_t { none, GET, POST, PUT, DELETE, HEAD, PATCH, OPTIONS };

template <class T>
struct BaseResponse {  // how the services wrap what they answer
  int code = 0;
  std::string message;
  T data;
  static constexpr auto members = std::tuple(FIELDS(BaseResponse, code, message, data));
};

enum class HttpState { none, waitSend, sending, timeTooLong, done };

// Retrying makes three attempts at reaching the server. Of pages that it has had before it asks only whether they have
// changed (http_cache.h), and what goes with a GET travels in the header "Data". No service is asked that way yet.
enum class HttpTransport { Callback, Retrying };

struct NoData {  // goes out as no body at all
  static constexpr std::tuple<> members = {};
  bool empty() const { return true; }
};

class HttpManager;

class HttpObject {  // one request
 public:
  const int Key;  // its number in this run
  const std::string Url;
  HttpState state = HttpState::none;

  int64_t slowTimeBoundaries;  // its manager's at first; what is changed once it was sent has no effect

  void SetHeader(const std::string& key, const std::string& value) { headers[key] = value; }  // until the next frame
  void Dispose();  // nobody hears of it any more

  HttpObject(HttpManager& manager, std::string url);  // for the manager

 private:
  friend HttpManager;
  HttpManager& manager;
  HTTPMethodType type = HTTPMethodType::GET;
  HttpTransport transport = HttpTransport::Callback;
  std::string body;
  std::map<std::string, std::string> headers;
  float timeOut = 0;
  std::function<bool(const std::string& json)> onFinish;  // false: that is no answer
  std::function<void(const std::string& text, int code)> onError;
  Request request;
  Run running;
};

class HttpManager {
 public:
  explicit HttpManager(std::string tag) : Tag(std::move(tag)) {}

  const std::string Tag;   // in the log
  bool UseCrypto = false;  // bodies go through the hooks here, or through those of all managers where it has none
  using Cipher = std::function<std::string(const std::string& body)>;
  Cipher EncryptContentDelgate, DecryptContentDelgate;
  static inline Cipher allHttpEncryptDelgate, allHttpDecryptDelgate;
  int64_t slowTimeBoundaries = -1;  // ms after which a request counts as slow; −1: none does
  Calls<int> OnHttpTimeTooLong;     // how many are slow now
  Calls<const HttpObject&> OnHttpStartEvent, OnHttpFinishedEvent;

  void SetPublicHeader(const std::string& key, const std::string& value) { publicHeaders[key] = value; }
  void ClearAllHttpRequest();
  bool IsIdle() const;
  static bool IsParamsValid(std::span<const std::string> params);  // whether one is MISSING

  template <class T>
  using HttpResponseEvent = std::function<void(const T* response, const std::string& errorMsg, int errorCode)>;

  // isPamarsVaild: something is missing, so nothing is sent and the callback gets an error.
  template <class T, class Data>
  std::shared_ptr<HttpObject> StartRequest(std::string url, HTTPMethodType type, const Data& requestData,
                                           HttpResponseEvent<T> onComplete, float timeOut, bool isPamarsVaild = false,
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
    return start(std::move(url), type, ToJson(requestData), finish, fail, timeOut, isPamarsVaild, transport);
  }
  template <class T, class... Rest>  // here and below: all but the method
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

  std::map<std::string, std::string> publicHeaders;
  std::map<int, std::shared_ptr<HttpObject>> httpObjectMap;
  int slow = 0;
};

}  // namespace game
