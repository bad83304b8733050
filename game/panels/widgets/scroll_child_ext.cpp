/*
 * Decides for each drag whether this view or the scroll view around it gets it. The outer view is
 * looked up in firstFrame(); beginDrag() then compares the drag's direction with this view's own
 * and stores the answer in handedOn_, which drag() and endDrag() follow. One drag therefore goes
 * to one view from start to end.
 */
#include "game/panels/widgets/scroll_child_ext.h"

#include <glm/trigonometric.hpp>

#include "game/framework/glog.h"

namespace game {

namespace {

AT_START(registerComponent<ScrollChildExt>("ScrollChildExt"));

}  // namespace

void ScrollChildExt::describe(Fields<ScrollChildExt>& f) {
  f.also<ScrollRectBase>().value(FIELDS(ScrollChildExt, quaterAngle));
}

void ScrollChildExt::firstFrame() {
  // The search starts at the parent, so that it can't find this view itself.
  parentScroll_ = object().parent() ? object().parent()->above<Scroll>() : nullptr;
  if (parentScroll_ && parentScroll_->horizontal == horizontal) {
    GLog::LogError("ScrollChildExt == it scrolls in the same direction as the list around it");
  }
}

bool ScrollChildExt::IsForParent(vec2 way) const {
  // The view's own direction gets the wider range. With 72 degrees, a horizontal view needs |x|
  // above 0.31 of the length: a drag of (4, 10) still belongs to it. A vertical view hands on only
  // what is above 0.95, such as (10, 3).
  const float angle = glm::radians(quaterAngle), least = horizontal ? std::cos(angle) : std::sin(angle);
  // The test for 0 makes a drag without any length count as horizontal.
  const bool isHorizontal = way.y == 0 || std::abs(way.x) > least * glm::length(way);
  return parentScroll_ && isHorizontal != horizontal;
}

void ScrollChildExt::touch(Pointer& pointer) {
  ScrollRectBase::touch(pointer);
  // Both views get the touch, because the direction isn't known before the drag begins.
  if (parentScroll_) parentScroll_->touch(pointer);
}

void ScrollChildExt::beginDrag(Pointer& pointer) {
  handedOn_ = IsForParent(pointer.at - pointer.pressedAt);
  // IsForParent() is false without an outer view, so the pointer needs no check here.
  handedOn_ ? parentScroll_->beginDrag(pointer) : ScrollRectBase::beginDrag(pointer);
}

void ScrollChildExt::drag(Pointer& pointer) {
  if (!handedOn_) return ScrollRectBase::drag(pointer);
  if (parentScroll_) parentScroll_->drag(pointer);
}

void ScrollChildExt::endDrag(Pointer& pointer) {
  if (!handedOn_) return ScrollRectBase::endDrag(pointer);
  handedOn_ = false;
  if (parentScroll_) parentScroll_->endDrag(pointer);
}

}  // namespace game
