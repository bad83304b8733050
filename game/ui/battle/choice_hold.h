// For panels in which the player chooses something out of a battle: as long as this lives the battle stands still, and
// others know that such a panel is open.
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
