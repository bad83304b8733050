/*
 * Plays the animations of the hare from Yard and checks its poses, its events and what it draws.
 * In the table, the page holds the events in order, then a bar and the place of the ear's tip,
 * sideways and up; at rest that is "0 30". The other tests look at the same tip while poses blend,
 * at the corners of the drawn parts, and at the answers for names that don't exist.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "tests/engine/anim/yard.h"

using namespace engine;

// Hop and Lean last six frames. Hop lifts the ear's tip from 30 to 36 and back, Lean lays it down to the left.
TEST(ASkeleton, PlaysItsTracksAndQueues) {
  struct {
    const char *what, *page;
    std::function<void(Yard&)> happens;
  } const cases[] = {
      {"an ended animation holds its last pose and has told its end once", "high landed | -10 20",
       [](Yard& yard) {
         yard.hare.set(0, "Hop", false).onComplete = yard.writes("landed");
         yard.frames(20);
         yard.hare.set(0, "Lean", false);
         yard.frames(20);
       }},
      {"a loop tells the end of every round", "high landed high landed high | 0 34",
       [](Yard& yard) {
         yard.hare.set(0, "Hop", true).onComplete = yard.writes("landed");
         // Two rounds of six frames and four frames of the third, where the tip is on its way down
         // from 36 to 34.
         yard.frames(16);
       }},
      {"one that is set drops the queue, one that is queued waits for the end", "high | -10 20",
       [](Yard& yard) {
         yard.hare.set(0, "Sit", false);
         yard.hare.queue(0, "Sleep", true);
         yard.hare.set(0, "Hop", false);
         yard.hare.queue(0, "Lean", false);
         // Six frames of Hop and six of Lean. Sit and Sleep are gone with the second set().
         yard.frames(12);
       }},
      {"behind a loop it waits for the end of the current round", "high landed high landed | -3 30",
       [](Yard& yard) {
         yard.hare.set(0, "Hop", true).onComplete = yard.writes("landed");
         yard.frames(8);
         // Two frames into the second round. Lean starts after frame 12, so frame 13 shows its
         // first step.
         yard.hare.queue(0, "Lean", false);
         yard.frames(5);
       }},
      {"a delay counts from the start of the one before", "high | -5 29",
       [](Yard& yard) {
         yard.hare.set(0, "Hop", true);
         // Lean takes over after four frames of Hop, not after its end, and has made two steps by
         // frame 6.
         yard.hare.queue(0, "Lean", false, 4 / 60.f);
         yard.frames(6);
       }},
      {"a replaced one tells nothing any more, not even what is due in the same frame", "first | 0 30",
       [](Yard& yard) {
         Entry& hop = yard.hare.set(0, "Hop", false);
         hop.onEvent = Delegate<std::string>::with({}, [&yard](const std::string&) {
           yard.write("first");
           yard.hare.clearTracks();
         });
         hop.onComplete = yard.writes("never");
         // Brings the event and the end into one frame. After clearTracks() the end isn't told,
         // and neither does Yard's own handler write "high".
         hop.speed = 6;
         yard.frames(3);
       }},
      {"a higher track overwrites only what it moves", "high | -10 22",
       [](Yard& yard) {
         yard.hare.set(1, "Lean", false);
         yard.frames(6);
         yard.hare.set(0, "Hop", false);
         // Lean holds its last pose, -10 20, and the fifth frame of Hop lifts the tip by 2 above
         // it.
         yard.frames(5);
       }},
      {"speeds multiply, 0 freezes", "| 0 34",
       [](Yard& yard) {
         yard.hare.set(0, "Leap", false).speed = 2;
         yard.frames(1);
         yard.hare.speed = 0.5f;
         // Two frames' worth in the first frame, then 2 * 0.5 = 1 in each of these: four in all,
         // as far as Hop gets to 34.
         yard.frames(2);
         yard.hare.speed = 0;
         yard.frames(9);
       }},
      {"while it is inactive it stands still, but what is set counts", "high | 0 36",
       [](Yard& yard) {
         yard.hare.object().setActive(false);
         yard.hare.set(0, "Hop", false);
         // These nine frames don't count. The three after waking bring the tip to its highest
         // point.
         yard.frames(9);
         yard.hare.object().setActive(true);
         yard.frames(3);
       }},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    Yard yard;
    one.happens(yard);
    yard.write("|");
    yard.write(yard.ear());
    EXPECT_EQ(yard.page, one.page);
  }
}

TEST(ASkeleton, BlendsFromOnePoseIntoTheNext) {
  Yard yard;
  yard.hare.set(0, "Hop", false);
  yard.frames(3);
  yard.hare.set(0, "Sleep", false);  // the file says 0.1 s
  // Three of the six frames that the blend takes.
  yard.frames(3);
  EXPECT_EQ(yard.ear(), "0 28") << "half way from 36 to 20";
  yard.hare.set(0, "Hop", false).mix = 0;
  yard.frames(3);
  EXPECT_EQ(yard.ear(), "0 36") << "at once";
  // Sit doesn't move the ear, so half of the blend leaves it between 36 and its rest at 30.
  yard.hare.set(0, "Sit", false).mix = 0.1f;
  yard.frames(3);
  EXPECT_EQ(yard.ear(), "0 33") << "what the next one doesn't move comes to rest";
  yard.hare.clearTracks();
  yard.frames(3);
  EXPECT_EQ(yard.ear(), "0 33") << "without an animation it stays as it was left";
  yard.hare.resetPose();
  // No frame runs in between that would show the pose.
  yard.hare.apply();
  EXPECT_EQ(yard.ear(), "0 30");
}

TEST(ASkeleton, IsDrawnPartByPartFromItsSkin) {
  Yard yard;
  const auto lowerLeftCorners = [&] {
    Sketch sketch;
    Brush brush(sketch, {.unit = 1});
    yard.hare.draw(brush);
    std::string corners;
    // Each part is drawn with four vertices, and the first is its lower left corner.
    for (size_t i = 0; i < sketch.vertices.size(); i += 4) {
      corners += fmt::format("{:.2f} {:.2f}, ", sketch.vertices[i].at.x, sketch.vertices[i].at.y);
    }
    return corners;
  };
  EXPECT_EQ(lowerLeftCorners(), "-0.50 0.00, -0.25 0.00, -0.50 0.00, ")
      << "the edge, the body without its margin, the ear";
  yard.hare.set(0, "Lean", false).mix = 0;
  yard.frames(6);
  EXPECT_EQ(lowerLeftCorners(), "-0.50 0.00, -0.25 0.00, 20.00 19.50, ") << "turned about its own place";
  EXPECT_TRUE(yard.hare.setSkin("White"));
  EXPECT_EQ(lowerLeftCorners(), "-0.50 0.00, -0.25 0.00, 20.00 20.00, ");
  // An unknown skin is refused and the current one stays, as the same corners show.
  EXPECT_FALSE(yard.hare.setSkin("Green"));
  EXPECT_EQ(lowerLeftCorners(), "-0.50 0.00, -0.25 0.00, 20.00 20.00, ");
}

TEST(ASkeleton, KnowsWhatItCanDo) {
  Yard yard;
  EXPECT_TRUE(yard.hare.has("Leap"));
  EXPECT_FALSE(yard.hare.has("Fly"));
  EXPECT_FLOAT_EQ(yard.hare.duration("Leap"), 0.2f);
  EXPECT_FLOAT_EQ(yard.hare.duration("Fly"), 0);
  // Even an unknown name gives an entry that can be written to, so callers needn't check first. It
  // never ends.
  yard.hare.set(0, "Fly", true).onComplete = yard.writes("never");
  yard.frames(9);
  EXPECT_EQ(yard.page, "");
}
