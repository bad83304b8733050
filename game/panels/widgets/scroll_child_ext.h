// A scroll view inside another one with a different direction: drags in the outer view's direction are passed on to it.
#pragma once

#include "game/panels/widgets/scroll_rect_base.h"

namespace game {

class ScrollChildExt : public ScrollRectBase {
 public:
  static void describe(Fields<ScrollChildExt>& f);
  void touch(Pointer& pointer) override;
  void beginDrag(Pointer& pointer) override;
  void drag(Pointer& pointer) override;
  void endDrag(Pointer& pointer) override;

 protected:
  void firstFrame() override;

 private:
  bool IsForParent(vec2 way) const;

  float quaterAngle = 72;  // in a horizontal view: up to this angle, in degrees, a drag counts as horizontal
  Ref<Scroll> parentScroll_;
  bool handedOn_ = false;
};

}  // namespace game
