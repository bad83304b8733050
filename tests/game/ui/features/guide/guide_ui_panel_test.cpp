// Steps of the tutorial on the main screen: what ends them, and what can be touched meanwhile.
#include "game/ui/features/guide/guide_ui_panel.h"

#include "game/localisation/language_manager.h"
#include "tests/game/ui/features/guide/lesson.h"

using namespace game;

namespace {

// Plays one-step tutorials built by Lesson to see how a step starts, ends and blocks touches, then
// checks what it draws with: the hole in the mask, the pointers and the speech bubble. The tests
// of steps trigger the custom string, let frames pass and compare lesson.told, a log of events
// with a space after each, with the expected text. The tests of drawn parts leave the manager out
// and use ImageAreaMask or GuideStyle directly on objects they lay out.
constexpr vec2 Skip(686, 1766);

// Searches below each root, wherever the overlay was attached. Adding active() as 0 or 1 leaves
// out overlays that exist but are hidden.
int overlays() {
  int count = 0;
  for (const Object* root : roots()) {
    for (const GuideAdditionalUI* one : root->allBelow<GuideAdditionalUI>(false)) count += one->object().active();
  }
  return count;
}

}  // namespace

// Each case begins a fresh step, does one thing to it and reads the log. An empty log means the
// step goes on, so its overlay and its scroll lock must both still be there; after any other log
// both must be gone.
TEST(AStepOfTheTutorial, EndsAsItsRowSaysOrWaitsWhenItsTargetGoes) {
  // The whole log is compared, so the order of the events and the space after each one count.
  const char *over = "CLICK FINISH_SINGLE FINISH_GROUP ", *waits = "HANGUP ";
  const struct {
    const char *what, *completes;
    std::function<void(Lesson&, Finger&)> happens;
    const char* told;
  } cases[] = {
      {"a click", "1", [](Lesson&, Finger& finger) { finger.tap(Middle); }, over},
      {"a press", "1|2", [](Lesson&, Finger& finger) { finger.press(Middle); }, over},
      {"a press is no click", "1", [](Lesson&, Finger& finger) { finger.press(Middle); }, ""},
      {"a click doesn't count", "12:MailUIPanel", [](Lesson&, Finger& finger) { finger.tap(Middle); }, ""},
      {"skipped", "1", [](Lesson&, Finger& finger) { finger.tap(Skip); }, "FINISH_SINGLE FINISH_GROUP_CLOSE "},
      {"hidden", "1", [](Lesson& lesson, Finger&) { lesson.button.object().setActive(false); }, waits},
      {"destroyed", "1", [](Lesson& lesson, Finger&) { destroy(lesson.button.object()); }, waits},
      {"out of sight", "1",
       [](Lesson& lesson, Finger&) {
         // Moved 1500 sideways from the middle, the button is far beyond the screen's edge, though
         // it is still active.
         lesson.button.object().rect()->setAnchoredX(1500);
         pass(15);
       },
       waits},
      {"back in time", "1",
       [](Lesson& lesson, Finger&) {
         // Eight frames out of sight must not end the step. The 15 frames after the return would
         // show a countdown that wasn't stopped.
         lesson.button.object().rect()->setAnchoredX(1500);
         pass(8);
         lesson.button.object().rect()->setAnchoredX(0);
         pass(15);
       },
       ""},
      {"the panel is closed", "1", [](Lesson&, Finger&) { UIManager::Instance().CloseAll(); }, waits},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    withFinger([&](Object& canvas, Finger& finger) {
      // The last cell fills autoLockScroll, so "1|2" becomes the cells "1|2 1".
      Lesson lesson(canvas, "guideComplete autoLockScroll", std::string(c.completes) + " 1");
      lesson.begin();
      EXPECT_EQ(overlays(), 1);
      EXPECT_GT(dragThreshold, 1000) << "nothing scrolls";
      c.happens(lesson, finger);
      pass(3);
      EXPECT_EQ(lesson.told, c.told);
      const bool goesOn = std::string_view(c.told).empty();
      // The bool is compared as a number: one overlay if the step goes on, none if it has ended.
      EXPECT_EQ(overlays(), goesOn);
      EXPECT_EQ(dragThreshold > 1000, goesOn);
    });
  }
}

// With 12:MailUIPanel a tap on the target doesn't complete the step, so the overlay is still up
// for both taps.
TEST(AStepOfTheTutorial, KeepsTouchesFromAllButItsTarget) {
  for (const bool locks : {true, false}) {
    withFinger([&](Object& canvas, Finger& finger) {
      Lesson lesson(canvas, "isLockScreen guideComplete", std::string(locks ? "1" : "0") + " 12:MailUIPanel");
      ButtonCtrl& other = show<ButtonCtrl>("UI/Common/Button/Blue", canvas);
      // Both buttons start in the middle. This one moves 600 down, or the tap on Middle could hit
      // it instead of the target.
      other.object().rect()->setAnchoredY(-600);
      int clicks = 0;
      other.onClick = Delegate<>::with({}, [&] { ++clicks; });
      lesson.begin();
      finger.tap(other.object());
      finger.tap(Middle);
      // A locked screen lets 0 clicks through to the other button, an unlocked one 1. The target
      // gets its click either way.
      EXPECT_EQ(clicks, !locks);
      EXPECT_EQ(lesson.clicks, 1);
    });
  }
}

TEST(AStepOfTheTutorial, WaitsForItsTargetAMoment) {
  const struct {
    float comes;  // seconds
    // At 60 frames a second the target comes after 42 or 72 frames, and the limit lies between the
    // two.
    const char* told;
  } cases[] = {{0.7f, "START SHOW "}, {1.2f, "START HANGUP "}};
  for (const auto& c : cases) {
    withFinger([&](Object& canvas, Finger&) {
      Lesson lesson(canvas);
      // Lesson has registered the button already, so it must be taken away before the step is
      // triggered.
      lesson.manager.UnregisterGuideTarget("button");
      lesson.manager.TriggerCustomString("now");
      pass(int(c.comes * 60));
      lesson.manager.RegisterGuideTarget("button", &lesson.button.object());
      // Long enough to show that a target which comes too late doesn't bring the step back after
      // HANGUP.
      pass(60);
      EXPECT_EQ(lesson.told, c.told) << c.comes;
    });
  }
}

// Asks four times, ten frames apart, after the step was triggered. A second panel would show as
// another overlay or as another START or SHOW in the log.
TEST(AStepOfTheTutorial, IsShownOnceHoweverOftenItIsAskedFor) {
  withFinger([](Object& canvas, Finger&) {
    Lesson lesson(canvas, "showDelay", "300");
    lesson.manager.TriggerCustomString("now");
    for (int i = 0; i < 4; ++i) {
      pass(10);
      lesson.manager.ShowGuidePanel();
    }
    pass(30);
    EXPECT_EQ(overlays(), 1);
    EXPECT_EQ(lesson.told, "START SHOW ");
    lesson.manager.ShowGuidePanel();
    pass(30);
    EXPECT_EQ(overlays(), 1) << "again, while it is there";
    EXPECT_TRUE(lesson.manager.IsGuideShowing());
  });
}

// The area is x, y, width and height, five units wider than the target on each side; the view is
// its lower left and upper right corner as parts of a 1080 by 1920 screen. A target of 100 by 40
// in the middle starts at 490, 940, so its area starts at 485, 935, and 485 / 1080 = 0.44907. The
// second target is cut by the left edge and still counts as in view; the third starts at 1920,
// where the screen ends.
TEST(TheHole, LiesAroundTheTarget) {
  const struct {
    const char* target;  // place and size
    vec4 area, view;
    bool isOut;
  } cases[] = {
      {R"(pos="0 0" size="100 40")", {485, 935, 110, 50}, {0.44907f, 0.48698f, 0.55093f, 0.51302f}, false},
      {R"(pos="-540 0" size="98 40")", {-54, 935, 108, 50}, {-0.05f, 0.48698f, 0.05f, 0.51302f}, false},
      {R"(pos="0 985" size="100 40")", {485, 1920, 110, 50}, {0.44907f, 1, 0.55093f, 1.02604f}, true},
  };
  for (const auto& c : cases) {
    withFinger([&](Object& canvas, Finger&) {
      Object& all = lay(R"(<node name="All" at="fill" pivot="0 0" size="0 0">
                             <node name="Mask" at="fill" pivot="0 0" size="0 0"><ImageAreaMask/><image/></node>
                             <node name="Target" )" +
                            std::string(c.target) + "/></node>",
                        canvas);
      ImageAreaMask& mask = *all.below<ImageAreaMask>();
      mask.TargetArea = all.find("Target")->rect();
      // No frame passes in this test, so the rectangles are worked out by a direct call.
      mask.CalcClickRect();
      EXPECT_LT(glm::distance(mask.AreaRect, c.area), 0.01f) << c.target;
      EXPECT_LT(glm::distance(mask.ViewRect, c.view), 0.0001f) << c.target;
      EXPECT_EQ(mask.IsAreaOutOfView, c.isOut) << c.target;
    });
  }
}

// The target's area has its middle at 300, 500. On a screen 2400 high distances grow by 2400 /
// 1920 = 1.25, so 100 becomes 125 and -96 becomes -120, which gives 625 and 380. A cell that is no
// number, such as "abc", counts as 0.
TEST(WhatPointsAtATarget, StandsWhereItsRowSays) {
  const struct {
    std::vector<std::string> row;
    vec2 place;
    float turn;
  } cases[] = {{{"2"}, {300, 500}, 0},
               {{"1", "3", "0", "100"}, {300, 625}, 90},  // a taller screen, a greater distance
               {{"1", "2", "abc", "-96"}, {300, 380}, 180},
               {{"6", "300", "400"}, {300, 450}, 0}};
  setContentFolder("build/content");
  onScreen({1080, 2400}, [&] {
    for (const auto& c : cases) {
      Object& thing = create("Thing", &makeCanvas());
      GuideStyleData row{GuideStyleKind(std::stoi(c.row[0])), c.row};
      GuideStyle(row, thing).ApplyLayout({250, 450, 100, 100});
      EXPECT_LT(glm::distance(thing.rect()->anchored(), c.place), 0.01f) << c.row[0];
      // The sign is dropped, as 180 and -180 look the same.
      EXPECT_NEAR(std::abs(turnOf(thing)), c.turn, 0.01f) << c.row[0];
    }
  });
}

// The targets lie near the lower left corner, the lower right one and the top edge, where a bubble
// centred on its target would stick out.
TEST(ASpeechBubble, StaysOnTheScreenInAllLanguages) {
  withFinger([](Object& canvas, Finger&) {
    Object& corner = create("Corner", &canvas);  // where the tutorial's coordinates begin
    corner.rect()->setAnchors({0, 0}, {0, 0});
    corner.rect()->setSizeDelta({0, 0});
    for (const LanguageInfo& language : LanguageManager::SupportedLanguages()) {
      LanguageManager::Instance().SetLanguage(language.type);
      for (const vec2 target : {vec2(90, 100), vec2(990, 100), vec2(540, 1900)}) {
        Object& bubble = *UIResourceCreator::Instantiate("UI/Guide/Tips", &corner);
        GuideStyle({GuideStyleKind::Tips, {"4", "2952", "0", "260"}}, bubble)
            .ApplyLayout({target.x - 50, target.y - 50, 100, 100});
        pass(30);  // it has popped up
        // Corner 0 is the lower left and corner 2 the upper right, so these two are enough for a
        // bubble that isn't turned.
        const auto corners = bubble.rect()->corners();
        EXPECT_TRUE(corners[0].x >= 0 && corners[0].y >= 0 && corners[2].x <= 1080 && corners[2].y <= 1920)
            << language.code << " " << target.x;
        destroy(bubble);
      }
    }
    // The language belongs to a shared manager and would stay for the tests that come after, some
    // of which compare English text.
    LanguageManager::Instance().SetLanguage(LanguageType::English);
  });
}
