// The components of bullets. Every bullet has the core; its row and the way it was fired add the rest.
//
// A bullet moves in two steps: in one frame its path proposes NextPos; in the next frame that position is tested for
// hits and then taken. So a bullet hits where it is about to be drawn.
#pragma once

#include <limits>

#include "game/battle/systems/components.h"

namespace game {

// The core.

struct CBulletTransformData {
  vec2 Position{0};
  float Angle = 0, Scale = 1;
};
struct CBulletMoveData {
  static constexpr float none = std::numeric_limits<float>::quiet_NaN();
  vec2 NextPos{0};
  vec2 CorrectPos{none};  // in place of NextPos, for one frame
  vec2 GetPos() const {   // by component: choosing between whole vectors would keep loops from vectorising
    const bool corrected = CorrectPos.x == CorrectPos.x;
    return {corrected ? CorrectPos.x : NextPos.x, corrected ? CorrectPos.y : NextPos.y};
  }
};
struct CBulletShapeData {
  int ShapeType = 0;  // 0 circle, 1 and 2 box, 3 sector
  float CubeWidth = 0, CubeHeight = 0, CubeAngle = 0;
  float CircleRadius = 0;                       // of a sector too
  float SectorMarkAngle = 0, SectorRadian = 0;  // one edge, and how far it opens from there; both in degrees
};
struct CBulletHitThrough {
  int Value = -1;  // hits left; below 1 unlimited against characters, below 0 against bullets
};
struct CBulletRecentHits {  // characters it has just hit; BulletManager keeps those that don't fit in here
  struct Hit {
    int slot = -1;
    float until = 0;  // in battle time
  };
  Hit hits[3];
  float interval = 0;  // HitInterval of its stats
  bool more = false;
};

// Shared by all bullets that were fired alike. The factory keeps these records until the battle ends.
struct BulletProperty {
  game::WeaponStats WeaponStats;
  game::BulletStats BulletStats;
  bool IgnoreMass = false;
  bool DestroyCreateBullet = false;  // fires others when it ends
  int FxHitId = 0, HitColorType = 0, HitSoundId = 0, FxDestroyId = 0;
};
struct CBulletPropertyData {
  const BulletProperty* Shared = nullptr;
  int CritUnifiedValue = 0;  // an EnumCritUnified
  const BulletProperty* operator->() const { return Shared; }
};
struct CBulletHero {
  int EntityId = 0;  // who fired it
};
struct CBulletEnemy {
  int EntityId = 0;
};
struct CBulletNoCollision {};
struct CBulletCollisionDestroy {  // only on bullets that can meet bullets of the other side
  int Value = 0;                  // kinds, as bits: two bullets meet if they share one
};

// How it ends.

struct CBulletTimeDispose {};  // when its CInterval runs out
struct CBulletDistanceDispose {
  float SurplusDistance = 0;
};
struct CBulletDestroyWithWeaponId {
  int WeaponId = 0;
};

// What it does besides flying.

struct CBulletReflectScreen {};
struct CBulletReflectWalkableArea {};
struct CBulletReflectRectangle {
  int LastRefXAxis = 0, LastRefYAxis = 0;  // 4 left, 8 right; 1 top, 2 bottom
};
struct CBulletReflectBarrier {
  float Counter = 0;
};
struct CBulletReflectCounter {
  int Value = 0;  // bounces left
};
struct CBulletReflectEnemy {
  bool ChangeRotate = false;
};
struct CAutoRotate {
  float Speed = 0, Angle = 0;
};
struct CBulletRotateByMoveDirection {};
struct CBulletScaleIn {
  float Time = 0;
};
struct CBulletScaleOut {
  float Time = 0;
};
struct CBulletExpand {
  float RootScale = 1, StartScale = 0, TargetScale = 1, ExpandSpeed = 0;
  float CubeWidth = 0, CubeHeight = 0, CircleRadius = 0;
  float CurrentScale = 0;
};
struct CBreathe {
  float MaxScale = 1, MinScale = 1, Speed = 0, HyperventilateTime = 0;
  bool IsBreatheIn = false;
  float Timer = 0;
};
struct CBulletThroughAdditionDamage {
  float ApRate = 1;
  int Count = 1;  // hits that it still applies to
};
struct CBulletDebuffDeceleration_ForceField {
  float Time = 0, Rate = 1;
};
struct CBulletDebuffDeceleration_Bleed {
  float Time = 0, Rate = 1;
};
struct CBulletDebuffDeceleration_Pendant {
  float Time = 0, Rate = 1;
};
struct CBulletDebuffBleed {
  float During = 0, Interval = 0, Ap = 0;
};

// Paths. A bullet without one stays where it is.

struct CBulletMoveStraight {
  vec2 Direction{0};
  float Speed = 0;
};
struct CBulletMoveArc {
  float Angle = 0, Speed = 0;
  vec2 Direction{0};  // turns by Angle per second
};
struct CBulletMoveSin {
  float ZScale = 0, XScale = 0;
  vec2 Direction{0}, StartPos{0};
  float Speed = 0, X = 0;  // X: distance travelled so far
};
struct CBulletMoveSector {
  float MoveSpeed = 0, LeftAngle = 0;
};
struct CBulletMoveParabola {
  vec2 StartPos{0};
  float XSpeed = 0, ZSpeed = 0, G = 0, Value = 0;  // Value: seconds so far
};
struct CBulletMoveBezier {
  float Time = 0;
  vec2 StartPos{0}, EndPos{0}, MiddlePos{0};
  float Value = 0;  // seconds so far
};
struct CBulletMoveDeflection {
  float MoveSpeed = 0, AngleSpeedReduce = 0, CurrentAngle = 0, CurrentAngleSpeed = 0;
};
struct CBulletMoveFlyBack {
  vec2 Direction{0};
  float Acceleration = 0, Value = 0;  // Value: speed, which turns negative
};
struct CBulletMoveStraightFlyBack {
  bool IsActive = false;
  int GoIndex = 0;  // slot of the character that it returns to
  float Speed = 0;
};
struct CBulletMoveTrackPlayer {
  float Speed = 0, IgnoreTrackDuration = 0, LimitAngle = 0, TotalAngle = 0;
  vec2 CurrentDirection{0};
};
struct CBulletMoveFollowPlayer {
  float MoveSpeed = 0;
};
struct CBulletMoveWithPlayerPos {
  vec2 OffsetValue{0};
};
struct CBulletAppearAtPlayer {
  vec2 AppearPos{0}, CurrentDirection{0};
};
struct CBulletMoveWhistleArrow {
  float AngleSpeed = 0, MoveSpeed = 0;
  int TargetId = 0;  // a slot; 0: none
  float CurrentAngle = 0, MaxHitTime = 0;
};
struct CBulletMoveSatellite {
  float AngleSpeed = 0, Distance = 0;
  bool IsFollowPlayer = false;
  vec2 StartPos{0};
  float CurrentAngle = 0, DistanceAddition = 0;  // DistanceAddition: per second
};
struct CBulletMoveSatelliteEnemy {
  float AngleSpeed = 0, Radius = 0;
  int GoIndex = 0;
  float CurrentAngle = 0;
  vec2 CurrentPos{0};  // of the centre
};
struct CBulletMoveSatelliteEnemyDeflection {
  bool Expend = false, Shrink = false;
  float ExpendRadius = 0, ShrinkRadius = 0, Speed = 0;  // Speed: per second
  float RadiusAddition = 0;                             // current value
  bool IsPositive = false;
};

}  // namespace game
