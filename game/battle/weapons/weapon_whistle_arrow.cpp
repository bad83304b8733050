// Keeps a few homing arrows in the air. When their stats change, the arrows are replaced.
#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class Weapon_WhistleArrow : public WeaponBase {  // Paper Swallows, Swallow Squadron
 protected:
  void OnInit() override { request(); }
  void OnDeInit() override {
    // Delegates that still wait in the queue point to this object and must not be called after its
    // end.
    std::erase(battle().weapons->OnWeaponRemoveIdsQueue, Delegate<>::to<&Weapon_WhistleArrow::request>(this));
  }
  void OnUpdate(float) override {
    if (!std::exchange(isRequested_, false)) return;
    // These are the stats that the arrows are made with, and OnStatsChanged() compares later ones
    // with them.
    made_ = stats();
    const BulletParam_WhistleArrow launch{number("AngleSpeed")};
    for (int i = 0; i < weaponStats_.Trajectory; ++i) {
      // The weapon's id ties the arrows to it, so that they can be ended through RemovedWeaponIds.
      battle().factory->CreateBulletEntity(BulletId(), group_, battle().player->Position, true, launch, WeaponId());
    }
  }
  void OnStatsChanged() override {
    WeaponBase::OnStatsChanged();
    constexpr float noticed = 0.001f;
    const std::array<float, 4> now = stats();
    bool changed = false;
    // While made_ is empty the loop is skipped: the first arrows take the stats of their moment
    // anyway.
    for (size_t i = 0; made_ && i < now.size(); ++i) changed |= std::abs(now[i] - (*made_)[i]) > noticed;
    if (!changed) return;
    // This is noted at once, or another call before the replacement would queue the same change
    // again.
    made_ = now;
    // The old arrows end first. Then the delegate sets isRequested_, and the next OnUpdate() makes
    // the new set.
    battle().weapons->RemovedWeaponIds.push_back(WeaponId());
    battle().weapons->OnWeaponRemoveIdsQueue.push_back(Delegate<>::to<&Weapon_WhistleArrow::request>(this));
  }
  void Fire(int) override {}

 private:
  void request() { isRequested_ = true; }  // for the next frame
  std::array<float, 4> stats() const {
    return {group_.GetStat(StatsGroup::ApRate), group_.GetStat(StatsGroup::BulletShapeRate),
            group_.GetStat(StatsGroup::BulletSpeedRate), float(weaponStats_.Trajectory)};
  }

  bool isRequested_ = false;
  std::optional<std::array<float, 4>> made_;  // none: there are no arrows yet
};

AT_START(registerWeapon<Weapon_WhistleArrow>(6, "AngleSpeed"));

}  // namespace

}  // namespace game
