// Touches and mouse input for the UI.
//
// The topmost graphic that takes touches gets the pointer; nothing below it does. A component receives the events of
// its object, and of objects inside it, by implementing one of the interfaces below. "Nearest" is the first enabled
// component with that interface, from the graphic upwards. Exceptions are logged. Destroyed and deactivated receivers
// are forgotten.
#pragma once

#include "engine/scene/object.h"

namespace engine {

struct Pointer {
  int id = 0;                          // 0: the mouse; others: fingers
  vec2 at{0}, moved{0}, pressedAt{0};  // pixels from the lower left corner
  bool dragging = false;
};

struct Presses {  // the nearest; in up(), pointer.dragging is set if the press became a drag
  virtual void down(Pointer&) {}
  virtual void up(Pointer&) {}
  virtual ~Presses() = default;
};
struct Hovers {  // all, ancestors included
  virtual void enter(Pointer&) {}
  virtual void exit(Pointer&) {}
  virtual ~Hovers() = default;
};
struct Clicks {  // the nearest, if it is the same as at the press and there was no drag
  virtual void click(Pointer&) {}
  virtual ~Clicks() = default;
};
struct Drags {                     // the nearest
  virtual void touch(Pointer&) {}  // the finger went down; a drag may follow
  virtual void beginDrag(Pointer&) {}
  virtual void drag(Pointer&) {}
  virtual void endDrag(Pointer&) {}
  virtual ~Drags() = default;
};
struct Filter {  // next to a graphic: return false to pass the touch to the graphic below it
  virtual bool takes(vec2 screen) = 0;
  virtual ~Filter() = default;
};

extern float dragThreshold;  // pixels; further movement turns a press into a drag

Object* hit(vec2 screen);  // the object whose graphic a touch there would reach; may be nullptr

}  // namespace engine
