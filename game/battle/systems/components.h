// What characters are made of, and what they share with bullets. Bullets have a header of their own, pickups too.
//
// Components are plain data without behaviour. Places and directions are vec2: x and z of the ground. Every character
// has a slot in GoManager, which holds its body; Translation is the copy that loops over thousands read.
#pragma once

#include "engine/base/maths.h"
#include "engine/ecs/table.h"
#include "game/battle/stats/stats_group.h"

namespace game {

// Bits that stand for tags and behaviours of the same name, for loops that have an entity's CId in hand already.
namespace ComponentFlags {

constexpr int64_t bit(int number) { return int64_t(1) << number; }

constexpr int64_t CItemGuideData = bit(0);
constexpr int64_t CSystemKill = bit(1);  // taken away, not killed: it leaves nothing behind
constexpr int64_t CWall = bit(2);
constexpr int64_t CRoadblock = bit(3);
constexpr int64_t CElite = bit(4);
constexpr int64_t CBoss = bit(5);
constexpr int64_t CBossCloned = bit(6);
constexpr int64_t CEntityEnemy = bit(10);
constexpr int64_t CEnemyNoCollision = bit(11);  // does not hurt the hero by touching him
constexpr int64_t CUnselectable = bit(12);
constexpr int64_t CUnHittable = bit(13);
constexpr int64_t CRollingOver = bit(14);
constexpr int64_t CDeathCreator = bit(15);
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

constexpr int64_t Things = CWall | CRoadblock;  // they can be hit and end, but are nobody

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
  PlayerHitCamp = Enemy | Npc | Wall,  // whom bullets of the camp may hit
  EnemyHitCamp = Player | Wall,
  WallHitCamp = Player
};
}

enum class EntityBehaviourType {
  Player,
  EnemyStone,  // stands where it is and hurts nobody
  EnemyFollow,
  EnemyStraightMoveToPlayer,  // to where the hero stood when it came
  EnemyStraightMoveUp,
  EnemyStraightMoveDown,
  EnemyStraightMoveLeft,
  EnemyStraightMoveRight,
  EnemyMonoControl  // moved by its controller
};

// Everything.

struct CId {
  int Index = 0;     // a character's slot; of a bullet a number of its own
  int EntityId = 0;  // row of Entity, Bullet or BattleItem
  int64_t ComponentFlags = 0;
};
struct CCamp {
  int Value = 0;
};
struct CDestroy {  // set by whoever ends the entity; the systems that remove it see to the consequences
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
  int Strength = 0;  // of a push, one less each frame; −1: none
};
struct CEntityMoveSpeed {
  float MoveSpeed = 0, MoveSpeedLimit = 0;
};
struct CEntityMoveData {
  vec2 NextPos{0};            // proposed for this frame
  bool UseTransform = false;  // goes there at once, past everybody
};
struct CEntityProperty {
  game::EntityStats EntityStats;
  bool CanHitBack = false;
  int EntityCounter = 0;
  int DestroyCreateBulletWeaponId = 0;  // fired where it falls
};
struct CRollingOver {
  bool FaceRight = true, IgnoreEcs = false;  // the second: its controller turns it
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
struct CDestroyDelay {  // it has fallen and is on its way out
  float During = 0;
};

struct CDestroyWithEntity {  // it goes when this character's slot is given back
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
  int Value = 0;                        // each time
  float Time = 0, IntervalCounter = 0;  // left; until the next time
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
  int CallTimes = 0;  // left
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

// A monster that comes when its time has run out, in a world of its own.
struct CDelayCallEntity {
  int EntityId = 0;
  vec2 Pos{0};
  EntityBehaviourType Type = EntityBehaviourType::EnemyFollow;
  float Counter = 0;
};

// One hit that did damage, for whoever listens to HitEvents and KillEvents of the battle.
struct HitEventData {
  int BulletEntityId = 0;  // row of the bullet
  ecs::Entity Entity;
  int64_t HitEntityComponentFlags = 0;
  vec2 Pos{0};  // of kills; of a hit on the hero where the bullet was
  bool IsCrit = false;
};

}  // namespace game
