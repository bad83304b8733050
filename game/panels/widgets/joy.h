// The joystick that steers the hero. It appears wherever the thumb touches its area, and follows if the thumb moves
// beyond its rim. Keys move it at its default position.
//
//   joy->On_JoyTouching += Delegate<const JoyData&>::to<&Hud::Steer>(this);
//
// In the layout, "panel/bg" is the base. Below it, "bgParent/direction" rotates, and "touch" is the knob.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"
#include "game/engine.h"

namespace game {

struct JoyData {  // the joystick reuses one record for all calls
  std::string name;
  vec2 direction{0};                                                    // unit length, or 0
  float length = 0;                                                     // 0 … 1
  float angle = 0;                                                      // in degrees: 0 up, 90 right, 180 down
  vec2 screenPosition{0};                                               // of the thumb, in pixels
  vec3 GetDirection3() const { return {direction.x, 0, direction.y}; }  // on the ground of the arena
  void Sync(const JoyData& data);                                       // copies everything except the name
  void Rotate(float degrees);                                           // clockwise
  std::string ToString() const;
};

vec2 pressedWay();    // from the arrow keys, W A S D, or a gamepad; length up to 1
bool steersByKeys();  // whether these keys move a joystick now: a touch in its area would reach it

class Joy : public Component, public Presses, public Drags {
 public:
  using Needs = Rect;
  static void describe(Fields<Joy>& f);

  Calls<const JoyData&> On_JoyTouchStart, On_JoyTouching, On_JoyTouchEnd;

  void down(Pointer& pointer) override;
  void drag(Pointer& pointer) override;
  void up(Pointer& pointer) override;

 protected:
  void created() override;
  void frame(float dt) override;
  void disabled() override { Release(); }

 private:
  vec2 GetPos(vec2 screen) const;
  void DealDrag(vec2 screen);
  void Push(vec2 offset);
  void Release();
  void showJoy(bool show);

  std::string m_name = "JoyName";
  bool IsTouchIn = true;       // the knob stays inside the base
  bool IsIdleJoyShow = true;   // the base is always visible; otherwise only while it is used
  bool IsUsingJoyShow = true;  // false: never visible
  bool IsShowDirection = true;
  bool IsJoyFollow = true;
  float JoyAngleOffset = 0;

  Ref<Object> child_, touchNode_, dirNode_;  // the base, the knob and the direction mark
  vec3 startPos_{0};
  vec2 origin_{0};                      // centre of the base, in panel coordinates
  float radius_ = 0, radiusSmall_ = 0;  // how far the thumb and the knob can move
  std::optional<int> touchId_;          // the finger that uses it, or ByKeys
  JoyData data_;
};

}  // namespace game
