// What some numbers in the tables stand for, and which keys the JSON object beside them then has. The content is
// checked for both.
//
// Weapon classes and controllers of monsters have their numbers in their own .cpp: registerWeapon<Weapon_Garlic>(3, …).
#pragma once

#include <string_view>

namespace game {

// Type of an Entity.
enum class EntityKind {
  Hero,
  Ordinary,
  Elite,      // hits push it back
  Boss,       // the waves wait until he has fallen
  Wall,       // around a boss's arena; loses nothing
  Roadblock,  // a crate and the like
  ClonedBoss  // is hit like a boss, but nobody waits for him
};

// LaunchType of a Weapon: how many shots of its clip leave at once.
enum class LaunchType {
  None = -1,  // it fires nothing by itself
  All,
  Some,  // LaunchParam of them
  Share  // LaunchParam percent of what is left
};

// MainParamCreatorID of a Weapon and "MainLauncherId" of a Bullet: where a shot goes.
enum class MainLauncher {
  Straight = 1,      // at its target
  Satellite,         // in circles around the hero
  Parabola,          // up and down again
  Const,             // it lies where the target is
  OffsetWithPlayer,  // with the hero
  Bezier             // in an arc to the target
};

// SubParamCreatorID of a Weapon and "SubLauncherId" of a Bullet: what becomes of several together. 0: nothing.
enum class SubLauncher {
  Sector = 100,  // a fan
  FlyBack,       // each turns round and comes back
  Circle,        // to all sides
  FollowPlayer,
  TrackPlayer,  // turns after the hero for a while
  Sin,          // in waves
  Arc,
  SatelliteConst = 200,  // in circles around the place where it was fired
  FireBomb = 600,        // into a circle around the hero
  Drone                  // from a companion to somewhere near its target
};

// "TargetType" of both.
enum class TargetType {
  Hero,
  NearestEnemy,
  AnyEnemy,  // in view
  Aim,       // where the hero looks
  Anywhere,
  Here,
  AwayFromHero,
  AimedEnemy  // the one that stands best in the way he looks
};

// ShapeType of a Bullet: where it hits, and what ShapeParam then has.
namespace BulletShape {
enum : int {
  Circle,  // radius
  Box,     // width, height
  View,    // a box as large as what is seen
  Sector   // radius, degrees
};
}

// "Index" in Components of a Bullet: what it does besides flying.
enum class BulletPart {
  ReflectScreen = 1,  // comes back from the edge of the screen
  ReflectEnemy,       // comes back from whom it hits
  AutoRotate,         // turns about itself
  ScaleIn,            // grows at the start
  ScaleOut,           // shrinks at the end
  Breathe,
  ForceScale,            // has this size, whatever the weapon's
  ReflectBarrier,        // comes back from the fence of an arena
  ReflectWalkableArea,   // comes back from where nobody can walk
  Expand,                // grows, and hits as far as it is large
  ThroughAdditionDamage  // its first hits count more
};

// "Id" in DeBuff of a Bullet: what it does to whom it hits. Three slow, each for itself.
enum class Debuff { SlowByForceField = 1, SlowByBleeding, SlowByPendant, Bleed };

// "Index" in ComponentParam of an Entity: what it can do besides walking.
enum class EntityPart {
  Shield = 1,   // takes so many hits before it loses anything
  Charge,       // hurries now and then
  Summon,       // calls others
  DeathCreator  // leaves them where it falls
};

// "Type" in Goal of a Mission: how it is won.
enum class GoalType {
  None,      // all waves are over
  KillId,    // one of this kind has fallen
  Time,      // so many seconds have passed
  KillCount  // so many have fallen
};

// item_type of a BattleItem: what touching it does.
namespace BattleItemType {
enum : int {
  Experience = 1,
  Meat,
  Gold,
  Magnet,  // draws all dew to the hero
  ScreenBomb,
  SmallPresent,
  FinePresent,
  GrandPresent,
  Equipment = 11,
  Scroll  // a pattern
};
}

// TaskType of a SevenDayTask: what is to be done in the first week, and what Need counts.
enum class CarnivalTaskType {
  eLoginDay = 1,
  eStageThrough,  // a chapter
  eLevelAchieve,
  eTalentLight,
  eBigTalentLight,
  eAnyEquipQuality,
  eAllEquipQuality,  // of what is worn
  eAnyEquipLevel,
  eAllEquipLevel,
  eMonsterKill,
  eCoinCost,
  eDiamondCost,
  eDiamondBoxOpened
};

// One of the numbers, and the keys that go with it. Rows may lack those in brackets.
struct Choice {
  int number;
  std::string_view keys;
  template <class Number>
  constexpr Choice(Number number, std::string_view keys = "") : number(int(number)), keys(keys) {}
};

constexpr Choice launchers[] = {
    0,  // none
    {MainLauncher::Straight, "[TargetType]"},
    {MainLauncher::Satellite, "Radius [RadiusAddition]"},
    {MainLauncher::Parabola, "Gravity Angle"},
    {MainLauncher::Const, "[TargetType]"},
    MainLauncher::OffsetWithPlayer,
    {MainLauncher::Bezier, "[TargetType]"},
    {SubLauncher::Sector, "AngularSpacing"},
    {SubLauncher::FlyBack, "Acceleration"},
    SubLauncher::Circle,
    SubLauncher::FollowPlayer,
    {SubLauncher::TrackPlayer, "[IgnoreTrackDuration LimitAngle TotalAngle]"},
    {SubLauncher::Sin, "[ZScale XScale]"},
    {SubLauncher::Arc, "Angle"},
    SubLauncher::SatelliteConst,
    {SubLauncher::FireBomb, "Radius"},
    {SubLauncher::Drone, "RandomRadius"},
};

constexpr Choice bulletParts[] = {
    BulletPart::ReflectScreen,
    {BulletPart::ReflectEnemy, "ChangeRotate"},
    {BulletPart::AutoRotate, "AutoRotateSpeed"},
    {BulletPart::ScaleIn, "Time"},
    {BulletPart::ScaleOut, "Time"},
    {BulletPart::Breathe, "BreatheMaxScale BreatheMinScale BreatheSpeed HyperventilateTime"},
    {BulletPart::ForceScale, "ForceScale"},
    BulletPart::ReflectBarrier,
    BulletPart::ReflectWalkableArea,
    {BulletPart::Expand, "ExpandStartScale ExpandTargetScale ExpandSpeed"},
    {BulletPart::ThroughAdditionDamage, "[ApRateValue Count]"},
};

constexpr Choice debuffs[] = {
    {Debuff::SlowByForceField, "Rate During"},
    {Debuff::SlowByBleeding, "Rate During"},
    {Debuff::SlowByPendant, "Rate During"},
    {Debuff::Bleed, "During Interval [ApRateValue ApConstValue]"},
};

constexpr Choice entityParts[] = {
    {EntityPart::Shield, "ShieldValue"},
    {EntityPart::Charge, "CdTime DuringTime Rate [StartCd]"},
    {EntityPart::Summon, "EntityId Count Cd Radius CallTimes"},
    {EntityPart::DeathCreator, "EntityId Count"},
};

constexpr Choice goals[] = {
    GoalType::None,
    {GoalType::KillId, "KillId"},
    {GoalType::Time, "Time"},
    {GoalType::KillCount, "KillCount"},
};

}  // namespace game
