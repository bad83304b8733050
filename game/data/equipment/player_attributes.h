// What the hero brings into a battle: the sum of the worn equipment and the talents.
#pragma once

#include "game/battle/core/start_data.h"

namespace game::VornethOutside {

PlayerAttributes BuildPlayerAttributes();           // computed anew at each call
StatsGroup TotalsOf(const PlayerAttributes& hero);  // attack and health that result

}  // namespace game::VornethOutside
