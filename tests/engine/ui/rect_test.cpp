// Rectangles: where they lie on screens of different shapes, and what moves them.
#include "engine/ui/rect.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "engine/ui/layout.h"
#include "tests/engine/ui/screen.h"

using namespace engine;

// The canvas stays 1080 wide and takes its height from the shape of the screen: 2048 * 1080 / 1536
// = 1440. On the taller screen the panel keeps its size and moves up by half of the extra 480. On
// the lower one it shrinks to 1440 / 1920 = 0.75, so 860 by 1100 becomes 645 by 825.
TEST(Rectangles, FitEveryScreen) {
  const struct {
    ivec2 screen;
    const char *canvas, *root, *title, *weapons, *resume, *quit;
  } cases[] = {
      {{1080, 1920},
       "0 0 1080 1920",
       "110 410 860 1100",
       "190 1390 700 80",
       "170 830 740 520",
       "240 595 600 110",
       "280 475 520 96"},
      {{1080, 2400},
       "0 0 1080 2400",
       "110 650 860 1100",
       "190 1630 700 80",
       "170 1070 740 520",
       "240 835 600 110",
       "280 715 520 96"},
      {{1536, 2048},
       "0 0 1080 1440",
       "218 308 645 825",
       "278 1043 525 60",
       "263 623 555 390",
       "315 446 450 83",
       "345 356 390 72"},
  };
  setContentFolder("tests/engine/scene/content");
  for (const auto& c : cases) {
    onScreen(c.screen, [&] {
      SCOPED_TRACE(std::to_string(c.screen.x) + " x " + std::to_string(c.screen.y));
      Object& canvas = makeCanvas();
      Object& panel = instantiate(*load<Template>("UI/InGameUI/InGamePause"), &canvas);
      // Lays the panel out without waiting for a frame, so the places can be read right away.
      layoutNow(*panel.rect());
      EXPECT_EQ(place(&canvas), c.canvas);
      EXPECT_EQ(place(&panel), c.canvas);
      EXPECT_EQ(place(panel.find("Root")), c.root);
      EXPECT_EQ(place(panel.find("Root/Title")), c.title);
      EXPECT_EQ(place(panel.find("Root/Weapons")), c.weapons);
      EXPECT_EQ(place(panel.find("Root/Buttons/Resume")), c.resume);
      EXPECT_EQ(place(panel.find("Root/Buttons/Quit")), c.quit);
    });
  }
}

TEST(Rectangles, FollowWhatTheyHangOn) {
  onScreen({1080, 1920}, [] {
    Object& outer = create("outer", &makeCanvas());
    Object& inner = create("inner", &outer);
    Rect &out = *outer.rect(), &in = *inner.rect();
    // Each step starts from the last one, and the places are read without a frame in between.
    const struct {
      const char* what;
      std::function<void()> happens;
      const char *outer, *inner;
    } cases[] = {
        {"as made", [] {}, "490 910 100 100", "490 910 100 100"},
        {"stretched",
         [&] {
           // With anchors in opposite corners the size is a difference to the parent: 100 - 20 =
           // 80 and 100 - 40 = 60.
           in.setAnchors({0, 0}, {1, 1}), in.setSizeDelta({-20, -40});
         },
         "490 910 100 100", "500 930 80 60"},
        {"grown with its parent",
         [&] {
           out.setSizeDelta({200, 300});
         },
         "440 810 200 300", "450 830 180 260"},
        {"a new pivot keeps the anchored place",
         [&] {
           // The pivot stays at 540 960, so the rectangle moves by half its size and now begins
           // there; what hangs in it moves along.
           out.setPivot({0, 0});
         },
         "540 960 200 300", "550 980 180 260"},
        {"another share of it",
         [&] {
           // The height is 300 - 100 = 200, and lowering the middle by 50 puts the gap of 100 all
           // at the top.
           in.setSizeDelta({0, -100});
           in.setAnchored({0, -50});
         },
         "540 960 200 300", "540 960 200 200"},
        {"a whole width", [&] { in.setWidth(50); }, "540 960 200 300", "615 960 50 200"},
        {"scaled", [&] { outer.setScale(vec3(0.5f)); }, "540 960 100 150", "578 960 25 100"},
        {"moved as an object",
         [&] {
           // The world position is that of the pivot, here the middle: 100 - 12.5 = 87.5 is read
           // as 88.
           inner.setWorldPosition({100, 100, 0});
         },
         "540 960 100 150", "88 50 25 100"},
    };
    for (const auto& c : cases) {
      c.happens();
      EXPECT_EQ(place(&outer), c.outer) << c.what;
      EXPECT_EQ(place(&inner), c.inner) << c.what;
    }
  });
}
