// What the card of a skill says: of a new one what it does, of a further level what it adds. Numbers come from the
// tables, so a level needs no text of its own.
#pragma once

#include <string>

#include "game/battle/skills/battle_skill_manager.h"

namespace game {

std::string DescribeSkill(const SkillInfo& skill, int before);  // the level that he has by then; 0: none

}  // namespace game
