// All collisions except bullets with characters: monsters with the hero, bosses with the crowd, bullets with bullets.
#include <algorithm>
#include <limits>

#include "engine/bulk/grid.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"

namespace game {

using ecs::Entity, ecs::None;

namespace {

struct Flying {  // bullets of one side that can meet those of the other
  struct Bullet {
    Entity entity;
    int kinds;
    const CBulletShapeData* shape;
  };
  std::vector<Bullet> bullets{};
  std::vector<vec2> at{};
  std::vector<float> reach{};  // no shape reaches further at any rotation

  void clear() { bullets.clear(), at.clear(), reach.clear(); }
  void add(Entity bullet, const CBulletCollisionDestroy& own, const CBulletTransformData& place,
           const CBulletShapeData& shape) {
    constexpr float corner = 1.42f;  // a circle counts as a square when it meets a box
    bullets.push_back({bullet, own.Value, &shape}), at.push_back(place.Position);
    reach.push_back(corner * shape.CircleRadius + (shape.CubeWidth + shape.CubeHeight) / 2);
  }
};

}  // namespace

// Bullets of both sides meet if they share a kind. The monster's bullet is destroyed; the hero's loses one of its hits.
void SBulletHitCheckBullet(ecs::World& world, float) {
  constexpr int HitFx = 2, Nobody = std::numeric_limits<int>::max();
  static Flying ours, theirs;
  ours.clear(), theirs.clear();
  world.each<CBulletHero, CBulletCollisionDestroy, CBulletTransformData, CBulletShapeData>(
      None<CBulletNoCollision>{},
      [](Entity bullet, CBulletHero&, CBulletCollisionDestroy& kinds, CBulletTransformData& place,
         CBulletShapeData& shape) { ours.add(bullet, kinds, place, shape); });
  if (ours.bullets.empty()) return;
  world.each<CBulletEnemy, CBulletCollisionDestroy, CBulletTransformData, CBulletShapeData>(
      [](Entity bullet, CBulletEnemy&, CBulletCollisionDestroy& kinds, CBulletTransformData& place,
         CBulletShapeData& shape) { theirs.add(bullet, kinds, place, shape); });
  if (theirs.bullets.empty()) return;

  const Battle& battle = battleOf(world);
  static bulk::Grid grid(1.5f, 1);
  grid.fill(ours.at, ours.reach, battle.player->Position);
  const auto near = [](int their, bulk::Floats x, bulk::Floats z, bulk::Floats reach) {
    const bulk::Floats border = reach + theirs.reach[size_t(their)];
    return x * x + z * z <= border * border;
  };
  const bulk::Grid::Touches pairs = grid.touched(theirs.at, *std::ranges::max_element(theirs.reach), near);
  static std::vector<int> struckBy;  // index of the first of ours that meets it
  struckBy.assign(theirs.bullets.size(), Nobody);
  for (size_t i = 0; i < pairs.count; ++i) {
    const auto our = size_t(pairs.body[i]), their = size_t(pairs.seeker[i]);
    const Flying::Bullet &one = ours.bullets[our], &other = theirs.bullets[their];
    if (pairs.body[i] >= struckBy[their] || (one.kinds & other.kinds) == 0) continue;
    if (EcsMath::CheckInRange(ours.at[our], *one.shape, theirs.at[their], *other.shape)) {
      struckBy[their] = pairs.body[i];
    }
  }
  for (size_t their = 0; their < struckBy.size(); ++their) {
    if (struckBy[their] == Nobody) continue;
    const Entity bullet = ours.bullets[size_t(struckBy[their])].entity;
    world.find<CDestroy>(theirs.bullets[their].entity)->Destroy = true;
    battle.view.ShowFx({.id = HitFx, .at = theirs.at[their]});
    int& left = world.find<CBulletHitThrough>(bullet)->Value;
    if (left >= 2) {
      --left;
    } else if (left >= 0) {
      world.find<CDestroy>(bullet)->Destroy = true;
    }
  }
}

// Only the nearest monster that touches the hero does damage. Walls do no harm but give no shelter either.
void SCollisionPlayer(ecs::World& world, float) {
  constexpr float CollisionRange = 0.1f;
  BattlePlayerState& player = *battleOf(world).player;
  if (player.Invincible) return;
  const float reach = player.GetColliderRadius() + CollisionRange;
  float nearest = std::numeric_limits<float>::infinity();
  const CEntityProperty* by = nullptr;
  world.eachTable<CEntityEnemy, Translation, CEntityShapeData, CId, CEntityProperty>(
      None<CDestroyDelay>{}, [&](auto, auto places, auto shapes, auto ids, auto properties) {
        for (size_t i = 0; i < places.size(); ++i) {
          const vec2 from = player.Position - places[i].Value;
          const float squared = glm::dot(from, from), border = shapes[i].Radius + reach;
          if (squared > border * border || squared >= nearest) continue;
          if (ComponentFlags::ContainFlags(ids[i].ComponentFlags, ComponentFlags::CEnemyNoCollision)) continue;
          if (properties[i].EntityStats.Ap < 1) continue;
          nearest = squared;
          by = &properties[i];
        }
      });
  if (by) player.TakeDamage(int(by->EntityStats.Ap), by->EntityStats.EntityId, DamageSource::Collision);
}

// Bosses crush ordinary monsters that stand in their way.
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
  world.each<CEntityEnemy, CNormal, Translation, CEntityShapeData, CDestroy, CId>(
      None<CDestroyDelay>{}, [](Translation& place, CEntityShapeData& shape, CDestroy& mark, CId& id) {
        const bool isCrushed = std::ranges::any_of(bosses, [&](const Boss& boss) {
          return EcsMath::CheckInRange_Circle_Circle(place.Value, boss.at, shape.Radius, boss.radius);
        });
        if (!isCrushed || mark.Destroy) return;
        mark.Destroy = true;
        id.ComponentFlags |= ComponentFlags::CCrushed;
      });
}

}  // namespace game
