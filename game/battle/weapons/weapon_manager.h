// The weapons that the hero has at the moment, one for each row.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/delegate.h"
#include "game/battle/weapons/weapon_base.h"

namespace game {

class WeaponManager {
 public:
  explicit WeaponManager(Battle& battle) : battle_(battle) {}

  bool AddWeapon(int id, bool isMainHand, WeaponStateData* receiver = nullptr);  // false when he has it or it is none
  void RemoveWeapon(int id);
  void Clear();
  std::vector<int> GetIds() const;
  std::string GetWeaponString() const;  // the same for developers, three spaces behind each
  const std::vector<std::unique_ptr<WeaponBase>>& all() const { return weapons_; }

  // What a broken-off battle has to know of them: a JSON object, with a text for each that has anything to say.
  std::string SaveWeaponData() const;
  JsonObject GetResumeData(int id) const;  // what this one said then

  // Off: none of them fires, and those that come wait with their first shot.
  bool Enable() const { return enabled_; }
  void SetEnable(bool enable);
  void Update(float deltaTime);

  // Bullets that go with their weapon: who removes one, or makes its bullets anew, puts its id here. The system that
  // ends them then empties the list and calls those who wait for it.
  std::vector<int> RemovedWeaponIds;
  std::vector<Delegate<>> OnWeaponRemoveIdsQueue;
  void ClearWeaponRemoveIds();

 private:
  Battle& battle_;
  std::vector<std::unique_ptr<WeaponBase>> weapons_;  // in order of adding
  std::vector<std::unique_ptr<WeaponBase>> removed_;  // may be at work still
  bool enabled_ = false;
};

}  // namespace game
