// Checks whether a battle can resume from a record. A damaged or edited record may contain anything.
//
// Ids are not checked: the code that looks them up copes with missing rows.
#pragma once

namespace game {

struct BattleResume;

bool IsPossible(const BattleResume& battle);

}  // namespace game
