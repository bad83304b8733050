// The numbers that shape everything in a battle: attack, health, speed, the wait between two shots.
//
// A group holds the stats of one subject. Build it by merging several sources in turn. The first one that names a stat
// sets it; later ones replace it, add to it or multiply it, as the Stats table says. A stat that none of them names
// reads as its default. A group is a plain value of some 250 bytes: copy it freely.
//
//   const BulletStats shot = StatsGroup(weapon).MergeBullet(bulletId).ToBulletStats();
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/engine.h"

namespace game {

struct BulletRow;
class JsonObject;

struct StatsItem {
  int Index;  // one of StatsGroup's
  float Value;
};

// What is copied into entities and weapons.
struct WeaponStats {
  int EntityId = 0, WaveId = 0, WeaponId = 0;
  float Cd = 0;  // seconds to fill the clip
  int Trajectory = 0;
};
struct BulletStats {
  int EntityId = 0, WeaponId = 0, BulletId = 0, WaveId = 0;
  float Ap = 0;  // damage of one hit
  int ShapeType = 0;
  float ShapeRadius = 0, ShapeWidth = 0, ShapeHeight = 0, ShapeRadian = 0, ShapeRate = 0;
  float Speed = 0, SpeedRate = 0, LifeDistance = 0, LifeTime = 0;
  int HitStrength = 0, LifeDurability = 0;
  float HitInterval = 0;  // seconds until it can hit the same one again
};
struct EntityStats {
  int EntityId = 0, WaveId = 0;
  float Ap = 0;
  int64_t MaxHp = 0;
  float ShapeRadius = 0, ShapeRate = 0, MoveSpeed = 0, Mass = 0;
};

class StatsGroup {
 public:
  enum : int {
    Unknow,
    GoldPlusRate,
    NumberOfLearnSkillOnStartGame,
    DyingInvincible,
    ReselectTimesOnLearnSkill,
    ExpRate,
    ApReduce,
    ApReducePercentInGame,
    ApReducePercentOutGame,
    ApReducePercentBullet,
    ApReducePercentCollision,
    HpAutoRecoverPercent,
    AllRecoverUp,
    HpRecoverValue_Meat,
    HpRecoverPercent_Meat,
    HpRecoverPercent_LevelUp,
    CollectRange,
    CollectRangeRate,
    ApFinalAdditionPercent_BossElite,
    CritProb,
    CritValuePlus,
    SuperCritProb,
    SeckillProb,
    HitHighHpPercentApRateAddition,
    HitFullHpApRateAddition,
    MaxHp,
    MaxHpRate,
    EntityShapeRadius,
    EntityShapeRate,
    EntityMoveSpeedRoot,
    EntityMoveSpeed,
    EntityMoveSpeedRate,
    EntityMass,
    CdTime,
    CdTimeRate,
    CdTimeRateReduce,
    CdTimeLimit,
    BulletTrajectory,
    ApRoot,
    ApRate,
    Ap,
    ApFinalPercent,
    BulletShapeType,
    BulletShapeRate,
    BulletShapeRadius,
    BulletShapeWidth,
    BulletShapeHeight,
    BulletShapeRadian,
    BulletSpeed,
    BulletSpeedRate,
    BulletLifeDistance,
    BulletLifeTime,
    BulletLifeTimeRate,
    BulletHitStrength,
    BulletLifeDurability,
    BulletHitInterval,
    BulletHarm,
    Count
  };
  static std::string_view GetStatName(int index);
  static std::optional<int> TryGetStatIndex(std::string_view name);

  // The rows that it was merged from; −1: none. A group without a wave belongs to the hero's side.
  int EntityId = -1, WeaponId = -1, BulletId = -1, WaveId = -1;

  bool operator==(const StatsGroup& other) const;  // same stats of the same subject

  float GetStat(int index) const { return has(index) ? values_[size_t(index)] : defaultOf(index); }
  float GetAp() const;
  int64_t GetMaxHp() const;
  float GetMoveSpeed() const;
  float GetCd(float reduction = 0) const;  // reduction: seconds, before the rates apply; never below the limit
  float GetCollectRange() const { return GetStat(CollectRange) * GetStat(CollectRangeRate); }
  float GetDamageTaken(int damage) const;  // any damage costs at least 1

  WeaponStats ToWeaponStats() const;
  BulletStats ToBulletStats() const;
  EntityStats ToEntityStats() const;

  StatsGroup& MergeStat(int index, float value);
  StatsGroup& Merge(std::span<const StatsItem> items);
  StatsGroup& MergeGroup(const StatsGroup& other);
  StatsGroup& Accumulate(std::span<const StatsItem> items);  // added to the default, whatever the table says
  StatsGroup& SetStat(int index, float value);

  // Rows of the tables. Id 0 gives nothing.
  StatsGroup& MergeEntity(int entityId);
  StatsGroup& MergeWeapon(int weaponId);
  StatsGroup& MergeBullet(int bulletId);
  StatsGroup& MergeBullet(const BulletRow& row);
  StatsGroup& MergeWave(int waveId);

  // {"ApRate":1.2, …}. Other names are skipped. With reportUnknown, those that nobody knows are logged.
  static std::vector<StatsItem> JsonToStatsItems(const JsonObject& json, bool reportUnknown = false);
  // Sums up the values that stand among the stats without being any: "Reselect", "DarkView" …
  static void AccumulateExtraAttributes(std::map<std::string, float>& totals, const JsonObject& json);

 private:
  bool has(int index) const { return named_ >> index & 1; }
  static float defaultOf(int index);

  std::array<float, Count> values_{};
  uint64_t named_ = 0;  // bit by index
};

}  // namespace game
