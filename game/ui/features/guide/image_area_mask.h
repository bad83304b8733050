// Darkens the screen except for the tutorial's target. A hole follows the target, and touches only pass through the
// hole. The picture covers the screen, and its parent's origin must be the lower left corner.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"
#include "game/engine.h"

namespace game {

class ImageAreaMask : public Component, public Filter {
 public:
  using Needs = Rect;

  Ref<Rect> TargetArea;
  vec4 AreaRect{0};              // the hole: left, bottom, width, height
  vec4 ViewRect{0};              // the same relative to the picture: x min, y min, x max, y max
  bool IsAreaOutOfView = false;  // the whole hole is outside the screen

  Delegate<> OnTargetPosChange, OnAreaOutOfView;  // the target has moved: on the screen, or outside it
  Delegate<> OnHideInHierarchy;                   // called each frame while the target is hidden

  void CalcClickRect();
  bool takes(vec2 screen) override;

 protected:
  void frame(float) override;

 private:
  vec3 lastCorner_{0};  // lower left
};

}  // namespace game
