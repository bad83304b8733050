/*
 * Checks that the joystick turns a thumb's moves or held keys into a direction, an angle that runs
 * clockwise from up, and a length. The tests feed a finger or keys and compare what the callbacks
 * for begin, move and end were told last. The final one uses JoyData by itself, without a
 * joystick.
 */
#include "game/panels/widgets/joy.h"

#include "tests/game/panels/widgets/finger.h"

using namespace game;

TEST(TheJoystick, ComesToTheThumbAndSaysWhereItPoints) {
  withFinger([](Object& canvas, Finger& finger) {
    Joy& joy = show<Joy>("UI/Common/Joystick", canvas);
    const Object& base = *joy.object().find("panel/bg");
    std::string heard;
    const auto tell = [&](const char* what) {
      return Delegate<const JoyData&>::with({}, [&heard, what](const JoyData& data) {
        heard = what + std::to_string(std::lround(data.angle)) + (data.length > 0.99f ? " far" : "");
      });
    };
    joy.On_JoyTouchStart = tell("begins "), joy.On_JoyTouching = tell(""), joy.On_JoyTouchEnd = tell("ends ");
    // The moves add up from (300, 400): the thumb goes to (300, 450), (350, 400), (300, 350) and
    // (0, 400). The last place is beyond the rim, so the base follows until its centre is 62 from
    // the thumb.
    const struct {
      vec2 by;
      const char* heard;
      vec2 base;
    } steps[] = {
        {{0, 50}, "0", {300, 400}},
        {{50, -50}, "90", {300, 400}},
        {{-50, -50}, "180", {300, 400}},
        {{-300, 50}, "270 far", {300 - 300 + 62, 400}},  // it follows a thumb that goes beyond its rim
    };
    finger.press({300, 400});
    EXPECT_EQ(heard.substr(0, 6), "begins");
    for (const auto& step : steps) {
      finger.move(step.by, 1);
      EXPECT_EQ(heard, step.heard);
      EXPECT_NEAR(base.worldPosition().x, step.base.x, 1) << heard;
      EXPECT_NEAR(base.worldPosition().y, step.base.y, 1) << heard;
    }
    finger.lift();
    EXPECT_EQ(heard, "ends 270 far");
    EXPECT_NEAR(base.worldPosition().x, 540, 1) << "back at its place";
  });
}

TEST(TheJoystick, IsPushedByKeysToo) {
  withFinger([](Object& canvas, Finger&) {
    Joy& joy = show<Joy>("UI/Common/Joystick", canvas);
    vec2 way(0);
    const auto steer = Delegate<const JoyData&>::with({}, [&way](const JoyData& data) { way = data.direction; });
    joy.On_JoyTouchStart = steer, joy.On_JoyTouching = steer;
    // The data of the end still holds the last direction, so the way is cleared here and not read
    // from it.
    joy.On_JoyTouchEnd = Delegate<const JoyData&>::with({}, [&way](const JoyData&) { way = vec2(0); });
    const struct {
      int key;
      bool down;
      vec2 way;
    } steps[] = {
        {keys::Up, true, {0, 1}},       {'d', true, {0.707f, 0.707f}},  {keys::Up, false, {1, 0}},
        {keys::Left, true, {0, 0}},     {'d', false, {-1, 0}},          {keys::Left, false, {0, 0}},
        {keys::PadDown, true, {0, -1}}, {keys::PadDown, false, {0, 0}},
    };
    for (const auto& step : steps) {
      feedKey(step.key, step.down);
      pass(2);
      EXPECT_NEAR(glm::distance(way, step.way), 0, 1e-3) << step.key;
    }
  });
}

TEST(TheJoystick, TellsOfAWayThatCanBeTurned) {
  JoyData data{"left", {0, 1}, 0.5f, 0, {30, 40}}, other{.name = "right"};
  data.Rotate(90);
  EXPECT_NEAR(glm::distance(data.direction, {1, 0}), 0, 1e-6);
  // Rotating leaves a rounding error, which the text compared below would show, so the exact value
  // is put in its place.
  data.direction = {1, 0};
  other.Sync(data);
  EXPECT_EQ(other.ToString(), "name:right,dir:1,0,length:0.5, angle:90,screenPos:(30, 40)");
}
