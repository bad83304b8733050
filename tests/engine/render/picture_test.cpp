// What the window shows, as opposed to what is written into files.
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/window.h"
#include "engine/render/painter.h"
#include "engine/render/texture.h"
#include "engine/ui/graphic.h"
#include "tests/engine/render/drawn.h"

using namespace engine;

namespace {

uint32_t colourAt(int x, int y) {  // from below
  uint32_t pixel = 0;
  // Framebuffer 0 is the window itself, not a picture drawn on the way there.
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
  return pixel;
}

}  // namespace

TEST(ThePicture, FillsTheWindowHoweverFewPixelsItIsDrawnWith) {
  onScreen(smallScreen, [] {
    Object& canvas = makeCanvas();
    // Each half is 1120 units wide, more than the screen's 1080, so the corners of the window lie
    // well inside the colours.
    image(put(canvas, {0, 0}, {14, 12}), "", {1, 0, 0});
    image(put(canvas, {0, 12}, {14, 12}), "", {0, 1, 0});
    const auto at = [](int x, int y) {
      const uint32_t pixel = colourAt(x, y);
      return letterOf(reinterpret_cast<const uint8_t*>(&pixel));
    };
    // First as many pixels as the window has, then a third of them, stretched to fill it.
    for (const int width : {27, 9}) {
      SCOPED_TRACE(width);
      drawAtMost(width);
      canvas.child(0).rect()->setWidth(1120 + float(width));  // a change, so that the picture is drawn again
      ASSERT_TRUE(window());
      drawPicture();
      // Rows count from below, so 47 is the top one: red above, green below.
      EXPECT_EQ(std::string({at(0, 47), at(26, 47), at(0, 0), at(26, 0)}), "RRGG");
    }
    // The limit holds for the whole program and would otherwise reach the tests that follow.
    drawAtMost(1080);
  });
}

// The changes are too small to be seen.
TEST(ThePicture, IsDrawnEveryThirdTimeWhereLittleChanges) {
  onScreen(smallScreen, [] {
    Image& all = image(put(makeCanvas(), {0, 0}, {14, 24}), "", {0, 0, 0});
    ASSERT_TRUE(window());
    const auto drawnOf = [&](int pictures, float brighter) {
      int drawn = 0;
      for (uint32_t before = colourAt(9, 9); pictures > 0; --pictures) {
        // Each round changes the colour, so a pixel that stays the same means that the picture was
        // not drawn again.
        all.colour = Colour{all.colour->r + brighter, 0, 0};
        drawPicture();
        drawn += std::exchange(before, colourAt(9, 9)) != before;
      }
      return drawn;
    };
    // The first picture shows black and gives the count something to start from.
    drawPicture();
    // A step of 0.01 is about 2.5 of 255, and 21 such steps give 7 pictures. Steps of 0.1 are
    // about 25 and are each drawn at once.
    EXPECT_EQ(drawnOf(21, 0.01f), 7);
    EXPECT_EQ(drawnOf(8, 0.1f), 8);
  });
}

TEST(Margins, ShowWhatBelongsToTheFrontmostPlace) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    Object& canvas = makeCanvas();
    // Both cover the whole screen; the page is the later sibling and so lies in front.
    Object &home = put(canvas, {0, 0}, {14, 24}), &page = put(canvas, {0, 0}, {14, 24});
    Image& ground = image(home, "", green);
    const auto file = std::filesystem::temp_directory_path() / ("margins-" + std::to_string(::getpid()) + ".png");
    // The window's corners and the middle of the screen, in reading order.
    const auto seen = [&](ivec2 window) {
      EXPECT_TRUE(savePicture(file, window));
      const std::vector<uint32_t> colours = readPixels(file)->colours();
      std::string letters;
      // One pixel in from each corner is well within the margins, which are 6 pixels on each side:
      // (39 - 27) / 2 or (60 - 48) / 2.
      for (const ivec2 at : {ivec2(1), ivec2(window.x - 2, 1), window / 2, ivec2(1, window.y - 2), window - 2}) {
        letters += letterOf(reinterpret_cast<const uint8_t*>(&colours[size_t(at.y * window.x + at.x)]));
      }
      return letters;
    };
    constexpr ivec2 wide{39, 48}, high{27, 60};
    EXPECT_EQ(seen(wide), "..G..") << "no place has a picture";
    ground.around = "Lamp";  // red and green, blue and white
    EXPECT_EQ(seen(wide), "RGGB8");
    EXPECT_EQ(seen(high), "RGGB8");
    EXPECT_EQ(seen(smallScreen), "GGGGG") << "no margins";
    // The veil has no picture of its own, so the margins still show the one from the ground, only
    // darker.
    Image& veil = image(page, "", {0, 0, 0, 1});
    EXPECT_EQ(seen(wide), "11.11") << "dimmed like the screen, but never invisible";
    // Half white over green makes the middle count as yellow, while the margins keep their
    // brightness.
    veil.colour = Colour{1, 1, 1, 0.5f};
    EXPECT_EQ(seen(wide), "RGYB8") << "but no flash reaches them";
    // Now the page has a picture of its own, and being in front it takes the place of the other.
    veil.around = "Atlas/marks";
    EXPECT_NE(seen(wide), "RGYB8");
    page.add<Group>().alpha = 0;
    EXPECT_EQ(seen(wide), "RGGB8") << "an invisible page has no place";
    std::filesystem::remove(file);
  });
}

TEST(Margins, ChangeSlowlyAndAreOnlyDrawnAgainThen) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    Image& screen = image(put(makeCanvas(), {0, 0}, {14, 24}), "", green);
    screen.around = "Lamp";
    ASSERT_TRUE(window());
    SDL_SetWindowSize(window(), 39, 48);
    const auto redAfter = [&](double seconds) {  // in the upper left corner
      // The margins fade by real time, so moving the clock on replaces the waiting.
      now().realTime += seconds;
      // Loading must be finished before the picture is drawn, or the result would depend on how
      // fast the files are read.
      finishLoading(true);
      screen.colour = screen.colour == red ? green : red;  // so that there is something to draw
      drawPicture();
      // The first byte of a pixel is red, and row 46 from below is the second from the top.
      return int(colourAt(1, 46) & 255);
    };
    const auto appear = [&] {
      for (int i = 0; i < 2; ++i) redAfter(0);  // loads the picture
      // 0.3 seconds catch the change half done, one more second finds it finished.
      return std::pair{redAfter(0.3), redAfter(1)};
    };
    const auto [rising, risen] = appear();
    EXPECT_GT(rising, 50);
    EXPECT_GT(risen, rising + 50);
    screen.around = "";
    // Without a picture the margins fade out just as slowly as they came.
    const auto [falling, fallen] = appear();
    EXPECT_GT(falling, 50);
    EXPECT_EQ(fallen, 0);

    const bool hasCard = !std::string_view(reinterpret_cast<const char*>(glGetString(GL_RENDERER))).starts_with("llvm");
    // A red pixel is put into a margin that should be black. If it is still there after the next
    // picture, the margins were not drawn again.
    wipe({1, 46}, {1, 1}, {1, 0, 0});
    EXPECT_EQ(redAfter(0), hasCard ? 0 : 255) << "drawing them again would take long without a graphics card";
    wipe({0, 0}, {39, 48}, {1, 0, 0});
    EXPECT_EQ(redAfter(0), 0) << "the window had lost them";
    // The window stays for later tests, so it gets its old size back.
    SDL_SetWindowSize(window(), smallScreen.x, smallScreen.y);
  });
}

TEST(Textures, LeaveTheCardWhileNobodyShowsThem) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    Image& shown = image(put(makeCanvas(), {0, 0}, {3, 3}), "Frame");
    const std::string before = drawn({4, 4});
    const Texture& page = textureOf(shown.picture().atlas);
    // The name is noted while the texture is on the card, so that its end can be seen from
    // outside.
    const uint32_t name = page.sent();
    const auto isThereAfter = [&](bool visible) {
      shown.object().setActive(visible);
      // Each call makes a picture, and the texture is given up after enough of them have not used
      // it. The visible case comes first and shows that pictures alone do not remove it.
      for (int i = 0; i < 302; ++i) drawn({1, 1});
      return bool(glIsTexture(name));
    };
    EXPECT_TRUE(isThereAfter(true));
    EXPECT_FALSE(isThereAfter(false));
    shown.object().setActive(true);
    // Shown again, the page has to be sent to the card once more and look as before.
    EXPECT_EQ(drawn({4, 4}), before);
  });
}
