// A scroll view that can move smoothly to a position. It can also stop on whole pages and skip locked ones, but views
// with pages use ScrollPageMoveCtrl.
//
//   scroll->Goto(300, true);
#pragma once

#include <functional>

#include "engine/ui/layout.h"
#include "engine/ui/scroll.h"
#include "game/engine.h"

namespace game {

class ScrollRectBase : public Scroll {
 public:
  static void describe(Fields<ScrollRectBase>& f);

  Calls<Pointer&> BeginDrag, Drag, EndDrag;  // called after the view has handled the event
  Calls<> OnClick;
  Calls<int> EndDragItem;  // the page where the view will stop after a drag
  bool DragDisableForce = false, bUseScrollEvent = true;
  float SpeedCritical = 20;  // in pixels per frame; a faster drag turns the page

  bool UseDrag() const { return useDrag_ && !DragDisableForce; }
  void SetUseDrag(bool use);

  void SetWhole(const Grid& pages, int count);  // each page has the size of the grid's cells
  void SetPage(int page, bool animate, std::function<void()> done = {});
  void SetLocks(std::vector<bool> closed) { locks_ = std::move(closed); }  // one entry for each page
  void Goto(float position, bool animate);                                 // anchored position of the content

  void beginDrag(Pointer& pointer) override;
  void drag(Pointer& pointer) override;
  void endDrag(Pointer& pointer) override;
  void click(Pointer&) override { OnClick(); }

 protected:
  int axis() const { return horizontal ? 0 : 1; }
  bool takesDrags() const { return bUseScrollEvent && UseDrag(); }
  void late(float dt) override;

 private:
  int PageAfterDrag() const;
  float PositionOf(int page) const { return wholeCount_ > 1 ? float(page) / float(wholeCount_ - 1) : 0; }
  void Snap();

  bool useDrag_ = true, useWhole_ = false;
  int wholeCount_ = 0, currentPage_ = 0;
  std::vector<bool> locks_;
  float lastDelta_ = 0;  // movement in the last frame of the drag
  bool dragging_ = false, pageDone_ = true;
  std::function<void()> onPageDone_;
  std::optional<float> gotoTarget_;
};

}  // namespace game
