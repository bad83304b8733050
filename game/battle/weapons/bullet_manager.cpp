/*
 * Keeps a bullet from hitting the same character again too soon, and makes what follows when
 * bullets end. Recent hits go first into the slots of the bullet's own CBulletRecentHits; when
 * none of those is free, they spill into one hash table shared by the bullets. Hits in the table
 * expire by time but keep their place until tidy rebuilds it. Follow-up bullets and the end of the
 * monsters' bullets don't touch this memory.
 */
#include "game/battle/weapons/bullet_manager.h"

#include <bit>

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/bullet_components.h"
#include "game/framework/glog.h"
#include "game/tables/weapon.h"

namespace game {

// The size must be a power of two, because placeOf masks with size - 1.
BulletManager::BulletManager(Battle& battle) : battle_(battle), hits_(4096) {}

// An open hash table. Its size is a power of two, and a quarter of it is always free.
BulletManager::Hit& BulletManager::placeOf(int bullet, int entity) {
  const uint64_t name = uint64_t(uint32_t(bullet)) << 32 | uint32_t(entity);
  size_t at = size_t(name * 0x9E3779B97F4A7C15u >> 32);
  // Tries one place after another. This ends because ContainHitEntity calls tidy before the table
  // can fill up.
  for (;; ++at) {
    Hit& hit = hits_[at & (hits_.size() - 1)];
    if (hit.bullet == 0 || (hit.bullet == bullet && hit.entity == entity)) return hit;
  }
}

void BulletManager::tidy() {
  const std::vector<Hit> before = std::move(hits_);
  const auto now = float(battle_.time());
  std::vector<Hit> left;
  for (const Hit& hit : before) {
    if (hit.bullet != 0 && hit.until > now) left.push_back(hit);
  }
  // With 3073 hits left in 4096 places, bit_ceil(6146) makes 8192; with 1000 left the size stays
  // 4096. Either way at most half is used.
  hits_.assign(std::max(before.size(), std::bit_ceil(left.size() * 2)), {});
  used_ = left.size();
  for (const Hit& hit : left) placeOf(hit.bullet, hit.entity) = hit;
}

bool BulletManager::ContainHitEntity(CBulletRecentHits& recent, const CId& bullet, int entityIndex) {
  constexpr float tolerance = 1e-3f;  // far less than a frame
  const auto now = float(battle_.time());
  const auto over = [now](float until) { return until <= now + tolerance; };
  // Twice the tolerance, so that even an interval of 0 blocks a second hit at the same time.
  const float until = now + std::max(recent.interval, 2 * tolerance);
  CBulletRecentHits::Hit* room = nullptr;
  bool again = false;
  for (CBulletRecentHits::Hit& hit : recent.hits) {  // without a branch, which would be unpredictable
    room = over(hit.until) ? &hit : room;
    again |= !over(hit.until) & (hit.slot == entityIndex);
  }
  if (again) return false;
  // Only a bullet that has spilled over before pays for a look into the table.
  if (recent.more) {
    const Hit& known = placeOf(bullet.Index, entityIndex);
    if (known.bullet != 0 && !over(known.until)) return false;
  }
  if (room) {
    *room = {entityIndex, until};
    return true;
  }
  recent.more = true;
  Hit& hit = placeOf(bullet.Index, entityIndex);
  used_ += hit.bullet == 0;
  hit = {bullet.Index, entityIndex, until};
  // This comes last, since tidy rebuilds the table and would leave the reference hit dangling.
  if (used_ * 4 > hits_.size() * 3) tidy();
  return true;
}

void BulletManager::FireBulletCreateBullet(int destroyBulletId, const WeaponStats& destroyWeaponStats, vec2 pos,
                                           bool isPlayerFire) {
  const BulletRow* row = CsvAssistant::GetBulletCsv().GetRowByKey(destroyBulletId);
  const JsonObject* children = row ? &row->DestroyCreateBulletParams : nullptr;
  if (!children || !children->has("Id")) {
    GLog::LogError("Can't fire destroy bullet, bullet id : {0}.", destroyBulletId);
    return;
  }
  battle_.factory->GetBulletLauncher(destroyBulletId)
      .FireBullet(battle_, children->whole("Trajectory", 1), children->whole("Id"), destroyWeaponStats, pos,
                  isPlayerFire);
}

void BulletManager::EndTheirs() {
  constexpr int SmokeFx = 3205;
  std::vector<ecs::Entity> gone;
  // Gathered first and destroyed after the loop, so that the world doesn't change while it is
  // being walked.
  battle_.world.each<CBulletEnemy, CBulletTransformData, CBulletShapeData>(
      [&](ecs::Entity bullet, CBulletEnemy&, CBulletTransformData& place, CBulletShapeData& shape) {
        gone.push_back(bullet);
        battle_.view.ShowFx({.id = SmokeFx, .at = place.Position, .scale = 1 + shape.CircleRadius});
      });
  battle_.world.destroy(gone);
}

}  // namespace game
