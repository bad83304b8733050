// Components of characters, some shared with bullets. Bullets and pickups have headers of their own.
//
// Components are plain data without behaviour. Positions and directions are vec2: x and z on the ground. A character's
// body lies in its slot of GoManager; Translation is a copy of its position, for loops over thousands.
#pragma once

#include "engine/base/maths.h"
#include "engine/ecs/table.h"
#include "game/battle/stats/stats_group.h"

namespace game {

// One bit for each tag or behaviour of that name, for loops that already have an entity's CId at hand.
namespace ComponentFlags {

constexpr int64_t bit(int number) { return int64_t(1) << number; }

constexpr int64_t CItemGuideData = bit(0);
constexpr int64_t CSystemKill = bit(1);  // removed, not killed: it leaves nothing behind
constexpr int64_t CWall = bit(2);
constexpr int64_t CRoadblock = bit(3);
constexpr int64_t CElite = bit(4);
constexpr int64_t CBoss = bit(5);
constexpr int64_t CBossCloned = bit(6);
constexpr int64_t CEntityEnemy = bit(10);
constexpr int64_t CEnemyNoCollision = bit(11);  // doesn't hurt the hero by touch
constexpr int64_t CUnselectable = bit(12);
constexpr int64_t CUnHittable = bit(13);
constexpr int64_t CRollingOver = bit(14);
constexpr int64_t CDeathCreator = bit(15);
constexpr int64_t CCrushed = bit(16);  // killed by a boss: drops what it would drop, but is no kill of the hero
constexpr int64_t CBulletEnemy = bit(30);
constexpr int64_t CBulletPropertyData = bit(31);
constexpr int64_t CBulletReflectEnemy = bit(32);
constexpr int64_t CBulletMoveStraight = bit(33);
constexpr int64_t CBulletReflectScreen = bit(34);
constexpr int64_t CBulletReflectWalkableArea = bit(35);
constexpr int64_t CBulletReflectRectangle = bit(36);
constexpr int64_t CBulletDeBuffDeceleration_ForceField = bit(37);
constexpr int64_t CBulletDeBuffDeceleration_Bleed = bit(38);
constexpr int64_t CBulletDeBuffDeceleration_Pendant = bit(39);
constexpr int64_t CBulletDeBuffBleed = bit(40);
constexpr int64_t CBulletThroughAdditionDamage = bit(41);
constexpr int64_t CBulletReflectCounter = bit(42);

constexpr int64_t Things = CWall | CRoadblock;  // can be hit and destroyed, but aren't monsters

constexpr bool ContainFlags(int64_t value1, int64_t value2) { return (value1 & value2) != 0; }
constexpr bool ContainBoss(int64_t value) { return ContainFlags(value, CBoss); }
constexpr bool ContainWall(int64_t value) { return ContainFlags(value, CWall); }
constexpr bool ContainBossAndElite(int64_t value) { return ContainFlags(value, CBoss | CElite); }

}  // namespace ComponentFlags

namespace Camp {
enum : int {
  Player = 1,
  Enemy = 2,
  Npc = 4,
  Wall = 8,
  PlayerHitCamp = Enemy | Npc | Wall,  // camps that its bullets may hit
  EnemyHitCamp = Player | Wall,
  WallHitCamp = Player
};
}

enum class EntityBehaviourType {
  Player,
  EnemyStone,  // stands still and hurts nobody
  EnemyFollow,
  EnemyStraightMoveToPlayer,  // towards where the hero was when it appeared
  EnemyStraightMoveUp,
  EnemyStraightMoveDown,
  EnemyStraightMoveLeft,
  EnemyStraightMoveRight,
  EnemyMonoControl  // moved by its controller
};

// On every entity.

struct CId {
  int Index = 0;     // slot of a character, or a bullet's own number
  int EntityId = 0;  // row of Entity, Bullet or BattleItem
  int64_t ComponentFlags = 0;
};
struct CCamp {
  int Value = 0;
};
struct CDestroy {  // set it to end the entity; the systems that remove it handle the consequences
  bool Destroy = false;
};
struct CInterval {  // a clock that stops when it has run out
  float MaxTime = 0, Counter = 0;
  bool Ok() const { return MaxTime <= Counter; }
};

// Characters.

struct Translation {
  vec2 Value{0};
};
struct CEntityShapeData {
  float Radius = 0;
};
struct CHp {
  int64_t Value = 0;
};
struct CShield {
  int Value = 0;
};
struct CHitBack {
  int Strength = 0;  // of a push; falls by one each frame; −1: none
};
struct CEntityMoveSpeed {
  float MoveSpeed = 0, MoveSpeedLimit = 0;
};
struct CEntityMoveData {
  vec2 NextPos{0};            // proposed for this frame
  bool UseTransform = false;  // jumps there at once, past everybody
};
struct CEntityProperty {
  game::EntityStats EntityStats;
  bool CanHitBack = false;
  int EntityCounter = 0;
  int DestroyCreateBulletWeaponId = 0;  // fired where it dies
};
struct CRollingOver {
  bool FaceRight = true, IgnoreEcs = false;  // IgnoreEcs: its controller turns it
};

struct CEntityPlayer {};
struct CEntityEnemy {};
struct CEntityMonoControl {};
struct CNormal {};
struct CElite {};
struct CBoss {};
struct CBossCloned {};
struct CRoadblock {};
struct CWall {};
struct CUnHittable {};
struct CUnselectable {};

struct CEnemyMoveFollow {};
struct CEnemyMoveStraight {
  vec2 Direction{0};
};
struct CEnemyOutScreenDestroy {
  float HorOverflow = 0, VerOverflow = 0;
};
struct CDestroyDelay {  // it is dead and about to be removed
  float During = 0;
};

struct CDestroyWithEntity {  // it is removed when this character's slot is released
  int EntityIndex = 0;
};

struct CDebuffDeceleration {  // three slows that multiply
  float ForceFiledTime = 0, ForceFiledRate = 1, PendantTime = 0, PendantRate = 1, BleedTime = 0, BleedRate = 1;
  float GetForceFiledRate() const { return ForceFiledTime > 0 ? ForceFiledRate : 1; }
  float GetPendantRate() const { return PendantTime > 0 ? PendantRate : 1; }
  float GetBleedRate() const { return BleedTime > 0 ? BleedRate : 1; }
  float GetRate() const { return GetForceFiledRate() * GetPendantRate() * GetBleedRate(); }
};
struct CDebuffBleed {
  int WeaponId = 0;
  float Interval = 0;
  int Value = 0;                        // damage each time
  float Time = 0, IntervalCounter = 0;  // time left; time until the next damage
};
struct CBuffAcceleration {
  float Time = 0, Rate = 1;
  float GetRate() const { return Time > 0 ? Rate : 1; }
};
struct CBuffIntermittentCharge {
  float CdTime = 0, DuringTime = 0, Rate = 1, Counter = 0;
};
struct CSummon {
  int EntityId = 0, Count = 0;
  float Cd = 0, Radius = 0, Counter = 0;
  int CallTimes = 0;  // calls left
  bool Calling = false;
};

// A weapon that an enemy or a bullet carries and that fires by itself.
struct CWeaponData {
  int LaunchType = 0, LaunchParam = 0;
  float LaunchTriggerInterval = 0;
  int BulletId = 0;
  game::WeaponStats WeaponStats;
  vec2 EntityCorrectOffset{0};
  float ReloadCounter = 0, TriggerCounter = 0;
  int ClipTrajectory = 0;
  bool Ready = false;
};

// A monster that appears when its time has run out. Until then it lives in a world of its own.
struct CDelayCallEntity {
  int EntityId = 0;
  vec2 Pos{0};
  EntityBehaviourType Type = EntityBehaviourType::EnemyFollow;
  float Counter = 0;
};

// One hit, as reported by HitEvents and KillEvents of the battle.
struct HitEventData {
  int BulletEntityId = 0;  // row of the bullet
  ecs::Entity Entity;
  int64_t HitEntityComponentFlags = 0;
  vec2 Pos{0};  // of kills only
  bool IsCrit = false;
};

}  // namespace game
