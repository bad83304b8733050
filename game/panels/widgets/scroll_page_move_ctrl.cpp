/*
 * Moves the content by whole pages and reports each arrival. Arrows and released drags lead to
 * ChangePageTo(), which animates the content, while ShowPage() places it at once; both end in
 * Arrive(), which updates the index, the arrows and the listeners. moving_ holds the animation,
 * and it is stopped before a drag or another change takes over the content.
 */
#include "game/panels/widgets/scroll_page_move_ctrl.h"

namespace game {

namespace {

AT_START(registerComponent<ScrollPageMoveCtrl>("ScrollPageMoveCtrl"));

}  // namespace

void ScrollPageMoveCtrl::describe(Fields<ScrollPageMoveCtrl>& f) {
  f.also<ScrollChildExt>()
      .value(FIELDS(ScrollPageMoveCtrl, ContentCellSize, ContentSpacing, MoveHalfPageTime, NextPageScale))
      .maybe(FIELDS(ScrollPageMoveCtrl, ButtonLast, ButtonNext));
}

void ScrollPageMoveCtrl::created() {
  const auto turns = [this](bool forward) {
    return Delegate<>::with(this, [this, forward] {
      // Clicks during a movement are ignored, since currentIndex_ changes only on arrival and
      // would give the same page again.
      if (!IfAutoMoving()) TryChangePageToNext(forward);
    });
  };
  if (ButtonLast) ButtonLast->onClick = turns(false);
  if (ButtonNext) ButtonNext->onClick = turns(true);
}

void ScrollPageMoveCtrl::SetPageCount(int count) {
  pageCount_ = count;
  // The index starts at -1, which becomes page 0 here. Going from 5 pages to 3 while on page 4
  // shows page 2.
  ShowPage(std::clamp(currentIndex_, 0, std::max(count - 1, 0)));
}

void ScrollPageMoveCtrl::Arrive(int page) {
  velocity = vec2(0);  // also stops the spring at the end of the content
  // Changed before the listeners are called, so they already read the new page. They are also
  // called with two equal pages, for example after a drag that goes back.
  const int before = std::exchange(currentIndex_, page);
  if (ButtonLast) ButtonLast->object().setActive(page > 0);
  if (ButtonNext) ButtonNext->object().setActive(page + 1 < pageCount_);
  OnChangePage(before, page);
}

void ScrollPageMoveCtrl::ShowPage(int page) {
  content->setAnchoredX(-pitch() * float(page));
  Arrive(page);
}

void ScrollPageMoveCtrl::ChangePageTo(int page, bool animate) {
  moving_.kill();
  if (!animate) return ShowPage(page);
  const float target = -pitch() * float(page);
  // The time follows the distance: with a pitch of 800 and 200 left to go, 0.25 seconds per page
  // become 0.0625.
  const float seconds = pitch() > 0 ? MoveHalfPageTime * std::abs(content->anchored().x - target) / pitch() : 0;
  moving_ = sequence()
                .append(moveAnchoredX(content, target, seconds))
                .call(Delegate<>::with(this, [this, page] { Arrive(page); }))
                .real();
}

bool ScrollPageMoveCtrl::TryChangePageToNext(bool forward) {
  const int next = currentIndex_ + (forward ? 1 : -1);
  if (next < 0 || next >= pageCount_) return false;
  ChangePageTo(next, true);
  return true;
}

void ScrollPageMoveCtrl::beginDrag(Pointer& pointer) {
  moving_.kill();
  ScrollChildExt::beginDrag(pointer);
}

void ScrollPageMoveCtrl::endDrag(Pointer& pointer) {
  ScrollChildExt::endDrag(pointer);
  velocity = vec2(0);
  // Also needed after a drag that was handed to the outer view: beginDrag() has stopped any
  // movement, and the content would stay between two pages.
  if (pageCount_ > 0 && pitch() > 0) ChangePageTo(PageAfterDrag(), true);
}

// The next page in the direction of the drag, if enough of it is visible. A drag further than that page must also show
// enough of the one behind it, or the view goes back.
int ScrollPageMoveCtrl::PageAfterDrag() const {
  // Needs a pitch and a page count above 0, which endDrag() checks.
  const float pages = -content->anchored().x / pitch();
  const int whole = int(std::floor(pages));
  // From page 1 with a scale of 0.25, 1.3 turns to page 2, and 0.7 to page 0, because going back
  // needs a part below 0.75; 0.8 returns to page 1.
  const float part = pages - float(whole), enough = whole < currentIndex_ ? 1 - NextPageScale : NextPageScale;
  // Beyond the next page, a small part takes one page off: from page 1, 2.2 goes back to 1, while
  // 2.3 ends at 2.
  const int turns = whole > currentIndex_ ? -(part <= enough) : part >= enough;
  return std::clamp(whole + turns, 0, pageCount_ - 1);
}

}  // namespace game
