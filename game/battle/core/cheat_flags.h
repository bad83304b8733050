// What a developer has switched to see the rest of a battle. Each one begins without.
#pragma once

namespace game {

struct BattleCheatFlags {
  bool IsSafe = false;                 // nothing hurts the hero
  bool HasRerolls = false;             // he may draw anew as often as he likes
  bool SuppressLevelUpChoice = false;  // he learns nothing more …
  bool SuppressSlotMachine = false;    // … and finds no presents
};

namespace BattleManager {
BattleCheatFlags* Cheats();  // none outside, and none in players' builds
}

}  // namespace game
