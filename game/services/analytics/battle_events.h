// The battle that events refer to: the running one, or else the last.
#pragma once

namespace game {

struct BattlePlace {
  const char* source = "關卡結算";  // by mode; this is the value before the first battle of a run
  int chapter = 0, difficulty = 0, wave = 0, waveType = 0;
};
const BattlePlace& battlePlace();
void forgetBattlePlace();  // when another player signs in

void giveUpBattle();  // when the game ends during a battle

}  // namespace game
