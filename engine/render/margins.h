// The margins of a window that is wider or higher than the screen.
//
// They show what is around the frontmost place (Image::around, or Camera::around in battles). The picture gets darker
// further out, and is dimmed whenever the screen is. It fades into the screen's edges, and into the next picture. A
// window without margins loads none.
#pragma once

#include <optional>

#include "engine/base/assets.h"
#include "engine/render/panels.h"
#include "engine/render/stream.h"

namespace engine {

class Margins {
 public:
  // Call this before each picture. Returns whether the margins look different from the last one.
  bool refresh(ivec2 window, const Panels& screen);
  void showAtOnce(ivec2 window, const Panels& screen);  // the same for a single picture: nothing fades

  // Into the bound framebuffer, which is as large as the window.
  void draw();            // before the screen
  void drawEdge() const;  // after it: its soft edge

 private:
  void sketch();

  ivec2 window_{0};  // 0: it has no margins
  vec4 veil_{0};
  std::string name_;  // of now_, or of the picture that is loaded
  std::optional<Loading<Pixels>> coming_;
  Asset<Pixels> before_, now_;
  double since_ = 0;  // real time at which now_ began to appear
  float share_ = 1;   // how much of it has appeared
  Stream all_, edge_;
  Lens lens_;
  uint32_t mark_ = 0;  // another number for each look
};

}  // namespace engine
