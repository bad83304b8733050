// One clip, one skeleton and one sequence side by side, frame by frame.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/anim/sequence.h"
#include "tests/engine/anim/yard.h"

using namespace engine;

TEST(ATimeline, TellsValuesEventsAndEndsInOrder) {
  Yard yard;
  float value = 0;
  Sequence line = sequence();
  line.append(tween<float>([&] { return value; }, [&](float to) { value = to; }, 9, 0.15f).ease(Ease::Linear));
  line.insertCall(0.05f, yard.writes("called")).insertCall(0.1f, Delegate<>::with({}, [&] {
                                                             yard.write("killed");
                                                             line.kill();
                                                           }));
  line.insertCall(0.1f, yard.writes("never")).onDone(yard.writes("never"));
  yard.door.trigger("knock");
  yard.hare.set(0, "Hop", false).onComplete = yard.writes("landed");
  yard.hare.queue(0, "Lean", true).onComplete = yard.writes("leant");

  for (int frame = 1; frame <= 13; ++frame) {
    gameFrame();
    yard.write(fmt::format("| {} wing {} tip {:.2f} {:.2f} value {:.1f}\n", frame, yard.turn(), yard.tip().x,
                           yard.tip().z, value));
  }
  EXPECT_EQ(yard.page, "");
}
