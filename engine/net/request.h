// Requests to web servers: one client for the whole program.
//
// All of them advance together at the start of a frame. What has ended by then calls back there, in the order in which
// it was asked for. A headless run that is patient waits for its answers, so that each costs one frame and runs repeat.
//
// Certificates are checked, chain, validity and name. Plain http is for servers on this machine; any other address is
// never asked.
//
//   const Request page = ask({.address = address});  // a name of its own: see routine.h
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
  Ok,         // with a status below 400
  BadStatus,  // the server answered, but with an error
  NoConnection,
  ConnectTimeout,
  Timeout,
  BadData,  // too much of it, or it can't be stored
  Aborted,
};

struct Ask {
  std::string method = "GET", address, body;
  std::vector<std::pair<std::string, std::string>> headers;
  float timeout = 8, connectTimeout = 20, idleTimeout = 0;  // seconds on the wall clock; 0: none
  size_t mostBytes = 64 << 20;
  std::filesystem::path into;  // the answer goes to this file, which appears when it is whole; until then it ends in
                               // ".temp"
  bool resume = false;         // keeps what has come of the file when it breaks off, and goes on there the next time
};

class Request {  // the name of one; dropping it does not abort
 public:
  Request() = default;
  Outcome outcome() const;
  int status() const;                               // of HTTP; 0: no answer yet
  float progress() const;                           // 0 … 1; 0 while the length is not known
  size_t received() const;                          // bytes, with those that a resumed file began with
  std::string header(std::string_view name) const;  // of the answer, as soon as it is there
  const std::string& body() const;                  // also of an error; of a file only then
  const std::string& error() const;                 // what went wrong, for the log
  void abort();                                     // whoever does it is not called back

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

bool reachable(std::string_view address);  // whether a network is up that leads there

// Pulls the plug, and puts it back: without a network no server is reachable, and what runs ends.
void setOnline(bool online);

// Holds back each request for so long before it leaves, as a slow network would, until the end of the run. Counted in
// frames, so that a headless run with late answers repeats as well.
void setLateness(float seconds);

}  // namespace engine
