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

// What a Bullet does besides flying: "Index" in Components.
constexpr Choice bulletComponents[] = {
    1,                       // comes back from the edge of the screen
    {2, "ChangeRotate"},     // comes back from whom it hits
    {3, "AutoRotateSpeed"},  // turns about itself
    {4, "Time"},             // grows at the start
    {5, "Time"},             // shrinks at the end
    // breathes
    {6, "BreatheMaxScale BreatheMinScale BreatheSpeed HyperventilateTime"},
    {7, "ForceScale"},  // has this size, whatever the weapon's
    8,                  // comes back from the fence of an arena
    9,                  // comes back from where nobody can walk
    // grows, and hits as far as it is large
    {10, "ExpandStartScale ExpandTargetScale ExpandSpeed"},
    {11, "[ApRateValue Count]"},  // its first hits count more
};

// What it does to whom it hits: "Id" in DeBuff.
constexpr Choice debuffs[] = {
    {1, "Rate During"},  // three that slow, each for itself
    {2, "Rate During"},
    {3, "Rate During"},
    {4, "During Interval [ApRateValue ApConstValue]"},  // bleeding
};

// What an Entity can do besides walking: "Index" in ComponentParam.
constexpr Choice entityComponents[] = {
    {1, "ShieldValue"},                         // takes so many hits before it loses anything
    {2, "CdTime DuringTime Rate [StartCd]"},    // hurries now and then
    {3, "EntityId Count Cd Radius CallTimes"},  // calls others
    {4, "EntityId Count"},                      // leaves them where it falls
};

// How a Mission is won: "Type" in Goal.
constexpr Choice goals[] = {
    0,                 // all waves are over
    {1, "KillId"},     // one of this kind has fallen
    {2, "Time"},       // so many seconds have passed
    {3, "KillCount"},  // so many have fallen
};

}  // namespace game
