// Menus by keys and gamepad: a golden frame stands on what is pressed next and goes from button to button.
//
// It appears when the player uses keys or a gamepad, and leaves when he uses the mouse or a thumb. What it presses gets
// a touch like any other, so panels know nothing of it, and the tutorial's locks hold.
#pragma once

#include "engine/ui/targets.h"
#include "game/framework/singleton.h"

namespace game {

class Mark : public SingleClass<Mark> {  // ticked before panels, which don't hear of keys that it takes
 public:
  void OnUpdate(float) override;
  void LateUpdate(float) override;

  static void Press(Component& button);  // if a touch would reach it

 private:
  vec2 Step();
  std::optional<Target> Find();
  void Go(const Target& from, vec2 way);
  void PressOrLift(const Target* target);

  std::vector<Ref<Component>> m_marked;  // where it has been; it returns when a panel above closes
  Ref<Component> m_first;                // where it began on this screen, until the player moves it
  bool m_isSeen = false;
  Ref<Rect> m_frame;
  vec2 m_way{0};          // that is held, along an axis
  double m_nextStep = 0;  // when it counts again
  int m_key = 0;          // that holds something down …
  vec2 m_pressed{0};      // … there
};

}  // namespace game
