// What the hero brings into a battle: the sum of his worn equipment and his talents.
#pragma once

#include "game/battle/core/start_data.h"

namespace game::VornethOutside {

PlayerAttributes BuildPlayerAttributes();  // made anew at each call

}  // namespace game::VornethOutside
