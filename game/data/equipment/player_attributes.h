// What the hero brings into a battle: the sum of the worn equipment and the talents.
#pragma once

#include <span>

#include "game/battle/core/start_data.h"

namespace game {
struct EquipItemData;
}

namespace game::VornethOutside {

PlayerAttributes BuildPlayerAttributes();                                     // computed anew at each call
PlayerAttributes BuildPlayerAttributes(std::span<const EquipItemData> worn);  // as if these pieces were worn
StatsGroup TotalsOf(const PlayerAttributes& hero);                            // attack and health that result
// How much the hero's attack or health, whichever the piece raises, changes if the player puts it on now.
int GainWhenWorn(const EquipItemData& piece);

}  // namespace game::VornethOutside
