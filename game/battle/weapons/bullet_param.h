// How a bullet starts to move: one of these values, from which the factory gives it its path.
#pragma once

#include <variant>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

// Like the structs below, a plain aggregate that can be filled by position, as in
// BulletParam_Const{now}, so swapping two fields of the same type would change meanings without a
// compile error. It comes first in the variant, so a default-constructed BulletParam is a
// BulletParam_Const at 0, 0.
struct BulletParam_Const {  // stays where it is made
  vec2 position{0};
};
struct BulletParam_Straight {
  vec2 Direction{0};
};
struct BulletParam_StraightFlyBack {  // returns to a character after ReflectCount bounces
  vec2 Direction{0};
  int ReflectCount = 0, GoIndex = 0;
};
struct BulletParam_Arc {
  vec2 Direction{0};
  float Angle = 0;
};
// The scales start at 1, the factor that changes nothing; the other numbers in these structs start
// at 0.
struct BulletParam_Sin {
  float ZScale = 1, XScale = 1;
  vec2 Direction{0};
};
struct BulletParam_Sector {
  float StartAngle = 0, MaxAngle = 0, AngleSpeed = 0;
};
struct BulletParam_Parabola {
  float Angle = 0, Gravity = 0;
};
// Both are vec2, so the order matters when they are filled by position: Target first, then Middle.
struct BulletParam_Bezier {
  vec2 Target{0}, Middle{0};
};
struct BulletParam_Deflection {
  float AngleSpeed = 0, AngleSpeedReduce = 0, CurrentAngle = 0;
};
struct BulletParam_FlyBack {
  vec2 Direction{0};
  float Acceleration = 0;
};
struct BulletParam_TrackPlayer {
  float IgnoreTrackDuration = 0, LimitAngle = 0, TotalAngle = 0;
  vec2 StartDirection{0};
};
// Has no data: that the variant holds this type says it all.
struct BulletParam_FollowPlayer {};
struct BulletParam_OffsetWithPlayer {};  // keeps its offset from the hero
struct BulletParam_AppearAtPlayer {
  vec2 AppearOps{0}, StartDirection{0};
};
struct BulletParam_WhistleArrow {
  float AngleSpeed = 0;
};
struct BulletParam_Satellite {
  float Distance = 0, CurrentAngle = 0, DistanceAddition = 0;
  bool IsPlayerPos = false;
  vec2 StartPos{0};
};
struct BulletParam_EnemySatellite {
  float Radius = 0, AngleSpeed = 0, CurrentAngle = 0;
  int GoIndex = 0;
};
// Starts with the same four fields as BulletParam_EnemySatellite but isn't derived from it, so
// code that picks one by type doesn't get the other.
struct BulletParam_EnemySatelliteAddition {
  float Radius = 0, AngleSpeed = 0, CurrentAngle = 0;
  int GoIndex = 0;
  bool Expend = false, Shrink = false;
  float TriggerExpendRadius = 0, TriggerShrinkRadius = 0, RadiusAddition = 0;
};

using BulletParam =
    std::variant<BulletParam_Const, BulletParam_Straight, BulletParam_StraightFlyBack, BulletParam_Arc, BulletParam_Sin,
                 BulletParam_Sector, BulletParam_Parabola, BulletParam_Bezier, BulletParam_Deflection,
                 BulletParam_FlyBack, BulletParam_TrackPlayer, BulletParam_FollowPlayer, BulletParam_OffsetWithPlayer,
                 BulletParam_AppearAtPlayer, BulletParam_WhistleArrow, BulletParam_Satellite,
                 BulletParam_EnemySatellite, BulletParam_EnemySatelliteAddition>;

}  // namespace game
