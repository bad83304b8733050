// Who and what is about in a battle, so that one that was cut short goes on as it stood.
#pragma once

#include "game/battle/core/battle_resume.h"

namespace game {

class Battle;

BattleResumeField RecordField(Battle& battle);
void RestoreField(Battle& battle, const BattleResumeField& before);  // with a moment for the hero to find his feet

}  // namespace game
