/*
 * Adds stops at whole pages and movement to a position to the engine's scroll view. State is only
 * set by the calls and the input, while late() does the moving: it runs Snap() until pageDone_ is
 * set, and approaches gotoTarget_ as long as there is one. dragging_ holds the snapping back while
 * a finger moves the pages; endDrag() picks the page and lets it start again.
 */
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
  useDrag_ = use;
  // late() doesn't snap while this is set, so a drag under way must not leave it behind.
  if (!use) dragging_ = false;
}

// ---- pages

void ScrollRectBase::SetWhole(const Grid& pages, int count) {
  useWhole_ = true;
  wholeCount_ = count;
  content->setSizeDelta({(*pages.cell)[axis()] * float(count - 1), 0});
}

void ScrollRectBase::SetPage(int page, bool animate, std::function<void()> done) {
  currentPage_ = page;
  // Replaces the callback of a movement that hasn't finished, which is then not called.
  onPageDone_ = std::move(done);
  pageDone_ = !animate;
  if (animate) return;
  if (horizontal) setNormalizedX(PositionOf(page));
  if (vertical) setNormalizedY(PositionOf(page));
}

int ScrollRectBase::PageAfterDrag() const {
  const auto isOpen = [&](int page) {
    // Without a list every page is open; with one, pages past its end count as locked.
    return locks_.empty() || (size_t(page) < locks_.size() && !locks_[size_t(page)]);
  };
  const auto clamped = [&](int page) { return std::clamp(page, 0, std::max(wholeCount_ - 1, 0)); };
  // A slow release takes the page at the current position: with 4 pages, 0.4 gives 1.6 and so page
  // 1, and 1.0 gives 4, which is limited to 3. If that page is locked, the view returns to the
  // current one.
  if (std::abs(lastDelta_) < SpeedCritical) {
    const int nearest = clamped(int(normalized()[axis()] * float(wholeCount_)));
    return isOpen(nearest) ? nearest : currentPage_;
  }
  const int step = lastDelta_ > 0 ? -1 : 1;
  if (locks_.empty()) return clamped(currentPage_ + step);
  // A fast release skips locked pages: from page 0 with page 1 locked, it goes to page 2. If none
  // is open in that direction, the page stays.
  for (int page = currentPage_ + step; page >= 0 && page < int(locks_.size()); page += step) {
    if (isOpen(page)) return clamped(page);
  }
  return currentPage_;
}

void ScrollRectBase::Snap() {
  // About 0.12 of the way in a frame of 1/60 second. The limit of 1 keeps a long frame from going
  // past the target.
  const float target = PositionOf(currentPage_), share = std::min(SnapSpeed * now().realDt, 1.f);
  const vec4 size = content->area();
  const auto step = [&](float from, float length) {
    const float next = from + (target - from) * share;
    // Positions are shares of the content, so the length turns the rest into units before it is
    // compared.
    pageDone_ = std::abs(next - target) * length < SnapEnd;
    return pageDone_ ? target : next;
  };
  if (horizontal) setNormalizedX(step(normalized().x, size.z));
  if (vertical) setNormalizedY(step(normalized().y, size.w));
  // The callback is taken out before it runs, so it can call SetPage() with a new one without
  // losing it.
  if (pageDone_ && onPageDone_) std::exchange(onPageDone_, {})();
}

// ---- input

void ScrollRectBase::beginDrag(Pointer& pointer) {
  if (!takesDrags()) return;
  Scroll::beginDrag(pointer);
  dragging_ = useWhole_;
  BeginDrag(pointer);
}

void ScrollRectBase::drag(Pointer& pointer) {
  if (!takesDrags()) return;
  Scroll::drag(pointer);
  // Only the latest movement counts for PageAfterDrag(), not the length of the whole drag.
  lastDelta_ = pointer.moved[axis()];
  Drag(pointer);
}

void ScrollRectBase::endDrag(Pointer& pointer) {
  if (!takesDrags()) return;
  Scroll::endDrag(pointer);
  if (useWhole_) {
    // Must come before lastDelta_ is cleared, as the choice depends on it. Listeners of
    // EndDragItem get the page before the content has reached it.
    currentPage_ = PageAfterDrag();
    dragging_ = pageDone_ = false;
    lastDelta_ = 0;
    EndDragItem(currentPage_);
  }
  EndDrag(pointer);
}

// ---- every frame

void ScrollRectBase::Goto(float position, bool animate) {
  // A direct call cancels a movement that is still running.
  gotoTarget_.reset();
  if (animate) {
    gotoTarget_ = position;
  } else {
    horizontal ? content->setAnchoredX(position) : content->setAnchoredY(position);
  }
}

void ScrollRectBase::late(float dt) {
  if (content && useWhole_ && !dragging_ && !pageDone_) Snap();
  if (content && gotoTarget_) {
    // The target is copied because Goto() clears it. It is put back while the distance before this
    // step was 3 or more: from 100 to 0 the content moves to 80 and goes on, but a step from 2 to
    // 1.6 is the last.
    const float place = content->anchored()[axis()], target = *gotoTarget_;
    Goto(place + (target - place) * GotoShare, false);
    if (std::abs(place - target) >= GotoEnd) gotoTarget_ = target;
  }
  Scroll::late(dt);
}

}  // namespace game
