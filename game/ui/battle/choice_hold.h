// For panels that offer a choice during a battle. While this object lives, the battle is paused, and other code can see
// that such a panel is open.
#pragma once

#include "game/data/game_data_hub.h"
#include "game/panels/battle_ui_helper.h"

namespace game {

class ChoiceHold {
 public:
  ChoiceHold() { ++BattleUIHelper::BattleUIFlag; }
  ~ChoiceHold() { --BattleUIHelper::BattleUIFlag; }

 private:
  PauseHold pause_;
};

}  // namespace game
