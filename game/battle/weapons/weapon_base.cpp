/*
 * Runs the life of a weapon: Init ties it to its battle and row, Update drives it, and DeInit ends
 * it. The clip alternates between firing and reloading and calls back into the owner through Fire,
 * OnPlayerWeaponFired and OnReloadFinish. It reads the owner's current stats, so a changed shot
 * count takes effect at the next refill.
 */
#include "game/battle/weapons/weapon_base.h"

#include <algorithm>
#include <stdexcept>

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/framework/glog.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"

namespace game {

int WeaponBase::WeaponId() const { return row_->ID; }
int WeaponBase::BulletId() const { return row_->BulletID; }
JsonObject WeaponBase::GetResumeData() const { return battle_->weapons->GetResumeData(WeaponId()); }

const JsonObject::Member* WeaponBase::param(std::string_view key) const {
  const auto* known = ClassHelper::Find<WeaponBase>(row_->weapon_class_id);
  // An unregistered key throws whether or not the row holds it, so a forgotten registration shows
  // at the first use.
  if (known && std::string_view(known->needs).find(key) == std::string_view::npos) {
    throw std::logic_error("weapon class " + std::to_string(known->order) + " hasn't registered " + std::string(key));
  }
  return row_->Params.find(key);
}

float WeaponBase::number(std::string_view key, float otherwise) const {
  const JsonObject::Member* member = param(key);
  return member ? float(member->number) : otherwise;
}

// The order matters: stats need the battle and the row, the clip copies its first shot count and
// reload time from the stats, and OnInit may already use all of these. The first shot comes last.
void WeaponBase::Init(Battle& battle, const WeaponRow& row, bool managerEnable) {
  battle_ = &battle;
  row_ = &row;
  if (row.GetSound != 0) battle.view.PlaySound(row.GetSound);
  hear(battle.stats->StatsChanged, [this] { OnStatsChanged(); });
  OnStatsChanged();
  creator_ = battle.factory->GetWeaponLauncher(row.ID);
  if (LaunchType(row.LaunchType) != LaunchType::None) clip_.emplace(*this);
  OnInit();
  if (managerEnable) OnManagerEnable();
}

void WeaponBase::OnManagerEnable() {
  if (clip_) clip_->Start();
}

void WeaponBase::DeInit() {
  // Ends the subscriptions first, so that stat changes caused by OnDeInit no longer reach this
  // weapon.
  heard_.clear();
  OnDeInit();
}

void WeaponBase::Update(float deltaTime) {
  OnUpdate(deltaTime);
  if (clip_) clip_->Update(deltaTime);
}

void WeaponBase::OnStatsChanged() {
  // Starts from a new group each time; merging into the old one would add the unique bonuses again
  // at every change.
  group_ = battle_->stats->CreateForPlayerWeapon(row_->ID);
  for (const int id : row_->UniqIds) {
    if (const auto* bonus = battle_->stats->TryGetUniqueStats(id)) group_.Merge(*bonus);
  }
  weaponStats_ = group_.ToWeaponStats();
}

void WeaponBase::SetAutoTriggerStateEvent(WeaponStateData* receiver) {
  if (clip_) clip_->display = receiver;
}

bool WeaponBase::IsCustomizedWeapon(int customizedType) const {
  return row_->weapon_skill_id == customizedType && clip_ && clip_->display;
}

WeaponBase::WeaponClip::WeaponClip(WeaponBase& owner)
    : Trajectory(owner.weaponStats_.Trajectory),
      owner_(owner),
      reloadCounter_(owner.group_.GetCd()),
      fireCounter_(owner.config().LaunchInterval),
      onlyFireOnReloadFinish_(owner.config().LaunchInterval < 0) {}

float WeaponBase::WeaponClip::GetReloadTime() const { return owner_.group_.GetCd(shorter_); }

void WeaponBase::WeaponClip::SetAdditionReloadTime(float seconds) {
  shorter_ = seconds;
  reloadCounter_ = GetReloadTime();
}

// The first pull happens at once. Later calls do nothing, so switching the manager off and on
// gives no extra shot.
void WeaponBase::WeaponClip::Start() {
  if (started_) return;
  started_ = true;
  PullTrigger();
}

void WeaponBase::WeaponClip::PullTrigger() {
  const WeaponRow& row = owner_.config();
  if (row.FireSound != 0) owner_.battle().view.PlaySound(row.FireSound);
  if (row.LaunchType < 0 || row.LaunchType > int(LaunchType::Share)) {
    GLog::LogErrorOnce("Can't find launch type - {0}, make sure you already register it.", row.LaunchType);
    return;
  }
  const int shots = GetLaunchCount(row.LaunchType, row.LaunchParam, Trajectory);
  // Counted down before Fire, so a weapon that reads the clip there sees the shots left after this
  // pull.
  Trajectory -= shots;
  owner_.Fire(shots);
  owner_.OnPlayerWeaponFired();
  reloading_ = Trajectory == 0;
}

void WeaponBase::WeaponClip::Update(float deltaTime) {
  if (reloading_) {
    reloadCounter_ -= deltaTime;
    if (reloadCounter_ <= 0) {
      reloadCounter_ = GetReloadTime();
      Trajectory = owner_.weaponStats_.Trajectory;
      fireCounter_ = 0;
      owner_.OnReloadFinish(Trajectory);
      if (onlyFireOnReloadFinish_) PullTrigger();
      reloading_ = false;
    }
  } else if (onlyFireOnReloadFinish_) {
    // With a negative LaunchInterval the clip reloads after each pull, even if shots are left; the
    // refill then replaces them.
    reloading_ = true;
  } else if ((fireCounter_ -= deltaTime) <= 0) {
    // Carries the overshoot into the next wait: an interval of 0.5 and a counter of -0.1 give 0.4.
    // After a long frame the counter stops at 0, so there is one pull per update and no burst.
    fireCounter_ = std::max(fireCounter_ + owner_.config().LaunchInterval, 0.f);
    PullTrigger();
  }
  if (!display) return;
  display->MaxTrajectory = owner_.weaponStats_.Trajectory;
  display->Trajectory = Trajectory;
  display->ReloadTime = GetReloadTime();
  display->ReloadCounter = reloadCounter_;
  display->Reloading = reloading_;
}

}  // namespace game
