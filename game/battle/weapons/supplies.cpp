/*
 * Translates the parameters of a supply row into stat changes. Both ways of adding go through
 * eachEffect, which logs a key that names no stat and carries on with the others. AddSupply
 * registers modifiers at once and keeps their handles, while AddShareOfSupply only collects
 * changes for its caller.
 */
#include "game/battle/weapons/supplies.h"

#include "game/battle/stats/stats_registry.h"
#include "game/framework/glog.h"
#include "game/tables/drop.h"

namespace game {

namespace {

// Most supplies multiply their stat, so a share of one is a share of what it adds to 1.
float scaled(int type, float value, float share) {
  switch (type) {
    case 4:  // makes something shorter
      // Shares the reduction, not the factor: 0.8 with a share of 0.5 gives 0.9.
      return 1 - (1 - value) * share;
    case 7:
    case 8:  // add
      return value * share;
    case 5:
      return value;
    default:
      // Meant to multiply a stat that already has the supply: 1.5 with a share of 0.5 gives about
      // 1.167, and 1.5 times that is 1.75, the bonus of 0.5 one and a half times.
      return type >= 1 && type <= 13 ? (value - 1) * share / value + 1 : value;
  }
}

template <class Visit>
void eachEffect(const SupplyRow& row, Visit&& visit) {
  for (const JsonObject::Member& member : row.Params.members()) {
    if (const auto index = StatsGroup::TryGetStatIndex(member.name)) {
      visit(*index, float(member.number));
    } else {
      GLog::LogError("Can't add supply param - Id: {0}, key: {1}, value: {2}", row.ID, member.name, member.number);
    }
  }
}

}  // namespace

void AddSupply(StatsRegistry& stats, const SupplyRow& row, std::vector<int>& handles) {
  eachEffect(row, [&](int index, float value) { handles.push_back(stats.AddPlayerModifier(index, value)); });
}

void AddShareOfSupply(const SupplyRow& row, float share, std::vector<StatsItem>& changes) {
  eachEffect(row, [&](int index, float value) { changes.push_back({index, scaled(row.Supply_type, value, share)}); });
}

void RemoveModifiers(StatsRegistry& stats, std::vector<int>& handles) {
  for (const int handle : handles) stats.RemovePlayerModifier(handle);
  handles.clear();
}

}  // namespace game
