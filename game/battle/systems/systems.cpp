// The order of all systems. Those that end things come first, then hits; then bullets take the step that was tested,
// and everybody proposes the next one.
#include "game/battle/systems/systems.h"

namespace game {

#define SYSTEM(name) \
  { #name, name }

std::span<const ecs::System> battleSystems() {
  static constexpr ecs::System order[] = {
      SYSTEM(SInterval),
      SYSTEM(SDestroyDelay),
      SYSTEM(SCollisionPlayer),
      SYSTEM(SDestroyBullet),
      SYSTEM(SDestroyEntity),
      SYSTEM(SDestroyInterval),
      SYSTEM(SBulletTimeDispose),
      SYSTEM(SBulletHitCheckEntity),
      SYSTEM(SBulletDistanceDispose),
      SYSTEM(SBulletMoveAction),
      SYSTEM(SEntityOutScreenDestroy),
      SYSTEM(SEntityMoveCalculateFollow),
      SYSTEM(SBulletMoveCalculateStraight),
      SYSTEM(SEntityMoveCalculateStraight),
      SYSTEM(SEntityModifierMoveHitBack),
      SYSTEM(SEntityModifierMoveOtherSide),
      SYSTEM(SEntityRotateAction),
      SYSTEM(SEntityMoveAction),
      SYSTEM(SEntityNearestPosCheck),
  };
  return order;
}

std::span<const ecs::System> itemSystems() {
  static constexpr ecs::System order[] = {
      SYSTEM(SItemFly),    SYSTEM(SItemWait),    SYSTEM(SItemGuide),
      SYSTEM(SItemBezier), SYSTEM(SDestroyItem), SYSTEM(SItemCollect),
  };
  return order;
}

std::span<const ecs::System> otherSystems() {
  static constexpr ecs::System order[] = {SYSTEM(SDelayCallEntity)};
  return order;
}

}  // namespace game
