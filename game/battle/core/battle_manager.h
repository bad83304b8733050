// The battle being played, if any, for code outside it: panels, the joystick, game modes.
#pragma once

#include "game/battle/core/battle.h"

namespace game::BattleManager {

// Updates the battle every frame and shows it through its view, until FinishBattle.
void EnterGame(GameStartData startData, std::unique_ptr<BattleView> view);
void FinishBattle();

Battle* Current();  // null outside a battle
BattleState State();

}  // namespace game::BattleManager
