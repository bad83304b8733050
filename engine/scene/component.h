// What gives an object behaviour: a class with hooks that the scene calls.
//
// The hooks stand below in the order of a life. An exception that leaves one is logged and ends that call only.
#pragma once

#include <concepts>
#include <cstdint>

#include "engine/app/routine.h"
#include "engine/base/thing.h"

namespace engine {

class Object;
struct Kind;

// Which hooks a class overrides. Those that it leaves alone cost nothing.
struct Hooks {
  bool created = false, switched = false, frame = false, late = false, called = false;  // called: by frames at all
};

class Component : public Thing {
 public:
  ~Component() override;
  Object& object() const { return *object_; }
  Component* next() const { return next_; }  // of the same object
  const Kind& kind() const { return *kind_; }
  uint64_t age() const { return age_; }  // a greater one was made later
  bool isEnabled() const { return enabled_; }
  void setEnabled(bool enabled);

  // Ends for good when the object is deactivated or either is destroyed; refused on an inactive object.
  Run start(Routine routine);
  void stopRoutines();

  // A hook that T leaves alone is found as Component's own; any other is another function or out of reach.
  template <class T>
  static constexpr Hooks hooksOf() {
    constexpr bool created = !requires { requires std::same_as<decltype(&T::created), void (Component::*)()>; };
    constexpr bool enabled = !requires { requires std::same_as<decltype(&T::enabled), void (Component::*)()>; };
    constexpr bool disabled = !requires { requires std::same_as<decltype(&T::disabled), void (Component::*)()>; };
    constexpr bool first = !requires { requires std::same_as<decltype(&T::firstFrame), void (Component::*)()>; };
    constexpr bool frame = !requires { requires std::same_as<decltype(&T::frame), void (Component::*)(float)>; };
    constexpr bool late = !requires { requires std::same_as<decltype(&T::late), void (Component::*)(float)>; };
    return {created, enabled || disabled, frame, late, first || frame || late};
  }

 protected:
  virtual void created() {}     // once, inside the call that made it, whether active or not
  virtual void enabled() {}     // each time it becomes effectively active
  virtual void firstFrame() {}  // once, before its first frame()
  virtual void frame(float) {}  // every frame while it is active; the float is dt
  virtual void late(float) {}   // the same, after the others have moved
  virtual void disabled() {}    // each time it stops being active
  virtual void destroyed() {}   // once, at the end of the frame in which it was destroyed

 private:
  friend class Object;
  friend struct Life;
  static constexpr uint32_t NoRow = UINT32_MAX;

  Object* object_ = nullptr;
  Component* next_ = nullptr;
  const Kind* kind_ = nullptr;
  uint64_t age_ = 0;
  uint32_t row_ = NoRow;  // in the roll of those that frames call
  bool enabled_ = true;   // its own flag
  bool ready_ = false;    // created() has had its turn
  bool on_ = false;       // has been told last that it is active
  bool begun_ = false;    // has had its first frame
  bool routines_ = false;
};

}  // namespace engine
