// The stats of one battle beyond the tables: what the player brings along, what changes the hero during the battle, and
// what makes the enemies stronger.
//
// To change the hero for a while, keep the handle of the modifier, and refresh the stats after each change:
//
//   speedUp = stats.AddPlayerModifier(StatsGroup::EntityMoveSpeedRate, 1.2f);
//   stats.RefreshPlayerStats();
#pragma once

#include "engine/base/delegate.h"
#include "game/battle/stats/stats_group.h"
#include "game/framework/single_id.h"

namespace game {

enum class EnumCritUnified { None, UnifiedNone, Crit, SuperCrit, Seckill };  // UnifiedNone: each hit rolls for itself

class StatsRegistry {
 public:
  // The hero.
  int PlayerEntityId = 0;  // row of Entity
  StatsGroup PlayerGroup;  // as of the last refresh
  Calls<> StatsChanged;    // after each refresh
  void RefreshPlayerStats();
  void AddOutsideItems(std::span<const StatsItem> items);  // of equipment and talents
  int AddPlayerModifier(int index, float value);
  bool RemovePlayerModifier(int handle);
  StatsGroup CreateForPlayerWeapon(int weaponId) const { return StatsGroup(PlayerGroup).MergeWeapon(weaponId); }
  WeaponStats GetPlayerWeaponStats(int weaponId) const { return CreateForPlayerWeapon(weaponId).ToWeaponStats(); }

  // Bonuses for the weapons that name them in UniqIds.
  void SetUniqueStats(std::map<int, std::vector<StatsItem>> stats) { unique_ = std::move(stats); }
  const std::vector<StatsItem>* TryGetUniqueStats(int uniqueId) const;

  // All enemies.
  void ClearBattleAdditions() { additions_.clear(); }
  void AddBattleAddition(int index, float value) { additions_.push_back({index, value}); }
  StatsGroup CreateForEnemy(int entityId, int waveId = -1) const;  // −1: without what a wave adds
  EntityStats GetEntityStats(int entityId, int waveId) const {
    return CreateForEnemy(entityId, waveId).ToEntityStats();
  }
  WeaponStats GetEntityWeaponStats(const EntityStats& entity, int weaponId) const {
    return CreateForEnemy(entity.EntityId, entity.WaveId).MergeWeapon(weaponId).ToWeaponStats();
  }

  // The group that a weapon with these stats fires with, on either side.
  StatsGroup groupOf(const WeaponStats& stats, bool isPlayer) const;

  EnumCritUnified RollUnifiedCrit() const;  // one roll for all hits of a bullet

 private:
  struct Modifier {
    int handle;
    StatsItem item;
  };
  SingleId handles_{1};
  std::vector<StatsItem> outside_, additions_;
  std::vector<Modifier> modifiers_;  // in order of adding
  std::map<int, std::vector<StatsItem>> unique_;
};

}  // namespace game
