// Weapons of monsters, and of bullets that shoot. Each is one component; these systems reload, trigger and fire it.

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/systems.h"
#include "game/framework/glog.h"

namespace game {

// Drives each weapon by two timers and a flag: reloading refills ClipTrajectory, the launch
// interval sets Ready, and the trigger spends Ready and takes shots from the clip. A negative
// LaunchTriggerInterval means that the reload itself sets Ready. Timers give up one period instead
// of going back to 0, so the surplus counts towards the next: 1.02 with a Cd of 1 leaves 0.02.
void SWeaponClipReload(ecs::World& world, float dt) {
  world.each<CWeaponData, CDestroy>([dt](CWeaponData& weapon, CDestroy& mark) {
    if (mark.Destroy || (weapon.ReloadCounter += dt) < weapon.WeaponStats.Cd) return;
    weapon.ReloadCounter -= weapon.WeaponStats.Cd;
    weapon.ClipTrajectory = weapon.WeaponStats.Trajectory;
    weapon.Ready |= weapon.LaunchTriggerInterval < 0;
  });
}

void SWeaponTriggerInterval(ecs::World& world, float dt) {
  world.each<CWeaponData, CDestroy>([dt](CWeaponData& weapon, CDestroy& mark) {
    // The interval stands still while the clip is empty.
    if (mark.Destroy || weapon.ClipTrajectory == 0 || weapon.LaunchTriggerInterval < 0) return;
    if ((weapon.TriggerCounter += dt) < weapon.LaunchTriggerInterval) return;
    weapon.TriggerCounter -= weapon.LaunchTriggerInterval;
    weapon.Ready = true;
  });
}

void SWeaponTrigger(ecs::World& world, float) {
  constexpr size_t mostAFrame = 10;  // shots beyond that are lost
  struct Shot {
    WeaponStats stats;
    int bulletId, count;
    vec2 from;
    bool isPlayerFire;
  };
  // Fired only after both loops, since new bullets would change the tables being walked.
  static std::vector<Shot> shots;
  shots.clear();
  const auto pull = [](CWeaponData& weapon, const CDestroy& mark, vec2 from, bool isPlayerFire) {
    if (mark.Destroy || !weapon.Ready) return;
    weapon.Ready = false;
    const int count = GetLaunchCount(weapon.LaunchType, weapon.LaunchParam, weapon.ClipTrajectory);
    // A clip of 5 and a count of 2 leave 3. A count of 0 or less empties the clip, so the error
    // below is logged at most once per reload and not at each interval.
    weapon.ClipTrajectory = count > 0 ? weapon.ClipTrajectory - count : 0;
    if (shots.size() < mostAFrame) shots.push_back({weapon.WeaponStats, weapon.BulletId, count, from, isPlayerFire});
  };
  world.each<CWeaponData, CDestroy, Translation, CRollingOver>(
      [&](CWeaponData& weapon, CDestroy& mark, Translation& place, CRollingOver& look) {
        const vec2 muzzle = weapon.EntityCorrectOffset;
        pull(weapon, mark, place.Value + vec2(look.FaceRight ? muzzle.x : -muzzle.x, muzzle.y), false);
      });
  world.each<CWeaponData, CDestroy, CBulletTransformData, CCamp>(
      [&](CWeaponData& weapon, CDestroy& mark, CBulletTransformData& place, CCamp& camp) {
        pull(weapon, mark, place.Position + weapon.EntityCorrectOffset, camp.Value == Camp::Player);
      });

  Battle& battle = battleOf(world);
  for (const auto& [stats, bulletId, count, from, isPlayerFire] : shots) {
    if (count > 0) {
      battle.factory->GetWeaponLauncher(stats.WeaponId).FireBullet(battle, count, bulletId, stats, from, isPlayerFire);
    } else {
      GLog::LogError("Launcher type error, weapon id - {0}", stats.WeaponId);
    }
  }
}

}  // namespace game
