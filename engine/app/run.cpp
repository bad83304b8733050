/*
 * Carries one run from set-up to exit code. run() resets what an earlier run left, reads the
 * script, claims the data folder, opens the window if one is wanted, and loops until `quitting` is
 * set. A step plays the script first, then a game frame; headless runs repeat steps without pause,
 * while runs in a window let Beat decide how many steps precede a picture. Signals and quit()
 * merely set the flag, so both lead to the same ending: onQuit, the work registered with atEnd,
 * then the routines.
 */
#include "engine/app/run.h"

#include <fmt/format.h>
#include <malloc.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <ctime>
#include <sstream>
#include <thread>
#include <vector>

#include "engine/app/beat.h"
#include "engine/app/claim.h"
#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/link.h"
#include "engine/app/routine.h"
#include "engine/app/script.h"
#include "engine/app/window.h"
#include "engine/base/assets.h"
#include "engine/base/files.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/reserve.h"
#include "engine/base/settings.h"

namespace engine {

Calls<bool> onPause, onFocus;
Calls<> onQuit;
Calls<float> onPictureShown;
Calls<const std::string&> onLink;

namespace {

using Time = std::chrono::steady_clock;

const Start noRun{.headless = true};  // headless, so that tools and tests that only step frames open no window
Start thisRun = noRun;
std::atomic<bool> quitting = false;
bool hidden = false;
int framesPerPicture = 1;
Time::time_point frameBegan;
std::atomic<double> played = 0;  // seconds of game time; atomic, since other threads log, too

struct Works {  // filled before main(), see at_start.h
  std::vector<void (*)()> atEnd, atRest;
};
// A local static, because other source files register work before main(), possibly before the
// globals of this one are constructed.
Works& works() {
  static Works all;
  return all;
}

void look(float) {
  frameBegan = Time::now();
  played = now().realTime;
}

AT_START(fill(Step::Clock, look) &&
         fill(Step::Outside, [](float) { finishLoading(thisRun.headless && thisRun.patient); }));

// For example, 3723004 becomes 01:02:03.004.
std::string stamp(int64_t ms) {
  return fmt::format("{:02}:{:02}:{:02}.{:03}", ms / 3600000, ms / 60000 % 60, ms / 1000 % 60, ms % 1000);
}
std::string stampOfRun() { return stamp(std::llround(played * 1000)); }
std::string stampOfDay() {
  const int64_t utc = utcMilliseconds();
  const std::time_t seconds = utc / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  // The remainder keeps the time within one day: 23:59:59 UTC at an offset of 3600 seconds gives
  // 00:59:59.
  return stamp((utc + local.tm_gmtoff * 1000) % 86400000);
}

struct AlreadyRunning : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The folder where this run stores its files. If none is named, a temporary one that is deleted at the end.
class DataFolder {
 public:
  explicit DataFolder(std::filesystem::path named) : path_(std::move(named)), passing_(path_.empty()) {
    if (passing_) {
      std::string name = std::filesystem::temp_directory_path() / "run-XXXXXX";
      if (!::mkdtemp(name.data())) throw std::runtime_error(name + " can't be made");
      path_ = name;
    } else {
      std::filesystem::create_directories(path_);
    }
    // Comes before the settings are opened, so that a run that is turned away leaves them
    // untouched.
    const Claim::Answer answer = claim_.take(path_, givenLink());
    if (answer == Claim::Called) throw AlreadyRunning("it runs already, and its window has come forward");
    if (answer == Claim::Silent) throw std::runtime_error("another run uses " + path_.string() + " and doesn't answer");
    setDataFolder(path_);
    openSettings();
    keepReserve(path_);
  }
  ~DataFolder() {
    setDataFolder({});
    openSettings();  // saves remaining changes
    keepReserve({});
    std::error_code failure;
    if (passing_) std::filesystem::remove_all(path_, failure);
  }
  std::optional<std::string> call() { return claim_.call(); }

 private:
  // Destroyed after the destructor's body, so it outlives the last save and the removal of the
  // folder.
  Claim claim_;
  std::filesystem::path path_;
  bool passing_;
};

void quitOn(int signal) {
  std::signal(signal, SIG_DFL);  // so that a second signal kills a program that hangs
  quitting = true;
}

void step() {
  playScript();
  // The script may just have quit; then no further frame is played.
  if (!quitting) gameFrame();
}

void playHeadless() {
  while (!quitting) step();
}

void answer(const std::string& call) {
  showWindow();
  std::istringstream lines(call);
  for (std::string link; std::getline(lines, link);) {
    if (!link.empty()) guarded([&] { onLink(link); });
  }
}

// Sleeps until the next picture is due. If drawing already waited for the display, it is due now.
Time::time_point restUntilNext(Time::time_point begun, bool moves) {
  constexpr double waited = 0.7;  // share of a picture's length; a longer time means waiting for the display, not work
  // After drawEvery(2) a picture lasts 2/60 s. Otherwise the display sets the length if
  // drawPicture() returned true, and 1/60 s holds if not.
  const double length = framesPerPicture > 1 ? framesPerPicture / 60. : moves ? pictureLength() : 1 / 60.;
  const auto after = [begun](double seconds) {
    return begun + std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(seconds));
  };
  // At 1/60 s the limit is 11.7 ms: drawing that ended after 15 ms counts as having waited, while
  // 5 ms leads to a sleep until 16.7 ms. Returning the planned time instead of the clock keeps
  // oversleeping from adding up.
  if (Time::now() > after(waited * length)) return Time::now();
  std::this_thread::sleep_until(after(length));
  return after(length);
}

void playInWindow(DataFolder& data) {
  constexpr auto nap = std::chrono::milliseconds(100);
  Beat beat;
  auto begun = Time::now(), before = begun, pictured = begun;
  showWindow();
  while (!quitting) {
    takeWindowEvents();
    if (const auto call = data.call()) answer(*call);
    if (hidden) {
      for (auto* work : works().atRest) guarded(work);
      std::this_thread::sleep_for(nap);
      // Moves all three marks along, so that time spent hidden counts neither as game time nor as
      // the length of a picture.
      begun = before = pictured = Time::now();
      continue;
    }
    const Beat::Next next = beat.next(std::chrono::duration<double>(begun - std::exchange(before, begun)).count());
    for (int i = 0; i < next.frames && !quitting; ++i) step();
    if (quitting) return;  // without another picture, which may take long on a busy machine
    pictureShare = next.share;
    const bool moves = drawPicture();
    const auto last = std::exchange(pictured, Time::now());
    guarded([&] { onPictureShown(std::chrono::duration<float>(pictured - last).count()); });
    begun = restUntilNext(begun, moves);
  }
}

}  // namespace

int run(const Start& start, Delegate<> begin) try {
  // Declared before the data folder and thus destroyed after it: ~DataFolder still sees this run's
  // options, and what it saves is covered by the wait for the disk. Early returns and exceptions
  // pass through here, too.
  const struct Running {
    explicit Running(const Start& start) { thisRun = start; }
    ~Running() {
      thisRun = noRun;
      waitForDiskUntil(Time::time_point::max());
    }
  } running(start);
  now() = {};
  quitting = hidden = false;
  framesPerPicture = 1;
  pictureShare = 1;
  played = 0;
  forgetInput();
  leaveWindow();
  setLogStamp(start.headless ? stampOfRun : stampOfDay);
  // Read before the data folder is claimed, so that a mistyped script ends the run without
  // touching settings.
  if (!readScript(start.script)) return 1;
  DataFolder data(start.data);
  if (!start.headless && !window()) return 1;
  mallopt(M_MMAP_THRESHOLD, 256 * 1024);  // so that memory of pictures is returned once the graphics card has them
  chance() = Random(start.seed);
  readFacts();
  std::signal(SIGINT, quitOn);
  std::signal(SIGTERM, quitOn);
  const bool begun = guarded(begin);
  // The loops then end without a step, but the ending below still runs.
  if (!begun) quit();
  if (start.headless) {
    playHeadless();
  } else {
    playInWindow(data);
    hideWindow();  // before the disk and the server have finished, which may take a while
    waitForDiskUntil(Time::now() + std::chrono::seconds(2));
  }
  guarded([] { onQuit(); });
  // The list isn't cleared, since it is filled once before main() and has to serve a later run()
  // as well.
  for (auto* work : works().atEnd) guarded(work);
  stopAllRoutines();
  unhangAll();
  onPause.clear(), onFocus.clear(), onQuit.clear(), onLink.clear(), onPictureShown.clear();
  return begun && !scriptFailed() ? 0 : 1;
} catch (const AlreadyRunning& first) {
  // Counts as success, since the other run has come forward. Caught ahead of its base
  // std::exception, which would give 1.
  log(Severity::Plain, first.what());
  return 0;
} catch (const std::exception& failure) {
  log(Severity::Error, failure.what());
  return 1;
}

std::string& givenLink() {
  static std::string link;
  return link;
}

const Start& started() { return thisRun; }
void quit() { quitting = true; }
void drawEvery(int frames) { framesPerPicture = std::max(frames, 1); }

double frameSpent() { return thisRun.headless ? 0 : std::chrono::duration<double>(Time::now() - frameBegan).count(); }

bool atEnd(void (*work)()) {
  works().atEnd.push_back(work);
  return true;
}
bool atRest(void (*work)()) {
  works().atRest.push_back(work);
  return true;
}

void setBackground(bool now) {
  // Repeats are ignored, so a window that reports both hidden and minimized pauses the game once.
  if (now == std::exchange(hidden, now)) return;
  guarded([=] { onPause(now); });
  if (now) {
    // After onPause, whose handlers may still change settings.
    settings().hurry();
    protectedSettings().hurry();
  }
}

}  // namespace engine
