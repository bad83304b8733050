// Which battle the events speak of: the running one, or else the last.
#pragma once

namespace game {

struct BattlePlace {
  const char* source = "關卡結算";  // its mode; this one before the first battle of a run
  int chapter = 0, difficulty = 0, wave = 0, waveType = 0;
};
const BattlePlace& battlePlace();
void forgetBattlePlace();  // another player signs in

void giveUpBattle();  // the game ends in the middle of it

}  // namespace game
