#include "game/panels/widgets/scroll_rect_base.h"

#include "engine/app/frame.h"

namespace game {

namespace {

constexpr float SnapSpeed = 7, SnapEnd = 2;     // share of the remaining distance, per second; design units
constexpr float GotoShare = 0.2f, GotoEnd = 3;  // the same, but per frame

AT_START(registerComponent<ScrollRectBase>("ScrollRectBase"));

}  // namespace

void ScrollRectBase::describe(Fields<ScrollRectBase>& f) {
  f.also<Scroll>().value(FIELDS(ScrollRectBase, SpeedCritical));
}

void ScrollRectBase::SetUseDrag(bool use) {
  useDrag = use;
  if (!use) dragging = false;
}

// ---- pages

void ScrollRectBase::SetWhole(const Grid& pages, int count) {
  UseWhole = true;
  Whole_Count = count;
  content->setSizeDelta({(*pages.cell)[axis()] * float(count - 1), 0});
}

void ScrollRectBase::SetPage(int page, bool animate, std::function<void()> done) {
  currentPage = page;
  onPageDone = std::move(done);
  pageDone = !animate;
  if (animate) return;
  if (horizontal) setNormalizedX(PositionOf(page));
  if (vertical) setNormalizedY(PositionOf(page));
}

int ScrollRectBase::PageAfterDrag() const {
  const auto isOpen = [&](int page) { return locks.empty() || (size_t(page) < locks.size() && !locks[size_t(page)]); };
  const auto clamped = [&](int page) { return std::clamp(page, 0, std::max(Whole_Count - 1, 0)); };
  if (std::abs(lastDelta_) < SpeedCritical) {
    const int nearest = clamped(int(normalized()[axis()] * float(Whole_Count)));
    return isOpen(nearest) ? nearest : currentPage;
  }
  const int step = lastDelta_ > 0 ? -1 : 1;
  if (locks.empty()) return clamped(currentPage + step);
  for (int page = currentPage + step; page >= 0 && page < int(locks.size()); page += step) {
    if (isOpen(page)) return clamped(page);
  }
  return currentPage;
}

void ScrollRectBase::Snap() {
  const float target = PositionOf(currentPage), share = std::min(SnapSpeed * now().realDt, 1.f);
  const vec4 size = content->area();
  const auto step = [&](float from, float length) {
    const float next = from + (target - from) * share;
    pageDone = std::abs(next - target) * length < SnapEnd;
    return pageDone ? target : next;
  };
  if (horizontal) setNormalizedX(step(normalized().x, size.z));
  if (vertical) setNormalizedY(step(normalized().y, size.w));
  if (pageDone && onPageDone) std::exchange(onPageDone, {})();
}

// ---- input

void ScrollRectBase::beginDrag(Pointer& pointer) {
  if (!takesDrags()) return;
  Scroll::beginDrag(pointer);
  dragging = UseWhole;
  BeginDrag(pointer);
}

void ScrollRectBase::drag(Pointer& pointer) {
  if (!takesDrags()) return;
  Scroll::drag(pointer);
  lastDelta_ = pointer.moved[axis()];
  Drag(pointer);
}

void ScrollRectBase::endDrag(Pointer& pointer) {
  if (!takesDrags()) return;
  Scroll::endDrag(pointer);
  if (UseWhole) {
    currentPage = PageAfterDrag();
    dragging = pageDone = false;
    lastDelta_ = 0;
    EndDragItem(currentPage);
  }
  EndDrag(pointer);
}

// ---- every frame

void ScrollRectBase::Goto(float position, bool animate) {
  gotoTarget.reset();
  if (animate) {
    gotoTarget = position;
  } else {
    horizontal ? content->setAnchoredX(position) : content->setAnchoredY(position);
  }
}

void ScrollRectBase::late(float dt) {
  if (content && UseWhole && !dragging && !pageDone) Snap();
  if (content && gotoTarget) {
    const float place = content->anchored()[axis()], target = *gotoTarget;
    Goto(place + (target - place) * GotoShare, false);
    if (std::abs(place - target) >= GotoEnd) gotoTarget = target;
  }
  Scroll::late(dt);
}

}  // namespace game
