// The meaning of some numbers in the tables, and the keys that the JSON object beside them needs. Both are checked.
//
// Weapon classes and monster controllers have their numbers in their own .cpp: registerWeapon<Weapon_Garlic>(3, …).
#pragma once

#include <string_view>

namespace game {

// Type of an Entity.
enum class EntityKind {
  Hero,
  Ordinary,
  Elite,      // hits push it back
  Boss,       // the waves wait until it is defeated
  Wall,       // surrounds a boss's arena; can't be damaged
  Roadblock,  // a crate or similar
  ClonedBoss  // is hit like a boss, but the waves don't wait for it
};

// weapon_skill_id of the weapons that the hero holds. They come with equipment and are never offered.
namespace HeldWeapon {
enum : int {
  Shotgun = 1,       // Pepper Mill
  Knife = 4,         // Garden Shears
  Kunai = 11,        // Glow Darts
  Lightsaber = 15,   // Comet Brolly
  BaseballBat = 34,  // Rolling Pin
  Revolver = 35      // Cork Popper
};
constexpr int All[] = {Shotgun, Knife, Kunai, Lightsaber, BaseballBat, Revolver};
}  // namespace HeldWeapon

// LaunchType of a Weapon: how many shots of its clip are fired at once.
enum class LaunchType {
  None = -1,  // doesn't fire by itself
  All,
  Some,  // LaunchParam of them
  Share  // LaunchParam percent of the rest
};

// MainParamCreatorID of a Weapon and "MainLauncherId" of a Bullet: where a shot goes.
enum class MainLauncher {
  Straight = 1,      // at its target
  Satellite,         // in circles around the hero
  Parabola,          // up and down again
  Const,             // stays where the target is
  OffsetWithPlayer,  // moves with the hero
  Bezier             // in an arc to the target
};

// SubParamCreatorID of a Weapon and "SubLauncherId" of a Bullet: how several shots are arranged. 0: not at all.
enum class SubLauncher {
  Sector = 100,  // a fan
  FlyBack,       // each turns round and comes back
  Circle,        // in all directions
  FollowPlayer,
  TrackPlayer,  // follows the hero for a while
  Sin,          // in a wavy line
  Arc,
  SatelliteConst = 200,  // in circles around the point where it was fired
  FireBomb = 600,        // into a circle around the hero
  Drone                  // from a companion to somewhere near its target
};

// "TargetType" of a Weapon and of a Bullet: what it aims at.
enum class TargetType {
  Hero,
  NearestEnemy,
  AnyEnemy,  // in view
  Aim,       // in the hero's direction
  Anywhere,
  Here,
  AwayFromHero,
  AimedEnemy  // the one closest to the hero's direction
};

// ShapeType of a Bullet: the area in which it hits, and the content of ShapeParam.
namespace BulletShape {
enum : int {
  Circle,  // radius
  Box,     // width, height
  View,    // a box the size of the visible area
  Sector   // radius, degrees
};
}

// "Index" in Components of a Bullet: what it does besides flying.
enum class BulletPart {
  ReflectScreen = 1,  // bounces off the edge of the screen
  ReflectEnemy,       // bounces off the enemies that it hits
  AutoRotate,         // spins
  ScaleIn,            // grows at the start
  ScaleOut,           // shrinks at the end
  Breathe,
  ForceScale,            // has this size, whatever the weapon's size is
  ReflectBarrier,        // bounces off the fence of an arena
  ReflectWalkableArea,   // bounces off areas where nobody can walk
  Expand,                // grows, together with its hit area
  ThroughAdditionDamage  // its first hits do more damage
};

// "Id" in DeBuff of a Bullet: its effect on whatever it hits. Three of them slow the target, each on its own.
enum class Debuff { SlowByForceField = 1, SlowByBleeding, SlowByPendant, Bleed };

// "Index" in ComponentParam of an Entity: what it can do besides walking.
enum class EntityPart {
  Shield = 1,   // blocks a number of hits
  Charge,       // speeds up now and then
  Summon,       // summons others
  DeathCreator  // leaves others behind when it dies
};

// "Type" in Goal of a Mission: how it is won.
enum class GoalType {
  None,      // survive all waves
  KillId,    // kill one monster of this kind
  Time,      // survive this many seconds
  KillCount  // kill this many monsters
};

// item_type of a BattleItem: what happens when the hero touches it.
namespace BattleItemType {
enum : int {
  Experience = 1,
  Meat,
  Gold,
  Magnet,  // pulls all dew to the hero
  ScreenBomb,
  SmallPresent,
  FinePresent,
  GrandPresent,
  Equipment = 11,
  Scroll  // a pattern
};
constexpr bool IsPresent(int type) { return type >= SmallPresent && type <= GrandPresent; }
}  // namespace BattleItemType

// TaskType of a SevenDayTask: the task for the first week, and what Need counts.
enum class CarnivalTaskType {
  eLoginDay = 1,
  eStageThrough,  // a chapter
  eLevelAchieve,
  eTalentLight,
  eBigTalentLight,
  eAnyEquipQuality,
  eAllEquipQuality,  // all worn pieces
  eAnyEquipLevel,
  eAllEquipLevel,
  eMonsterKill,
  eCoinCost,
  eDiamondCost,
  eDiamondBoxOpened
};

// AccumulationType of a task: what the player does. The server counts it, except for the chapter and the level, which
// it knows.
enum class Deed {
  Visit = 1,
  Battle,
  Win,
  Kill,
  Upgrade,
  Box,
  GoldSpent,
  DiamondsSpent,
  Harvest,
  QuickHarvest,
  GoldRun,
  Trial,
  Stall,
  Merge,
  Talent,
  Chapter,
  Task,
  LargeKill,
  Level
};

// Jump of a task: the page that its button opens.
enum class TaskPage { None, Home, Gear, Shop, DailyRuns, Merging, Trials };

// JumpType of an Item: where the player gets more of it.
namespace ItemSource {
enum : int {
  Diamonds = 1,  // the shop's section for them; hidden if the shop can't take money
  Gold,          // the shop's section for it
  Chapter,
  ChapterGifts,  // without a button
  Sparks,
  Trials
};
}

// MissionType of a DailyConfig: the kind of a daily run.
namespace DailyRunType {
enum : int { Gold = 1 };
}

// One of the numbers, and the keys that it needs. Keys in brackets are optional.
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
