/*
 * Builds stat groups for both sides by merging sources in a fixed order. The hero's group is
 * stored and only changes on a refresh; weapons merge into a copy of it. Enemy groups are built
 * anew on each call, so additions affect the next one at once.
 */
#include "game/battle/stats/stats_registry.h"

#include <algorithm>

#include "engine/base/random.h"

namespace game {

void StatsRegistry::RefreshPlayerStats() {
  // Starting afresh lets removed modifiers vanish without having to be undone. Outside items add
  // to the defaults, whereas modifiers follow the table's rules.
  PlayerGroup = StatsGroup().MergeEntity(PlayerEntityId).Accumulate(outside_);
  for (const Modifier& modifier : modifiers_) PlayerGroup.MergeStat(modifier.item.Index, modifier.item.Value);
  StatsChanged();
}

void StatsRegistry::AddOutsideItems(std::span<const StatsItem> items) {
  outside_.insert(outside_.end(), items.begin(), items.end());
}

int StatsRegistry::AddPlayerModifier(int index, float value) {
  modifiers_.push_back({handles_.Get(), {index, value}});
  return modifiers_.back().handle;
}

bool StatsRegistry::RemovePlayerModifier(int handle) {
  return std::erase_if(modifiers_, [=](const Modifier& modifier) { return modifier.handle == handle; }) > 0;
}

const std::vector<StatsItem>* StatsRegistry::TryGetUniqueStats(int uniqueId) const {
  const auto found = unique_.find(uniqueId);
  return found == unique_.end() ? nullptr : &found->second;
}

StatsGroup StatsRegistry::CreateForEnemy(int entityId, int waveId) const {
  return StatsGroup().MergeEntity(entityId).Merge(additions_).MergeWave(waveId);
}

StatsGroup StatsRegistry::groupOf(const WeaponStats& stats, bool isPlayer) const {
  return isPlayer ? CreateForPlayerWeapon(stats.WeaponId)
                  : CreateForEnemy(stats.EntityId, stats.WaveId).MergeWeapon(stats.WeaponId);
}

EnumCritUnified StatsRegistry::RollUnifiedCrit() const {
  const auto rolls = [this](int stat) {
    const float percent = PlayerGroup.GetStat(stat);
    const int drawn = chance().pick(0, 101);
    // Drawn from 0 to 100, so 100 percent always succeeds. Without the first test, 0 percent would
    // succeed on a 0.
    return percent > 0 && percent >= float(drawn);
  };
  // The strongest kind is rolled first and ends the search.
  if (rolls(StatsGroup::SeckillProb)) return EnumCritUnified::Seckill;
  if (rolls(StatsGroup::SuperCritProb)) return EnumCritUnified::SuperCrit;
  return rolls(StatsGroup::CritProb) ? EnumCritUnified::Crit : EnumCritUnified::None;
}

}  // namespace game
