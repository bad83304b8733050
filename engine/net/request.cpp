/*
 * Sends web requests through one curl multi handle that is advanced from the frame. ask() makes an
 * Exchange, shared by the caller's handle and the list in Web, so it outlives a dropped handle.
 * Its outcome ties the parts together: it starts as Running, Exchange::end() settles it, and the
 * next frame() takes the exchange off the list and calls back. Curl holds raw pointers into the
 * Exchange, so it must stay at one address while its transfer runs.
 */
#include "engine/net/request.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <fstream>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/app/window.h"
#include "engine/base/guard.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

using Time = std::chrono::steady_clock;

constexpr float ConnectTimeout = 20;       // real seconds
constexpr int PatientStep = 100;           // ms between checks for idle requests, in a frame that waits
constexpr size_t MostHeaders = 256 << 10;  // bytes; curl keeps them all

struct Free {
  void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
  void operator()(CURLU* address) const { curl_url_cleanup(address); }
  void operator()(curl_slist* headers) const { curl_slist_free_all(headers); }
};

using Address = std::unique_ptr<CURLU, Free>;

// Null if curl can't read the text, which includes an address without a scheme. part() then
// returns an empty string, so callers needn't check for null themselves.
Address parse(const std::string& text) {
  Address address(curl_url());
  if (curl_url_set(address.get(), CURLUPART_URL, text.c_str(), 0) != CURLUE_OK) address.reset();
  return address;
}

std::string part(const Address& address, CURLUPart which) {
  char* text = nullptr;
  if (!address || curl_url_get(address.get(), which, &text, 0) != CURLUE_OK) return "";
  std::string copy = text;
  curl_free(text);
  return copy;
}

bool onThisMachine(const Address& address) {
  const std::string host = part(address, CURLUPART_HOST);
  in_addr number{};
  return host == "localhost" || host == "[::1]" ||
         (inet_pton(AF_INET, host.c_str(), &number) == 1 && ntohl(number.s_addr) >> 24 == 127);
}

// Returns a long because curl_easy_setopt takes variable arguments and reads a long for these
// options; another type would be misread. 0.5 becomes 500, and 0 stays 0, no limit for the whole
// transfer.
long milliseconds(float seconds) { return std::lround(seconds * 1000); }

}  // namespace

struct Request::Exchange {
  Ask ask;
  Delegate<const Request&> ended;
  std::unique_ptr<CURL, Free> handle{curl_easy_init()};
  std::unique_ptr<curl_slist, Free> headers;
  Outcome outcome = Outcome::Running;
  std::string body, error;
  char trouble[CURL_ERROR_SIZE] = "";
  size_t before = 0, received = 0, headersReceived = 0;  // bytes: of the resumed file; in total
  fs::path unfinished;
  std::ofstream file;
  // Starts at creation, so a server that never answers also runs into idleTimeout. Later only
  // bytes of the body renew it, not headers.
  Time::time_point heard = Time::now();
  double heldUntil = 0;  // 0: sent

  // Asks the curl handle, which the Exchange keeps after the transfer, so the status stays
  // readable once the request has ended.
  int status() const {
    long status = 0;
    curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
    return int(status);
  }

  // Returns the reason if the request can't be sent.
  const char* prepare() {
    const Address address = parse(ask.address);
    const bool here = onThisMachine(address);
    const std::string scheme = part(address, CURLUPART_SCHEME);
    if (scheme != "https" && !(scheme == "http" && here)) return "not an https address";
    for (const auto& [name, value] : ask.headers) {
      // Curl sends a header without a value only if it is written as "name;". With "name:" it
      // would leave the header out.
      const std::string line = value.empty() ? name + ";" : name + ": " + value;
      // A line break would end this header early and turn the rest of the value into a header of
      // its own.
      if (line.find_first_of("\r\n") != line.npos) return "a header of several lines";
      // The list is released first because the append returns the head of the same list; a plain
      // reset would free the entries that are still in use.
      headers.reset(curl_slist_append(headers.release(), line.c_str()));
    }

    CURL* const curl = handle.get();
    curl_easy_setopt(curl, CURLOPT_URL, ask.address.c_str());
    // Holds the transfer to the scheme checked above. Redirects may lead only to https, even from
    // a plain http server on this machine.
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, scheme.c_str());
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    if (here) curl_easy_setopt(curl, CURLOPT_NOPROXY, "*");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // otherwise abort() waits until the server's name is looked up
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, trouble);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, milliseconds(ask.timeout));
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, milliseconds(ConnectTimeout));
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Exchange::arrived);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &Exchange::headerArrived);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
    if (ask.method == "GET" && ask.body.empty()) {
      curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);  // only requests without a body may be redirected
      curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    } else if (ask.method == "HEAD") {
      curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
    } else {
      // Curl doesn't copy these bytes, so ask.body must stay unchanged until the transfer ends.
      // The size is given separately, so the body may contain zero bytes.
      curl_easy_setopt(curl, CURLOPT_POSTFIELDS, ask.body.data());
      curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, long(ask.body.size()));
      curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, ask.method.c_str());
      // Without a type of its own, curl would label the body as a web form.
      if (!sets("content-type")) {
        headers.reset(curl_slist_append(headers.release(), "Content-Type: application/octet-stream"));
      }
    }
    // Comes after the last append, since that one may have created the first entry of the list.
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
    if (!ask.into.empty()) prepareFile();
    return nullptr;
  }

  bool sets(const char* header) const {
    return std::any_of(ask.headers.begin(), ask.headers.end(),
                       [&](const auto& one) { return curl_strequal(one.first.c_str(), header); });
  }

  // Finds out how much an earlier attempt left. With 1000 bytes in the ".temp" file the range is
  // "1000-", all from byte 1000 on. If the file is missing or empty, before stays 0 and the whole
  // answer is requested.
  void prepareFile() {
    unfinished = ask.into;
    unfinished += ".temp";
    std::error_code none;
    fs::create_directories(ask.into.parent_path(), none);
    const auto size = ask.resume ? fs::file_size(unfinished, none) : 0;
    if (none || size == 0) return;
    before = size;
    curl_easy_setopt(handle.get(), CURLOPT_RANGE, (std::to_string(before) + "-").c_str());
  }

  // Any count other than the one passed in makes curl stop with CURLE_WRITE_ERROR, which end()
  // turns into BadData.
  static size_t arrived(const char* bytes, size_t, size_t count, void* self) {
    return static_cast<Exchange*>(self)->take({bytes, count}) ? count : 0;
  }

  static size_t headerArrived(const char*, size_t, size_t count, void* self) {
    return (static_cast<Exchange*>(self)->headersReceived += count) <= MostHeaders ? count : 0;
  }

  // The body of an error goes to memory even if a file was asked for, so that it can't end up in
  // the file. The limit is checked after storing, and for a resumed file it includes the earlier
  // bytes.
  bool take(std::string_view bytes) {
    heard = Time::now();
    if (unfinished.empty() || status() >= 400) {
      body += bytes;
    } else if (!openFile() || !file.write(bytes.data(), std::streamsize(bytes.size()))) {
      return false;
    }
    received += bytes.size();
    return received <= ask.mostBytes;
  }

  // Opened at the first bytes, because only the status tells whether they continue the old file.
  // With 1000 bytes kept, 206 appends and received starts at 1000; a 200 empties the file and
  // counts from 0.
  bool openFile() {
    if (file.is_open()) return true;
    if (status() != 206) before = 0;  // the server sends the whole file again
    received = before;
    file.open(unfinished, std::ios::binary | (before ? std::ios::app : std::ios::trunc));
    return file.is_open();
  }

  // Settles the outcome and the file. The final name appears only by the rename after a successful
  // close, so a reader never finds half an answer there; if storing fails, an Ok turns into
  // BadData.
  void end(Outcome how, std::string why) {
    outcome = how;
    error = std::move(why);
    if (unfinished.empty()) return;
    std::error_code failure;
    if (how == Outcome::Ok) {
      // An answer without a body has not opened the file yet; this creates it empty.
      if (openFile()) file.close();
      if (file) fs::rename(unfinished, ask.into, failure);
      if (file && !failure) return;
      outcome = Outcome::BadData;
      error = "the file can't be stored";
    }
    file.close();
    // If the server refuses to resume the file, its beginning is useless.
    if (!ask.resume || status() == 416) fs::remove(unfinished, failure);
  }

  void end(CURLcode result) {
    const auto outcomeOf = [&] {
      // For a file the status must be below 300: the body of an unfollowed redirect isn't the file
      // that was asked for.
      if (result == CURLE_OK) return status() < (unfinished.empty() ? 400 : 300) ? Outcome::Ok : Outcome::BadStatus;
      if (result == CURLE_WRITE_ERROR) return Outcome::BadData;
      if (result != CURLE_OPERATION_TIMEDOUT) return Outcome::NoConnection;
      curl_off_t connected = 0;
      curl_easy_getinfo(handle.get(), CURLINFO_PRETRANSFER_TIME_T, &connected);
      // Curl reports both time limits with the same code. With a timeout of 8 the total limit
      // strikes before the 20 seconds for connecting, so it is a Timeout; with 60, a connection
      // that isn't made by then is a ConnectTimeout.
      const bool connecting = connected == 0 && (ask.timeout <= 0 || ConnectTimeout < ask.timeout);
      return connecting ? Outcome::ConnectTimeout : Outcome::Timeout;
    };
    const Outcome how = outcomeOf();
    end(how, how == Outcome::Ok          ? ""
             : how == Outcome::BadStatus ? "status " + std::to_string(status())
             : *trouble                  ? trouble
                                         : curl_easy_strerror(result));
  }
};

struct Web {
  using Exchange = Request::Exchange;
  CURLM* multi = nullptr;
  std::vector<std::shared_ptr<Exchange>> running;  // including those that setLateness() holds back
  float lateness = 0;

  ~Web() { close(); }

  // Ends what is running without calling back. Transfers leave the multi handle before it is
  // freed, and since it is null afterwards, a second call does no harm and begin() can make a new
  // one.
  void close() {  // also closes kept connections
    for (const auto& exchange : running) {
      if (exchange->outcome == Outcome::Running) stop(*exchange, Outcome::Aborted, "aborted");
    }
    running.clear();
    lateness = 0;
    curl_multi_cleanup(std::exchange(multi, nullptr));
  }

  void begin(const std::shared_ptr<Exchange>& exchange) {
    // Listed before anything can fail, so that a refused request also gets its callback from the
    // next frame() and not from within ask().
    running.push_back(exchange);
    const char* wrong = exchange->prepare();
    if (!wrong && !facts().online) wrong = "no network";
    if (wrong) return exchange->end(Outcome::NoConnection, wrong);
    if (!multi) multi = curl_multi_init();
    // Lets step() find the exchange when curl reports the end of the transfer. The raw pointer is
    // valid because running owns the exchange until then.
    curl_easy_setopt(exchange->handle.get(), CURLOPT_PRIVATE, exchange.get());
    if (lateness > 0) {
      exchange->heldUntil = now().realTime + lateness;
    } else {
      curl_multi_add_handle(multi, exchange->handle.get());
    }
  }

  void sendHeld() {
    for (const auto& exchange : running) {
      const bool isHeld = exchange->heldUntil > 0 && exchange->outcome == Outcome::Running;
      if (!isHeld || now().realTime < exchange->heldUntil) continue;
      exchange->heldUntil = 0;
      curl_multi_add_handle(multi, exchange->handle.get());
    }
  }

  void stop(Exchange& exchange, Outcome how, const char* why) {
    curl_multi_remove_handle(multi, exchange.handle.get());
    exchange.end(how, why);
  }

  // Moves all transfers on and settles those that are over, but calls nobody back. Held requests
  // don't count for the result, so a patient frame doesn't wait for them: their time only advances
  // with the frames.
  bool step() {  // false once nothing is running
    int left = 0;
    curl_multi_perform(multi, &left);
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      const CURLcode result = message->data.result;  // copied, since the message is freed with its handle
      Exchange* exchange = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
      curl_multi_remove_handle(multi, message->easy_handle);
      exchange->end(result);
    }
    bool any = false;
    for (const auto& exchange : running) {
      if (exchange->outcome != Outcome::Running) continue;
      const std::chrono::duration<float> silence = Time::now() - exchange->heard;
      if (!facts().online) {
        stop(*exchange, Outcome::NoConnection, "no network");
      } else if (exchange->ask.idleTimeout > 0 && silence.count() > exchange->ask.idleTimeout) {
        stop(*exchange, Outcome::Timeout, "no progress");
      } else if (exchange->heldUntil == 0) {
        any = true;
      }
    }
    return any;
  }

  void rest() {  // while the window is hidden; callbacks wait for the next frame
    if (!running.empty()) step();
  }

  void frame() {
    if (running.empty()) return;
    sendHeld();
    while (step() && started().headless && started().patient) curl_multi_poll(multi, nullptr, 0, PatientStep, nullptr);
    std::vector<std::shared_ptr<Exchange>> all;
    // The list is taken out before the callbacks, since they may call ask() and so add to running
    // while this loop goes through all.
    all.swap(running);
    for (const auto& exchange : all) {
      if (exchange->outcome == Outcome::Running) running.push_back(exchange);
    }
    for (const auto& exchange : all) {
      if (exchange->outcome == Outcome::Running) continue;
      // Taken out of the exchange first, so that whatever the callback holds is released after the
      // call, even if handles to the request remain.
      const auto ended = std::exchange(exchange->ended, {});
      guarded([&] { ended(Request(exchange)); });
    }
  }
};

namespace {

Web& web() {
  static Web only;
  return only;
}

AT_START(fill(Step::Outside, [](float) { web().frame(); }) && atRest([] { web().rest(); }) &&
         atEnd([] { web().close(); }));

}  // namespace

Request ask(Ask what, Delegate<const Request&> ended) {
  auto exchange = std::make_shared<Request::Exchange>();
  exchange->ask = std::move(what);
  exchange->ended = std::move(ended);
  web().begin(exchange);
  return Request(exchange);
}

Outcome Request::outcome() const { return exchange_ ? exchange_->outcome : Outcome::Aborted; }
int Request::status() const { return exchange_ ? exchange_->status() : 0; }
size_t Request::received() const { return exchange_ ? exchange_->received : 0; }

// For a resumed file, curl's length covers only the rest. With 1000 bytes kept, 3000 to come and
// 1500 of them here, it is 2500 / 4000 = 0.625. A request that failed falls back to 0.
float Request::progress() const {
  if (outcome() != Outcome::Running) return outcome() == Outcome::Ok ? 1 : 0;
  curl_off_t length = 0;
  curl_easy_getinfo(exchange_->handle.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  return length <= 0 ? 0 : float(double(received()) / double(exchange_->before + size_t(length)));
}

std::string Request::header(std::string_view name) const {
  curl_header* found = nullptr;
  // The -1 selects the last answer after redirects, and the 0 the first header of that name.
  if (!exchange_ || curl_easy_header(exchange_->handle.get(), std::string(name).c_str(), 0, CURLH_HEADER, -1, &found)) {
    return "";
  }
  return found->value;
}

const std::string& Request::body() const {
  static const std::string none;
  return exchange_ ? exchange_->body : none;
}

const std::string& Request::error() const {
  static const std::string none;
  return exchange_ ? exchange_->error : none;
}

// The callback is dropped even if the request has already ended and merely waits for its turn in
// frame(). The exchange stays listed until then.
void Request::abort() {
  if (!exchange_) return;
  exchange_->ended = {};
  if (outcome() == Outcome::Running) web().stop(*exchange_, Outcome::Aborted, "aborted");
}

// Running requests end at the next step(), which reads this fact, not within this call.
void setOnline(bool online) {
  Facts changed = facts();
  changed.online = online;
  setFacts(std::move(changed));
}

// Applies to requests asked from now on; those already held keep their time.
void setLateness(float seconds) { web().lateness = seconds; }

// Contacts no server: apart from this machine itself, it is enough that one interface other than
// loopback is up and running with an IPv4 or IPv6 address.
bool reachable(std::string_view address) {
  const Address to = parse(std::string(address));
  if (!facts().online || !to) return false;
  if (onThisMachine(to)) return true;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool up = false;
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    const bool speaks = one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    up |= speaks && (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(all);
  return up;
}

}  // namespace engine
