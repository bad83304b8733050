// What canvases look like, pixel by pixel.
#include "engine/render/panels.h"

#include <gtest/gtest.h>

#include "tests/engine/render/drawn.h"

using namespace engine;

namespace {

// A square whose field falls by a sixteenth from one pixel to the next, drawn from a texture of 16 x 16.
struct Letter : Graphic {
  // The colour runs from red at 160 above the origin to blue at 160 below it, so it changes over
  // at the middle of the glyph.
  Ink ink{.top = red, .bottom = blue, .lineTop = 160, .lineBottom = -160};
  void draw(Brush& brush) const override {
    // One texture serves all letters and is deliberately not destroyed at the end of the program.
    static Texture& field = *new Texture(ivec2(16));
    std::array<uint8_t, 256> bytes;
    for (int i = 0; i < 256; ++i) {
      // The distance from the middle, in half pixels, is 1 at the centre and 15 at the border, so
      // the bytes run from 183 down to 71. A distance of 7 gives 135 and one of 9 gives 119, so an
      // edge at half of 255 keeps the inner 8 of 16 pixels.
      const int out = std::max(std::abs(i % 16 * 2 - 15), std::abs(i / 16 * 2 - 15));
      bytes[size_t(i)] = uint8_t(191 - out * 8);
    }
    field.put({0, 0}, {16, 16}, bytes.data());
    // The texture has to be taken before the glyph that is cut from it.
    brush.take(field);
    brush.glyph({-160, -160, 320, 320}, {0, 0, 16, 16}, ink);
  }
};

}  // namespace

TEST(Glyphs, GrowAndChangeColourWithTheirHeight) {
  onScreen(smallScreen, [] {
    Letter& letter = put(makeCanvas(), {0, 0}, {4, 4}).add<Letter>();
    // The glyph is drawn around the object's origin, so the pivot moves to the middle and the
    // middle to 160, -160, half of four letters.
    letter.object().rect()->setPivot({0.5f, 0.5f});
    letter.object().rect()->setAnchored({160, -160});
    EXPECT_EQ(drawn({4, 4}), "....\n.RR.\n.BB.\n....\n");
    // 0.2 of 255 is 51, less than the lowest byte of the field, so the glyph now fills its whole
    // square.
    letter.ink.edge = 0.2f;
    // The ink is a plain member; without this call nobody would learn that it has changed.
    letter.changed();
    EXPECT_EQ(drawn({4, 4}), "RRRR\nRRRR\nBBBB\nBBBB\n");
  });
}

TEST(Images, FillTheirRectanglesInAllModes) {
  setContentFolder("tests/engine/render/content");
  using Mode = Image::Mode;
  const struct {
    const char *what, *sprite;
    vec2 size;
    Mode mode;
    float fill;
    // Filling differs with the sprite. Half of the flag is cut off, which leaves two columns of
    // its blue, while three quarters of the frame are laid out anew in three columns and keep
    // their right border.
    const char* expected;
  } cases[] = {
      {"whole", "Frame", {3, 3}, Mode::Simple, 1, "RRR.\nRGR.\nRRR.\n....\n"},
      {"with its margins", "Flag", {2, 2}, Mode::Simple, 1, "....\nBY..\n....\n....\n"},
      {"in nine slices", "Frame", {4, 4}, Mode::Sliced, 1, "RRRR\nRGGR\nRGGR\nRRRR\n"},
      {"in tiles from below, the last ones cut", "Flag", {3, 3}, Mode::Tiled, 1, "BYB.\n....\nBYB.\n....\n"},
      {"half of it from the left", "Flag", {4, 4}, Mode::FilledSliced, 0.5f, "....\n....\nBB..\nBB..\n"},
      {"a quarter of its slices", "Frame", {4, 4}, Mode::FilledSliced, 0.25f, "R...\nR...\nR...\nR...\n"},
      {"three quarters of them", "Frame", {4, 4}, Mode::FilledSliced, 0.75f, "RRR.\nRGR.\nRGR.\nRRR.\n"},
      {"nothing left", "Frame", {4, 4}, Mode::FilledSliced, 0, "....\n....\n....\n....\n"},
  };
  for (const auto& c : cases) {
    // Each case gets a screen of its own, so nothing is left over from the one before.
    onScreen(smallScreen, [&] {
      Image& one = image(put(makeCanvas(), {0, 0}, c.size), c.sprite);
      one.mode = c.mode, one.fill = c.fill;
      EXPECT_EQ(drawn({4, 4}), c.expected) << c.what;
    });
  }
}

TEST(Canvases, AreDrawnInOrderDimmedAndCut) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    Object& canvas = makeCanvas();
    Object& view = put(canvas, {1, 1}, {3, 3});
    Object& inside = put(view, {-1, 0}, {3, 2});
    Object& above = put(canvas, {3, 0}, {2, 2});
    image(inside, "", red), image(above, "", blue);
    // The steps build on each other: each one changes the tree that the last one left behind, so
    // their order cannot be changed.
    const struct {
      const char* what;
      std::function<void()> happens;
      const char* expected;
    } steps[] = {
        {"later siblings lie above", [] {}, "...BB\nRRRBB\nRRR..\n.....\n"},
        {"a mask cuts what is below it", [&] { view.add<Mask>(); }, "...BB\n.RRBB\n.RR..\n.....\n"},
        {"also when it moves", [&] { view.rect()->setAnchoredX(0); }, "...BB\nRR.BB\nRR...\n.....\n"},
        {"and when it is turned",
         [&] {
           // The view turns about its pivot, the upper left corner, which now lies at the left
           // edge in row 1. What hung below it points to the right and what lay to the right
           // points up, so a single row stays on the screen.
           view.setEuler({0, 0, 90});
         },
         "RR.BB\n...BB\n.....\n.....\n"},
        {"or all is turned back",
         [&] {
           view.setEuler({0, 0, 0});
         },
         "...BB\nRR.BB\nRR...\n.....\n"},
        {"dimmed groups multiply",
         [&] {
           // Inside lies in both groups and gets 0.5 * 0.6 = 0.3, above lies only in the canvas
           // and gets 0.5.
           canvas.add<Group>().alpha = 0.5f, view.add<Group>().alpha = 0.6f;
           // In white the letters become digits that show the strength directly.
           inside.get<Image>()->colour = above.get<Image>()->colour = Colour{};
         },
         "...55\n33.55\n33...\n.....\n"},
        {"another order", [&] { inside.setParent(&above), canvas.get<Group>()->alpha = 1; },
         "..WWW\n..WWW\n.....\n.....\n"},
        {"what has gone leaves no trace", [&] { destroy(above); }, ".....\n.....\n.....\n.....\n"},
    };
    for (const auto& step : steps) {
      step.happens();
      EXPECT_EQ(drawn({5, 4}), step.expected) << step.what;
    }
  });
}

TEST(Canvases, DrawAlikeThingsAtOnceUnlessOthersLieBetween) {
  setContentFolder("tests/engine/render/content");
  onScreen({1080, 1920}, [] {
    Object& canvas = makeCanvas();
    // The images stand two letters apart and do not overlap, so the blank ones and the flags may
    // each be drawn in one strip although they alternate.
    for (int i = 0; i < 10; ++i) image(put(canvas, {float(i % 5) * 2, float(i / 5) * 2}, {1, 1}), i % 2 ? "Flag" : "");
    Panels panels;
    EXPECT_TRUE(panels.refresh());
    EXPECT_EQ(panels.all().strips.size(), 2u);
    EXPECT_FALSE(panels.refresh()) << "nothing has changed";
    image(put(canvas, {0, 0}, {10, 4}));
    // The big sheet covers the earlier flags and this flag lies on the sheet, so neither can join
    // the strips drawn before.
    image(put(canvas, {4, 2}, {1, 1}), "Flag");
    EXPECT_TRUE(panels.refresh());
    EXPECT_EQ(panels.all().strips.size(), 4u);
  });
}

TEST(Canvases, LeaveOutWhatNobodySees) {
  onScreen({1080, 2400}, [] {
    Object& canvas = makeCanvas();
    Image& behind = image(put(canvas, {2, 2}, {2, 2}));
    Object& sheet = put(canvas, {0, 0}, {0, 0});
    Image& cover = image(sheet);
    // Stretched between the corners with no size of its own, the sheet covers the whole canvas.
    sheet.rect()->setAnchors({0, 0}, {1, 1});
    image(put(canvas, {3, 3}, {2, 2}));
    Panels panels;
    const struct {
      const char* what;
      Colour colour;
      vec2 at;
      float turn;
      // How many of the three images are drawn.
      size_t seen;
    } cases[] = {{"behind an opaque sheet", blue, {0, 0}, 0, 2},
                 {"behind one that shines through", {0, 0, 1, 0.99f}, {0, 0}, 0, 3},
                 {"the invisible sheet", {0, 0, 1, 0}, {0, 0}, 0, 2},
                 {"beside a sheet that has slid away", blue, {9, 0}, 0, 3},
                 {"beside one that turns", blue, {0, 0}, 30, 3}};
    for (const auto& c : cases) {
      cover.colour = c.colour;
      cover.changed();
      // Moved by 9 design units, the sheet still hides the image behind it, which begins at 160,
      // but it no longer covers the whole screen and so hides nothing.
      sheet.rect()->setAnchored(c.at), sheet.setEuler({0, 0, c.turn});
      // This takes in the change to the sheet, so the next refresh answers for the image behind it
      // alone.
      panels.refresh();
      EXPECT_EQ(panels.all().vertices.size(), c.seen * 4) << c.what;
      behind.colour = behind.colour == red ? green : red;
      behind.changed();
      // A change to something that is left out must not cause a new picture. An invisible sheet is
      // left out itself, but what lies behind it is seen.
      EXPECT_EQ(panels.refresh(), c.colour.a < 1 || c.at != vec2(0) || c.turn != 0) << c.what;
    }
  });
}

TEST(Players, TakePicturesByScript) {
  const auto folder = std::filesystem::temp_directory_path() / ("shots-" + std::to_string(::getpid()));
  const std::string script = folder / "script.txt", picture = folder / "one.png";
  // The folder is not made here; writing the script has to create it.
  writeFile(script, "wait 0.1\nshot " + picture + "\n");
  const auto begin = [] { image(put(makeCanvas(), {0, 0}, {1, 1}), "", red); };
  EXPECT_EQ(engine::run({.headless = true, .screen = smallScreen, .script = script}, Delegate<>::with({}, begin)), 0);
  EXPECT_EQ(readPixels(picture)->size, smallScreen);
  // The folder for this picture does not exist, so the shot fails and the run has to say so by its
  // result.
  writeFile(script, "shot " + std::string(folder / "nowhere/one.png") + "\n");
  EXPECT_EQ(engine::run({.headless = true, .script = script}, {}), 1);
  std::filesystem::remove_all(folder);
}
