/*
 * Runs web requests against servers inside the test program and checks answers, failures, aborts,
 * timing and downloads to files. A test asks, lets frames pass with gameFrame() and then reads the
 * outcome from the Request it holds or from what its delegate heard. The pages of the fixture each
 * misbehave in one way, such as being slow, cut off or sent elsewhere. Looking up names is
 * replaced too, so that a lookup can hang at will. Online state and lateness are switched for the
 * whole network, so the tests that change them set them back.
 */
#include "engine/net/request.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <openssl/ec.h>
#include <openssl/x509.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/files.h"
#include "tests/site.h"

using namespace engine;
using httplib::Response;
using WebRequest = httplib::Request;

namespace {

struct Requests : testing::Test {
  Site<> site;
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("net-" + std::to_string(getpid()));

  Requests() {
    site.Get("/page", [](const WebRequest&, Response& answer) { answer.set_content("roses", "text/plain"); });
    site.Get("/slow", [](const WebRequest&, Response&) { usleep(400'000); });
    site.Get("/moved", [](const WebRequest&, Response& answer) { answer.set_redirect("http://127.0.0.1:1/"); });
    site.Get("/broken", [](const WebRequest&, Response& answer) {
      // Promises ten bytes, sends five and then gives up, so the client sees a body that ends too
      // early.
      answer.set_content_provider(10, "text/plain", [](size_t, size_t, httplib::DataSink& to) {
        to.write("petal", 5);
        return false;
      });
    });
    site.Get("/talk", [](const WebRequest&, Response& answer) {
      // Makes some 400 kilobytes of headers, while the body stays empty.
      for (int i = 0; i < 400; ++i) answer.set_header("Petal", std::string(1000, 'x'));
    });
    site.Put("/echo", [](const WebRequest& request, Response& answer) {
      answer.set_header("Kept", request.get_header_value("Colour"));
      answer.set_content(request.body + "!", "text/plain");
    });
  }
  ~Requests() override { std::filesystem::remove_all(folder); }
};

// A certificate that nobody vouches for.
struct SelfSigned {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* certificate = X509_new();
  SelfSigned() {
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_NAME* name = X509_get_subject_name(certificate);
    // The name fits the address of the server, and the dates fit as well, so the missing trust is
    // what remains to refuse it for.
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("127.0.0.1"), -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_set_pubkey(certificate, key);
    // Signing comes last, because the signature covers the fields set above. The key is the
    // certificate's own, just as its issuer is its own subject.
    X509_sign(certificate, key, EVP_sha256());
  }
  ~SelfSigned() {
    X509_free(certificate);
    EVP_PKEY_free(key);
  }
};

std::atomic<bool> lookingUp = false;

}  // namespace

// Takes the place of the system's in this program, whose servers all have a number for a name. Others are never found.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* wanted, addrinfo** found) {
  // RTLD_NEXT finds the definition that comes after this one, which is the system's; a plain call
  // would end up here again.
  static const auto original = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // Blocks as long as lookingUp is true and then reports a failure. The host may be null, which is
  // allowed when a server looks for an address to listen on.
  if (host && std::string_view(host) == "kestrune.example") return lookingUp.wait(true), EAI_AGAIN;
  return original(host, port, wanted, found);
}

TEST_F(Requests, CarryBodyAndHeadersAndBringTheAnswersInOneFrame) {
  std::string heard;
  const auto hear = Delegate<const Request&>::with({}, [&](const Request& ended) { heard += ended.body() + " "; });
  const Request first =
      ask({.method = "PUT", .address = site.at("/echo"), .body = "water", .headers = {{"Colour", "green"}}}, hear);
  ask({.address = site.at("/page")}, hear);
  // No answer is taken in before a frame runs, even if the server has already sent it.
  EXPECT_EQ(first.outcome(), Outcome::Running);
  gameFrame();
  EXPECT_EQ(heard, "water! roses ") << "in the order in which they were asked";
  EXPECT_EQ(first.outcome(), Outcome::Ok);
  // The server wrote "Kept"; the case of a header's name doesn't matter.
  EXPECT_EQ(first.header("kept"), "green");
  EXPECT_EQ(first.progress(), 1);
}

// If the network waited for the next frame, the answer would be read too late.
TEST_F(Requests, GoOnWhileTheWindowIsHidden) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  // Static, so that the lambdas reach them without a capture and a delegate left in onPause can't
  // refer to a dead local.
  static std::string slow, heard;
  slow = site.at("/slow");
  const auto show = [](uint8_t change) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = change}};
    SDL_PushEvent(&event);
  };
  // Lives outside begin, because a jthread waits for its thread when it ends, and begin would then
  // hold up the game for the whole second.
  std::jthread player;
  const auto begin = [&] {
    onPause += Delegate<bool>::with({}, [](bool away) { heard += away ? "away " : "back "; });
    // The page answers after 0.4 seconds, within the limit of 0.7, while the window stays hidden
    // for a whole second. The delegate is heard only after the window is back.
    ask({.address = slow, .timeout = 0.7f}, Delegate<const Request&>::with({}, [](const Request& ended) {
          heard += ended.outcome() == Outcome::Ok ? "answered" : ended.error();
          quit();
        }));
    // Drops what is already in the queue, so that the events made here decide when the game
    // pauses.
    SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    show(SDL_WINDOWEVENT_MINIMIZED);
    player = std::jthread([&] {
      usleep(1'000'000);
      show(SDL_WINDOWEVENT_RESTORED);
    });
  };
  EXPECT_EQ(run({.screen = {1080, 1920}}, Delegate<>::with({}, begin)), 0);
  EXPECT_EQ(heard, "away back answered");
}

TEST_F(Requests, TellHowTheyFailed) {
  // Declared before the server that uses its certificate and key, so it is freed after it.
  const SelfSigned identity;
  Site<httplib::SSLServer> stranger(identity.certificate, identity.key);
  const struct {
    const char* what;
    Ask ask;
    Outcome outcome;
    // Stays 0 where no answer came at all; a failure after the first headers still shows the
    // server's status.
    int status = 0;
  } cases[] = {
      {"no such page", {.address = site.at("/none")}, Outcome::BadStatus, 404},
      {"nobody there", {.address = "http://127.0.0.1:1/"}, Outcome::NoConnection},
      {"a certificate that nobody vouches for", {.address = stranger.at("/", "https")}, Outcome::NoConnection},
      {"plain http to elsewhere", {.address = "http://kestrune.example/"}, Outcome::NoConnection},
      {"an address that only looks local", {.address = "http://127.0.0.1@kestrune.example/"}, Outcome::NoConnection},
      {"a file of this machine", {.address = "file:///etc/hostname"}, Outcome::NoConnection},
      {"sent on to plain http", {.address = site.at("/moved")}, Outcome::NoConnection, 302},
      {"a header that smuggles another",
       {.address = site.at("/page"), .headers = {{"Colour", "red\r\nCookie: 1"}}},
       Outcome::NoConnection},
      {"slow", {.address = site.at("/slow"), .timeout = 0.1f}, Outcome::Timeout},
      {"silent", {.address = site.at("/slow"), .timeout = 0, .idleTimeout = 0.1f}, Outcome::Timeout},
      {"a name that takes long to look up",
       {.address = "https://kestrune.example/", .timeout = 0.1f},
       Outcome::Timeout},
      {"too long", {.address = site.at("/page"), .mostBytes = 4}, Outcome::BadData, 200},
      {"headers without end", {.address = site.at("/talk")}, Outcome::BadData, 200},
      {"cut off", {.address = site.at("/broken")}, Outcome::NoConnection, 200},
  };
  // Lookups hang during all the cases. Those with a foreign name that expect NoConnection
  // therefore can't owe it to a failed lookup: they have to be refused before it.
  lookingUp = true;
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    const Request request = ask(c.ask);
    gameFrame();
    EXPECT_EQ(request.outcome(), c.outcome) << request.error();
    EXPECT_EQ(request.status(), c.status);
    EXPECT_FALSE(request.error().empty());
  }
  // Wakes the threads that are still stuck in getaddrinfo(), which would otherwise wait for good.
  lookingUp = false, lookingUp.notify_all();
}

TEST_F(Requests, EndWithTheNetworkAndNeverCallAfterAnAbort) {
  int calls = 0;
  const auto count = Delegate<const Request&>::with({}, [&](const Request&) { ++calls; });
  Request unwanted = ask({.address = site.at("/page")}, count);
  unwanted.abort();
  EXPECT_EQ(unwanted.outcome(), Outcome::Aborted);

  const Request cut = ask({.address = site.at("/page")}, count);
  // The request is already under way and must end as failed instead of waiting for the network to
  // return.
  setOnline(false);
  EXPECT_FALSE(reachable(site.at("/")));
  gameFrame();
  setOnline(true);
  EXPECT_EQ(cut.outcome(), Outcome::NoConnection);
  // The one call is for the request that was cut off; the aborted one stays silent even though a
  // frame has passed.
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(reachable(site.at("/")));
}

TEST_F(Requests, LeaveLateOnASlowNetwork) {
  setLateness(0.1f);  // six frames
  const Request request = ask({.address = site.at("/page")});
  // After five frames the request must still be waiting, and after eight it must be done, which
  // leaves some room around the six.
  for (int i = 0; i < 5; ++i) gameFrame();
  EXPECT_EQ(request.outcome(), Outcome::Running);
  for (int i = 0; i < 3; ++i) gameFrame();
  EXPECT_EQ(request.outcome(), Outcome::Ok);
  setLateness(0);
}

TEST_F(Requests, StoreFilesWholeAndGoOnWhereTheyBrokeOff) {
  const std::string seeds = "one two three four";
  bool breaks = true, ranges = true;
  std::string asked;
  Site<> site;  // ends before the above, which it may still read when the file has arrived
  site.Get("/seeds", [&](const WebRequest& request, Response& answer) {
    asked = request.get_header_value("Range");
    // The server library has already read the Range header and would cut the answer to it.
    // Clearing the result makes a server that ignores ranges and sends everything from the start.
    if (!ranges) const_cast<WebRequest&>(request).ranges.clear();
    answer.set_content_provider(seeds.size(), "text/plain", [&](size_t from, size_t length, httplib::DataSink& to) {
      // A broken answer carries the first 7 bytes, "one two". A resumed one starts at 7 and has
      // the remaining 11 of 18.
      to.write(&seeds[from], breaks ? 7 : length);
      return !breaks;
    });
  });
  const auto file = folder / "garden/seeds", unfinished = folder / "garden/seeds.temp";
  const auto fetch = [&](bool resume) {
    const Request request = ask({.address = site.at("/seeds"), .into = file, .resume = resume});
    gameFrame();
    return request.outcome();
  };

  // Without resume, a failed download leaves no unfinished file behind.
  EXPECT_EQ(fetch(false), Outcome::NoConnection);
  EXPECT_FALSE(exists(unfinished));
  for (const bool serverKnowsRanges : {true, false}) {
    breaks = true;
    EXPECT_EQ(fetch(true), Outcome::NoConnection);
    EXPECT_EQ(readFile(unfinished), "one two");
    EXPECT_FALSE(exists(file));
    breaks = false;
    // When the server ignores the range, the whole text arrives after "one two" is already stored.
    // The result must still equal seeds, so the old part has to be dropped rather than continued.
    ranges = serverKnowsRanges;
    EXPECT_EQ(fetch(true), Outcome::Ok);
    EXPECT_EQ(asked, "bytes=7-");
    EXPECT_EQ(readFile(file), seeds);
    EXPECT_FALSE(exists(unfinished));
    std::filesystem::remove(file);
  }

  const Request none = ask({.address = site.at("/none"), .into = file});
  gameFrame();
  EXPECT_EQ(none.outcome(), Outcome::BadStatus);
  EXPECT_FALSE(exists(file)) << "an error page is no file";
}
