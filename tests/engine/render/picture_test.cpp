// What the window shows, as opposed to what is written into files.
#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "engine/app/window.h"
#include "engine/render/texture.h"
#include "engine/ui/graphic.h"
#include "tests/engine/render/drawn.h"

using namespace engine;

namespace {

uint32_t colourAt(int x, int y) {  // from below
  uint32_t pixel = 0;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
  return pixel;
}

}  // namespace

TEST(ThePicture, FillsTheWindowHoweverFewPixelsItIsDrawnWith) {
  onScreen(smallScreen, [] {
    Object& canvas = makeCanvas();
    image(put(canvas, {0, 0}, {14, 12}), "", {1, 0, 0});
    image(put(canvas, {0, 12}, {14, 12}), "", {0, 1, 0});
    const auto at = [](int x, int y) {
      const uint32_t pixel = colourAt(x, y);
      return letterOf(reinterpret_cast<const uint8_t*>(&pixel));
    };
    for (const int width : {27, 9}) {
      SCOPED_TRACE(width);
      drawAtMost(width);
      canvas.child(0).rect()->setWidth(1120 + float(width));  // a change, so that the picture is drawn again
      ASSERT_TRUE(window());
      drawPicture();
      EXPECT_EQ(std::string({at(0, 47), at(26, 47), at(0, 0), at(26, 0)}), "RRGG");
    }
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
        all.colour = Colour{all.colour->r + brighter, 0, 0};
        drawPicture();
        drawn += std::exchange(before, colourAt(9, 9)) != before;
      }
      return drawn;
    };
    drawPicture();
    EXPECT_EQ(drawnOf(21, 0.01f), 7);
    EXPECT_EQ(drawnOf(8, 0.1f), 8);
  });
}

TEST(Textures, LeaveTheCardWhileNobodyShowsThem) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    Image& shown = image(put(makeCanvas(), {0, 0}, {3, 3}), "Frame");
    const std::string before = drawn({4, 4});
    const Texture& page = textureOf(shown.picture().atlas);
    const uint32_t name = page.sent();
    const auto isThereAfter = [&](bool visible) {
      shown.object().setActive(visible);
      for (int i = 0; i < 302; ++i) drawn({1, 1});
      return bool(glIsTexture(name));
    };
    EXPECT_TRUE(isThereAfter(true));
    EXPECT_FALSE(isThereAfter(false));
    shown.object().setActive(true);
    EXPECT_EQ(drawn({4, 4}), before);
  });
}
