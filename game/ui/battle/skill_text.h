// The text on a skill's card: what a new skill does, or what a further level adds. The numbers come from the tables, so
// levels don't need their own texts.
#pragma once

#include <string>

#include "game/battle/skills/battle_skill_manager.h"

namespace game {

std::string DescribeSkill(const SkillInfo& skill, int before);  // before: the hero's current level of it; 0: none

}  // namespace game
