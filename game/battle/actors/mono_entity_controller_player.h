// The hero walks where the joystick is pushed.
#pragma once

#include "game/battle/actors/mono_entity_controller.h"

namespace game {

class MonoEntityControllerPlayer : public MonoEntityController {
 protected:
  void OnInit() override;
  void OnUpdate(float deltaTime) override;
};

}  // namespace game
