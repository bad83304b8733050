// The systems that update all entities in every frame.
//
// A system loops over the tables that have its components (engine/ecs/world.h) and reaches everything else through
// battleOf(world). Inside the loop it only changes components. It creates, destroys and reports after the loop, from a
// list that it keeps between frames. To add a system, write it in the file of its family and put its name in its place
// below; without that, it doesn't compile.
#pragma once

#include "game/battle/systems/battle_world.h"
#include "game/battle/systems/components.h"

// Characters and bullets. Each system runs after those whose results it uses, which the test
// BattleSystems.KeepTheirOrder lists. Where that leaves a choice, the shorter name goes first, then the alphabet
// decides: another order would give other battles.
#define BATTLE_SYSTEMS(SYSTEM)               \
  SYSTEM(SBreathe)                           \
  SYSTEM(SInterval)                          \
  SYSTEM(SDeBuffBleed)                       \
  SYSTEM(SBulletExpand)                      \
  SYSTEM(SDestroyDelay)                      \
  SYSTEM(SBulletScaleIn)                     \
  SYSTEM(SCollisionBoss)                     \
  SYSTEM(SWeaponTrigger)                     \
  SYSTEM(SBulletScaleOut)                    \
  SYSTEM(SCollisionPlayer)                   \
  SYSTEM(SDestroyBullet)                     \
  SYSTEM(SDestroyEntity)                     \
  SYSTEM(SDestroyInterval)                   \
  SYSTEM(SBuffAcceleration)                  \
  SYSTEM(SBulletAutoRotate)                  \
  SYSTEM(SWeaponClipReload)                  \
  SYSTEM(SBulletTimeDispose)                 \
  SYSTEM(SDestroyWithEntity)                 \
  SYSTEM(SDeBuffDeceleration)                \
  SYSTEM(SBulletBezierDispose)               \
  SYSTEM(SBulletHitCheckBullet)              \
  SYSTEM(SBulletHitCheckEntity)              \
  SYSTEM(SBulletReflectBarrier)              \
  SYSTEM(SBulletDistanceDispose)             \
  SYSTEM(SBulletRotateByNextPos)             \
  SYSTEM(SBulletMoveAction)                  \
  SYSTEM(SWeaponTriggerInterval)             \
  SYSTEM(SBuffIntermittentCharge)            \
  SYSTEM(SBulletMoveCalculateArc)            \
  SYSTEM(SBulletMoveCalculateSin)            \
  SYSTEM(SEntityOutScreenDestroy)            \
  SYSTEM(SBulletWithWeaponDispose)           \
  SYSTEM(SBulletMoveCalculateBezier)         \
  SYSTEM(SBulletMoveCalculateSector)         \
  SYSTEM(SBulletReflectWalkableArea)         \
  SYSTEM(SBulletSatelliteDeflection)         \
  SYSTEM(SEntityMoveCalculateFollow)         \
  SYSTEM(SBulletMoveCalculateFlyBack)        \
  SYSTEM(SBulletMoveCalculateParabola)       \
  SYSTEM(SBulletMoveCalculateStraight)       \
  SYSTEM(SBulletReflectScreen)               \
  SYSTEM(SEntityMoveCalculateStraight)       \
  SYSTEM(SSummon)                            \
  SYSTEM(SEntityModifierMoveHitBack)         \
  SYSTEM(SEntityModifierMoveOtherSide)       \
  SYSTEM(SEntityRotateAction)                \
  SYSTEM(SEntityMoveAction)                  \
  SYSTEM(SEntityNearestPosCheck)             \
  SYSTEM(SBulletMoveCalculateSatellite)      \
  SYSTEM(SBulletMoveCalculateDeflection)     \
  SYSTEM(SBulletMoveCalculateTrackPlayer)    \
  SYSTEM(SBulletSatelliteEnemyDeflection)    \
  SYSTEM(SBulletMoveCalculateFollowPlayer)   \
  SYSTEM(SBulletMoveCalculateWhistleArrow)   \
  SYSTEM(SBulletMoveCalculateApearAtPlayer)  \
  SYSTEM(SBulletMoveCalculateWithPlayerPos)  \
  SYSTEM(SBulletMoveCalculateSatelliteEnemy) \
  SYSTEM(SBulletMoveCalculateStraightFlyBack)

// Pickups.
#define ITEM_SYSTEMS(SYSTEM) \
  SYSTEM(SItemFly)           \
  SYSTEM(SItemWait)          \
  SYSTEM(SItemGuide)         \
  SYSTEM(SItemBezier)        \
  SYSTEM(SItemTrail)         \
  SYSTEM(SDestroyItem)       \
  SYSTEM(SItemCollect)

// Monsters about to appear.
#define OTHER_SYSTEMS(SYSTEM) SYSTEM(SDelayCallEntity)

namespace game {

#define DECLARE_SYSTEM(name) void name(ecs::World& world, float dt);
BATTLE_SYSTEMS(DECLARE_SYSTEM);
ITEM_SYSTEMS(DECLARE_SYSTEM);
OTHER_SYSTEMS(DECLARE_SYSTEM);

#define NAME_SYSTEM(name) {#name, name},
inline constexpr ecs::System battleSystems[] = {BATTLE_SYSTEMS(NAME_SYSTEM)};
inline constexpr ecs::System itemSystems[] = {ITEM_SYSTEMS(NAME_SYSTEM)};
inline constexpr ecs::System otherSystems[] = {OTHER_SYSTEMS(NAME_SYSTEM)};

}  // namespace game

#pragma GCC diagnostic error "-Wmissing-declarations"  // of systems that aren't in a list
