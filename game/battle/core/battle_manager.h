// The battle that is being played, if there is one, for all who are not part of it: panels, the joystick, game modes.
#pragma once

#include "game/battle/core/battle.h"

namespace game::BattleManager {

// From here on it is stepped in every frame, and shown by its view, until it is finished.
void EnterGame(GameStartData startData, std::unique_ptr<BattleView> view);
void FinishBattle();

Battle* Current();  // none outside
BattleState State();

}  // namespace game::BattleManager
