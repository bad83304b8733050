// A world whose systems know their battle.
#pragma once

#include "engine/ecs/world.h"
#include "game/engine.h"

namespace game {

class Battle;

class BattleWorld : public ecs::World {
 public:
  BattleWorld(Battle& battle, std::span<const ecs::System> order) : World(order), battle(battle) {}
  Battle& battle;
};

inline Battle& battleOf(ecs::World& world) { return static_cast<BattleWorld&>(world).battle; }

}  // namespace game
