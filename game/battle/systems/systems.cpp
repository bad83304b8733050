// The order of all systems. Those that end things run first, then hits. Then bullets take the step that was tested, and
// everything proposes its next one.
#include "game/battle/systems/systems.h"

namespace game {

#define SYSTEM(name) \
  { #name, name }

std::span<const ecs::System> battleSystems() {
  static constexpr ecs::System order[] = {
      SYSTEM(SBreathe),
      SYSTEM(SInterval),
      SYSTEM(SDeBuffBleed),
      SYSTEM(SBulletExpand),
      SYSTEM(SDestroyDelay),
      SYSTEM(SBulletScaleIn),
      SYSTEM(SCollisionBoss),
      SYSTEM(SWeaponTrigger),
      SYSTEM(SBulletScaleOut),
      SYSTEM(SCollisionPlayer),
      SYSTEM(SDestroyBullet),
      SYSTEM(SDestroyEntity),
      SYSTEM(SDestroyInterval),
      SYSTEM(SBuffAcceleration),
      SYSTEM(SBulletAutoRotate),
      SYSTEM(SWeaponClipReload),
      SYSTEM(SBulletTimeDispose),
      SYSTEM(SDestroyWithEntity),
      SYSTEM(SDeBuffDeceleration),
      SYSTEM(SBulletBezierDispose),
      SYSTEM(SBulletHitCheckBullet),
      SYSTEM(SBulletHitCheckEntity),
      SYSTEM(SBulletReflectBarrier),
      SYSTEM(SBulletDistanceDispose),
      SYSTEM(SBulletRotateByNextPos),
      SYSTEM(SBulletMoveAction),
      SYSTEM(SWeaponTriggerInterval),
      SYSTEM(SBuffIntermittentCharge),
      SYSTEM(SBulletMoveCalculateArc),
      SYSTEM(SBulletMoveCalculateSin),
      SYSTEM(SEntityOutScreenDestroy),
      SYSTEM(SBulletWithWeaponDispose),
      SYSTEM(SBulletMoveCalculateBezier),
      SYSTEM(SBulletMoveCalculateSector),
      SYSTEM(SBulletReflectWalkableArea),
      SYSTEM(SBulletSatelliteDeflection),
      SYSTEM(SEntityMoveCalculateFollow),
      SYSTEM(SBulletMoveCalculateFlyBack),
      SYSTEM(SBulletMoveCalculateParabola),
      SYSTEM(SBulletMoveCalculateStraight),
      SYSTEM(SBulletReflectScreen),
      SYSTEM(SEntityMoveCalculateStraight),
      SYSTEM(SSummon),
      SYSTEM(SEntityModifierMoveHitBack),
      SYSTEM(SEntityModifierMoveOtherSide),
      SYSTEM(SEntityRotateAction),
      SYSTEM(SEntityMoveAction),
      SYSTEM(SEntityNearestPosCheck),
      SYSTEM(SBulletMoveCalculateSatellite),
      SYSTEM(SBulletMoveCalculateDeflection),
      SYSTEM(SBulletMoveCalculateTrackPlayer),
      SYSTEM(SBulletSatelliteEnemyDeflection),
      SYSTEM(SBulletMoveCalculateFollowPlayer),
      SYSTEM(SBulletMoveCalculateWhistleArrow),
      SYSTEM(SBulletMoveCalculateApearAtPlayer),
      SYSTEM(SBulletMoveCalculateWithPlayerPos),
      SYSTEM(SBulletMoveCalculateSatelliteEnemy),
      SYSTEM(SBulletMoveCalculateStraightFlyBack),
  };
  return order;
}

std::span<const ecs::System> itemSystems() {
  static constexpr ecs::System order[] = {
      SYSTEM(SItemFly),   SYSTEM(SItemWait),    SYSTEM(SItemGuide),   SYSTEM(SItemBezier),
      SYSTEM(SItemTrail), SYSTEM(SDestroyItem), SYSTEM(SItemCollect),
  };
  return order;
}

std::span<const ecs::System> otherSystems() {
  static constexpr ecs::System order[] = {SYSTEM(SDelayCallEntity)};
  return order;
}

}  // namespace game
