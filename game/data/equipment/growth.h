// What would make the hero stronger at once, and by how much: a better piece to wear, upgrades that the player can pay
// for, a merge, a talent.
#pragma once

#include <string>
#include <vector>

namespace game {

struct EquipItemData;

// The player's gold, without the price of the next talents if the hero gains more by them than by levels of gear.
int GoldForGear();

// How much the hero's attack or health, whichever the piece raises, changes if the player puts it on now.
int GainWhenWorn(const EquipItemData& piece);

}  // namespace game
