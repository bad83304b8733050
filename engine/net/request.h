// Requests to web servers: one client for the whole program.
//
// All requests advance at the start of a frame. Those that have ended by then call back, in the order in which they
// were asked. In a patient headless run the frame waits for the answers, so that each takes one frame and runs repeat.
//
// Certificates are checked: chain, validity and name. Plain http is only allowed for servers on this machine.
//
//   const Request page = ask({.address = address});  // in a variable of its own: see routine.h
//   co_await done(page);
//   if (page.outcome() == Outcome::Ok) read(page.body());
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/app/routine.h"
#include "engine/base/delegate.h"

namespace engine {

enum class Outcome {
  Running,
  Ok,         // the status is below 400
  BadStatus,  // the server answered, but with an error
  NoConnection,
  ConnectTimeout,
  Timeout,
  BadData,  // too long, or it can't be stored
  Aborted,
};

struct Ask {
  std::string method = "GET", address, body;
  std::vector<std::pair<std::string, std::string>> headers;
  float timeout = 8, idleTimeout = 0;  // real seconds; 0: no limit
  size_t mostBytes = 64 << 20;
  std::filesystem::path into;  // the answer goes to this file, which appears when it is complete; until then it ends in
                               // ".temp"
  bool resume = false;         // keeps an incomplete file, and continues it the next time
};

class Request {  // a handle; the request continues if you drop it
 public:
  Request() = default;
  Outcome outcome() const;
  int status() const;                               // HTTP status; 0: no answer yet
  float progress() const;                           // 0 … 1; 0 while the length is unknown
  size_t received() const;                          // bytes, including those of a resumed file
  std::string header(std::string_view name) const;  // of the answer, as soon as it has arrived
  const std::string& body() const;                  // also of an error; if `into` is set, only of an error
  const std::string& error() const;                 // what went wrong, for the log
  void abort();                                     // the callback isn't called

 private:
  friend Request ask(Ask, Delegate<const Request&>);
  friend struct Web;
  struct Exchange;
  explicit Request(std::shared_ptr<Exchange> exchange) : exchange_(std::move(exchange)) {}
  std::shared_ptr<Exchange> exchange_;
};

Request ask(Ask what, Delegate<const Request&> ended = {});

inline Wait done(const Request& request) {
  return until([&request] { return request.outcome() != Outcome::Running; });
}
Wait done(Request&&) = delete;

bool reachable(std::string_view address);  // whether the network leads there

// Simulates a lost network, and its return: without a network no server is reachable, and running requests end.
void setOnline(bool online);

// Delays each request before it is sent, as a slow network would, until the end of the run. The delay counts frames, so
// that a headless run repeats.
void setLateness(float seconds);

}  // namespace engine
