// What happens to all entities in every frame: one function for each system, and the order in which they run.
//
// A system walks the tables that have its components (engine/ecs/world.h) and finds all else through battleOf(world).
// While it loops it changes components only. What it makes, ends or tells others comes after the loop, from a list that
// it keeps between frames. To add one: write it into the file of its family, declare it here, and put it into the list
// in systems.cpp.
#pragma once

#include "game/battle/systems/battle_world.h"
#include "game/battle/systems/components.h"

namespace game {

std::span<const ecs::System> battleSystems();  // characters and bullets
std::span<const ecs::System> itemSystems();    // pickups
std::span<const ecs::System> otherSystems();   // monsters that are about to come

// lifetime.cpp: clocks, and the end of bullets.
void SInterval(ecs::World& world, float dt);
void SBulletTimeDispose(ecs::World& world, float dt);
void SBulletDistanceDispose(ecs::World& world, float dt);
void SDestroyBullet(ecs::World& world, float dt);

// movement.cpp: the paths of bullets, and the step that they all take.
void SBulletMoveCalculateStraight(ecs::World& world, float dt);
void SBulletMoveAction(ecs::World& world, float dt);

// hits.cpp: bullets against characters.
void SBulletHitCheckEntity(ecs::World& world, float dt);

// contact.cpp: characters that touch.
void SCollisionPlayer(ecs::World& world, float dt);

// enemies.cpp: how monsters walk and look, and who is nearest.
void SEntityMoveCalculateFollow(ecs::World& world, float dt);
void SEntityMoveCalculateStraight(ecs::World& world, float dt);
void SEntityModifierMoveHitBack(ecs::World& world, float dt);
void SEntityModifierMoveOtherSide(ecs::World& world, float dt);
void SEntityRotateAction(ecs::World& world, float dt);
void SEntityMoveAction(ecs::World& world, float dt);
void SEntityNearestPosCheck(ecs::World& world, float dt);

// deaths.cpp: the end of characters.
void SDestroyDelay(ecs::World& world, float dt);
void SDestroyEntity(ecs::World& world, float dt);
void SDestroyInterval(ecs::World& world, float dt);
void SEntityOutScreenDestroy(ecs::World& world, float dt);

// spawns.cpp: monsters that come later.
void SDelayCallEntity(ecs::World& world, float dt);

// pickups.cpp: from where they fall to where they are collected.
void SItemFly(ecs::World& world, float dt);
void SItemWait(ecs::World& world, float dt);
void SItemGuide(ecs::World& world, float dt);
void SItemBezier(ecs::World& world, float dt);
void SDestroyItem(ecs::World& world, float dt);
void SItemCollect(ecs::World& world, float dt);

}  // namespace game
