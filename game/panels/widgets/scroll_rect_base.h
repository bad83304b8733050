// A scroll view that goes smoothly to a place. It could also come to rest on whole pages and skip locked ones, but
// those that turn pages are a ScrollPageMoveCtrl.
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

  Calls<Pointer&> BeginDrag, Drag, EndDrag;  // after the view has dealt with it
  Calls<> OnClick;
  Calls<int> EndDragItem;  // the page on which a drag will come to rest
  bool DragDisableForce = false, bUseScrollEvent = true;
  float SpeedCritical = 20;  // pixels of a frame, from which lifting the finger turns the page

  bool UseDrag() const { return useDrag && !DragDisableForce; }
  void SetUseDrag(bool use);

  void SetWhole(const Grid& pages, int count);  // as large as its cells
  void SetPage(int page, bool animate, std::function<void()> done = {});
  void SetLocks(std::vector<bool> closed) { locks = std::move(closed); }  // page by page
  void Goto(float position, bool animate);                                // of the content, from where it hangs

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
  float PositionOf(int page) const { return Whole_Count > 1 ? float(page) / float(Whole_Count - 1) : 0; }
  void Snap();

  bool useDrag = true, UseWhole = false;
  int Whole_Count = 0, currentPage = 0;
  std::vector<bool> locks;
  float lastDelta = 0;  // of the drag in its last frame
  bool dragging = false, pageDone = true;
  std::function<void()> onPageDone;
  std::optional<float> gotoTarget;
};

}  // namespace game
