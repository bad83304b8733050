// Fingers and the mouse on the UI.
//
// The topmost graphic that takes touches gets the pointer, and nothing below it does. A component hears of what happens
// to its object or to those inside by having one of the interfaces below; "nearest" is the first enabled component with
// that interface from the graphic upwards. Exceptions are logged, and what is destroyed or deactivated is forgotten.
#pragma once

#include "engine/scene/object.h"

namespace engine {

struct Pointer {
  int id = 0;                          // 0 the mouse, others fingers
  vec2 at{0}, moved{0}, pressedAt{0};  // pixels from the lower left corner
  bool dragging = false;
};

struct Presses {  // the nearest; up() has pointer.dragging set when the press has become a drag
  virtual void down(Pointer&) {}
  virtual void up(Pointer&) {}
  virtual ~Presses() = default;
};
struct Hovers {  // all, ancestors included
  virtual void enter(Pointer&) {}
  virtual void exit(Pointer&) {}
  virtual ~Hovers() = default;
};
struct Clicks {  // the nearest, when it is the same as at the press and nothing has been dragged
  virtual void click(Pointer&) {}
  virtual ~Clicks() = default;
};
struct Drags {                     // the nearest
  virtual void touch(Pointer&) {}  // went down; a drag may follow
  virtual void beginDrag(Pointer&) {}
  virtual void drag(Pointer&) {}
  virtual void endDrag(Pointer&) {}
  virtual ~Drags() = default;
};
struct Filter {  // beside a graphic: false lets the element below it be tried
  virtual bool takes(vec2 screen) = 0;
  virtual ~Filter() = default;
};

extern float dragThreshold;  // pixels that a press moves before it is a drag

Object* hit(vec2 screen);  // whose graphic a pointer there would get; none where there is nothing

}  // namespace engine
