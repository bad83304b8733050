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

  bool AddWeapon(int id, bool isMainHand, WeaponStateData* receiver = nullptr);  // false if present already or invalid
  void RemoveWeapon(int id);
  void Clear();
  std::vector<int> GetIds() const;
  std::string GetWeaponString() const;  // the same as text for developers, three spaces after each

  // What to save so that a battle can resume: a JSON object with the GetResumeString of each weapon that has one.
  std::string SaveWeaponData() const;
  JsonObject GetResumeData(int id) const;  // what this weapon saved

  // While disabled, no weapon fires, and new ones wait with their first shot.
  bool Enable() const { return enabled_; }
  void SetEnable(bool enable);
  void Update(float deltaTime);

  // Some bullets end with their weapon. To end them, put the weapon's id here. SBulletWithWeaponDispose then ends them,
  // empties the list and calls the delegates in the queue.
  std::vector<int> RemovedWeaponIds;
  std::vector<Delegate<>> OnWeaponRemoveIdsQueue;
  void ClearWeaponRemoveIds();

 private:
  Battle& battle_;
  std::vector<std::unique_ptr<WeaponBase>> weapons_;  // in order of adding
  std::vector<std::unique_ptr<WeaponBase>> removed_;  // may still be running
  bool enabled_ = false;
};

}  // namespace game
