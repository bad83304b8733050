// What the window shows, as opposed to what is written into files.
#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "engine/app/window.h"
#include "engine/ui/graphic.h"
#include "tests/engine/render/drawn.h"

using namespace engine;

TEST(ThePicture, FillsTheWindowHoweverFewPixelsItIsDrawnWith) {
  onScreen(smallScreen, [] {
    Object& canvas = makeCanvas();
    image(put(canvas, {0, 0}, {14, 12}), "", {1, 0, 0});
    image(put(canvas, {0, 12}, {14, 12}), "", {0, 1, 0});
    const auto at = [](int x, int y) {  // from below
      uint8_t pixel[4];
      glBindFramebuffer(GL_FRAMEBUFFER, 0);
      glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
      return letterOf(pixel);
    };
    for (const int width : {27, 9}) {
      SCOPED_TRACE(width);
      drawAtMost(width);
      canvas.child(0).rect()->setWidth(1120 + float(width));  // something has changed
      ASSERT_TRUE(window());
      drawPicture();
      EXPECT_EQ(std::string({at(0, 47), at(26, 47), at(0, 0), at(26, 0)}), "RRGG");
    }
    drawAtMost(1080);
  });
}
