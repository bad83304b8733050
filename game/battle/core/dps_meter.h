// Counts the damage of each of the hero's weapons while the hero has it.
#pragma once

#include <cstdint>
#include <unordered_map>

namespace game {

class DpsMeter {
 public:
  void OnWeaponAdded(int weaponId) { records_[weaponId].held = true; }
  void OnWeaponRemoved(int weaponId) { records_[weaponId].held = false; }
  void AddWeaponDamage(int weaponId, int damage) {  // ignored for weapons that the hero doesn't have
    const auto record = records_.find(weaponId);
    if (record != records_.end() && record->second.held) record->second.damage += damage;
  }
  int64_t GetWeaponDamage(int weaponId) const {
    const auto record = records_.find(weaponId);
    return record == records_.end() ? 0 : record->second.damage;
  }

 private:
  struct Record {
    int64_t damage = 0;
    bool held = false;
  };
  std::unordered_map<int, Record> records_;  // by row
};

}  // namespace game
