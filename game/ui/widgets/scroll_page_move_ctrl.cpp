/*
 * Lets a scroll view come to rest on whole pages. Page n lies at x = -n * pitch(), and
 * ChangePageTo jumps or slides there; on arrival currentIndex changes and OnChangePage gets the
 * old and the new page. Touching the view stops a slide, and letting go starts one to the page
 * that PageAfterDrag picks.
 */
#include "game/ui/widgets/scroll_page_move_ctrl.h"

namespace game {

namespace {

const bool known = registerComponent<ScrollPageMoveCtrl>("ScrollPageMoveCtrl");

}  // namespace

void ScrollPageMoveCtrl::describe(Fields<ScrollPageMoveCtrl>& f) {
  f.also<ScrollRectBase>().value(
      FIELDS(ScrollPageMoveCtrl, ContentCellSize, ContentSpacing, MoveHalfPageTime, NextPageScale));
}

void ScrollPageMoveCtrl::ShowPage(int page) {
  const int before = std::exchange(currentIndex, page);
  velocity = vec2(0);
  content->setAnchoredX(-pitch() * float(page));
  OnChangePage(before, page);
}

void ScrollPageMoveCtrl::ChangePageTo(int page, bool animate) {
  moving.kill();
  if (!animate) return ShowPage(page);
  const float target = -pitch() * float(page);
  // The time grows with the distance: at 0.2 seconds per pitch, two pages take 0.4.
  const float seconds = pitch() > 0 ? MoveHalfPageTime * std::abs(content->anchored().x - target) / pitch() : 0;
  // Runs only on arrival, so an interrupted slide keeps the old currentIndex.
  const auto arrived = [this, page] {
    velocity = vec2(0);  // of the spring that brought it back from beyond the end
    OnChangePage(std::exchange(currentIndex, page), page);
  };
  moving = sequence().append(moveAnchoredX(content, target, seconds)).call(Delegate<>::with(this, arrived)).real();
}

bool ScrollPageMoveCtrl::TryChangePageToNext(bool forward) {
  const int next = currentIndex + (forward ? 1 : -1);
  if (next < 0 || next >= pageCount) return false;
  ChangePageTo(next, true);
  return true;
}

void ScrollPageMoveCtrl::beginDrag(Pointer& pointer) {
  moving.kill();
  ScrollRectBase::beginDrag(pointer);
}

void ScrollPageMoveCtrl::endDrag(Pointer& pointer) {
  ScrollRectBase::endDrag(pointer);
  velocity = vec2(0);
  if (pageCount > 0 && pitch() > 0) ChangePageTo(PageAfterDrag(), true);
}

// The next page in the way of the drag, as soon as enough of it can be seen.
int ScrollPageMoveCtrl::PageAfterDrag() const {
  const float pages = -content->anchored().x / pitch();
  const int whole = int(std::floor(pages));
  // With page 2 current and NextPageScale 0.3, 2.35 turns to page 3 and 1.65 to page 1, but 1.75
  // goes back to 2.
  const float enough = whole < currentIndex ? 1 - NextPageScale : NextPageScale;
  const bool turns = whole <= currentIndex && pages - float(whole) >= enough;
  return std::clamp(whole + (turns ? 1 : 0), 0, pageCount - 1);
}

}  // namespace game
