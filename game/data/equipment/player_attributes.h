// What the hero brings into a battle: the sum of his worn equipment and his talents.
#pragma once

#include <span>

#include "game/battle/core/start_data.h"

namespace game {
struct EquipItemData;
}

namespace game::VornethOutside {

PlayerAttributes BuildPlayerAttributes();                                     // made anew at each call
PlayerAttributes BuildPlayerAttributes(std::span<const EquipItemData> worn);  // as if he wore these
StatsGroup TotalsOf(const PlayerAttributes& hero);                            // his attack and health by them

}  // namespace game::VornethOutside
