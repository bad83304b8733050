// The behaviour of an object: a class with hooks that the scene calls.
//
// The hooks are listed below in the order in which they are called. An exception that leaves a hook is logged and ends
// only that call.
#pragma once

#include <concepts>
#include <cstdint>

#include "engine/app/routine.h"
#include "engine/base/thing.h"

namespace engine {

class Object;
struct Kind;

// Which hooks a class overrides. Hooks that it doesn't override cost nothing.
struct Hooks {
  bool created = false, switched = false, frame = false, late = false, called = false;  // called: each frame calls it
};

class Component : public Thing {
 public:
  ~Component() override;
  Object& object() const { return *object_; }
  Component* next() const { return next_; }  // of the same object
  const Kind& kind() const { return *kind_; }
  uint64_t age() const { return age_; }  // greater: created later
  bool isEnabled() const { return enabled_; }
  void setEnabled(bool enabled);

  // The routine ends when the object is deactivated, or when it or this component is destroyed. Refused on an inactive
  // object.
  Run start(Routine routine);
  void stopRoutines();

  // If T doesn't override a hook, its address has Component's type. If T does, it is another function or not
  // accessible.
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
  virtual void created() {}     // once, inside the call that created it, active or not
  virtual void enabled() {}     // each time it becomes active, along with its parents
  virtual void firstFrame() {}  // once, before its first frame()
  virtual void frame(float) {}  // every frame while it is active; the float is dt
  virtual void late(float) {}   // the same, after frame() of all others
  virtual void disabled() {}    // each time it becomes inactive
  virtual void destroyed() {}   // once, at the end of the frame in which it was destroyed

 private:
  friend class Object;
  friend struct Life;
  static constexpr uint32_t NoRow = UINT32_MAX;

  Object* object_ = nullptr;
  Component* next_ = nullptr;
  const Kind* kind_ = nullptr;
  uint64_t age_ = 0;
  uint32_t row_ = NoRow;  // its row in roll.cpp, if frames call it
  bool enabled_ = true;   // its own flag
  bool ready_ = false;    // created() has run
  bool on_ = false;       // what it was last told: active or not
  bool begun_ = false;    // firstFrame() has run
  bool routines_ = false;
};

}  // namespace engine
