// Acts, and the animation time of figures, in steps of a battle.
#include "game/battle/actors/act.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "engine/base/files.h"
#include "game/battle/actors/motion.h"

using namespace game;

namespace {

constexpr float Frame = 1 / 60.f;

struct Play {  // says what happens
  std::string said;
  Stage stage;

  Act Say(std::string_view word, float pause) {
    co_await game::Wait(pause);
    said += word;
  }
  // Never returns by itself. It goes on until whatever awaits it lets go of it.
  Act Count() {
    for (char digit = '1';; ++digit) {
      co_await game::Wait(0.1f);
      said += digit;
    }
  }
  Act Scene() {
    co_await Say("a", 0.05f);
    const Act talk = Say("b", 0.35f), count = Count();
    // Ends with talk, although count would run forever.
    co_await Together(talk, count);
    said += "c";
    co_await For(0.25f, Count());
    throw std::runtime_error("a torn page");
  }

  void step(int frames) {
    for (; frames > 0; --frames) stage.step(Frame);
  }
};

}  // namespace

TEST(Acts, WaitForEachOtherAndGoOnAtOnce) {
  Play play;
  play.stage.begin(play.Scene());
  play.step(2);
  EXPECT_EQ(play.said, "");
  // Now 25 frames, or 0.417 s, have passed: "a" came at 0.05 s, the digits at 0.15, 0.25 and 0.35,
  // and "b" at 0.4 with "c" in the same step.
  play.step(23);
  EXPECT_EQ(play.said, "a123bc");
  EXPECT_THROW(play.step(30), std::runtime_error);
  EXPECT_EQ(play.said, "a123bc12");
  play.step(1);
  EXPECT_TRUE(play.stage.done()) << "a torn page ends the play";
}

TEST(Acts, CountShortWaitsExactly) {
  Play play;
  play.stage.begin(play.Count());
  // No wait of 0.1 s ends on a step of 0.08 s. The time left over must count towards the next
  // wait; if each began afresh with a step, ten steps would give only five digits.
  for (int frames = 0; frames < 10; ++frames) play.stage.step(0.08f);
  EXPECT_EQ(play.said, "12345678") << "in 0.8 s";
}

TEST(Motion, TellsEventsAndEndsInTheTimeOfTheBattle) {
  setContentFolder("build/content");
  Motion motion("Game/Skeleton/S20601", std::make_unique<ActorModel>());  // jumps for 2.1 s and lands after 1.7
  const auto play = [&](float seconds) {
    for (int frames = int(std::lround(seconds * 60)); frames > 0; --frames) motion.step(Frame);
  };
  motion.play("Jump", false);
  play(1.6f);
  EXPECT_FALSE(motion.takeEvent("Land"));
  play(0.2f);
  EXPECT_FALSE(motion.takeEvent("End"));
  motion.play("Jump", false);
  motion.setSpeed(2);
  // At double speed 0.85 s cover 1.7 s of the jump, which is just where it lands.
  play(0.85f);
  EXPECT_TRUE(motion.takeEvent("Land"));
  EXPECT_FALSE(motion.takeEvent("Land")) << "once a round";
  EXPECT_FALSE(motion.ended());
  motion.queue("Move", true, 0);
  // The remaining 0.4 s of the jump take 0.2 s. Two plays and the queued one make number 3.
  play(0.2f);
  EXPECT_EQ(motion.number(), 3) << "the next one plays";
}

TEST(Motion, KnowsWhereTheHandIs) {
  setContentFolder("build/content");
  Motion motion("Game/Skeleton/S20304", std::make_unique<ActorModel>());
  motion.play("Skill01", false);
  // Taken before any step, as the height to compare with. A name that the skeleton lacks gives (0,
  // 0).
  const vec2 low = motion.placeOf("ShiTou");
  motion.step(0.7f);
  EXPECT_GT(motion.placeOf("ShiTou").y, low.y + 0.5f) << "it lifts its rock before it throws";
  EXPECT_EQ(motion.placeOf("Tail"), vec2(0));
}
