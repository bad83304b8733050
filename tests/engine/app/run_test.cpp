// Whole runs: what a frame does in which order, what a script can do, what is left when a run has ended.
#include "engine/app/run.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/routine.h"
#include "engine/app/script.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/settings.h"
#include "tests/heard.h"

using namespace engine;
using testing::HasSubstr;

namespace {

Routine say(std::string text) {
  heard += text + " ";
  co_return;
}
// It asks for a regular end before it fails, so a run has to report the error although it is
// quitting already.
Routine stumble() {
  co_await nextFrame();
  quit();
  throw std::runtime_error("fell over a root");
}
// No coroutine itself, as it has neither co_await nor co_return: a negative number throws during
// the call, before there is a routine to wait for.
Routine count(int steps) {
  if (steps < 0) throw std::runtime_error("one can't walk back");
  return say(std::to_string(steps));
}
// Makes the three functions known as words of a script. The parameter decides what may follow the
// word: "count 2.5" is refused because count takes an int.
AT_START(word("say", say) && word("stumble", stumble) && word("count", count));

// Gives each test a script file and a data folder of its own process, so that test programs
// running side by side don't disturb each other. The data folder stays between the runs of one
// test and goes in TearDown.
class Runs : public testing::Test {
 protected:
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("runs-" + std::to_string(::getpid()));
  const std::string script = folder / "script.txt", data = folder / "data";

  // Returns what the run returns: 0 after a regular end, 1 after an error. heard is cleared before
  // the run, so afterwards it holds only what this run logged and its words and handlers wrote.
  int play(std::string_view lines, Delegate<> begin = {}) {
    writeFile(script, lines);
    heard.clear();
    return engine::run({.headless = true, .script = script, .data = data}, begin);
  }
  void SetUp() override {
    // Log lines go into the same text as the words of the script, so a test can check the order of
    // both.
    onLog = Delegate<Severity, std::string>::with({}, [](Severity, const std::string& line) { heard += line + "\n"; });
  }
  void TearDown() override {
    onLog.clear();
    std::filesystem::remove_all(folder);
  }
};

// What happens in three frames, as one text.
bool recording = false;
// note() adds to this text only while recording is set, because the callbacks from recordSteps()
// stay in place after the test that made them.
std::string text;
void note(const char* what) {
  if (recording) text += what;
}

// Fills each step with a callback that notes the step's name. The names are looked up by the
// step's number, so they must stand in the order of Step and there must be one for each; Removal
// closes a frame with a line break.
template <int... I>
void recordSteps(std::integer_sequence<int, I...>) {
  static const char* const names[] = {"Clock",    "Outside",  "Input",  "FirstFrames", "Frames",
                                      "Update",   "Routines", "Tweens", "Poses",       "Late",
                                      "LateHubs", "End",      "Layout", "EndOfFrame",  "Removal"};
  (fill(Step(I), [](float) { note(names[I]), note(Step(I) == Step::Removal ? "\n" : " "); }), ...);
}

// Leads through three frames. In the first it stops the game time and waits for the end of that
// frame; in the second it goes on although the time stands still, as it waits for 0 seconds; in
// the third, with time moving again, 0.01 s are over and it quits.
Routine pauses() {
  note("begins ");
  co_await nextFrame();
  note("pauses>");
  now().scale = 0;
  co_await endOfFrame();
  note("last>");
  co_await seconds(0);
  note("resumes>");
  now().scale = 1;
  co_await seconds(0.01f);
  note("quits>");
  quit();
}

// Marks with ">" what happens within a step. Such a note stands before the name of its step in the
// text, as in "moves>Update", since the step's own callback comes after it.
void beginThreeFrames() {
  hang(Phase::Update, Delegate<float>::with({}, [](float dt) { note(dt > 0 ? "moves>" : "stands>"); }));
  hang(Phase::Late, Delegate<float>::with({}, [](float) { note("follows>"); }));
  hang(Phase::End, Delegate<float>::with({}, [](float) { note("tells>"); }));
  post([] { note("arrives>"); });
  start(pauses());
}

}  // namespace

TEST_F(Runs, TakeTheStepsOfAFrameInOneOrder) {
  recordSteps(std::make_integer_sequence<int, int(Step::Count)>());
  recording = true;
  // The steps are filled once and must serve both runs, while the handlers and the routine are
  // made anew by each. Had the first run left its handlers behind, the second would note "moves>"
  // twice in a frame.
  for (int i = 0; i < 2; ++i) {
    text.clear();
    EXPECT_EQ(engine::run({.headless = true}, Delegate<>::to<&beginThreeFrames>()), 0);
    std::puts(text.c_str());
    EXPECT_EQ(text,
              "begins "
              "Clock arrives>Outside Input FirstFrames Frames moves>Update pauses>Routines Tweens Poses Late "
              "follows>LateHubs tells>End Layout last>EndOfFrame Removal\n"
              "Clock Outside Input FirstFrames Frames stands>Update resumes>Routines Tweens Poses Late "
              "follows>LateHubs tells>End Layout EndOfFrame Removal\n"
              "Clock Outside Input FirstFrames Frames moves>Update quits>Routines Tweens Poses Late "
              "follows>LateHubs tells>End Layout EndOfFrame Removal\n");
  }
  recording = false;
}

TEST_F(Runs, AreDrivenByAScript) {
  const auto begin = Delegate<>::with({}, [] {
    hang(Phase::Update, Delegate<float>::with({}, [](float) {
           if (keyDown(keys::Back)) heard += "back@" + std::to_string(now().frame) + " ";
         }));
    onPause += Delegate<bool>::with({}, [](bool away) { heard += away ? "leaves " : "returns "; });
    onQuit += Delegate<>::with({}, [] { heard += "quits@" + std::to_string(now().frame) + " "; });
  });
  // A # starts a comment only after a space, so "a#1" stays whole. 0.5 s are 30 frames, which puts
  // key 27 in frame 31; the 2 s after that are 120 frames in spite of the doubled scale, so the
  // run quits in frame 151.
  EXPECT_EQ(play("say a#1 # and no more\n\nwait 0.5\nkey 27\naway\nscale 2\nwait 2\nquit\nsay never", begin), 0);
  EXPECT_EQ(heard, "a#1 back@31 leaves returns quits@151 ");
  // 31 frames of 1/60 s, then 120 frames at double speed, which count 1/30 s each.
  EXPECT_NEAR(now().time, 31 / 60. + 120 / 30., 1e-9);
}

TEST_F(Runs, EndAtALineThatCantBeDone) {
  const auto begin = Delegate<>::with({}, [] { heard += "begun "; });
  const struct {
    // These mistakes can be seen without carrying anything out, so the run ends before begin is
    // called, even where the wrong line is the third one.
    const char *lines, *said;
  } beforehand[] = {{"say a\n\nsing b", "script.txt: line 3: there is no word \"sing\""},
                    {"wait", "script.txt: line 1: something is missing"},
                    {"wait soon", "script.txt: line 1: \"soon\" is no number"},
                    {"count 2.5", "script.txt: line 1: \"2.5\" is no whole number"},
                    {"quit now", "script.txt: line 1: \"quit\" takes less"}};
  for (const auto& c : beforehand) {
    SCOPED_TRACE(c.lines);
    EXPECT_EQ(play(c.lines, begin), 1);
    EXPECT_THAT(heard, HasSubstr(c.said));
    EXPECT_THAT(heard, Not(HasSubstr("begun")));
  }
  EXPECT_EQ(play("say a", Delegate<>::with({}, [] { throw std::runtime_error("no start"); })), 1);
  // Here the mistake shows only while the script runs: "say a" is done, "say b" no longer.
  EXPECT_EQ(play("say a\nstumble\nsay b", begin), 1);
  EXPECT_THAT(heard, HasSubstr("begun a "));
  EXPECT_THAT(heard, testing::EndsWith("script.txt: line 2: fell over a root\n"));

  const auto awaitEnd = Delegate<>::with({}, [] { onQuit += Delegate<>::with({}, [] { heard += "quits "; }); });
  // This error comes from the call of the word and not from a routine; the handlers of onQuit
  // still have their turn.
  EXPECT_EQ(play("count -1\nsay b", awaitEnd), 1);
  EXPECT_THAT(heard, testing::EndsWith("script.txt: line 1: one can't walk back\nquits ")) << "as any run does";
}

TEST_F(Runs, KeepWhatWasStoredAndLeaveNothingElse) {
  const auto begin = Delegate<>::with({}, [] {
    // The assignment drops what was logged so far. What remains is the device's name and the first
    // random number, which have to be the same in both runs.
    heard = facts().deviceId + std::to_string(chance().next());
    onQuit += Delegate<>::with({}, [] { settings().set("coins", settings().get<int>("coins") + 1); });
  });
  play("wait 0.1", begin);
  const std::string first = std::exchange(heard, {});
  play("wait 0.1", begin);
  EXPECT_EQ(heard, first);
  // Each run adds one as it quits, and the second must find the 1 that the first one stored.
  EXPECT_THAT(readFile(data + "/settings.json").value_or(""), HasSubstr("\"coins\": 2"));

  static std::filesystem::path own;
  writeFile(script, "wait 0.1");
  // Without a data folder in its options the run makes one for itself. It must start without the
  // coins stored above and be gone when the run has ended.
  engine::run({.headless = true, .script = script}, Delegate<>::with({}, [] {
                own = dataFolder();
                EXPECT_FALSE(settings().has("coins"));
                settings().set("coins", 1);
              }));
  EXPECT_FALSE(own.empty() || std::filesystem::exists(own));
  EXPECT_FALSE(std::filesystem::exists("protected.key")) << "nor where the program was started";
}

// For the server, the device's name identifies the player.
TEST_F(Runs, KnowTheirDeviceWhateverIsLost) {
  // Plays a short run that is told a name recorded elsewhere, and returns the name the device has
  // after that.
  const auto nameWith = [&](std::string recorded) {
    play("wait 0.1", Delegate<>::with({}, [=] {
           recallDeviceId(recorded);
           heard = facts().deviceId;
         }));
    return heard;
  };
  const std::string name = nameWith("");
  const std::filesystem::path file = data + "/device-id";
  // Each case damages one place where the name is kept. They share one folder, so each begins with
  // what the runs of the case before have restored.
  const struct {
    const char* what;
    std::function<void()> happens;
  } cases[] = {{"the settings are gone", [&] { std::filesystem::remove(data + "/settings.json"); }},
               {"a letter is wrong",
                [&] {
                  std::string text = *readFile(file);
                  // Flips the lowest bit of the fourth character, which turns a "b" into a "c",
                  // for example.
                  text[3] ^= 1;
                  writeFile(file, text);
                }},
               {"its file is gone", [&] { std::filesystem::remove(file); }},
               {"an earlier version kept it among the settings", [&] {
                  std::filesystem::remove(file);
                  writeFile(data + "/settings.json", "{\"deviceId\": \"" + name + "\"}");
                }}};
  for (const auto& c : cases) {
    c.happens();
    // The first start gets the right name as recorded and must answer with it. The second gets a
    // wrong one, which must not win, so the first has to have stored the name again.
    EXPECT_EQ(nameWith(name), name) << c.what;
    EXPECT_EQ(nameWith("of another time"), name) << c.what << ", and the start after that";
  }
}

TEST_F(Runs, ImitateTheDeviceOfAFactsFile) {
  const auto begin = Delegate<>::with({}, [] { heard += facts().version + " " + std::to_string(facts().memoryMb); });
  const struct {
    const char *file, *said, *facts;
  } cases[] = {{R"({"version": "2.1.0-b", "memoryMb": 12000})", "", "2.1.0-b 12000"},
               {"{\n\"memoryMb\": 12000,\n\"version\": \"../2\"}", "facts.json: line 3: ", "1.0.0 4096"},
               {"{\n\"memory\": 12000}", "facts.json: line 2: ", "1.0.0 4096"},
               {"{\n\"memoryMb\": \"much\"}", "facts.json: line 2: ", "1.0.0 4096"},
               {"{\n\n", "facts.json: line 3: ", "1.0.0 4096"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.file);
    writeFile(data + "/facts.json", c.file);
    EXPECT_EQ(play("wait 0.1", begin), 0);
    EXPECT_THAT(heard, AllOf(HasSubstr(c.said), testing::EndsWith(c.facts)));
  }
}
