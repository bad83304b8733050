/*
 * Fires at most 15 waiting volleys per call, oldest first, and leaves the rest queued, so 40 of
 * them take three calls.
 */
#include "game/battle/spawning/flush_host_manager.h"

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"

namespace game {

void FlushHostManager::Update(Battle& battle) {
  constexpr int mostAFrame = 15;
  for (int i = 0; i < mostAFrame && !hostBullets_.empty(); ++i) {
    // A copy, since pop_front destroys the original.
    const HostBulletParam volley = hostBullets_.front();
    hostBullets_.pop_front();
    battle.factory->GetWeaponLauncher(volley.WeaponStats.WeaponId)
        .FireBullet(battle, volley.Trajectory, volley.BulletId, volley.WeaponStats, volley.Pos, volley.IsPlayerFire);
  }
}

}  // namespace game
