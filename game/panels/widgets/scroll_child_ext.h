// A scroll view inside another one that goes the other way: drags along the outer one's way are handed on to that.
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

  float quaterAngle = 72;  // degrees from the horizontal, up to which a drag counts as one, in a horizontal view
  Ref<Scroll> parentScroll;
  bool handedOn = false;
};

}  // namespace game
