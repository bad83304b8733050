// Whether a battle can go on from a record, which says anything once it was damaged or edited.
//
// Ids are left alone: whoever makes something by one knows that there may be none.
#pragma once

namespace game {

struct BattleResume;

bool IsPossible(const BattleResume& battle);

}  // namespace game
