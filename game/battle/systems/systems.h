// The systems that update all entities in every frame, and the order in which they run.
//
// A system loops over the tables that have its components (engine/ecs/world.h) and reaches everything else through
// battleOf(world). Inside the loop it only changes components. It creates, destroys and reports after the loop, from a
// list that it keeps between frames. To add a system, write it in the file of its family, declare it here, and add it
// to the list in systems.cpp.
#pragma once

#include "game/battle/systems/battle_world.h"
#include "game/battle/systems/components.h"

namespace game {

std::span<const ecs::System> battleSystems();  // characters and bullets
std::span<const ecs::System> itemSystems();    // pickups
std::span<const ecs::System> otherSystems();   // monsters about to appear

// lifetime.cpp: clocks, and how bullets end.
void SInterval(ecs::World& world, float dt);
void SBulletTimeDispose(ecs::World& world, float dt);
void SBulletDistanceDispose(ecs::World& world, float dt);
void SBulletBezierDispose(ecs::World& world, float dt);
void SBulletWithWeaponDispose(ecs::World& world, float dt);
void SDestroyBullet(ecs::World& world, float dt);

// movement.cpp: the paths of bullets, and the step that they all take.
void SBulletMoveCalculateStraight(ecs::World& world, float dt);
void SBulletMoveCalculateArc(ecs::World& world, float dt);
void SBulletMoveCalculateSin(ecs::World& world, float dt);
void SBulletMoveCalculateSector(ecs::World& world, float dt);
void SBulletMoveCalculateParabola(ecs::World& world, float dt);
void SBulletMoveCalculateBezier(ecs::World& world, float dt);
void SBulletMoveCalculateDeflection(ecs::World& world, float dt);
void SBulletMoveCalculateFlyBack(ecs::World& world, float dt);
void SBulletMoveCalculateStraightFlyBack(ecs::World& world, float dt);
void SBulletMoveAction(ecs::World& world, float dt);

// homing.cpp: paths that depend on the hero or on a target.
void SBulletMoveCalculateTrackPlayer(ecs::World& world, float dt);
void SBulletMoveCalculateFollowPlayer(ecs::World& world, float dt);
void SBulletMoveCalculateWithPlayerPos(ecs::World& world, float dt);
void SBulletMoveCalculateApearAtPlayer(ecs::World& world, float dt);
void SBulletMoveCalculateWhistleArrow(ecs::World& world, float dt);

// orbits.cpp: bullets that circle.
void SBulletMoveCalculateSatellite(ecs::World& world, float dt);
void SBulletSatelliteDeflection(ecs::World& world, float dt);
void SBulletMoveCalculateSatelliteEnemy(ecs::World& world, float dt);
void SBulletSatelliteEnemyDeflection(ecs::World& world, float dt);

// bounces.cpp: bullets that bounce off borders and walls.
void SBulletReflectScreen(ecs::World& world, float dt);
void SBulletReflectWalkableArea(ecs::World& world, float dt);
void SBulletReflectBarrier(ecs::World& world, float dt);

// poses.cpp: rotation and scale of bullets.
void SBulletAutoRotate(ecs::World& world, float dt);
void SBulletRotateByNextPos(ecs::World& world, float dt);
void SBulletScaleIn(ecs::World& world, float dt);
void SBulletScaleOut(ecs::World& world, float dt);
void SBulletExpand(ecs::World& world, float dt);
void SBreathe(ecs::World& world, float dt);

// hits.cpp: bullets against characters.
void SBulletHitCheckEntity(ecs::World& world, float dt);

// contact.cpp: all other collisions.
void SBulletHitCheckBullet(ecs::World& world, float dt);
void SCollisionPlayer(ecs::World& world, float dt);
void SCollisionBoss(ecs::World& world, float dt);

// status.cpp: temporary effects on characters.
void SDeBuffDeceleration(ecs::World& world, float dt);
void SDeBuffBleed(ecs::World& world, float dt);
void SBuffAcceleration(ecs::World& world, float dt);
void SBuffIntermittentCharge(ecs::World& world, float dt);

// entity_weapons.cpp: weapons that monsters and bullets carry.
void SWeaponClipReload(ecs::World& world, float dt);
void SWeaponTriggerInterval(ecs::World& world, float dt);
void SWeaponTrigger(ecs::World& world, float dt);

// enemies.cpp: movement and facing of monsters, and which one is nearest.
void SEntityMoveCalculateFollow(ecs::World& world, float dt);
void SEntityMoveCalculateStraight(ecs::World& world, float dt);
void SEntityModifierMoveHitBack(ecs::World& world, float dt);
void SEntityModifierMoveOtherSide(ecs::World& world, float dt);
void SEntityRotateAction(ecs::World& world, float dt);
void SEntityMoveAction(ecs::World& world, float dt);
void SEntityNearestPosCheck(ecs::World& world, float dt);

// deaths.cpp: how characters end.
void SDestroyDelay(ecs::World& world, float dt);
void SDestroyEntity(ecs::World& world, float dt);
void SDestroyInterval(ecs::World& world, float dt);
void SDestroyWithEntity(ecs::World& world, float dt);
void SEntityOutScreenDestroy(ecs::World& world, float dt);

// spawns.cpp: monsters that appear after a delay.
void SSummon(ecs::World& world, float dt);
void SDelayCallEntity(ecs::World& world, float dt);

// pickups.cpp: from where they fall to where they are collected.
void SItemFly(ecs::World& world, float dt);
void SItemWait(ecs::World& world, float dt);
void SItemGuide(ecs::World& world, float dt);
void SItemBezier(ecs::World& world, float dt);
void SItemTrail(ecs::World& world, float dt);
void SDestroyItem(ecs::World& world, float dt);
void SItemCollect(ecs::World& world, float dt);

}  // namespace game
