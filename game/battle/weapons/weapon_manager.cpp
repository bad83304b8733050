/*
 * Owns the hero's weapons, at most one for each id, and passes frames and the enabled state on to
 * them. Weapons may add or remove others while they run, so the loops here avoid holding iterators
 * across such calls. A removed weapon leaves the list at once but stays alive until the next
 * Update. Resume data goes out as one JSON object keyed by weapon id and is looked up by the same
 * id.
 */
#include "game/battle/weapons/weapon_manager.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/framework/glog.h"
#include "game/framework/json.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"

namespace game {

bool WeaponManager::AddWeapon(int id, bool isMainHand, WeaponStateData* receiver) {
  const WeaponRow* row = CsvAssistant::GetWeaponCsv().GetRowByKey(id);
  if (!row) {
    GLog::LogError("Can't find weapon by id - {0}.", id);
    return false;
  }
  if (LaunchType(row->LaunchType) != LaunchType::None && !CsvAssistant::GetBulletCsv().GetRowByKey(row->BulletID)) {
    GLog::LogError("Weapon {0} fires a bullet that there is not: {1}.", id, row->BulletID);
    return false;
  }
  const std::vector<int> ids = GetIds();
  // A weapon that the hero already has is refused without a log entry.
  if (std::find(ids.begin(), ids.end(), id) != ids.end()) return false;
  const auto* known = ClassHelper::Find<WeaponBase>(row->weapon_class_id);
  if (!known) {
    GLog::LogError("Can't find weapon control script by id - {0}.", row->weapon_class_id);
    return false;
  }
  WeaponBase& added = *weapons_.emplace_back(known->create());
  added.IsMainHand = isMainHand;
  // The meter learns of the weapon before Init, because Init fires the first shot at once if the
  // manager is enabled.
  battle_.meter->OnWeaponAdded(id);
  added.Init(battle_, *row, enabled_);
  added.SetAutoTriggerStateEvent(receiver);
  return true;
}

void WeaponManager::RemoveWeapon(int id) {
  const auto weapon =
      std::find_if(weapons_.begin(), weapons_.end(), [=](const auto& one) { return one->WeaponId() == id; });
  if (weapon == weapons_.end()) {
    GLog::LogWarning("Can't find weapon - {0}, make sure id is correct.", id);
    return;
  }
  // Keeps the object alive for now, since the call may come from the weapon's own code; destroying
  // it here would pull the object from under that code.
  WeaponBase& gone = *removed_.emplace_back(std::move(*weapon));
  weapons_.erase(weapon);
  RemovedWeaponIds.push_back(id);
  battle_.meter->OnWeaponRemoved(id);
  gone.DeInit();  // may remove another one
}

// Starts from the front again each time, because removing one weapon may take others with it.
void WeaponManager::Clear() {
  while (!weapons_.empty()) RemoveWeapon(weapons_.front()->WeaponId());
}

std::string WeaponManager::SaveWeaponData() const {
  nlohmann::ordered_json all = nlohmann::ordered_json::object();
  for (const auto& weapon : weapons_) {
    const std::string own = weapon->GetResumeString();
    if (!own.empty()) all[std::to_string(weapon->WeaponId())] = own;
  }
  return all.dump();
}

JsonObject WeaponManager::GetResumeData(int id) const {
  std::map<std::string, std::string> all;
  std::string reason;
  JsonObject own;
  if (Utils::TryJsonConvert(battle_.start.resume.Player.WeaponResumeText, all))
    own.parse(all[std::to_string(id)], reason);
  return own;
}

std::vector<int> WeaponManager::GetIds() const {
  std::vector<int> ids;
  for (const auto& weapon : weapons_) ids.push_back(weapon->WeaponId());
  return ids;
}

std::string WeaponManager::GetWeaponString() const {
  std::string ids;
  for (const int id : GetIds()) ids += std::to_string(id) + "   ";
  return ids;
}

void WeaponManager::SetEnable(bool enable) {
  // Goes on only when the state changes from disabled to enabled.
  if (std::exchange(enabled_, enable) == enable || !enable) return;
  // Uses an index because a weapon's first shot may add another weapon, and a growing vector would
  // invalidate iterators.
  for (size_t i = 0; i < weapons_.size(); ++i) weapons_[i]->OnManagerEnable();
}

void WeaponManager::Update(float deltaTime) {
  removed_.clear();
  if (!enabled_) return;
  const std::vector<int> ids = GetIds();  // weapons added meanwhile start with the next frame
  // Looks each id up again, as an earlier weapon's update may have removed this one.
  for (const int id : ids) {
    const auto weapon =
        std::find_if(weapons_.begin(), weapons_.end(), [=](const auto& one) { return one->WeaponId() == id; });
    if (weapon != weapons_.end()) (*weapon)->Update(deltaTime);
  }
}

void WeaponManager::ClearWeaponRemoveIds() {
  RemovedWeaponIds.clear();
  // Empties the queue before the calls, so that a callback can queue another one; that one waits
  // for the next time.
  for (const Delegate<>& waiting : std::exchange(OnWeaponRemoveIdsQueue, {})) waiting();
}

}  // namespace game
