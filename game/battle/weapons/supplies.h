// What supplies do to the hero: each stat that a row of Supply names becomes a modifier of his.
//
// The handles of the modifiers are added to a list; whoever has it takes them back. The hero changes with the next
// refresh of his stats.
#pragma once

#include <vector>

#include "game/battle/stats/stats_group.h"

namespace game {

class StatsRegistry;
struct SupplyRow;

void AddSupply(StatsRegistry& stats, const SupplyRow& row, std::vector<int>& handles);
// What gives so much of its effect once more, beside what it does already.
void AddShareOfSupply(const SupplyRow& row, float share, std::vector<StatsItem>& changes);
void RemoveModifiers(StatsRegistry& stats, std::vector<int>& handles);

}  // namespace game
