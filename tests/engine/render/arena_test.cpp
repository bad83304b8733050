// The arena from above: what lies over what, and what moves by itself.
#include "engine/render/arena.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/audio/ears.h"
#include "engine/render/particles.h"
#include "engine/render/trail.h"
#include "tests/engine/render/drawn.h"

using namespace engine;

namespace {

// One unit of the arena is one letter. The upper left corner of the picture is the origin.
void lookFromAbove() {
  // The small screen is 27 by 48 pixels and half its height is 12 units, so a unit is 2 pixels,
  // just as wide as a letter, and half the width is 12 * 27 / 48 = 6.75. With the camera at x 6.75
  // and z -12 the upper left corner of the picture falls on x 0 and z 0.
  Object& eye = create("Camera");
  eye.setPosition({6.75f, 1000, -12});
  eye.add<Camera>().halfHeight = 12;
}

SpriteRenderer& square(vec3 at, vec2 size, Colour colour) {
  Object& made = create("square");
  // The given place is the upper left corner with z counted downwards, but an object's position is
  // its middle and z grows upwards. {0, 0, 2} with the size {2, 1} becomes {1, 0, -2.5}, which is
  // row 2, columns 0 and 1.
  made.setPosition({at.x + size.x / 2, at.y, -at.z - size.y / 2});
  auto& one = made.add<SpriteRenderer>();
  one.setSprite("marks", "White");
  one.drawn = size, one.colour = colour;
  return one;
}

Instance member(float x, float height, Colour colour) {
  // The middle is one unit right of x and one below the top, so a member covers the columns x and
  // x + 1 in the rows 0 and 1.
  return {.at = {x + 1, height, -1}, .size = {2, 2}, .first = 3, .last = 3, .colour = colour};
}

size_t countQuads(const Visual& visual) {
  // Drawing into a sketch instead of the screen lets the tests count what a visual puts out; each
  // quad has four vertices.
  Sketch sketch;
  Brush brush(sketch, {});
  visual.draw(brush);
  return sketch.vertices.size() / 4;
}

}  // namespace

TEST(Arenas, AreDrawnFromTheLowestLayerUp) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    lookFromAbove();
    const std::vector<std::string> sheets{"Lamp"};
    Batch crowd("sheet", sheets);
    // Neighbours overlap by one column and the higher one wins, which leaves one column of red,
    // one of green and two of blue.
    const std::vector<Instance> members{member(0, -1, red), member(1, 0, green), member(2, 1, blue)};
    // The delegate refers to locals of this test, so onPicture must be cleared before they go out
    // of scope.
    onPicture += Delegate<>::with({}, [&] { crowd.draw(members); });
    EXPECT_EQ(drawn({6, 2}), "RGBB..\nRGBB..\n") << "a crowd in its order";
    EXPECT_EQ(arena().crowdCalls(), 1u);
    SpriteRenderer& hero = square({0, 0.5f, 0}, {5, 1}, Colour{});
    EXPECT_EQ(drawn({6, 2}), "WWBBW.\nRGBB..\n") << "a thing among it";
    // The hero's height of 0.5 lies between the members at 0 and 1, so the crowd can no longer be
    // drawn in one go: two members come before the hero and one after it.
    EXPECT_EQ(arena().crowdCalls(), 2u);
    // The order counts before the height: with 1 the hero covers even the member at height 1, with
    // -1 it shows only in column 4, where no member lies.
    hero.order = 1;
    EXPECT_EQ(drawn({6, 2}), "WWWWW.\nRGBB..\n") << "or above all";
    hero.order = -1;
    EXPECT_EQ(drawn({6, 2}), "RGBBW.\nRGBB..\n") << "or below";
    image(put(makeCanvas(), {0, 1}, {6, 1}), "", red);
    EXPECT_EQ(drawn({6, 2}), "RGBBW.\nRRRRRR\n") << "the UI lies above everything";
    onPicture.clear();
  });
}

TEST(Crowds, TakeInFurtherSheets) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    lookFromAbove();
    const std::vector<std::string> sheets{"Lamp"};
    Batch crowd("sheet", sheets);
    std::vector<Instance> members{member(0, 0, red), member(3, 0, green)};
    onPicture += Delegate<>::with({}, [&] { crowd.draw(members); });
    EXPECT_EQ(drawn({5, 2}), "RR.GG\nRR.GG\n");
    crowd.add("Lamp");
    // The second sheet has the index 1 and the same content as the first, so the picture must stay
    // as it was.
    members[1].sheet = 1;
    EXPECT_EQ(drawn({5, 2}), "RR.GG\nRR.GG\n");
    onPicture.clear();
  });
}

TEST(Arenas, HoldCanvasesAtTheirPlace) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    lookFromAbove();
    Object& canvas = makeCanvas("bars", 90);
    canvas.get<Canvas>()->world = true;
    // A canvas measures in design units, 80 to a letter, and the arena in units of one letter.
    canvas.setScale(vec3(1 / 80.f));
    // The canvas stands upright by itself; a quarter turn lays it flat under the camera.
    canvas.setEuler({90, 0, 0});
    Object& bar = put(canvas, {0, 0}, {3, 1});
    image(bar, "", green);
    // The bar is lower than the square, 900 against 950, and still covers it in column 1 of row 1:
    // height does not decide between this canvas and the objects.
    bar.setWorldPosition({1, 900, -1});
    square({0, 950, 0}, {2, 2}, red);
    EXPECT_EQ(drawn({5, 3}), "RR...\nRGGG.\n.....\n");
  });
}

// A crowd, an object and a widget that lies in the arena.
TEST(Arenas, ShowAllOnTheirWayBetweenTwoFrames) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    lookFromAbove();
    const std::vector<std::string> sheets{"Lamp"};
    Batch crowd("sheet", sheets);
    Ways ways;
    std::vector<Instance> seen(1);
    vec2 place(0);
    onPicture += Delegate<>::with({}, [&] {
      // The member is built anew for each picture, since its place depends on the share of the
      // frame that has passed.
      seen = {member(ways.seen(0, 1, place).x, 0, blue)};
      crowd.draw(seen);
    });
    Object& runner = square({0, 0, 2}, {2, 1}, red).object();
    Object& canvas = makeCanvas("bars", 90);
    canvas.get<Canvas>()->world = true;
    canvas.setScale(vec3(1 / 80.f));
    canvas.setEuler({90, 0, 0});
    Object& bar = put(canvas, {0, 0}, {2, 1});
    image(bar, "", green);
    bar.setWorldPosition({0, 900, -3});
    const auto frame = [&](float by) {
      place.x += by;
      for (Object* one : {&runner, &bar}) one->setWorldPosition(one->worldPosition() + vec3(by, 0, 0));
      // The order matters: the objects move before the frame runs, and the crowd's new place is
      // handed in after it, so that all three have the same two places to be shown between.
      gameFrame();
      ways.begin();
      ways.add(0, 1, place);
    };
    const auto seenAt = [](float share) {
      // The share is global, so it goes back to 1 once the picture is taken. 0 shows the places
      // before the last frame, 1 those after it.
      pictureShare = share;
      const std::string picture = drawn({7, 4});
      pictureShare = 1;
      return picture;
    };
    EXPECT_EQ(seenAt(1), "BB.....\nBB.....\nRR.....\nGG.....\n");
    // A frame without movement gives the next one a place to start from.
    frame(0);
    frame(2);
    EXPECT_EQ(seenAt(0), "BB.....\nBB.....\nRR.....\nGG.....\n");
    EXPECT_EQ(seenAt(0.5f), ".BB....\n.BB....\n.RR....\n.GG....\n");
    EXPECT_EQ(seenAt(1), "..BB...\n..BB...\n..RR...\n..GG...\n");
    frame(0);
    EXPECT_EQ(seenAt(0.5f), "..BB...\n..BB...\n..RR...\n..GG...\n") << "they stand";
    // From column 2 to 5 in one frame is taken for a jump: half the way would be 3.5, but they are
    // shown at 5 right away.
    frame(3);
    EXPECT_EQ(seenAt(0.5f), ".....BB\n.....BB\n.....RR\n.....GG\n") << "nobody runs so far: they were put there";
    frame(-2);
    // The things go from 3 to 1 and are seen at 2, the left edge goes from 0 to -2 and is seen at
    // -1, which makes column 3. A camera that jumped to its new place would show them in column 4.
    camera()->object().setPosition(camera()->object().position() - vec3(2, 0, 0));
    frame(-2);
    EXPECT_EQ(seenAt(0.5f), "...BB..\n...BB..\n...RR..\n...GG..\n") << "and the camera goes with them";
    onPicture.clear();
  });
}

TEST(Cameras, TurnPlacesIntoPartsOfTheScreen) {
  onScreen({1080, 1920}, [] {
    Object& eye = create("Camera");
    eye.setPosition({10, 1000, 20});
    // Half the width is 16 * 1080 / 1920 = 9, so the point 9 to the right and 16 up is the upper
    // right corner, whatever its height in the arena.
    eye.add<Camera>().halfHeight = 16;
    EXPECT_EQ(camera()->toView({10, 0, 20}), vec2(0.5f));
    EXPECT_EQ(camera()->toView({19, 5, 36}), vec2(1));
    gameFrame();
    // The second place lies to the left, but so far from the middle of the view that even the left
    // ear hears it less.
    EXPECT_GT(heardFrom({10, 0, 20}).left, heardFrom({0, 0, 0}).left) << "it is heard from there, too";
    eye.setActive(false);
    EXPECT_EQ(camera(), nullptr);
  });
}

TEST(Crowds, AreSortedByHeightAndKeepTheirOrderOtherwise) {
  std::vector<Instance> crowd;
  for (const float height : {3.f, -1.f, 3.f, 0.f, -1.f}) {
    // The sheet serves as a name tag here: it holds the index at which the member was put in.
    // Equal heights must keep that order, so -1 gives 1 and 4, 0 gives 3, and 3 gives 0 and 2.
    crowd.push_back({.at = {0, height, 0}, .sheet = float(crowd.size())});
  }
  sortByHeight(crowd);
  std::string order;
  for (const Instance& one : crowd) order += std::to_string(int(one.sheet));
  EXPECT_EQ(order, "14302");
}

TEST(Particles, LiveTheirTimeAndEndAsTheyAreTold) {
  onScreen(smallScreen, [] {
    Object& object = create("sparks");
    // The object sleeps while the values are set, so that the particles start with them and not
    // with the defaults.
    object.setActive(false);
    Particles& sparks = object.add<Particles>();
    sparks.rate = 10, sparks.life = 1, sparks.burst = 5;
    object.setActive(true);
    const auto pass = [](float seconds) {
      for (int i = 0; i < int(seconds * 60); ++i) gameFrame();
      return seconds;
    };
    // No frame has run yet: the burst of 5 and one more are there at once.
    EXPECT_EQ(countQuads(sparks), 6u);
    pass(2.05f);
    // The burst has lived its second and is gone; 10 a second with a life of one second leave 10.
    EXPECT_EQ(countQuads(sparks), 10u);
    now().scale = 0;
    pass(2);
    EXPECT_EQ(countQuads(sparks), 10u) << "the game stands still";
    // The scale is global and must be set back, or the particles would not age in the steps below.
    now().scale = 1;
    // Stopping ends the supply but lets the living ones finish: some are left after half a second,
    // none after one and a half.
    sparks.stop();
    pass(0.5f);
    EXPECT_GT(countQuads(sparks), 0u);
    pass(1);
    EXPECT_EQ(countQuads(sparks), 0u);
    sparks.play();
    sparks.clear();
    EXPECT_EQ(countQuads(sparks), 0u);
  });
}

TEST(Trails, FollowWhatMovesAndFadeWhenItStops) {
  onScreen(smallScreen, [] {
    Object& object = create("shot");
    Trail& trail = object.add<Trail>();
    trail.life = 0.1f;
    for (int i = 0; i < 20; ++i) object.setPosition({float(i), 0, 0}), gameFrame();
    // A life of 0.1 seconds is six frames, so most of the twenty steps have already faded.
    EXPECT_EQ(countQuads(trail), 5u);
    for (int i = 0; i < 20; ++i) gameFrame();
    EXPECT_EQ(countQuads(trail), 0u);
  });
}
