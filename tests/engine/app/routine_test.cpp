/*
 * Starts small routines, drives them with gameFrame() and checks in which frame they go on. They
 * write to the shared text heard, so its content shows whether and in which order they ran; the
 * tests that read it clear it first. The time scale in now() is shared too, and the test that
 * pauses the game sets it back to 1.
 */
#include "engine/app/routine.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/app/frame.h"
#include "tests/heard.h"

using namespace engine;

namespace {

struct Says {  // a local that reports when it is destroyed
  std::string text;
  ~Says() { heard += text; }
};

Routine waits(Wait (*wait)(), char mark) {
  co_await wait();
  heard += mark;
}

// How many frames pass until the routine continues.
int framesUntil(Wait (*wait)()) {
  const engine::Run run = start(waits(wait, '.'));
  int n = 0;
  // The limit ends the loop for a wait that doesn't finish.
  while (run.running() && n < 1000) {
    gameFrame();
    ++n;
  }
  return n;
}

Routine waitsForAnAsset() {
  const auto later = loadLater<int>("missing");
  co_await done(later);
  heard += later.result() ? "there" : "none";
}

Routine speaker() {
  const Says end{"gone"};
  heard += "begun ";
  co_await nextFrame();
  heard += "never";
}

Routine stopsItself(Run* self) {
  const Says end{" freed"};
  co_await nextFrame();
  self->stop();
  heard += self->running() ? "running" : "stopped";
  co_await nextFrame();
  heard += " never";
}

Routine fails() {
  co_await nextFrame();
  throw std::runtime_error("on purpose");
}

}  // namespace

TEST(Routines, WaitForWholeFrames) {
  now().scale = 1;
  EXPECT_EQ(framesUntil(nextFrame), 1);
  EXPECT_EQ(framesUntil([] { return frames(5); }), 5);
  EXPECT_EQ(framesUntil(endOfFrame), 1);
  for (const float t : {0.f, 0.1f, 0.5f, 1.f, 2.55f}) {
    // A lambda that becomes a plain function pointer can't capture, so the length reaches it
    // through a static.
    static float length;
    length = t;
    // A wait takes at least one frame, even for 0 seconds; 0.1 s takes 6. The small subtraction
    // keeps a rounding error in the product from adding a frame.
    const int expected = std::max(1, int(std::ceil(t * 60 - 1e-3)));
    EXPECT_EQ(framesUntil([] { return seconds(length); }), expected) << t;
    EXPECT_EQ(framesUntil([] { return realSeconds(length); }), expected) << t;
  }
  EXPECT_EQ(framesUntil([] { return until([] { return true; }); }), 0);
}

TEST(Routines, HaveWhatIsLoadedInTheNextFrame) {
  heard.clear();
  start(waitsForAnAsset());
  EXPECT_EQ(heard, "");
  gameFrame();
  EXPECT_EQ(heard, "none");
}

TEST(Routines, StandStillInGameTimeWhileItIsPaused) {
  now().scale = 0;
  EXPECT_EQ(framesUntil([] { return seconds(0); }), 1);
  EXPECT_EQ(framesUntil([] { return realSeconds(0.5f); }), 30);
  // 0.01 s is less than one frame, so only the pause can hold this routine for 100 frames.
  const engine::Run held = start(waits([] { return seconds(0.01f); }, '.'));
  for (int i = 0; i < 100; ++i) gameFrame();
  EXPECT_TRUE(held.running());
  now().scale = 1;
  gameFrame();
  gameFrame();
  EXPECT_FALSE(held.running());
}

TEST(Routines, GoOnInOrderOfStartWithTheEndOfTheFrameLast) {
  heard.clear();
  start(waits(endOfFrame, 'c'));
  start(waits(nextFrame, 'a'));
  start(waits(nextFrame, 'b'));
  gameFrame();
  EXPECT_EQ(heard, "abc");
}

TEST(Routines, GiveBackWhatTheyHoldWhenTheyAreStopped) {
  heard.clear();
  engine::Run run = start(speaker());
  run.stop();
  EXPECT_EQ(heard, "begun gone");
  run.stop();
  gameFrame();
  EXPECT_EQ(heard, "begun gone");

  heard.clear();
  engine::Run self;
  // The routine uses the pointer only after its first wait, when this assignment is done. Having
  // stopped itself, it still runs on to its next co_await and is freed there.
  self = start(stopsItself(&self));
  gameFrame();
  EXPECT_EQ(heard, "stopped freed");
}

TEST(Routines, FailWithoutTouchingTheOthers) {
  heard.clear();
  const engine::Run failing = start(fails());
  start(waits(nextFrame, 'x'));
  gameFrame();
  EXPECT_FALSE(failing.running());
  EXPECT_EQ(heard, "x");
}
