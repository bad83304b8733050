// Records what is on the field of a battle, so that an interrupted battle resumes as it was.
#pragma once

#include "game/battle/core/battle_resume.h"

namespace game {

class Battle;

BattleResumeField RecordField(Battle& battle);
void RestoreField(Battle& battle, const BattleResumeField& before);  // gives the hero some room and a moment of safety

}  // namespace game
