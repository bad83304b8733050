// Which frames of the game a display shows.
#include "engine/app/beat.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

using namespace engine;

// Here the program wakes late, by up to half a millisecond, and now and then misses a picture.
TEST(TheBeat, IsEvenOnEveryDisplay) {
  // The rates run from just under the game's 60 frames a second to more than twice as many, so a
  // picture may need one frame or none.
  for (const double hertz : {59.94, 60., 75., 120., 144.}) {
    SCOPED_TRACE(hertz);
    Beat beat;
    Random chance(1);
    double before = 0, share = 1, shortest = INFINITY, longest = 0, way = 0, time = 0;
    int most = 0;
    beat.next(0);
    for (int picture = 1; picture < 20 * hertz; ++picture) {
      const bool missed = picture % 1000 == 999;
      picture += missed;
      const double woken = picture / hertz + chance.range(0, 0.0005f);
      // std::exchange hands back the last waking time while it stores the new one, so next() gets
      // the time between two wakings.
      const Beat::Next next = beat.next(woken - std::exchange(before, woken));
      // The way in game frames since the last picture, fractions included: at 120 Hz, no frame and
      // a share going from 0 to 0.5 make 0.5, then one frame and a share back at 0 make 0.5 again.
      const double step = next.frames + next.share - std::exchange(share, next.share);
      if (picture < hertz) continue;  // it measures the display first
      way += step, time += missed ? 2 / hertz : 1 / hertz;
      const double one = missed ? step / 2 : step;
      shortest = std::min(shortest, one), longest = std::max(longest, one);
      // A missed picture covers two periods and may need two frames, so it doesn't count here.
      if (!missed) most = std::max(most, next.frames);
    }
    EXPECT_LT(longest / shortest, 1.02);
    EXPECT_NEAR(way / time, 60, 0.1);
    EXPECT_EQ(most, 1);
  }
}

TEST(TheBeat, FollowsTheClockWhereNothingKeepsTime) {
  Beat beat;
  Random chance(1);
  double frames = 0, time = 0;
  for (int i = 0; i < 1000; ++i) {
    const double took = chance.range(0.005f, 0.06f);
    time += took;
    frames += beat.next(took).frames;
  }
  EXPECT_NEAR(frames / time, 60, 1);
  // Ten seconds would be 600 frames.
  EXPECT_LE(beat.next(10).frames, 4) << "nobody wants to see what happened meanwhile";
}
