// The effects of supplies on the hero: each stat that a row of Supply names becomes a modifier of the hero.
//
// The handles of the modifiers are added to a list; pass it to RemoveModifiers to take them back. Changes apply at the
// next refresh of the hero's stats.
#pragma once

#include <vector>

#include "game/battle/stats/stats_group.h"

namespace game {

class StatsRegistry;
struct SupplyRow;

void AddSupply(StatsRegistry& stats, const SupplyRow& row, std::vector<int>& handles);
// Adds the changes that give `share` of a supply's effect a second time.
void AddShareOfSupply(const SupplyRow& row, float share, std::vector<StatsItem>& changes);
void RemoveModifiers(StatsRegistry& stats, std::vector<int>& handles);

}  // namespace game
