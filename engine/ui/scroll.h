// A view on content that is larger than itself, moved by dragging.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"

namespace engine {

class Scroll : public Component,
               public Drags,
               public Clicks {  // a derived class with a late() of its own calls this one
 public:
  using Needs = Rect;
  static void describe(Fields<Scroll>& f);

  Ref<Rect> content, view;  // no view: its own rectangle
  bool horizontal = false, vertical = true;
  bool elastic = true;  // content can be pulled beyond its end and comes back
  bool inertia = true;
  vec2 velocity{0};  // design units a second

  vec2 normalized() const;  // 0 … 1 on each axis; vertical 1 is the top
  void setNormalizedX(float x) { setNormalized(0, x); }
  void setNormalizedY(float y) { setNormalized(1, y); }
  Calls<vec2> onChange;  // in the late step of a frame in which the content has moved or a size has changed

  void touch(Pointer& pointer) override;
  void beginDrag(Pointer& pointer) override;
  void drag(Pointer& pointer) override;
  void endDrag(Pointer& pointer) override;

 protected:
  void late(float) override;
  void disabled() override { dragging_ = false; }
  virtual void turnPage(int way) {}  // 1: the next. By the wheel, where nothing goes up and down

 private:
  struct Bounds {  // in the axes of the view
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
  vec2 pressed_{0}, start_{0};  // of the drag: the pointer in the view, and the content
  vec2 last_{0};                // the content's place at the end of the last frame
  std::optional<Bounds> known_;
};

}  // namespace engine
