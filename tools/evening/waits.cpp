// Measures delays of the game: frames that wait for the disk, the server or a lock, and a window that closes slowly.
//
//   freeze        stops the server, as a hanging disk would; also one that is just starting
//   jam           stops the disk: no sync ends any more; needs libpower-cut.so
//   held          the longest wait of a frame; more than 50 ms is an error
//   close         closes the window as a player does, and measures that; more than a second is an error
//
// Only time counts in which a frame neither ran nor was ready to run, so a busy machine makes no difference.
// tools/evening/waits runs these in real time, in a window.
#include <fmt/format.h>
#include <time.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <fstream>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/app/script.h"
#include "engine/base/log.h"
#include "game/engine.h"

namespace game {

namespace {

using Time = std::chrono::steady_clock;

double awake() {  // seconds in which this thread ran or was ready to run
  timespec ran{};
  ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &ran);
  int64_t at = 0, ready = 0;
  std::ifstream("/proc/thread-self/schedstat") >> at >> ready;
  return double(ran.tv_sec) + double(ran.tv_nsec + ready) * 1e-9;
}

struct Frame {
  Time::time_point began;
  double awake = 0;
} current;
double longest = 0, when = 0;

void begin(float) {
  if (!started().headless) current = {Time::now(), awake()};
}
void end(float) {
  if (started().headless) return;
  const double waited = std::chrono::duration<double>(Time::now() - current.began).count() - (awake() - current.awake);
  if (waited > longest) longest = waited, when = now().realTime;
}
AT_START(fill(Step::Clock, begin) && fill(Step::Removal, end));

void tell(const std::string& what, double seconds, double most) {
  log(seconds > most ? Severity::Error : Severity::Plain, fmt::format("{} {:.0f} ms", what, seconds * 1000));
}

Routine freeze() {
  const auto isFrozen = [] {
    std::ifstream children("/proc/self/task/" + std::to_string(::getpid()) + "/children");
    pid_t server = 0;
    return children >> server && ::kill(server, SIGSTOP) == 0;
  };
  co_await until(isFrozen);
}

Routine jam() {
  ::setenv("JAMMED", "yes", true);
  co_return;
}

Routine held() {
  tell(fmt::format("the longest wait of a frame, at {:.1f} s, was", when), std::exchange(longest, 0), 0.05);
  co_return;
}

Routine close() {
  onQuit += Delegate<>::with({}, [asked = Time::now()] {
    tell("the window has closed after", std::chrono::duration<double>(Time::now() - asked).count(), 1);
  });
  quit();
  co_return;
}

AT_START(word("freeze", freeze) && word("jam", jam) && word("held", held) && word("close", close));

}  // namespace
}  // namespace game
