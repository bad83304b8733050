/*
 * Drags, turns the wheel over and sets a list of six rows in a running engine, and checks where
 * its content comes to lie. The tests share a fixture that loads the list, feeds the finger's
 * events and counts what the view reports. Distances are measured from the start of the list, so 0
 * is its top and 310 its end, while the normalized place runs the other way, from 1 to 0.
 */
#include "engine/ui/scroll.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "tests/engine/ui/screen.h"

using namespace engine;

namespace {

// Six rows of 110 with gaps of 10 in a view of 400: 310 are hidden. It lies in the middle of the screen.
struct SixRows {
  Scroll& scroll;
  int changes = 0;
  vec2 at{0};  // of the finger

  // The delegate keeps a pointer to this object, which therefore must not be copied or moved while
  // the list is in use.
  SixRows() : scroll(*instantiate(*load<Template>("UI/Common/List"), &makeCanvas()).get<Scroll>()) {
    scroll.onChange = Delegate<vec2>::with({}, [this](vec2) { ++changes; });
    gameFrame();
    gameFrame();
    // What the view reports while it is laid out for the first time does not count.
    changes = 0;
  }
  long top() const { return std::lround(scroll.content->anchored().y); }
  void drag(float by, int frames) {  // upwards
    // The middle of the screen, and so of the view.
    at = {540, 960};
    feedPointer({PointerEvent::Kind::Down, 1, at});
    for (int i = 0; i < frames; ++i) {
      at.y += by / float(frames);
      feedPointer({PointerEvent::Kind::Move, 1, at});
      gameFrame();
    }
  }
  void release(int frames) {
    feedPointer({PointerEvent::Kind::Up, 1, at});
    for (int i = 0; i < frames; ++i) gameFrame();
  }
};

void withSixRows(const std::function<void(SixRows&)>& happens) {
  setContentFolder("tests/engine/scene/content");
  onScreen({1080, 1920}, [&] {
    SixRows list;
    happens(list);
  });
}

}  // namespace

TEST(ScrollViews, FollowTheFingerUpToTheirEnds) {
  withSixRows([](SixRows& list) {
    EXPECT_EQ(list.scroll.normalized().y, 1);
    // The first of ten moves only begins the drag; the other nine move the list by 10 and report
    // one change each.
    list.drag(100, 10);
    EXPECT_EQ(list.top(), 90) << "from where the drag began";
    EXPECT_EQ(list.changes, 9);
    list.release(0);
    list.drag(900, 10);
    EXPECT_EQ(list.top(), 310) << "clamped";
    EXPECT_NEAR(list.scroll.normalized().y, 0, 1e-4);
  });
  withSixRows([](SixRows& list) {
    list.scroll.elastic = true;
    // Without resistance the list would follow to -180.
    list.drag(-200, 10);
    EXPECT_LT(list.top(), -50);
    EXPECT_GT(list.top(), -150) << "pulls back";
    list.release(60);
    EXPECT_EQ(list.top(), 0);
    list.changes = 0;
    gameFrame();
    EXPECT_EQ(list.changes, 0) << "and rests";
  });
}

TEST(ScrollViews, GoOnByThemselvesInRealTime) {
  withSixRows([](SixRows& list) {
    // Stops the time of the game; the list has to glide on all the same.
    now().scale = 0;
    list.drag(60, 6);
    const long left = list.top();
    list.release(30);
    EXPECT_GT(list.top(), left + 20);
    list.release(0);
    // A finger that is put down and does not move.
    list.drag(0, 1);
    const long held = list.top();
    gameFrame();
    EXPECT_EQ(list.top(), held) << "a touch stops them";
  });
  withSixRows([](SixRows& list) {
    list.scroll.setEnabled(false);
    list.drag(60, 6);
    EXPECT_EQ(list.top(), 0) << "switched off";
  });
}

TEST(ScrollViews, AreMovedByTheWheelAboveThem) {
  withSixRows([](SixRows& list) {
    const auto turn = [&](float notches, vec2 at) {
      feedPointer({PointerEvent::Kind::Wheel, 0, at, notches});
      // Called for its frames, in which the list glides to its new place; no finger is down.
      list.release(180);
      return list.top();
    };
    EXPECT_NEAR(turn(-1, {540, 960}), 200, 5);
    EXPECT_NEAR(turn(0.5f, {540, 960}), 100, 5);
    // The view covers 760 to 1160 upwards, so the wheel at 100 does not reach it.
    EXPECT_NEAR(turn(-1, {540, 100}), 100, 5) << "elsewhere";
    EXPECT_EQ(turn(-5, {540, 960}), 310) << "to its end";
  });
}

TEST(ScrollViews, GoWhereTheyAreTold) {
  withSixRows([](SixRows& list) {
    // A speed that setting the place has to cancel, or the next frame would carry the list on from
    // 155.
    list.scroll.velocity = {0, 500};
    list.scroll.setNormalizedY(0.5f);
    EXPECT_EQ(list.top(), 155);
    // The place changes at once, but the report waits for the next frame.
    EXPECT_EQ(list.changes, 0);
    gameFrame();
    EXPECT_EQ(list.top(), 155);
    EXPECT_EQ(list.changes, 1);
    // One row less leaves less to hide, so the same list has a new normalized place.
    list.scroll.content->object().child(0).setActive(false);
    gameFrame();
    gameFrame();
    EXPECT_EQ(list.changes, 2) << "a size has changed";
  });
  withSixRows([](SixRows& list) {
    // The place must not depend on sizes in the world, which are all 0 here.
    list.scroll.object().setScale(vec3(0));  // as while its panel opens
    for (const int share : {0, 1}) {
      list.scroll.setNormalizedY(float(share));
      EXPECT_EQ(list.top(), share == 0 ? 310 : 0);
    }
  });
}
