/*
 * Checks when a button reports a click, what it shows while it is pressed or disabled, and what
 * can still cancel a click after the finger has gone. The tests put a button on a fresh canvas and
 * drive it through a Finger, whose press and lift take a frame each. The click comes after the
 * lift, so two more frames pass before it is counted. Between clicks the tests wait 30 frames, as
 * a button refuses a second one within half a second.
 */
#include "game/panels/widgets/button_ctrl.h"
#include "game/resources/sprite_manager.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

namespace {

struct ClickStep {
  const char* what;
  std::function<void()> happens;
  // The expected count after the step: a running total in one test, but counted from zero for each
  // case in the other.
  int clicks;
};

// A yellow button in the middle that counts its clicks.
void withYellow(const std::function<void(ButtonCtrl& button, Finger& finger, int& clicks)>& test) {
  withFinger([&](Object& canvas, Finger& finger) {
    ButtonCtrl& button = show<ButtonCtrl>("UI/Common/Button/Yellow", canvas);
    int clicks = 0;
    button.onClick = Delegate<>::with({}, [&] { ++clicks; });
    test(button, finger, clicks);
  });
}

}  // namespace

TEST(Buttons, TakeOneClickAtATime) {
  withYellow([](ButtonCtrl&, Finger& finger, int& clicks) {
    const ClickStep steps[] = {
        {"not yet in the frame in which the finger is lifted", [&] { finger.press(Middle), finger.lift(); }, 0},
        {"two frames later", [&] { pass(2); }, 1},
        {"none within half a second of it", [&] { finger.tap(Middle); }, 1},
        {"then again", [&] { pass(30), finger.tap(Middle); }, 2},
        {"none when the finger has left",
         [&] {
           // The wait comes first, so that the missing click is due to the drag and not to the
           // pause after the last click.
           pass(30), finger.drag(Middle, {0, 400}), pass(2);
         },
         2},
    };
    for (const auto& step : steps) {
      step.happens();
      EXPECT_EQ(clicks, step.clicks) << step.what;
    }
  });
}

TEST(Buttons, LieOnTheirLipWhileTheyArePressed) {
  withFinger([](Object& canvas, Finger& finger) {
    const Image& frame = *show<ButtonCtrl>("UI/Common/Button/Blue", canvas).object().get<Image>();
    const auto shows = [&](const char* name) {
      return frame.picture().sprite == SpriteManager::GetUICommon(name).sprite;
    };
    finger.press(Middle);
    EXPECT_TRUE(shows("UICommon_Button_Blue_Down"));
    finger.lift();
    EXPECT_TRUE(shows("UICommon_Button_Blue"));
    finger.press(Middle);
    frame.object().setActive(false);
    frame.object().setActive(true);
    EXPECT_TRUE(shows("UICommon_Button_Blue")) << "also when it vanished under the finger";
  });
}

TEST(Buttons, AreGreyAndRefuseWhileTheyAreDisabled) {
  withFinger([](Object& canvas, Finger& finger) {
    ButtonCtrl& button = show<ButtonCtrl>("UI/Common/Button/Small", canvas);
    const Text& label = *button.object().below<Text>();
    const Colour usual = label.colour;
    std::string heard;
    button.onClick = Delegate<>::with({}, [&] { heard += "click "; });
    button.onDisable = Delegate<>::with({}, [&] { heard += "refused "; });
    button.SetEnable(false);
    EXPECT_EQ(button.object().get<Image>()->material()->way->name, "grey");
    EXPECT_EQ(*label.colour, Colour());
    finger.tap(Middle);
    button.SetEnable(true);
    EXPECT_FALSE(button.object().get<Image>()->material());
    EXPECT_EQ(*label.colour, usual);
    finger.tap(Middle);
    EXPECT_EQ(heard, "refused click ");
  });
}

TEST(Buttons, LeaveAClickThatSomethingElseHasComeBetween) {
  withYellow([](ButtonCtrl& button, Finger& finger, int& clicks) {
    // The order matters: the panel of the last case stays above the button, so no other case could
    // follow it.
    const ClickStep cases[] = {
        {"nothing", [] {}, 1},
        {"it moves away from the finger",
         [&] {
           button.object().rect()->setAnchored({0, 300});
         },
         1},
        {"it goes", [&] { button.object().setActive(false); }, 0},
        {"a panel opens",
         [&] { lay("<node name='Other' at='fill' size='0 0'><image touch='yes'/></node>", *button.object().parent()); },
         0},
    };
    for (const auto& c : cases) {
      clicks = 0;
      pass(30);
      // The second case leaves the button 300 higher, so the finger has to aim at where it stands
      // now. A design unit is a pixel here, which lets the two places be added.
      finger.at = Middle + button.object().rect()->anchored();
      finger.press(finger.at);
      finger.lift();
      c.happens();
      pass(2);
      EXPECT_EQ(clicks, c.clicks) << c.what;
      button.object().setActive(true);
    }
  });
}
