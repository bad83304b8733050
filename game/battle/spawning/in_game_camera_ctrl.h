// What of the ground is in view. The hero stands in its middle; it is always as wide as the wave asks for, and higher
// on higher screens.
#pragma once

#include "engine/app/run.h"
#include "game/engine.h"

namespace game {

class InGameCameraCtrl {
 public:
  vec2 Position{0};
  vec2 Boundary{0};  // half of what is visible

  void SetSizeImmediately(float size) {
    constexpr float widthPerSize = 0.5625f;
    const ivec2 screen = started().screen;
    Boundary.x = size * widthPerSize;
    Boundary.y = Boundary.x * float(screen.y) / float(screen.x);
  }
  float OrthographicSize() const { return Boundary.y; }
  bool ContainInScreen(vec2 pos) const {
    const vec2 from = glm::abs(pos - Position);
    return from.x < Boundary.x && from.y < Boundary.y;
  }
};

}  // namespace game
