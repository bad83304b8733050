// A horizontal scroll view that turns pages, by a short drag or by arrows, which are only visible if there is a page in
// their direction. It can be inside a vertical scroll view.
//
//   pager->SetPageCount(3);
//   pager->ShowPage(0);
#pragma once

#include "engine/anim/sequence.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/scroll_child_ext.h"

namespace game {

class ScrollPageMoveCtrl : public ScrollChildExt {
 public:
  static void describe(Fields<ScrollPageMoveCtrl>& f);
  Calls<int, int> OnChangePage;  // from, to

  void SetPageCount(int count);
  int PageCount() const { return pageCount_; }
  int CurrentPageIndex() const { return currentIndex_; }
  bool IfFirstPage() const { return currentIndex_ == 0; }
  bool IfLastPage() const { return currentIndex_ == pageCount_ - 1; }
  bool IfAutoMoving() const { return moving_.running(); }

  void ShowPage(int page);  // without animation
  void ChangePageTo(int page, bool animate);
  bool TryChangePageToNext(bool forward);  // false: there is no such page

  void beginDrag(Pointer& pointer) override;
  void endDrag(Pointer& pointer) override;

 protected:
  void created() override;

 private:
  float pitch() const { return ContentCellSize.x + ContentSpacing.x; }
  int PageAfterDrag() const;
  void Arrive(int page);

  Ref<ButtonCtrl> ButtonLast, ButtonNext;

  vec2 ContentCellSize{0}, ContentSpacing{0};
  float MoveHalfPageTime = 0.25f;  // seconds for one page
  float NextPageScale = 0.25f;     // the visible share of the next page that makes it turn
  int pageCount_ = 0, currentIndex_ = -1;
  Sequence moving_;
};

}  // namespace game
