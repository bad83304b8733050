// The stick that steers the hero. It comes up under the thumb, wherever that goes down on its area, and follows when
// the thumb goes beyond its rim. Keys push it at its place.
//
//   joy->On_JoyTouching += Delegate<const JoyData&>::to<&JoystickCtrl::Steer>(this);
//
// In the layout: "panel/bg" is the base, below it "bgParent/direction" turns and "touch" is the knob.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"
#include "game/engine.h"

namespace game {

struct JoyData {  // the same record each time
  std::string name;
  vec2 direction{0};                                                    // of length 1, or 0
  float length = 0;                                                     // 0 … 1
  float angle = 0;                                                      // 0 up, 90 right, 180 down
  vec2 screenPosition{0};                                               // of the thumb, in pixels
  vec3 GetDirection3() const { return {direction.x, 0, direction.y}; }  // on the ground of the arena
  void Sync(const JoyData& data);                                       // all but the name
  void Rotate(float degrees);                                           // clockwise
  std::string ToString() const;
};

vec2 pressedWay();    // of the arrows or of W, A, S and D, or of a gamepad's cross or stick: up to 1 long
bool steersByKeys();  // whether that is for a stick: a thumb would get one now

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
  bool IsIdleJoyShow = true;   // the base waits at its place; else it is hidden until it is needed
  bool IsUsingJoyShow = true;  // false: it is never seen
  bool IsShowDirection = true;
  bool IsJoyFollow = true;
  float JoyAngleOffset = 0;

  Ref<Object> m_child, m_touchNode, m_dirNode;  // the base, the knob and what shows the direction
  vec3 m_startPos{0};
  vec2 m_origin{0};                       // of the base, in the panel
  float m_radius = 0, m_radiusSmall = 0;  // how far the thumb and the knob go
  std::optional<int> m_touchID;           // of the finger that drives it, or ByKeys
  JoyData m_data;
};

}  // namespace game
