/*
 * Checks in which frame and in which order sequences move values and make calls. A case builds its
 * sequences on a Bench and runs some frames; calls write their words when they happen, and the
 * rounded value follows after each frame. The page therefore shows both the frame of a call, by
 * the numbers before it, and its place among the others. The last test does the same with the
 * game's time standing still.
 */
#include "engine/anim/sequence.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"

using namespace engine;

namespace {

// A value that tweens move by one a frame, and a page with what happened.
struct Bench {
  std::string page;
  float value = 0;
  std::vector<Sequence> lines;

  // The tweens and calls hold a pointer to this Bench, so none of its sequences may outlive it.
  ~Bench() {
    for (Sequence& line : lines) line.kill();
  }
  // Returns a copy of the handle, because a call may add another line while this one is in use,
  // and the vector may then move its elements.
  Sequence line() { return lines.emplace_back(sequence()); }

  // The length is given in frames. The value only moves by one a frame if the goal is as far away
  // as that: from 1, to(11, 2) moves it by 5.
  Tween to(float goal, float frames) {
    return tween<float>([this] { return value; }, [this](float now) { value = now; }, goal, frames / 60)
        .ease(Ease::Linear);
  }
  void write(const std::string& word) { page += (page.empty() ? "" : " ") + word; }
  Delegate<> says(const std::string& word) {
    return does([this, word] { write(word); });
  }
  template <class F>
  Delegate<> does(F action) {
    return Delegate<>::with({}, action);
  }
  void frames(int count) {
    while (count-- > 0) {
      gameFrame();
      write(std::to_string(std::lround(value)));
    }
  }
};

constexpr float Frame = 1 / 60.f;

}  // namespace

TEST(Sequences, PlayWhatIsDueInOrderOfTime) {
  struct {
    const char *what, *page;
    std::function<void(Bench&)> happens;
  } const cases[] = {
      {"a tween counts from where the value stands when its time comes", "0 50 51 52 52",
       [](Bench& b) {
         // The value is set to 50 while the wait still runs. The tween starts from there after
         // frame 2 and reaches 52 in frame 4.
         b.line().wait(2 * Frame).append(b.to(52, 2));
         b.frames(1);
         b.value = 50;
         b.frames(4);
       }},
      {"join starts with the last appended one, a call comes when all has ended", "1 2 end 3 3",
       [](Bench& b) {
         float other = 0;
         const auto get = [&] { return other; };
         const auto set = [&](float now) { other = now; };
         // The joined tween takes three frames, one more than the appended one, so "end" comes in
         // frame 3. By then the first has ended and leaves the 3 alone.
         b.line().append(b.to(2, 2)).join(tween<float>(get, set, 1, 3 * Frame)).call(b.says("end"));
         b.frames(2);
         b.value = 3;
         b.frames(2);
       }},
      {"at one time end values are written first, calls come in order of adding", "1 a2 b 2",
       [](Bench& b) {
         // The calls are added before the tween, yet "a" already sees its end value 2.
         b.line()
             .insertCall(2 * Frame, b.does([&] { b.write("a" + std::to_string(int(b.value))); }))
             .insertCall(2 * Frame, b.says("b"))
             .insert(0, b.to(2, 2));
         b.frames(2);
       }},
      {"of two on one value the later-started one has the last word", "1 6 11 4",
       [](Bench& b) {
         // The tween to 11 starts from the 1 of the first frame and writes 6 and 11. Once it has
         // ended, the longer one shows again with its 4.
         b.line().insert(Frame, b.to(11, 2)).insert(0, b.to(4, 4));
         b.frames(4);
       }},
      {"thirds and tenths of a second end on their frames", "38",
       [](Bench& b) {
         int frame = 0;
         // 6 + 12 + 20 frames make 38. A rounding error in the sum of the floats must not move the
         // call to frame 39.
         b.line().wait(0.1f).wait(0.2f).wait(1 / 3.f).call(b.does([&] { b.write(std::to_string(frame)); }));
         for (frame = 1; frame < 60; ++frame) gameFrame();
       }},
      {"what a call starts begins with the next frame", "made 0 1 2",
       [](Bench& b) {
         b.line().call(b.does([&] {
           b.write("made");
           b.line().append(b.to(2, 2));
         }));
         b.frames(3);
       }},
      {"a lost call doesn't hold up the others", "next 0",
       [](Bench& b) {
         b.line().call(b.does([] { throw std::runtime_error("lost"); })).call(b.says("next"));
         b.frames(1);
       }},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    Bench bench;
    one.happens(bench);
    EXPECT_EQ(bench.page, one.page);
  }
}

TEST(Sequences, EndWhenToldAndLoop) {
  struct {
    const char *what, *page;
    std::function<void(Bench&)> happens;
  } const cases[] = {
      {"kill writes no end value and calls nobody, not even in the same pass", "1 killed 2 2",
       [](Bench& b) {
         Sequence line = b.line();
         line.append(b.to(9, 9)).call(b.says("done"));
         // In frame 2 the value is written before the call, so it stays at 2 and never gets to 9.
         // "late" is due at the same time but comes after the kill.
         line.insertCall(2 * Frame, b.does([&b, line]() mutable { line.kill(), b.write("killed"); }));
         line.insertCall(2 * Frame, b.says("late"));
         b.frames(3);
       }},
      {"all of an id may be killed by one of them; those made afterwards live", "again 0 new 0",
       [](Bench& b) {
         b.line().id("a").call(b.does([&] {
           // This also ends the sequence whose call is running, and the one with "old" before its
           // turn has come.
           killTweens("a");
           b.line().id("a").call(b.says("new"));
           b.write("again");
         }));
         b.line().id("a").call(b.says("old"));
         b.frames(2);
       }},
      {"complete plays the rest once; an ended one stays silent", "1 call done 5",
       [](Bench& b) {
         Sequence line = b.line().append(b.to(5, 5)).call(b.says("call")).call(b.says("done"));
         b.frames(1);
         line.complete();
         line.complete();
         b.frames(1);
       }},
      {"complete just stops an endless one", "1 1",
       [](Bench& b) {
         Sequence line = b.line().append(b.to(5, 5)).call(b.says("done")).loop();
         b.frames(1);
         // An endless sequence has no end to jump to: the value stays at 1 and "done" isn't
         // called.
         line.complete();
         b.frames(1);
       }},
      {"a round begins where the first one did", "1 round 2 1 round 2 2",
       [](Bench& b) {
         // The second round starts from 0 again. If it started from the current value, it would
         // show 2 throughout.
         b.line().append(b.to(2, 2)).call(b.says("round")).loop(2);
         b.frames(5);
       }},
      {"back and forth", "1 2 3 2 1 0 1",
       [](Bench& b) {
         Sequence line = b.line().append(b.to(3, 3)).loop(-1, true);
         b.frames(7);
         line.kill();
       }},
      {"it ends with its target, and killing by target takes only that one's", "1 1 other 1",
       [](Bench& b) {
         Object &target = create("target"), &other = create("other");
         b.line().target(&target).append(b.to(9, 9)).call(b.says("done"));
         b.line().target(&other).wait(3 * Frame).call(b.says("other"));
         b.frames(1);
         // An object without sequences: this must touch neither of the two above.
         killTweens(Ref<Thing>(&create("nobody")));
         destroy(target);
         b.frames(2);
       }},
      {"a tween whose object has gone is as good as any other", "0 0 end 0",
       [](Bench& b) {
         Object& object = create("object");
         // Neither the destroyed object nor the empty reference shortens the time: 2 + 1 frames,
         // so "end" comes in frame 3.
         b.line().append(scaleTo(&object, 2, 2 * Frame)).append(fade(Ref<Component>(), 0, Frame)).call(b.says("end"));
         b.frames(1);
         destroyNow(object);
         b.frames(2);
       }},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    Bench bench;
    one.happens(bench);
    EXPECT_EQ(bench.page, one.page);
  }
  // The cases leave objects behind that no Bench owns.
  destroyAll();
}

TEST(Sequences, StandStillWithTheGameUnlessTheyAreReal) {
  Bench bench;
  now().scale = 0;
  gameFrame();
  bench.line().append(bench.to(9, 9));
  // A wait of 0 is due even while time stands still.
  bench.line().wait(0).call(bench.says("at once"));
  bench.line().wait(2 * Frame).call(bench.says("real")).real();
  bench.frames(2);
  // Only now does the first tween move. The scale is shared, so later tests need it back at 1,
  // too.
  now().scale = 1;
  bench.frames(2);
  EXPECT_EQ(bench.page, "at once 0 real 0 1 2");
}
