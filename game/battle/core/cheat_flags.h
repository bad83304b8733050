// Switches that let developers see the rest of a battle. All are off when a battle begins.
#pragma once

namespace game {

struct BattleCheatFlags {
  bool IsSafe = false;                 // nothing hurts the hero
  bool HasRerolls = false;             // rerolls are unlimited
  bool SuppressLevelUpChoice = false;  // levels offer no skills …
  bool SuppressSlotMachine = false;    // … and no presents appear
};

namespace BattleManager {
BattleCheatFlags* Cheats();  // null outside battles and in players' builds
}

}  // namespace game
