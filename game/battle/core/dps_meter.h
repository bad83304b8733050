// Counts the damage of each of the hero's weapons while the hero has it, and the damage that tracked characters take.
#pragma once

#include <cstdint>
#include <unordered_map>

namespace game {

class DpsMeter {
 public:
  void OnWeaponAdded(int weaponId) { records_[weaponId].held = true; }
  void OnWeaponRemoved(int weaponId) { records_[weaponId].held = false; }
  void AddWeaponDamage(int weaponId, int damage, int slot) {  // counts for the weapon only if the hero has it
    AddTargetDamage(slot, damage);
    const auto record = records_.find(weaponId);
    if (record != records_.end() && record->second.held) record->second.damage += damage;
  }
  int64_t GetWeaponDamage(int weaponId) const {
    const auto record = records_.find(weaponId);
    return record == records_.end() ? 0 : record->second.damage;
  }

  // Characters, by slot.
  void TrackTarget(int slot) { targets_[slot] = 0; }  // starts again at 0
  void UntrackTarget(int slot) { targets_.erase(slot); }
  void AddTargetDamage(int slot, int64_t damage) {  // ignored for others
    if (const auto target = targets_.find(slot); target != targets_.end()) target->second += damage;
  }
  int64_t GetTargetDamage(int slot) const {
    const auto target = targets_.find(slot);
    return target == targets_.end() ? 0 : target->second;
  }

 private:
  struct Record {
    int64_t damage = 0;
    bool held = false;
  };
  std::unordered_map<int, Record> records_;  // by row
  std::unordered_map<int, int64_t> targets_;
};

}  // namespace game
