// What touches, other than bullets their victims: monsters the hero, bosses the crowd, bullets each other.
#include <limits>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"

namespace game {

using ecs::Entity, ecs::None;

// Those of both sides that share a kind of collision. The monster's bullet is gone; the hero's loses one of its hits.
void SBulletHitCheckBullet(ecs::World& world, float) {
  constexpr int HitFx = 2;
  struct Shot {
    Entity bullet;
    int kinds;
    vec2 at;
    const CBulletShapeData* shape;
  };
  static std::vector<Shot> shots;
  static std::vector<Entity> struck;
  shots.clear(), struck.clear();
  world.each<CBulletHero, CBulletCollisionDestroy, CBulletTransformData, CBulletShapeData>(
      None<CBulletNoCollision>{}, [](Entity bullet, CBulletHero&, CBulletCollisionDestroy& kinds,
                                     CBulletTransformData& place, CBulletShapeData& shape) {
        shots.push_back({bullet, kinds.Value, place.Position, &shape});
      });
  if (shots.empty()) return;
  world.each<CBulletEnemy, CBulletCollisionDestroy, CBulletTransformData, CBulletShapeData, CDestroy>(
      [&view = battleOf(world).view](CBulletEnemy&, CBulletCollisionDestroy& kinds, CBulletTransformData& place,
                                     CBulletShapeData& shape, CDestroy& mark) {
        for (const Shot& shot : shots) {
          if ((shot.kinds & kinds.Value) == 0) continue;
          if (!EcsMath::CheckInRange(shot.at, *shot.shape, place.Position, shape)) continue;
          mark.Destroy = true;
          view.ShowFx({.id = HitFx, .at = place.Position});
          struck.push_back(shot.bullet);
          return;
        }
      });
  for (const Entity bullet : struck) {
    int& left = world.find<CBulletHitThrough>(bullet)->Value;
    if (left >= 2) {
      --left;
    } else if (left >= 0) {
      world.find<CDestroy>(bullet)->Destroy = true;
    }
  }
}

// The nearest of those that touch him hurts him; one a frame. Walls and crates do no harm, but don't shield him either.
// Bosses are so tall that he stands in them when he is a little further up the picture.
void SCollisionPlayer(ecs::World& world, float) {
  constexpr float CollisionRange = 0.1f;
  BattlePlayerState& player = *battleOf(world).player;
  if (player.Invincible) return;
  const float reach = player.GetColliderRadius() + CollisionRange;
  float nearest = std::numeric_limits<float>::infinity();
  const CEntityProperty* by = nullptr;
  const auto meet = [&](vec2 from, const CEntityShapeData& shape, const CId& id, const CEntityProperty& properties) {
    const float squared = glm::dot(from, from), border = shape.Radius + reach;
    if (squared > border * border || squared >= nearest) return;
    if (ComponentFlags::ContainFlags(id.ComponentFlags, ComponentFlags::CEnemyNoCollision)) return;
    if (properties.EntityStats.Ap < 1) return;
    nearest = squared;
    by = &properties;
  };
  world.eachTable<CEntityEnemy, Translation, CEntityShapeData, CId, CEntityProperty>(
      None<CDestroyDelay>{}, [&](auto, auto places, auto shapes, auto ids, auto properties) {
        for (size_t i = 0; i < places.size(); ++i) {
          meet(player.Position - places[i].Value, shapes[i], ids[i], properties[i]);
        }
      });
  world.each<CBoss, Translation, CEntityShapeData, CId, CEntityProperty>(
      None<CDestroyDelay>{}, [&](Translation& place, CEntityShapeData& shape, CId& id, CEntityProperty& properties) {
        const vec2 from = player.Position - place.Value;
        const float tall = 2 * shape.Radius;
        meet(from - vec2(0, std::clamp(from.y, 0.f, tall)), shape, id, properties);
      });
  if (by) player.TakeDamage(int(by->EntityStats.Ap), by->EntityStats.EntityId, DamageSource::Collision);
}

// Bosses walk over whoever stands in their way.
void SCollisionBoss(ecs::World& world, float) {
  constexpr float margin = 0.01f;
  struct Boss {
    vec2 at;
    float radius;
  };
  static std::vector<Boss> bosses;
  bosses.clear();
  const auto note = [](Translation& place, CEntityShapeData& shape) {
    bosses.push_back({place.Value, shape.Radius + margin});
  };
  world.each<CBoss, Translation, CEntityShapeData>(None<CDestroyDelay>{}, note);
  world.each<CBossCloned, Translation, CEntityShapeData>(None<CDestroyDelay>{}, note);
  if (bosses.empty()) return;
  world.each<CEntityEnemy, CNormal, Translation, CEntityShapeData, CDestroy>(
      None<CDestroyDelay>{}, [](Translation& place, CEntityShapeData& shape, CDestroy& mark) {
        for (const Boss& boss : bosses) {
          mark.Destroy |= EcsMath::CheckInRange_Circle_Circle(place.Value, boss.at, shape.Radius, boss.radius);
        }
      });
}

}  // namespace game
