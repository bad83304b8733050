// Out of a battle that is over: the screen is covered, the battle and its panels go, and the main screen comes.
#pragma once

namespace game {

void LeaveBattle();

}  // namespace game
