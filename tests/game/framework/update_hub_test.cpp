/*
 * Runs the callback hubs, an action queue and repeating timers frame by frame and compares which
 * calls were heard, and in which order. Callbacks append their letter to one shared string, which
 * is emptied before a frame, so the text that a frame returns is the order of calls within it.
 * Tests that span several frames join these texts and put a dot for a silent frame, which turns a
 * position in the text into a point in time.
 */
#include "game/framework/update_hub.h"

#include <gtest/gtest.h>

#include "game/framework/services.h"
#include "game/spare/action_queue.h"
#include "game/spare/quorvel_timer.h"

using namespace game;

namespace {

struct Frames : testing::Test {
  std::string heard;
  bool paused = false;
  Frames() {
    // Reads the field at the moment of asking, so a callback can pause the game in the middle of a
    // frame.
    services().isPaused = [this] { return paused; };
  }
  // A pause has two sides: the flag decides which lists run at all, and the zero scale makes the
  // time step zero for calls that run on scaled time.
  void pause() {
    paused = true;
    now().scale = 0;
  }
  std::string frame() {
    heard.clear();
    gameFrame();
    return heard;
  }
  // A call with no time step leaves a 0 behind its text, so "m" becomes "m0" in a pause.
  UpdateCall says(std::string text) {
    return UpdateCall::with({}, [=, this](float dt) { heard += text + (dt > 0 ? "" : "0"); });
  }
  Delegate<> quietly(std::string text) {
    return Delegate<>::with({}, [=, this] { heard += text; });
  }
};

}  // namespace

TEST_F(Frames, ReachOnlyWhatIgnoresThePause) {
  Updater::RemoveLateUpdate(quietly("x"));
  EXPECT_EQ(Updater::Existing(), nullptr) << "only adding makes the hub";
  Updater::AddUpdate(says("a"), false);
  Updater::AddUpdate(says("r"), true);
  Updater::AddUpdateUI(says("u"), false);
  Updater::AddUpdateUI(says("R"), true);
  Updater::AddLateUpdate(quietly("l"));
  Updater::AddFixedUpdate(quietly("f"));
  UpdateManager::Instance().UpdateEvent += says("m");
  UpdateManager::Instance().LateUpdateEvent += says("M");
  UpdateManager::Instance().IgnoreUpdateEvent += says("i");
  EXPECT_EQ(Updater::Instance().object().name, "updater");
  EXPECT_EQ(UpdateManager::Instance().object().name, "SingletonUpdateManager");
  // Calls that ignore the pause come first, r before R, then the ordinary updates, the fixed one,
  // the manager's m and i, and the late ones l and M.
  EXPECT_EQ(frame(), "rRaufmilM");
  pause();
  // The hub leaves out a, u, f and l in a pause, while the manager still calls m and M with a zero
  // step. Both r and R, and also i, get a real step.
  EXPECT_EQ(frame(), "rRm0iM0");
}

TEST_F(Frames, KeepTheirListsWhileTheyRun) {
  // Kept in variables because the same delegate has to be handed to adding and to removing.
  const UpdateCall twice = says("2"), late = says("n");
  const UpdateCall first = UpdateCall::with({}, [&](float) {
    heard += "1";
    pause();
    // This runs from the list that ignores the pause, which comes before the ordinary one, so one
    // of the two entries is gone in time. The call added next joins the list that is running now
    // and is first heard a frame later.
    Updater::RemoveUpdate(twice);
    Updater::AddUpdate(late, true);
  });
  Updater::AddUpdate(first, true);
  Updater::AddUpdate(twice, false);
  Updater::AddUpdate(twice, false);
  EXPECT_EQ(frame(), "12")
      << "a pause counts from the next frame on; one of the two has been taken out before its list";
  Updater::RemoveUpdate(first);
  EXPECT_EQ(frame(), "n");
  Updater::UpdaterDeinit();
  EXPECT_EQ(frame(), "");
  Updater::AddUpdate(late, true);
  EXPECT_EQ(frame(), "n") << "a fresh hub";
}

TEST_F(Frames, EndTheirPassAtAFailure) {
  // The failing call sits in the list that runs first, so "a" in the later list of the same hub is
  // not reached. The manager has a pass of its own and still gives "m".
  Updater::AddUpdate(UpdateCall::with({}, [](float) { throw std::runtime_error("on purpose"); }), true);
  Updater::AddUpdate(says("a"), false);
  UpdateManager::Instance().UpdateEvent += says("m");
  EXPECT_EQ(frame(), "m");
}

TEST_F(Frames, MoveAQueueOfActions) {
  ActionBasic queue;
  queue.Init(true);
  const auto blocked = std::make_shared<ActionDelegate>([this] { heard += "never"; });
  // Lasts as long as its longest part, 0.1 seconds and not 0.05.
  const auto both = std::make_shared<ActionParallel>();
  both->Add(std::make_shared<ActionWait>(0.05f));
  both->Add(std::make_shared<ActionWait>(0.1f, true));
  queue.AddActionDelegate([this] { heard += "a"; });
  queue.AddAction(both);
  queue.AddActionWaitDelegate(0, [this] { heard += "b"; });
  std::string all;
  // The call to frame() refills heard before the right side reads it.
  for (int i = 0; i < 12; ++i) all += frame().empty() ? "." : heard;
  EXPECT_EQ(all, "a........b..") << "six frames of waiting, a tick for the empty wait, then the call";
  EXPECT_EQ(queue.GetActionCount(), 0);

  for (const bool stays : {false, true}) {
    const auto endless = std::make_shared<ActionUIBase>();
    endless->ConditionBase1Data = stays;
    // The action stays in the queue while this answers true. The data must hold exactly a bool,
    // since any_cast throws for any other type.
    endless->ConditionBase1 = [](const std::any& data) { return std::any_cast<bool>(data); };
    queue.AddAction(std::make_shared<ActionShowMaskUI>(true));
    queue.AddAction(endless);
    frame(), frame();
    EXPECT_EQ(queue.GetActionCount(), int(stays));
  }
  queue.ActionClear();

  queue.AddActionWait(10);
  queue.AddAction(blocked);
  frame();
  // The blocked call stands behind a wait of ten seconds, so clearing after one frame has to drop
  // both the running wait and what is queued after it.
  queue.ActionClear();
  EXPECT_EQ(frame(), "");
}

TEST_F(Frames, FireTimersWithTheirCount) {
  auto& timers = QuorvelTimer::Instance();
  const auto says = [this](int count) { heard += std::to_string(count); };
  // An interval of 0 fires once a frame and a count of 0 not at all. A scale of 0 stops the clock,
  // and 3 makes 0.05 seconds pass by the second frame instead of the fourth.
  const struct {
    float interval;
    int count;
    bool now;
    float scale;
    const char* expected;
  } cases[] = {
      {0, 3, false, 1, "123......"}, {0.05f, 2, false, 1, "...1..2.."}, {0.05f, 2, false, 0, "........."},
      {0, 3, true, 1, "023......"},  {0.05f, 1, false, 3, ".1......."}, {0, 0, false, 1, "........."},
  };
  for (const auto& c : cases) {
    heard.clear();
    // With now set, the first call comes from inside Execute and carries 0, so it is already in
    // heard before a frame has run. That gives "023......", where the 0 takes one of the nine
    // places.
    const int id = timers.Execute(says, c.interval, c.count, c.now, c.scale);
    std::string all = heard;
    while (all.size() < 9) all += frame().empty() ? "." : heard;
    EXPECT_EQ(all, c.expected);
    // A timer that has not used up its count would otherwise be heard in the next case.
    timers.Cancel(id);
  }
  EXPECT_EQ(timers.Execute({}, 1, 1), -1);
}
