// One clip, one skeleton and one sequence side by side, frame by frame.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/anim/sequence.h"
#include "tests/engine/anim/yard.h"

using namespace engine;

// All three run on the same frames, so the page fixes the order within a frame as well as the
// frame itself.
TEST(ATimeline, TellsValuesEventsAndEndsInOrder) {
  Yard yard;
  float value = 0;
  Sequence line = sequence();
  // 0.15 s are nine frames, so the value grows by one in each, until the kill in frame 6 leaves it
  // at 6.
  line.append(tween<float>([&] { return value; }, [&](float to) { value = to; }, 9, 0.15f).ease(Ease::Linear));
  line.insertCall(0.05f, yard.writes("called")).insertCall(0.1f, Delegate<>::with({}, [&] {
                                                             yard.write("killed");
                                                             line.kill();
                                                           }));
  // Due at the same time as the kill, but added after it.
  line.insertCall(0.1f, yard.writes("never")).call(yard.writes("never"));
  yard.door.play("Open");
  yard.hare.set(0, "Hop", false).onComplete = yard.writes("landed");
  // Lean begins after frame 6 and ends its round in frame 12. As it loops, the ear is then back at
  // 0 30 instead of holding -10 20.
  yard.hare.queue(0, "Lean", true).onComplete = yard.writes("leant");

  for (int frame = 1; frame <= 13; ++frame) {
    gameFrame();
    yard.write(fmt::format("| {}: door {}, ear {}, value {}\n", frame, yard.turn(), yard.ear(), std::lround(value)));
  }
  EXPECT_EQ(yard.page, R"(Door:creak | 1: door 10, ear 0 32, value 1
| 2: door 20, ear 0 34, value 2
called Door:half high | 3: door 30, ear 0 36, value 3
| 4: door 40, ear 0 34, value 4
| 5: door 50, ear 0 32, value 5
killed landed Door:open | 6: door 60, ear 0 30, value 6
| 7: door 62, ear -3 30, value 6
| 8: door 64, ear -5 29, value 6
Door:bump | 9: door 66, ear -7 27, value 6
| 10: door 64, ear -9 25, value 6
| 11: door 62, ear -10 23, value 6
leant | 12: door 60, ear 0 30, value 6
| 13: door 62, ear -3 30, value 6
)");
}
