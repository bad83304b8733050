// Bullets against characters.
//
// Assumes: the places of characters are those of the last frame, bullets are tested where they are about to be. Nothing
// is made or ended while the loops run.
//
// Each side's targets go into a grid; its bullets ask the grid for those they touch, small ones together, large ones
// apart, so that one aura doesn't widen everybody's view. What is left are a few hundred pairs. They are settled one by
// one, and what there is to tell about them is told at the end.
#include <cmath>

#include "engine/base/random.h"
#include "engine/bulk/grid.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/weapons/bullet_manager.h"
#include "game/framework/saturate.h"
#include "game/framework/vek_math.h"

namespace game {

using namespace bulk;
using ecs::Entity, ecs::None;

namespace {

struct Targets {
  std::vector<vec2> at;
  std::vector<float> radius;
  std::vector<Entity> who;
  Grid grid{0.85f, 0.7f};

  void clear() { at.clear(), radius.clear(), who.clear(); }
  void add(vec2 place, float size, Entity entity) {
    at.push_back(place), radius.push_back(size), who.push_back(entity);
  }
};

struct Shots {  // alike in how far they reach
  std::vector<vec2> at;
  std::vector<const CBulletShapeData*> shape;
  std::vector<Entity> who;
  float reach = 0;

  void clear() { at.clear(), shape.clear(), who.clear(), reach = 0; }
  void add(vec2 place, const CBulletShapeData& form, float far, Entity entity) {
    at.push_back(place), shape.push_back(&form), who.push_back(entity);
    reach = std::max(reach, far);
  }
};

struct Side {
  Targets targets;  // whom its bullets may hit
  std::array<Shots, 3> shots;
};

float reachOf(const CBulletShapeData& shape) {
  constexpr float corner = 1.7f;  // large bodies meet the corner of a box before they meet its round border
  const bool box = shape.ShapeType == 1 || shape.ShapeType == 2;
  return box ? std::hypot(shape.CubeWidth, shape.CubeHeight) / 2 + corner : shape.CircleRadius;
}

// Which of eight bodies, given as seen from the bullet, it touches.
Ints touching(const CBulletShapeData& shape, Floats x, Floats z, Floats radius) {
  switch (shape.ShapeType) {
    case 0: {
      const Floats border = radius + shape.CircleRadius;
      return x * x + z * z <= border * border;
    }
    case 1:
    case 2: {
      if (shape.CubeAngle != 0) {
        const vec2 turn = MathVek::GetDirection(shape.CubeAngle);
        const Floats along = x * turn.x + z * turn.y;
        x = x * turn.y - z * turn.x, z = along;
      }
      return (abs(x) <= radius + shape.CubeWidth / 2) & (abs(z) <= radius + shape.CubeHeight / 2);
    }
    case 3: {
      Ints hit = {};
      for (int lane = 0; lane < lanes; ++lane) {
        const bool touched = EcsMath::CheckInRange(vec2(0), vec2(x[lane], z[lane]), shape, radius[lane]);
        hit[lane] = touched ? -1 : 0;
      }
      return hit;
    }
    default:
      return Ints{};
  }
}

void gather(ecs::World& world, Side& hero, Side& enemies) {
  for (Side* side : {&hero, &enemies}) {
    side->targets.clear();
    for (Shots& shots : side->shots) shots.clear();
  }
  world.eachTable<CBulletPropertyData, CCamp, CBulletShapeData, CBulletMoveData, CBulletHitThrough>(
      None<CBulletNoCollision>{}, [&](auto entities, auto, auto camps, auto shapes, auto moves, auto) {
        for (size_t i = 0; i < entities.size(); ++i) {
          const float reach = reachOf(shapes[i]);
          Side& side = camps[i].Value == Camp::Player ? hero : enemies;
          side.shots[reach <= 0.75f ? 0 : reach <= 4 ? 1 : 2].add(moves[i].GetPos(), shapes[i], reach, entities[i]);
        }
      });
  world.eachTable<CEntityProperty, CDestroy, CId, CCamp, CEntityShapeData, Translation>(
      [&](auto entities, auto, auto marks, auto ids, auto camps, auto sizes, auto places) {
        for (size_t i = 0; i < entities.size(); ++i) {
          const bool safe = ComponentFlags::ContainFlags(ids[i].ComponentFlags, ComponentFlags::CUnHittable);
          if (marks[i].Destroy || safe) continue;
          if (camps[i].Value & Camp::PlayerHitCamp) hero.targets.add(places[i].Value, sizes[i].Radius, entities[i]);
          if (camps[i].Value & Camp::EnemyHitCamp) enemies.targets.add(places[i].Value, sizes[i].Radius, entities[i]);
        }
      });
}

struct Pair {
  Entity bullet, target;
};

void findPairs(Side& side, vec2 centre, std::vector<Pair>& pairs) {
  if (side.targets.who.empty()) return;
  side.targets.grid.fill(side.targets.at, side.targets.radius, centre);
  for (const Shots& shots : side.shots) {
    if (shots.who.empty()) continue;
    const auto touches = side.targets.grid.touched(
        shots.at, shots.reach,
        [&](int shot, Floats x, Floats z, Floats radius) { return touching(*shots.shape[shot], x, z, radius); });
    for (size_t i = 0; i < touches.count; ++i) {
      pairs.push_back({shots.who[touches.seeker[i]], side.targets.who[touches.body[i]]});
    }
  }
}

struct Report {  // of a hit, for all who want to know; they may make and end what they like
  HitEventData event;
  int slot, shooterId, weaponId;
  EntityGoData::Hit look;
  int shield = -1;  // what is left of it; −1: this was no hit on a shield
  bool dead = false;
};

// What the bullet does to whom it hits, beside the damage. Answers by how much that is multiplied.
float applyEffects(ecs::World& world, Battle& battle, Entity bullet, const CBulletPropertyData& property, int64_t flags,
                   Entity target, int slot) {
  float rate = 1;
  const auto has = [flags](int64_t flag) { return ComponentFlags::ContainFlags(flags, flag); };
  if (has(ComponentFlags::CBulletThroughAdditionDamage)) {
    auto& bonus = *world.find<CBulletThroughAdditionDamage>(bullet);
    if (bonus.Count > 0) rate = bonus.ApRate, --bonus.Count;
  }
  auto& slow = *world.find<CDebuffDeceleration>(target);
  const auto slowDown = [&]<class From>(int64_t flag, float& time, float& speed, From) {
    if (!has(flag)) return;
    const From& from = *world.find<From>(bullet);
    time = from.Time, speed = from.Rate;
    battle.go->GetData(slot)->SetSlowEffect(true);
  };
  slowDown(ComponentFlags::CBulletDeBuffDeceleration_ForceField, slow.ForceFiledTime, slow.ForceFiledRate,
           CBulletDebuffDeceleration_ForceField{});
  slowDown(ComponentFlags::CBulletDeBuffDeceleration_Pendant, slow.PendantTime, slow.PendantRate,
           CBulletDebuffDeceleration_Pendant{});
  slowDown(ComponentFlags::CBulletDeBuffDeceleration_Bleed, slow.BleedTime, slow.BleedRate,
           CBulletDebuffDeceleration_Bleed{});
  if (has(ComponentFlags::CBulletDeBuffBleed)) {
    const auto& bleed = *world.find<CBulletDebuffBleed>(bullet);
    *world.find<CDebuffBleed>(target) = {property.WeaponStats.WeaponId, bleed.Interval, saturated<int>(bleed.Ap),
                                         bleed.During, 0};
  }
  if (has(ComponentFlags::CBulletReflectEnemy) && has(ComponentFlags::CBulletMoveStraight)) {
    vec2& direction = world.find<CBulletMoveStraight>(bullet)->Direction;
    const float angle = MathVek::GetAngle(-direction) + chance().range(-90, 90);
    direction = MathVek::GetDirection(angle);
    if (world.find<CBulletReflectEnemy>(bullet)->ChangeRotate) world.find<CBulletTransformData>(bullet)->Angle = angle;
    if (auto* rectangle = world.find<CBulletReflectRectangle>(bullet)) *rectangle = {};
  }
  return rate;
}

struct HeroPower {
  float crit, superCrit, seckill, critValue, againstElites, againstHealthy, againstUnhurt, ap;

  explicit HeroPower(const StatsGroup& group)
      : crit(group.GetStat(StatsGroup::CritProb)),
        superCrit(group.GetStat(StatsGroup::SuperCritProb)),
        seckill(group.GetStat(StatsGroup::SeckillProb)),
        critValue(group.GetStat(StatsGroup::CritValuePlus) + 2),
        againstElites(group.GetStat(StatsGroup::ApFinalAdditionPercent_BossElite)),
        againstHealthy(group.GetStat(StatsGroup::HitHighHpPercentApRateAddition)),
        againstUnhurt(group.GetStat(StatsGroup::HitFullHpApRateAddition)),
        ap(group.GetAp()) {}
};

FloatingTextType kindOfHit(const HeroPower& power, EnumCritUnified unified, int64_t flags) {
  const auto rolls = [](float percent) { return percent > 0 && chance().range(0, 100) <= percent; };
  const auto critOrNot = [&] {
    if (rolls(power.superCrit)) return FloatingTextType::DamageSuperCrit;
    return rolls(power.crit) ? FloatingTextType::DamageCrit : FloatingTextType::DamageNormal;
  };
  switch (unified) {
    case EnumCritUnified::UnifiedNone:
      return rolls(power.seckill) ? FloatingTextType::DamageSecKill : critOrNot();
    case EnumCritUnified::Crit:
      return FloatingTextType::DamageCrit;
    case EnumCritUnified::SuperCrit:
      return FloatingTextType::DamageSuperCrit;
    case EnumCritUnified::Seckill:
      return ComponentFlags::ContainFlags(flags, ComponentFlags::CBoss | ComponentFlags::CBossCloned)
                 ? critOrNot()
                 : FloatingTextType::DamageSecKill;
    case EnumCritUnified::None:
      break;
  }
  return FloatingTextType::DamageNormal;
}

int64_t damageOf(const HeroPower& power, FloatingTextType type, float ap, float rate, int64_t hp, int64_t maxHp,
                 int64_t flags) {
  auto damage = int64_t(ap);
  if (type == FloatingTextType::DamageCrit) damage = int64_t(float(damage) * power.critValue);
  if (type == FloatingTextType::DamageSuperCrit) damage = int64_t(float(damage) * 10);
  if (type == FloatingTextType::DamageSecKill) damage = hp;
  if (ComponentFlags::ContainBossAndElite(flags)) damage = int64_t(float(damage) * (1 + power.againstElites));
  const double left = double(hp) / double(maxHp);
  if (power.againstHealthy > 0 && left > 0.5) {
    damage += int64_t((left - 0.5) * 2 * double(power.againstHealthy) * double(power.ap));
  }
  if (power.againstUnhurt > 0 && hp == maxHp) damage += int64_t(power.againstUnhurt * power.ap);
  return int64_t(float(damage) * rate);
}

void tell(Battle& battle, const std::vector<Report>& reports) {
  static std::vector<HitEventData> hits, kills;
  hits.clear(), kills.clear();
  for (const Report& report : reports) {
    if (report.slot == battle.player->PlayerGoIndex && report.shield < 0) {
      battle.player->TakeDamage(report.look.damage, report.shooterId, DamageSource::Bullet);
    }
    EntityGoData& record = *battle.go->GetData(report.slot);
    if (report.shield >= 0) record.SetShieldEffect(report.shield);
    record.PlayHitFeedback(report.look);
    battle.go2ecs->TakeDamageEvent(report.slot, report.look.damage);
    battle.meter->AddWeaponDamage(report.weaponId, report.look.damage);
    hits.push_back(report.event);
    if (!report.dead) continue;
    kills.push_back(report.event);
    kills.back().Pos = record.Position();
  }
  battle.HitEvents(hits);
  if (!kills.empty()) battle.KillEvents(kills);
}

}  // namespace

void SBulletHitCheckEntity(ecs::World& world, float) {
  static Side hero, enemies;
  static std::vector<Pair> pairs;
  static std::vector<Report> reports;
  pairs.clear(), reports.clear();
  Battle& battle = battleOf(world);
  gather(world, hero, enemies);
  for (Side* side : {&hero, &enemies}) findPairs(*side, battle.player->Position, pairs);
  const HeroPower power(battle.stats->PlayerGroup);

  for (const auto [bullet, target] : pairs) {
    const CId id = *world.find<CId>(target), shot = *world.find<CId>(bullet);
    const auto& property = *world.find<CBulletPropertyData>(bullet);
    if (!battle.bullets->ContainHitEntity(shot.Index, id.Index, property.BulletStats.HitInterval)) continue;
    auto& through = *world.find<CBulletHitThrough>(bullet);
    if (through.Value > 0 && --through.Value == 0) world.find<CDestroy>(bullet)->Destroy = true;
    const float rate = applyEffects(world, battle, bullet, property, shot.ComponentFlags, target, id.Index);

    const BulletStats& stats = property.BulletStats;
    Report report{{stats.BulletId, target, id.ComponentFlags},
                  id.Index,
                  stats.EntityId,
                  stats.WeaponId,
                  {int(stats.Ap), EShaderChangeType(property.HitColorType), property.HitSoundId, property.FxHitId,
                   FloatingTextType::DamageNormal}};
    if (int& shield = world.find<CShield>(target)->Value; shield > 0) {
      reports.push_back(report);
      reports.back().shield = --shield;
      reports.back().look.damage = 0, reports.back().look.text = FloatingTextType::Shield;
    }
    if (id.Index != battle.player->PlayerGoIndex && !ComponentFlags::ContainWall(id.ComponentFlags)) {
      const CEntityProperty& body = *world.find<CEntityProperty>(target);
      int64_t& hp = world.find<CHp>(target)->Value;
      bool& destroyed = world.find<CDestroy>(target)->Destroy;
      const FloatingTextType type = kindOfHit(power, EnumCritUnified(property.CritUnifiedValue), id.ComponentFlags);
      const int64_t damage = damageOf(power, type, stats.Ap, rate, hp, body.EntityStats.MaxHp, id.ComponentFlags);
      hp -= damage;
      destroyed |= hp <= 0;
      report.look.damage = saturated<int>(damage), report.look.text = type;
      report.event.IsCrit = type == FloatingTextType::DamageCrit || type == FloatingTextType::DamageSuperCrit;
      report.dead = destroyed;
      if (body.CanHitBack && !ComponentFlags::ContainFlags(id.ComponentFlags, ComponentFlags::CRoadblock)) {
        int& push = world.find<CHitBack>(target)->Strength;
        push = std::max(
            push, property.IgnoreMass ? stats.HitStrength : int(float(stats.HitStrength) / body.EntityStats.Mass));
      }
    }
    reports.push_back(report);
  }
  if (!reports.empty()) tell(battle, reports);
}

}  // namespace game
