// A view on content that is larger than itself, moved by dragging.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"

namespace engine {

class Scroll : public Component,
               public Drags,
               public Clicks {  // a derived class with its own late() must call this one
 public:
  using Needs = Rect;
  static void describe(Fields<Scroll>& f);

  Ref<Rect> content, view;  // without a view: its own rectangle
  bool horizontal = false, vertical = true;
  bool elastic = true;  // content can be pulled beyond its end and returns
  vec2 velocity{0};     // design units a second

  vec2 normalized() const;  // 0 … 1 on each axis; vertical 1 is the top
  void setNormalizedX(float x) { setNormalized(0, x); }
  void setNormalizedY(float y) { setNormalized(1, y); }
  Calls<vec2> onChange;  // in the late step of a frame in which the content moved or a size changed

  void touch(Pointer& pointer) override;
  void beginDrag(Pointer& pointer) override;
  void drag(Pointer& pointer) override;
  void endDrag(Pointer& pointer) override;

 protected:
  void late(float) override;
  void disabled() override { dragging_ = false; }
  virtual void turnPage(int way) {}  // 1: the next page. Called for the wheel on a horizontal list

 private:
  struct Bounds {  // in local coordinates of the view
    vec2 viewMin{0}, viewSize{0}, min{0}, size{0};
  };
  const Rect& window() const { return view ? *view : *object().rect(); }
  Bounds bounds() const;
  vec2 excess(vec2 moved) const;
  void moveTo(vec2 anchored);
  void setNormalized(int axis, float position);
  bool setWay(std::string_view text);
  bool setEnd(std::string_view text);

  bool dragging_ = false;
  vec2 pressed_{0}, start_{0};  // start of the drag: the pointer in the view, and the content
  vec2 last_{0};                // the content's position at the end of the last frame
  std::optional<Bounds> known_;
};

}  // namespace engine
