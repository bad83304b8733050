// Characters that touch.
#include <limits>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/systems/systems.h"

namespace game {

// The nearest of those that touch him hurts him; one a frame.
void SCollisionPlayer(ecs::World& world, float) {
  constexpr float CollisionRange = 0.1f;
  BattlePlayerState& player = *battleOf(world).player;
  if (player.Invincible) return;
  const float reach = player.GetColliderRadius() + CollisionRange;
  float nearest = std::numeric_limits<float>::infinity();
  const CEntityProperty* by = nullptr;
  world.eachTable<CEntityEnemy, Translation, CEntityShapeData, CId, CEntityProperty>(
      ecs::None<CDestroyDelay>{}, [&](auto, auto places, auto shapes, auto ids, auto properties) {
        for (size_t i = 0; i < places.size(); ++i) {
          const vec2 from = places[i].Value - player.Position;
          const float squared = glm::dot(from, from), border = shapes[i].Radius + reach;
          if (squared > border * border || squared >= nearest) continue;
          if (ComponentFlags::ContainFlags(ids[i].ComponentFlags, ComponentFlags::CEnemyNoCollision)) continue;
          nearest = squared;
          by = &properties[i];
        }
      });
  if (by) player.TakeDamage(int(by->EntityStats.Ap), by->EntityStats.EntityId, DamageSource::Collision);
}

}  // namespace game
