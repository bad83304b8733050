// The text on a skill's card: what a weapon or supply does, or what a further level of a weapon adds. The numbers come
// from the tables, so levels don't need their own texts.
#pragma once

#include <string>

#include "game/battle/skills/battle_skill_manager.h"

namespace game {

std::string DescribeSkill(const SkillInfo& skill, int before);  // before: the hero's current level of it; 0: none

}  // namespace game
