// Steers the hero with the stick.
#pragma once

#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/joy.h"

namespace game {

class JoystickCtrl : public UIBase {
 public:
  static void describe(Fields<JoystickCtrl>& f) { f.also<UIBase>().need(FIELDS(JoystickCtrl, Joy_)); }
  void OnShow() override;
  void OnClose() override;

 private:
  void Listen(bool on);
  void Steer(const JoyData& stick);
  // Takes the stick's data like Steer, but leaves the parameter unnamed, so a stop can't depend on
  // the last direction.
  void Stop(const JoyData&);

  Ref<Joy> Joy_;
};

}  // namespace game
