// Bullets against characters.
//
// Assumes: positions of characters are those of the last frame, and bullets are tested at their next position. Nothing
// is created or destroyed while the loops run, so pointers into the world stay valid.
//
// The targets of each side go into a grid. The bullets query it table by table, small ones apart from large ones, so
// that one aura doesn't widen every search. Most targets found were hit by the same bullet a moment ago and are
// skipped. The remaining few hundred hits are applied one by one, and reported at the end.
#include <algorithm>
#include <bit>
#include <limits>
#include <stdexcept>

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
#include "game/tables/choices.h"
#include "game/tables/constants.h"

namespace game {

using namespace bulk;
using ecs::Entity, ecs::None;

namespace {

// Finds the characters that bullets touch and settles the consequences in four passes: gather,
// find, settle, tell. Gathering stores spans over the ECS tables, so settling writes straight into
// the components; the spans are good only until listeners run, and are rebuilt on each call. A
// Side pairs the bullets of one camp with the bodies they may hit, and a Hit joins a bullet's
// table and row to a body's. The lists are static to keep their memory, so old contents have to be
// cleared or left out by a count.
struct Bullets {  // one table
  std::span<const Entity> entities;
  std::span<const CId> ids;
  std::span<const CBulletPropertyData> properties;
  std::span<const CBulletShapeData> shapes;
  std::span<CBulletHitThrough> budgets;
  std::span<CBulletRecentHits> recent;
  std::span<CDestroy> marks;
  std::span<const vec2> at;  // their next positions
  float reach;               // of the largest
  bool round;                // all are circles
};
// Columns of one table of characters, written to by settle. Both sides share one list of these, so
// a table that either may hit is stored once.
struct Bodies {
  std::span<const Entity> entities;
  std::span<const CId> ids;
  std::span<const CEntityProperty> properties;
  std::span<CHp> hps;
  std::span<CShield> shields;
  std::span<CHitBack> pushes;
  std::span<CDestroy> marks;
};
// Leads from an answer of the grid back to the character: table in the list of Bodies, row in its
// columns, and slot, its CId.Index.
struct Body {
  int table, row, slot;
};

struct Side {
  Grid grid;
  std::vector<Bullets> bullets{};
  // Backs the spans in Bullets::at, so it must not grow once the first table has been gathered.
  std::vector<vec2> places{};

  size_t count = 0;  // of the bodies that its bullets may hit
  // These three run in step, one entry for each body, and don't shrink. Entries from count onwards
  // are leftovers.
  std::vector<vec2> at{};
  std::vector<float> radius{};
  std::vector<Body> who{};
};

// Lengths as integers, since their maximum is found much faster.
int asWhole(float length) { return std::bit_cast<int>(length); }

// How far a shape reaches at most, however a box is turned.
int reachOf(const CBulletShapeData& shape) {
  // Half of width plus height is at least half the diagonal and needs no root: a box of 6 by 8 has
  // its corners 5 from the centre and gets 7. Lengths must not be negative, or their integers
  // would compare in the wrong order.
  return asWhole(shape.CircleRadius + (shape.CubeWidth + shape.CubeHeight) / 2);
}

// A table only holds entities of one side, so its first row tells the side of all.
int sideOf(std::span<const CCamp> camps) {
  if (camps.front().Value != camps.back().Value) throw std::logic_error("a table of bullets holds both sides");
  return camps.front().Value;
}

// Counts the bullets first, so that places has its full size before spans into it are handed out;
// growing it later would leave them dangling. Each side gets room for all, as the split isn't
// known yet.
void gatherBullets(ecs::World& world, Side& hero, Side& enemies) {
  size_t all = 0;
  world.eachTable<CBulletPropertyData>([&](auto bullets, auto) { all += bullets.size(); });
  for (Side* side : {&hero, &enemies}) side->bullets.clear(), side->places.resize(std::max(side->places.size(), all));
  size_t used[] = {0, 0};
  world.eachTable<CId, CBulletPropertyData, CBulletShapeData, CBulletHitThrough, CBulletRecentHits, CDestroy,
                  CBulletMoveData, CCamp>(
      None<CBulletNoCollision>{}, [&](auto entities, auto ids, auto properties, auto shapes, auto budgets, auto recent,
                                      auto marks, auto moves, auto camps) {
        const bool ofHero = sideOf(camps) == Camp::Player;
        Side& side = ofHero ? hero : enemies;
        // Cuts the next piece from this side's places: a first table of 300 bullets starts at 0,
        // the next one at 300. ofHero is the index here, 0 or 1.
        const std::span at = std::span(side.places).subspan(std::exchange(used[ofHero], used[ofHero] + moves.size()));
        for (size_t i = 0; i < moves.size(); ++i) at[i] = moves[i].GetPos();
        int reach = 0, others = 0;
        // Joining the types bit by bit gives 0 only if each of them is 0, the circle. findHits
        // then uses the simpler test for the whole table.
        for (const CBulletShapeData& shape : shapes) reach = std::max(reach, reachOf(shape)), others |= shape.ShapeType;
        side.bullets.push_back({entities, ids, properties, shapes, budgets, recent, marks, at.first(moves.size()),
                                std::bit_cast<float>(reach), others == 0});
      });
}

void gatherBodies(ecs::World& world, std::vector<Bodies>& bodies, Side& hero, Side& enemies) {
  bodies.clear();
  size_t all = 0;
  world.eachTable<CEntityProperty>([&](auto characters, auto) { all += characters.size(); });
  for (Side* side : {&hero, &enemies}) {
    side->count = 0;
    if (side->at.size() < all) side->at.resize(all), side->radius.resize(all), side->who.resize(all);
  }
  world.eachTable<CId, CEntityProperty, CHp, CShield, CHitBack, CDestroy, CCamp, CEntityShapeData, Translation>(
      [&](auto entities, auto ids, auto properties, auto hps, auto shields, auto pushes, auto marks, auto camps,
          auto sizes, auto places) {
        const int table = int(bodies.size());
        bodies.push_back({entities, ids, properties, hps, shields, pushes, marks});
        // A camp may carry the bits of both sides, and then the bodies of its table go into both
        // lists.
        for (auto [side, camp] : {std::pair(&hero, Camp::PlayerHitCamp), std::pair(&enemies, Camp::EnemyHitCamp)}) {
          if ((sideOf(camps) & camp) == 0) continue;
          for (size_t i = 0; i < places.size(); ++i) {
            // Each row is written, but count moves on only if the body can be hit, so the next row
            // overwrites an unhittable or destroyed one without a branch. The write stays in range
            // because count can't run ahead of the rows seen, and the arrays have room for all
            // characters.
            const bool safe = ComponentFlags::ContainFlags(ids[i].ComponentFlags, ComponentFlags::CUnHittable);
            side->at[side->count] = places[i].Value, side->radius[side->count] = sizes[i].Radius;
            side->who[side->count] = {table, int(i), ids[i].Index};
            side->count += !(marks[i].Destroy | safe);
          }
        }
      });
}

// Points into a side's list of bullets, which therefore must not change until the last hit is
// settled.
struct Hit {
  const Bullets* bullets;
  size_t bullet;
  Body body;
};

// Adds the targets that these bullets touch and may hit now.
template <class Test>
void ask(Battle& battle, Side& side, const Bullets& shots, float reach, std::vector<Hit>& hits, Test&& test) {
  const Grid::Touches touches = side.grid.touched(shots.at, reach, test);
  for (size_t i = 0; i < touches.count; ++i) {
    const auto shot = size_t(touches.seeker[i]);
    const Body& body = side.who[size_t(touches.body[i])];
    // The grid answers with positions in the lists it was filled from, hence the lookup in who.
    // True means here that the hit counts; false drops the pair.
    if (battle.bullets->ContainHitEntity(shots.recent[shot], shots.ids[shot], body.slot)) {
      hits.push_back({&shots, shot, body});
    }
  }
}

void findHits(Battle& battle, Side& side, std::vector<Hit>& hits) {
  if (side.count == 0) return;
  const std::span radius = std::span(side.radius).first(side.count);
  side.grid.fill(std::span(side.at).first(side.count), radius, battle.player->Position);
  // A large body can touch the corner of a box while it is still outside the box's bounding circle.
  int widest = 0;
  for (const float each : radius) widest = std::max(widest, asWhole(each));
  // The box test below takes a body for a square, whose corner is √2 times the radius away, 0.414
  // more than the radius itself. 0.42 rounds that up: a widest radius of 2 adds 0.84 to the
  // search, where 0.83 is needed.
  const float corner = 0.42f * std::bit_cast<float>(widest);

  float least = -1;
  // Three bands: a reach up to 1, up to 4, and the rest. Tables reaching 0.3, 0.8 and 6 are
  // searched with 0.8, 0.8 and 6. The lower bound is exclusive, so no table is asked twice, and it
  // starts below zero so that a reach of 0 still falls into the first band.
  for (const float most : {1.f, 4.f, std::numeric_limits<float>::infinity()}) {
    const auto among = [=](const Bullets& shots) { return shots.reach > least && shots.reach <= most; };
    float reach = 0;
    for (const Bullets& shots : side.bullets) reach = among(shots) ? std::max(reach, shots.reach) : reach;
    for (const Bullets& shots : side.bullets) {
      if (!among(shots)) continue;
      if (shots.round) {
        ask(battle, side, shots, reach, hits, [&](int shot, Floats x, Floats z, Floats size) {
          // x and z lead from the bullet to several bodies at once. Comparing squares spares the
          // root.
          const Floats border = size + shots.shapes[size_t(shot)].CircleRadius;
          return x * x + z * z <= border * border;
        });
      } else {
        ask(battle, side, shots, reach + corner, hits, [&](int shot, Floats x, Floats z, Floats size) {
          const CBulletShapeData& shape = shots.shapes[size_t(shot)];
          if (shape.ShapeType == BulletShape::Box || shape.ShapeType == BulletShape::View) [[likely]] {
            const vec2 ahead = shape.CubeAngle == 0 ? vec2(0, 1) : MathVek::GetDirection(shape.CubeAngle);
            // Turns the offset into the box's own axes, then widens each half side by the body's
            // size. An unrotated box 2 wide and 6 high is hit by a body of size 0.5 at 1.4 and
            // 3.5, since 1.4 is within 1.5 and 3.5 within 3.5.
            const Floats across = x * ahead.y - z * ahead.x, along = x * ahead.x + z * ahead.y;
            return (abs(across) <= size + shape.CubeWidth / 2) & (abs(along) <= size + shape.CubeHeight / 2);
          }
          Ints hit = {};
          // The remaining shapes are tested lane by lane, with the bullet at the origin. −1 has
          // all bits set, as a true lane has in the comparisons above.
          for (int lane = 0; lane < lanes; ++lane) {
            hit[lane] = EcsMath::CheckInRange(vec2(0), vec2(x[lane], z[lane]), shape, size[lane]) ? -1 : 0;
          }
          return hit;
        });
      }
    }
    least = most;
  }
}

struct Report {  // of a hit, told after the loops: listeners may then create and destroy things
  HitEventData event;
  int slot, shooterId, weaponId;
  EntityGoData::Hit look;
  int shield = -1;  // what is left of it; −1: the hit wasn't on a shield
  bool dead = false;
};

// Applies the bullet's effects to its victim, apart from the damage. Returns the factor for the damage.
float applyEffects(ecs::World& world, Battle& battle, Entity bullet, const BulletProperty& property, int64_t flags,
                   Entity target, int slot) {
  // Spares bullets without these effects the lookups below. A new effect needs its flag here too,
  // or its branch isn't reached.
  constexpr int64_t any =
      ComponentFlags::CBulletThroughAdditionDamage | ComponentFlags::CBulletDeBuffDeceleration_ForceField |
      ComponentFlags::CBulletDeBuffDeceleration_Pendant | ComponentFlags::CBulletDeBuffDeceleration_Bleed |
      ComponentFlags::CBulletDeBuffBleed | ComponentFlags::CBulletReflectEnemy;
  const auto has = [flags](int64_t flag) { return ComponentFlags::ContainFlags(flags, flag); };
  float rate = 1;
  if (!has(any)) return rate;
  if (has(ComponentFlags::CBulletThroughAdditionDamage)) {
    // The flag vouches for the component, so the result of find isn't checked; the effects below
    // rely on the same. With Count 2 and ApRate 1.5, two hits get the factor 1.5 and the third
    // gets 1.
    auto& bonus = *world.find<CBulletThroughAdditionDamage>(bullet);
    if (bonus.Count > 0) rate = bonus.ApRate, --bonus.Count;
  }
  auto& slow = *world.find<CDebuffDeceleration>(target);
  // The last argument only tells the compiler which component to look up. A repeated effect
  // overwrites time and rate instead of adding to them, while the three kinds are kept apart.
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
    // Replaces a bleed that is still running on the target, so bleeds don't add up.
    const auto& bleed = *world.find<CBulletDebuffBleed>(bullet);
    *world.find<CDebuffBleed>(target) = {property.WeaponStats.WeaponId, bleed.Interval, saturated<int>(bleed.Ap),
                                         bleed.During, 0};
  }
  if (has(ComponentFlags::CBulletReflectEnemy) && has(ComponentFlags::CBulletMoveStraight)) {
    vec2& direction = world.find<CBulletMoveStraight>(bullet)->Direction;
    // Back the way it came, then up to 90 degrees to either side: a bullet flying at 30 turns to
    // 210 and ends between 120 and 300.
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
        critValue(group.GetStat(StatsGroup::CritValuePlus) + Constant::CritValue),
        againstElites(group.GetStat(StatsGroup::ApFinalAdditionPercent_BossElite)),
        againstHealthy(group.GetStat(StatsGroup::HitHighHpPercentApRateAddition)),
        againstUnhurt(group.GetStat(StatsGroup::HitFullHpApRateAddition)),
        ap(group.GetAp()) {}
};

FloatingTextType kindOfHit(const HeroPower& power, EnumCritUnified unified, int64_t flags) {
  // Without the first check, a chance of 0 would succeed whenever the roll is exactly 0.
  const auto rolls = [](float percent) { return percent > 0 && chance().range(0, 100) <= percent; };
  const auto critOrNot = [&] {
    if (rolls(power.superCrit)) return FloatingTextType::DamageSuperCrit;
    return rolls(power.crit) ? FloatingTextType::DamageCrit : FloatingTextType::DamageNormal;
  };
  // Crit and SuperCrit fix the kind beforehand. UnifiedNone rolls for it, seckill first, then
  // super crit, then crit, and each roll needs the earlier ones to fail: chances of 10, 20 and 50
  // come to 10, 18 and 36 percent.
  switch (unified) {
    case EnumCritUnified::UnifiedNone:
      return rolls(power.seckill) ? FloatingTextType::DamageSecKill : critOrNot();
    case EnumCritUnified::Crit:
      return FloatingTextType::DamageCrit;
    case EnumCritUnified::SuperCrit:
      return FloatingTextType::DamageSuperCrit;
    case EnumCritUnified::Seckill:
      // A preset seckill doesn't work on bosses and falls back to the crit rolls.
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
  // The order decides what multiplies what. An ap of 100 with a crit value of 1.5 makes 150, and
  // 0.5 against elites makes 225; the two bonuses for healthy victims are added after that, so
  // crits don't raise them, but rate multiplies the whole sum. Fractions are dropped at each step.
  auto damage = int64_t(ap);
  if (type == FloatingTextType::DamageCrit) damage = int64_t(float(damage) * power.critValue);
  if (type == FloatingTextType::DamageSuperCrit) damage = int64_t(float(damage) * Constant::SuperCritValue);
  if (type == FloatingTextType::DamageSecKill) damage = std::max(hp, int64_t(0));  // the victim may have died just now
  if (ComponentFlags::ContainBossAndElite(flags)) damage = int64_t(float(damage) * (1 + power.againstElites));
  const double left = double(hp) / double(maxHp);
  // Grows from nothing at half health to the full share at full health: with 75 percent left,
  // (0.75 − 0.5) · 2 gives half of it. The base is the hero's ap, not the bullet's.
  if (power.againstHealthy > 0 && left > 0.5) {
    damage += int64_t((left - 0.5) * 2 * double(power.againstHealthy) * double(power.ap));
  }
  if (power.againstUnhurt > 0 && hp == maxHp) damage += int64_t(power.againstUnhurt * power.ap);
  return int64_t(float(damage) * rate);
}

// Applies one hit to the bullet and its victim.
void settle(ecs::World& world, Battle& battle, const HeroPower& power, const Hit& hit, const Bodies& victims,
            std::vector<Report>& reports) {
  const Bullets& shots = *hit.bullets;
  const size_t shot = hit.bullet, victim = size_t(hit.body.row);

  int& budget = shots.budgets[shot].Value;
  // A budget of 3 marks the bullet at its third hit. One that starts at 0 or below isn't counted,
  // so hits don't use up the bullet.
  if (budget > 0 && --budget == 0) shots.marks[shot].Destroy = true;
  const CId& id = victims.ids[victim];
  const CBulletPropertyData& property = shots.properties[shot];
  const float rate = applyEffects(world, battle, shots.entities[shot], *property.Shared, shots.ids[shot].ComponentFlags,
                                  victims.entities[victim], id.Index);

  const BulletStats& stats = property->BulletStats;
  const auto begin = [&]() -> Report& {  // filled in place: copying what was just written is slow
    Report& begun = reports.emplace_back();
    begun.event.BulletEntityId = stats.BulletId, begun.event.Entity = victims.entities[victim];
    begun.event.HitEntityComponentFlags = id.ComponentFlags;
    begun.slot = id.Index, begun.shooterId = stats.EntityId, begun.weaponId = stats.WeaponId;
    begun.look = {int(stats.Ap), EShaderChangeType(property->HitColorType), property->HitSoundId, property->FxHitId,
                  FloatingTextType::DamageNormal};
    return begun;
  };
  if (int& shield = victims.shields[victim].Value; shield > 0) {
    Report& held = begin();
    held.shield = --shield;
    held.look.damage = 0, held.look.text = FloatingTextType::Shield;
  }
  Report& report = begin();
  // The hero and walls lose no health in this function. Their report keeps the bullet's Ap as
  // damage, and tell passes the hero's on to TakeDamage.
  if (id.Index == battle.player->PlayerGoIndex || ComponentFlags::ContainWall(id.ComponentFlags)) return;
  const CEntityProperty& character = victims.properties[victim];
  int64_t& hp = victims.hps[victim].Value;
  bool& destroyed = victims.marks[victim].Destroy;
  const FloatingTextType type = kindOfHit(power, EnumCritUnified(property.CritUnifiedValue), id.ComponentFlags);
  const int64_t maxHp = character.EntityStats.MaxHp;
  const int64_t damage = damageOf(power, type, stats.Ap, rate, hp, maxHp, id.ComponentFlags);
  hp -= damage;
  destroyed |= hp <= 0;
  report.look.damage = saturated<int>(damage), report.look.text = type;
  report.event.IsCrit = type == FloatingTextType::DamageCrit || type == FloatingTextType::DamageSuperCrit;
  report.dead = destroyed;
  if (character.CanHitBack && !ComponentFlags::ContainFlags(id.ComponentFlags, ComponentFlags::CRoadblock)) {
    const float mass = property->IgnoreMass ? 1 : character.EntityStats.Mass;
    int& push = victims.pushes[victim].Strength;
    // The stronger push stays, so a weak hit can't cut it short. A HitStrength of 10 against a
    // mass of 4 gives 2, the fraction being dropped.
    push = std::max(push, int(float(stats.HitStrength) / mass));
  }
}

void tell(Battle& battle, const std::vector<Report>& reports) {
  static std::vector<HitEventData> hits, kills;
  hits.clear(), kills.clear();
  // Works with slots and copied events alone, because the calls from here on may change the world
  // and with it the tables behind the spans.
  for (const Report& report : reports) {
    if (report.slot == battle.player->PlayerGoIndex && report.shield < 0) {
      battle.player->TakeDamage(report.look.damage, report.shooterId, DamageSource::Bullet);
    }
    EntityGoData& record = *battle.go->GetData(report.slot);
    if (report.shield >= 0) record.SetShieldEffect(report.shield);
    record.PlayHitFeedback(report.look);
    battle.go2ecs->TakeDamageEvent(report.slot, report.look.damage);
    battle.meter->AddWeaponDamage(report.weaponId, report.look.damage, report.slot);
    hits.push_back(report.event);
    if (!report.dead) continue;
    kills.push_back(report.event);
    // Pos is filled in for kills only, from where the record stands now.
    kills.back().Pos = record.Position();
  }
  // Sent after the loop, hits before kills, so that listeners find the hero's damage, the feedback
  // and the meter already dealt with for the whole call.
  battle.HitEvents(hits);
  if (!kills.empty()) battle.KillEvents(kills);
}

}  // namespace

void SBulletHitCheckEntity(ecs::World& world, float) {
  // The hero and a few walls need no cells: a grid compares bodies above its expected size with every bullet.
  static Side hero{.grid = Grid(0.85f, 0.7f)}, enemies{.grid = Grid(0, 1, 1)};
  static std::vector<Bodies> bodies;
  static std::vector<Hit> hits;
  static std::vector<Report> reports;
  hits.clear(), reports.clear();
  Battle& battle = battleOf(world);
  // Both gatherers have to run before the first search: findHits needs the bullets and the bodies
  // of a side, and its hits point into the lists filled here.
  gatherBullets(world, hero, enemies);
  gatherBodies(world, bodies, hero, enemies);
  // The hero's bullets are searched first, so their hits are also settled and told first.
  for (Side* side : {&hero, &enemies}) findHits(battle, *side, hits);
  if (hits.empty()) return;

  const HeroPower power(battle.stats->PlayerGroup);
  for (const Hit& hit : hits) settle(world, battle, power, hit, bodies[size_t(hit.body.table)], reports);
  tell(battle, reports);
}

}  // namespace game
