// The picture that dims the screen around what the tutorial is about. A hole follows that target: touches go through
// there and nowhere else. It covers the screen, and its parent's origin is the lower left corner.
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
  vec4 ViewRect{0};              // the same in shares of the picture: x min, y min, x max, y max
  bool IsAreaOutOfView = false;  // all of the hole

  Delegate<> OnTargetPosChange, OnAreaOutOfView;  // it has moved, and lies on the screen or beside it
  Delegate<> OnHideInHierarchy;                   // the target has gone; each frame

  void CalcClickRect();
  bool takes(vec2 screen) override;

 protected:
  void frame(float) override;

 private:
  vec3 mLastCenter{0};
};

}  // namespace game
