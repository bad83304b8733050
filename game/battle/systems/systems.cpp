// The order of all systems. Each runs after those whose results it uses; the test BattleSystems.KeepTheirOrder lists
// these pairs. Where that leaves a choice, the shorter name goes first, then the alphabet decides: another order would
// give other battles.
#include "game/battle/systems/systems.h"

namespace game {

// Makes the text from the function's own name, so a renamed system can't keep an old name in the
// list.
#define SYSTEM(name) \
  { #name, name }

// Hands out a view of a static array, so the span stays valid after the return and nothing is
// copied.
std::span<const ecs::System> battleSystems() {
  // SBulletScaleIn, SCollisionBoss and SWeaponTrigger all have 14 letters, so the alphabet ranks
  // them. SBulletMoveAction has 17 but stands behind SBulletRotateByNextPos with 22: it had to
  // wait for that one. SSummon is short too, yet it comes after the SEntityMoveCalculate systems,
  // because it sets NextPos to hold the summoner in place, and before SEntityMoveAction.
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
  // SItemTrail has 10 letters and would precede SItemBezier with 11 by length alone, so its place
  // behind it comes from a dependency; sorting this list by length would lose that.
  static constexpr ecs::System order[] = {
      SYSTEM(SItemFly),   SYSTEM(SItemWait),    SYSTEM(SItemGuide),   SYSTEM(SItemBezier),
      SYSTEM(SItemTrail), SYSTEM(SDestroyItem), SYSTEM(SItemCollect),
  };
  return order;
}

std::span<const ecs::System> otherSystems() {
  // It stands in a list of its own, so the order above doesn't tell when it runs relative to the
  // battle systems.
  static constexpr ecs::System order[] = {SYSTEM(SDelayCallEntity)};
  return order;
}

}  // namespace game
