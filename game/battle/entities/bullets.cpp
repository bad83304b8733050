// Making bullets.
//
// What all bullets of a row share is read from the row once. Those that also have the same side and path are a sort. A
// sort keeps the stats that it was last fired with, and a blueprint made from them. The first bullet of a sort adds its
// path to the blueprint, so later ones are created complete and only get their start values.
#include <algorithm>
#include <array>
#include <deque>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/framework/vek_math.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"

namespace game {

using ecs::Blueprint, ecs::Entity;

// Everything known about one bullet id. kindOf makes it on first use, the constructor reads the
// row into parts and flags, and sortOf derives the narrower blueprints from them. It keeps a
// reference to the row, so the row has to outlive it.
struct EntityFactory::BulletKind {
  struct Sort {
    std::optional<StatsGroup> group;
    // Points into properties, at the entry made for the current group.
    const BulletProperty* property = nullptr;
    Blueprint parts;
  };
  const BulletRow& row;
  int64_t flags = ComponentFlags::CBulletPropertyData;
  std::optional<float> scale;  // none: as large as its stats say
  std::optional<CBulletExpand> expand;
  struct Bleed {  // damage of each drop: a share of the hero's attack, and a constant
    float rate, constant;
  };
  std::optional<Bleed> bleed;
  Blueprint parts;
  // One slot for each launch type, times two sides, times bound to a weapon or not; sortOf
  // computes the index.
  std::array<Sort, 4 * std::variant_size_v<BulletParam>> sorts;
  // A deque, because adding at its end leaves the existing elements where they are. Bullets in
  // flight hold pointers to these entries through CBulletPropertyData, so an entry must not be
  // moved or removed when the stats change.
  std::deque<BulletProperty> properties;  // of all sorts, and of bullets that were fired with earlier stats

  explicit BulletKind(const BulletRow& row);
  Sort& sortOf(const BulletParam& launch, bool isHero, bool bound, const StatsGroup& group);
  void readComponent(const JsonObject& json);
  void readDebuff(const JsonObject& json);
};

EntityFactory::BulletKind::BulletKind(const BulletRow& row) : row(row) {
  int collisions = 0;
  // Packs the types into a bit mask: types 1 and 3 give 2 + 8 = 10. The & 31 keeps the shift
  // within the width of an int.
  for (const int kind : row.CollisionDestroyType) collisions += 1 << (kind & 31);
  if (collisions != 0) parts.put(CBulletCollisionDestroy{collisions});
  if (row.RotateWithDirection > 0) parts.put(CBulletRotateByMoveDirection{});
  if (row.CanDamage == 0) parts.put(CBulletNoCollision{});
  for (const JsonObject& json : row.Components) readComponent(json);
  for (const JsonObject& json : row.DeBuff) readDebuff(json);
  // Has to follow the loop over Components, since readComponent sets the flags tested here.
  if (ComponentFlags::ContainFlags(flags,
                                   ComponentFlags::CBulletReflectScreen | ComponentFlags::CBulletReflectWalkableArea)) {
    flags |= ComponentFlags::CBulletReflectRectangle;
    parts.put(CBulletReflectRectangle{});
  }
}

void EntityFactory::BulletKind::readComponent(const JsonObject& json) {
  const auto number = [&](const char* name) { return float(json.number(name)); };
  const int index = json.whole("Index");
  using enum BulletPart;
  switch (BulletPart(index)) {
    case ReflectScreen:
      flags |= ComponentFlags::CBulletReflectScreen;
      parts.put(CBulletReflectScreen{});
      break;
    case ReflectEnemy:
      flags |= ComponentFlags::CBulletReflectEnemy;
      parts.put(CBulletReflectEnemy{json.whole("ChangeRotate") > 0});
      break;
    case AutoRotate:
      parts.put(CAutoRotate{number("AutoRotateSpeed")});
      break;
    case ScaleIn:
      parts.put(CBulletScaleIn{number("Time")});
      // The bullet starts at size zero instead of its ShapeRate. If several components of a row
      // set the scale, the last one read wins.
      scale = 0;
      break;
    case ScaleOut:
      parts.put(CBulletScaleOut{number("Time")});
      break;
    case Breathe: {
      const float most = number("BreatheMaxScale"), least = number("BreatheMinScale");
      parts.put(CBreathe{most, least, number("BreatheSpeed"), number("HyperventilateTime")});
      // Starts halfway between the limits: 1.2 and 0.8 give 1.
      scale = (most + least) * 0.5f;
      break;
    }
    case ForceScale:
      scale = number("ForceScale");
      break;
    case ReflectBarrier:
      parts.put(CBulletReflectBarrier{});
      break;
    case ReflectWalkableArea:
      flags |= ComponentFlags::CBulletReflectWalkableArea;
      parts.put(CBulletReflectWalkableArea{});
      break;
    case Expand:
      // Holds the row's part of the component only. The full sizes depend on the stats, so sortOf
      // fills them in.
      expand = {.StartScale = number("ExpandStartScale"),
                .TargetScale = number("ExpandTargetScale"),
                .ExpandSpeed = number("ExpandSpeed")};
      scale = 0;
      break;
    case ThroughAdditionDamage:
      flags |= ComponentFlags::CBulletThroughAdditionDamage;
      parts.put(CBulletThroughAdditionDamage{float(json.number("ApRateValue", 1)), json.whole("Count", 1)});
      break;
    default:
      GLog::LogError("Can't find bullet component by index - {0}", index);
  }
}

void EntityFactory::BulletKind::readDebuff(const JsonObject& json) {
  const auto number = [&](const char* name) { return float(json.number(name)); };
  const int id = json.whole("Id");
  switch (Debuff(id)) {
    case Debuff::SlowByForceField:
      flags |= ComponentFlags::CBulletDeBuffDeceleration_ForceField;
      parts.put(CBulletDebuffDeceleration_ForceField{number("During"), number("Rate")});
      break;
    case Debuff::SlowByBleeding:
      flags |= ComponentFlags::CBulletDeBuffDeceleration_Bleed;
      parts.put(CBulletDebuffDeceleration_Bleed{number("During"), number("Rate")});
      break;
    case Debuff::SlowByPendant:
      flags |= ComponentFlags::CBulletDeBuffDeceleration_Pendant;
      parts.put(CBulletDebuffDeceleration_Pendant{number("During"), number("Rate")});
      break;
    case Debuff::Bleed:
      flags |= ComponentFlags::CBulletDeBuffBleed;
      // The damage stays 0 here because it depends on the hero's attack when the bullet is fired;
      // CreateBulletEntity sets it from bleed.
      parts.put(CBulletDebuffBleed{number("During"), number("Interval"), 0});
      bleed = {number("ApRateValue"), number("ApConstValue")};
      break;
    default:
      GLog::LogError("Can't find Debuff id : {0}, make sure you already handle it.", id);
  }
}

// Returns the blueprint and property for this way of firing, and rebuilds both when the group
// differs from the last one used in the slot. Alternating between two groups in one slot therefore
// rebuilds each time, while repeated fire with the same stats costs one comparison.
EntityFactory::BulletKind::Sort& EntityFactory::BulletKind::sortOf(const BulletParam& launch, bool isHero, bool bound,
                                                                   const StatsGroup& group) {
  // The two low bits hold side and binding, the rest the launch type: type 3, fired by the hero
  // and not bound, gives 12 + 2 + 0 = 14. Bound bullets need their own slot because they carry
  // CBulletDestroyWithWeaponId; in a shared blueprint, unbound ones would get a blank one too.
  Sort& sort = sorts[launch.index() << 2 | size_t(isHero) << 1 | size_t(bound)];
  // An empty optional equals no group, so the first call for a slot gets past this line.
  if (sort.group == group) return sort;
  sort.group = group;
  const WeaponStats weapon = group.ToWeaponStats();
  // A new entry rather than a change to the old one, so bullets already fired keep the stats they
  // were fired with. The bullet's row is merged into a copy of the group, which leaves the
  // weapon's own stats as they were.
  sort.property =
      &properties.emplace_back(BulletProperty{.WeaponStats = weapon,
                                              .BulletStats = StatsGroup(group).MergeBullet(row).ToBulletStats(),
                                              .IgnoreMass = row.IgnoreMass,
                                              .DestroyCreateBullet = !row.DestroyCreateBulletParams.empty(),
                                              .FxHitId = row.HitEffect,
                                              .HitColorType = row.HitColorType,
                                              .HitSoundId = row.HitSoundId,
                                              .FxDestroyId = row.DestroyEffect});
  const BulletStats& stats = sort.property->BulletStats;
  // Starts again from the common parts, which drops any path component learnt before. The next
  // bullet of the sort teaches it again through Birth.
  sort.parts = Blueprint(parts)
                   .put(CBulletTransformData{})
                   .put(CBulletMoveData{})
                   .put(CBulletShapeData{})
                   .put(CId{})
                   .put(CDestroy{})
                   .put(CCamp{isHero ? Camp::Player : Camp::Enemy})
                   .put(CBulletHitThrough{stats.LifeDurability})
                   .put(CBulletRecentHits{.interval = stats.HitInterval})
                   .put(CBulletPropertyData{sort.property, int(EnumCritUnified::UnifiedNone)});
  if (isHero) {
    sort.parts.put(CBulletHero{weapon.EntityId});
  } else {
    sort.parts.put(CBulletEnemy{weapon.EntityId});
  }
  if (stats.LifeTime > 0) {
    // A limit of 0 or less means none: a life of 5 with limit 3 gives 3, with limit 0 it stays 5.
    // A LifeTime that isn't positive adds no timer at all.
    const float most = row.LimitLifeTime > 0 ? std::min(stats.LifeTime, row.LimitLifeTime) : stats.LifeTime;
    sort.parts.put(CInterval{most, 0}).put(CBulletTimeDispose{});
  }
  if (stats.LifeDistance > 0) sort.parts.put(CBulletDistanceDispose{stats.LifeDistance});
  if (expand) {
    // Copied, since expand is shared by all sorts of the row while these sizes belong to the stats
    // of one.
    CBulletExpand whole = *expand;
    whole.RootScale = stats.ShapeRate, whole.CircleRadius = stats.ShapeRadius;
    whole.CubeWidth = stats.ShapeWidth, whole.CubeHeight = stats.ShapeHeight;
    sort.parts.put(whole);
  }
  return sort;
}

EntityFactory::BulletKind* EntityFactory::kindOf(int bulletId) {
  auto& kind = bulletKinds_[bulletId];
  if (!kind) {
    const BulletRow* row = CsvAssistant::GetBulletCsv().GetRowByKey(bulletId);
    // The map entry stays empty, so a later call looks the row up again, but the error is logged
    // once.
    if (!row) {
      GLog::LogErrorOnce("Can't find bullet by id : {0}", bulletId);
      return nullptr;
    }
    kind = std::make_shared<BulletKind>(*row);
  }
  return kind.get();
}

namespace {

// A new entity. Components that its blueprint has are only set; others are also added to the blueprint.
class Birth {
 public:
  // The entity gets the blueprint as it is now. What put teaches the blueprint afterwards doesn't
  // reach this entity, which is why put also adds it directly. The parameters are used here
  // because entity is initialised before world_ and sort_.
  Birth(ecs::World& world, Blueprint& sort) : entity(world.create(sort)), world_(world), sort_(sort) {}
  template <class... C>
  void put(const C&... values) {
    // All or nothing: if one of the kinds is missing from the blueprint, all the values go through
    // add, including those the entity has already.
    if ((sort_.kinds().contain(ecs::kindOf<C>()) && ...)) {
      ((*world_.find<C>(entity) = values), ...);
    } else {  // the first of its sort
      (learn<C>(), ...);
      world_.add(entity, values...);
    }
  }
  const Entity entity;

 private:
  template <class C>
  void learn() {
    // Stores a blank value, not this bullet's. Later bullets of the sort start with that blank, so
    // whatever one bullet puts, every other bullet of the same sort has to put as well. Kinds
    // already present are left alone, which keeps the values that sortOf gave them.
    if (!sort_.kinds().contain(ecs::kindsOf<C>())) sort_.put(C{});
  }
  ecs::World& world_;
  Blueprint& sort_;
};

// Sets the fields that the shape type uses and leaves the others at their defaults.
CBulletShapeData shapeOf(const BulletStats& stats, vec2 view) {
  constexpr float beyondView = 25;
  CBulletShapeData shape{.ShapeType = stats.ShapeType};
  switch (stats.ShapeType) {
    case BulletShape::Circle:
      shape.CircleRadius = stats.ShapeRadius;
      break;
    case BulletShape::Box:
      shape.CubeWidth = stats.ShapeWidth, shape.CubeHeight = stats.ShapeHeight;
      break;
    case BulletShape::View:
      // Doubles the given boundary and adds a margin: a view of (10, 20) gives a box of 45 by 65.
      shape.CubeWidth = 2 * view.x + beyondView, shape.CubeHeight = 2 * view.y + beyondView;
      break;
    case BulletShape::Sector:
      shape.CircleRadius = stats.ShapeRadius, shape.SectorRadian = stats.ShapeRadian;
      break;
    default:
      GLog::LogError("Can't find shape type - {0}, make sure param correct.", stats.ShapeType);
  }
  return shape;
}

// Gives a bullet its path: one function for each way to launch it.
struct Path {
  // The references lead to the birth and to local values in CreateBulletEntity. Changes to
  // transform, shape and flags take effect because they are written to the entity after the visit.
  Battle& battle;
  Birth& birth;
  const BulletStats& stats;
  vec2 at, hero;
  CBulletTransformData& transform;
  CBulletShapeData& shape;
  int64_t& flags;

  void operator()(const BulletParam_Const&) {}
  void operator()(const BulletParam_Straight& launch) {
    const vec2 direction = MathVek::normalised(launch.Direction);
    flags |= ComponentFlags::CBulletMoveStraight;
    birth.put(CBulletMoveStraight{direction, stats.Speed});
    // A zero direction has no heading, so a fixed angle stands in for it.
    transform.Angle = direction == vec2(0) ? 90 : EcsMath::headingOf(direction.x, direction.y);
  }
  void operator()(const BulletParam_StraightFlyBack& launch) {
    flags |= ComponentFlags::CBulletReflectCounter;
    // Three components in one call, so the first bullet of the sort adds them to its entity
    // together.
    birth.put(CBulletMoveStraight{launch.Direction, stats.Speed}, CBulletReflectCounter{launch.ReflectCount},
              CBulletMoveStraightFlyBack{false, launch.GoIndex, stats.Speed});
  }
  void operator()(const BulletParam_Arc& launch) {
    birth.put(CBulletMoveArc{launch.Angle, stats.Speed, MathVek::normalised(launch.Direction)});
  }
  void operator()(const BulletParam_Sin& launch) {
    birth.put(CBulletMoveSin{launch.ZScale, launch.XScale, MathVek::normalised(launch.Direction), at, stats.Speed});
  }
  void operator()(const BulletParam_Sector& launch) {
    // Must come before the sign change below. With MaxAngle 3 and a sector of 1 the result is 2 in
    // both directions; a sector already turned to -1 would give 4.
    birth.put(CBulletMoveSector{launch.AngleSpeed, launch.MaxAngle - shape.SectorRadian});
    shape.SectorMarkAngle = launch.StartAngle;
    // A negative turning speed mirrors the sector, so from here on SectorRadian may be negative.
    if (launch.AngleSpeed < 0) shape.SectorRadian = -shape.SectorRadian;
  }
  void operator()(const BulletParam_Parabola& launch) {
    const vec2 speed = MathVek::GetDirection(launch.Angle) * stats.Speed;
    birth.put(CBulletMoveParabola{hero, speed.x, speed.y, launch.Gravity});
  }
  void operator()(const BulletParam_Bezier& launch) {
    // The first value is the flight time, taken from the straight distance: 300 at speed 100 gives
    // 3. The detour through Middle isn't counted, so a strongly bent path is flown faster.
    birth.put(CBulletMoveBezier{glm::distance(launch.Target, at) / stats.Speed, at, launch.Target, launch.Middle});
  }
  void operator()(const BulletParam_Deflection& launch) {
    birth.put(CBulletMoveDeflection{stats.Speed, launch.AngleSpeedReduce, launch.CurrentAngle,
                                    launch.AngleSpeed * stats.SpeedRate});
  }
  void operator()(const BulletParam_FlyBack& launch) {
    birth.put(CBulletMoveFlyBack{MathVek::normalised(launch.Direction), launch.Acceleration, stats.Speed});
  }
  void operator()(const BulletParam_TrackPlayer& launch) {
    birth.put(CBulletMoveTrackPlayer{stats.Speed, launch.IgnoreTrackDuration, launch.LimitAngle, launch.TotalAngle,
                                     MathVek::normalised(launch.StartDirection)});
  }
  void operator()(const BulletParam_FollowPlayer&) { birth.put(CBulletMoveFollowPlayer{stats.Speed}); }
  // Keeps the offset at launch: a bullet at (8, 5) with the hero at (5, 5) stores (3, 0).
  void operator()(const BulletParam_OffsetWithPlayer&) { birth.put(CBulletMoveWithPlayerPos{at - hero}); }
  void operator()(const BulletParam_AppearAtPlayer& launch) {
    birth.put(CBulletAppearAtPlayer{launch.AppearOps, MathVek::normalised(launch.StartDirection)});
  }
  void operator()(const BulletParam_WhistleArrow& launch) {
    birth.put(CBulletMoveWhistleArrow{launch.AngleSpeed, stats.Speed});
  }
  void operator()(const BulletParam_Satellite& launch) {
    birth.put(CBulletMoveSatellite{stats.Speed, launch.Distance, launch.IsPlayerPos, launch.StartPos,
                                   launch.CurrentAngle, launch.DistanceAddition});
  }
  void operator()(const BulletParam_EnemySatellite& launch) { orbit(launch); }
  void operator()(const BulletParam_EnemySatelliteAddition& launch) {
    orbit(launch);
    birth.put(CBulletMoveSatelliteEnemyDeflection{launch.Expend, launch.Shrink, launch.TriggerExpendRadius,
                                                  launch.TriggerShrinkRadius, launch.RadiusAddition});
  }
  template <class Launch>
  void orbit(const Launch& launch) {
    // GoIndex must name a record that GetData can find. The centre is where that record is at
    // launch.
    const vec2 centre = battle.go->GetData(launch.GoIndex)->Position();
    birth.put(CBulletMoveSatelliteEnemy{launch.AngleSpeed, launch.Radius, launch.GoIndex, launch.CurrentAngle, centre});
  }
};

}  // namespace

// Finds the kind and sort, creates the entity from the sort's blueprint, lets Path choose the
// movement, and then writes the values that differ from bullet to bullet. An unknown id returns an
// empty entity before any event, sound or effect.
Entity EntityFactory::CreateBulletEntity(int bulletId, const StatsGroup& group, vec2 position, bool isHero,
                                         const BulletParam& launch, int withWeaponId) {
  BulletKind* kind = kindOf(bulletId);
  if (!kind) return {};
  const BulletRow& row = kind->row;
  if (row.EventId != 0) BulletEvent(row.EventId);
  BulletKind::Sort& sort = kind->sortOf(launch, isHero, withWeaponId != 0, group);
  const BulletStats& stats = sort.property->BulletStats;

  Birth birth(battle_.world, sort.parts);
  CBulletTransformData transform{position, 0, kind->scale.value_or(stats.ShapeRate)};
  CBulletShapeData shape = shapeOf(stats, battle_.camera->Boundary);
  if (kind->expand) shape.CircleRadius = shape.CubeWidth = shape.CubeHeight = 0;  // until its first step
  // A copy for this bullet: Path adds movement flags that belong to one launch type, and the kind
  // serves them all.
  int64_t flags = kind->flags | (isHero ? 0 : ComponentFlags::CBulletEnemy);
  std::visit(Path{battle_, birth, stats, position, battle_.player->Position, transform, shape, flags}, launch);
  // Needs the angle that Path has just set, so it can't move above the visit.
  if (row.RotateWithDirection > 0) shape.CubeAngle = transform.Angle;
  // Written after the visit because Path changes all three. Their kinds are in every sort's
  // blueprint, so this only sets values.
  birth.put(transform, shape, CId{bulletSerial_.Get(), row.ID, flags});
  // The blueprint holds a default position here; the bullet has to begin where it was fired.
  battle_.world.find<CBulletMoveData>(birth.entity)->NextPos = position;

  if (withWeaponId != 0) birth.put(CBulletDestroyWithWeaponId{withWeaponId});
  if (isHero && row.IsCritUnified) {
    // Rolled once at firing and kept in the bullet. Others keep UnifiedNone from the blueprint.
    battle_.world.find<CBulletPropertyData>(birth.entity)->CritUnifiedValue = int(battle_.stats->RollUnifiedCrit());
  }
  if (kind->bleed) {
    // Fixed at firing, so later changes of the hero's attack don't touch this bullet: constant 5,
    // rate 0.2 and attack 100 give 25.
    battle_.world.find<CBulletDebuffBleed>(birth.entity)->Ap =
        kind->bleed->constant + kind->bleed->rate * battle_.stats->PlayerGroup.GetAp();
  }
  if (row.WeaponId != 0) {
    if (const WeaponRow* own = CsvAssistant::GetWeaponCsv().GetRowByKey(row.WeaponId)) {
      // The bullet's weapon uses the stats of the weapon that fired the bullet, not stats merged
      // from its own row. If the row is missing, the bullet flies without a weapon.
      birth.put(weaponOf(*own, sort.property->WeaponStats, vec2(0)));
    }
  }
  if (row.CreatSound != 0) battle_.view.PlaySound(row.CreatSound);
  if (row.CreateEffect != 0) {
    battle_.view.ShowFx({.id = row.CreateEffect, .at = position, .scale = stats.ShapeRate});
  }
  return birth.entity;
}

Entity EntityFactory::CreateBullet(int bulletId, const WeaponStats& stats, vec2 position, bool isHero,
                                   const BulletParam& launch, int withWeaponId) {
  return CreateBulletEntity(bulletId, battle_.stats->groupOf(stats, isHero), position, isHero, launch, withWeaponId);
}

// Builds each launcher once and then returns the stored one. An unknown id gives a shared empty
// launcher that isn't stored, so each further call searches and logs again.
const LauncherCreator& EntityFactory::GetWeaponLauncher(int weaponId) {
  const auto known = weaponLaunchers_.find(weaponId);
  if (known != weaponLaunchers_.end()) return known->second;
  if (const WeaponRow* row = CsvAssistant::GetWeaponCsv().GetRowByKey(weaponId)) {
    return weaponLaunchers_[weaponId] = {row->MainParamCreatorID, row->SubParamCreatorID, row->Params};
  }
  static const LauncherCreator nothing;
  GLog::LogError("Can't find weapon config - {0}, convert launch creator failed.", weaponId);
  return nothing;
}

const LauncherCreator& EntityFactory::GetBulletLauncher(int bulletId) {
  const auto known = bulletLaunchers_.find(bulletId);
  if (known != bulletLaunchers_.end()) return known->second;
  if (const BulletRow* row = CsvAssistant::GetBulletCsv().GetRowByKey(bulletId)) {
    // Here the launcher is read from the parameters for bullets made on destruction; weapons have
    // separate columns for its parts.
    return bulletLaunchers_[bulletId] = LauncherCreator::Get(row->DestroyCreateBulletParams);
  }
  static const LauncherCreator nothing;
  GLog::LogError("Can't find bullet config - {0}, get launch creator failed.", bulletId);
  return nothing;
}

}  // namespace game
