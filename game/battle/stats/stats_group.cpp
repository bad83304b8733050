/*
 * Collects stats from table rows, JSON and other groups into one array of floats, and computes
 * attack, health, speed and waiting time from it. The Merge methods for rows set the id of their
 * source and pass lists of items on to MergeStat, which stores a stat on its first mention and
 * afterwards follows the rule of the Stats table. A bit mask records which stats were named;
 * reading any other one gives its default. The order of merging therefore matters. The To methods
 * come last and copy the results into plain structs.
 */
#include "game/battle/stats/stats_group.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <unordered_map>

#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/tables/choices.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"
#include "game/tables/stats.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// The position of a name is its stat's index, so this list must keep the order of the enum in the
// header.
constexpr std::array<std::string_view, StatsGroup::Count> names = {
    "Unknow",
    "GoldPlusRate",
    "NumberOfLearnSkillOnStartGame",
    "DyingInvincible",
    "ReselectTimesOnLearnSkill",
    "ExpRate",
    "ApReduce",
    "ApReducePercentInGame",
    "ApReducePercentOutGame",
    "ApReducePercentBullet",
    "ApReducePercentCollision",
    "HpAutoRecoverPercent",
    "AllRecoverUp",
    "HpRecoverValue_Meat",
    "HpRecoverPercent_Meat",
    "HpRecoverPercent_LevelUp",
    "CollectRange",
    "CollectRangeRate",
    "ApFinalAdditionPercent_BossElite",
    "CritProb",
    "CritValuePlus",
    "SuperCritProb",
    "SeckillProb",
    "HitHighHpPercentApRateAddition",
    "HitFullHpApRateAddition",
    "MaxHp",
    "MaxHpRate",
    "EntityShapeRadius",
    "EntityShapeRate",
    "EntityMoveSpeedRoot",
    "EntityMoveSpeed",
    "EntityMoveSpeedRate",
    "EntityMass",
    "CdTime",
    "CdTimeRate",
    "CdTimeRateReduce",
    "CdTimeLimit",
    "BulletTrajectory",
    "ApRoot",
    "ApRate",
    "Ap",
    "ApFinalPercent",
    "BulletShapeType",
    "BulletShapeRate",
    "BulletShapeRadius",
    "BulletShapeWidth",
    "BulletShapeHeight",
    "BulletShapeRadian",
    "BulletSpeed",
    "BulletSpeedRate",
    "BulletLifeDistance",
    "BulletLifeTime",
    "BulletLifeTimeRate",
    "BulletHitStrength",
    "BulletLifeDurability",
    "BulletHitInterval",
    "BulletHarm",
};
// A list that is too short leaves empty names at its end, which this catches. It can't notice two
// names that were swapped.
static_assert(!names.back().empty());

// These may stand among the stats in JSON. They have no index, so JsonToStatsItems drops them
// without a report and AccumulateExtraAttributes adds them up.
constexpr std::string_view extraNames[] = {
    "Reselect",      "Talent",          "DarkView",        "EquipmentPercent_BaseValue",
    "MonsterHunter", "MonsterDevourer", "MonsterPredator", "MonsterResearcher"};

bool isExtra(std::string_view name) {
  return std::find(std::begin(extraNames), std::end(extraNames), name) != std::end(extraNames);
}

// The first three values match MergeType in the table: 0, 1 and 2. Keep is the fallback and leaves
// the first value as it is.
enum Merging : int8_t { Replace, Add, Multiply, Keep };

// How each stat is merged, by index, as the Stats table says. Reads the table again after it was reloaded.
const std::array<Merging, StatsGroup::Count>& mergings() {
  static std::array<Merging, StatsGroup::Count> known;
  static const StatsRow* from = nullptr;
  const auto& rows = CsvAssistant::GetStatsCsv().GetTable();
  // The address of the rows tells whether the table was loaded anew. Null never counts as known:
  // otherwise a table without data would match the initial null, and the zeroed array would read
  // as Replace instead of Keep.
  if (rows.data() == from && from) return known;
  from = rows.data();
  // Stats without a row in the table stay at Keep, as do those whose MergeType is out of range.
  known.fill(Keep);
  for (const StatsRow& row : rows) {
    if (const auto index = StatsGroup::TryGetStatIndex(row.Attribute)) {
      known[size_t(*index)] = row.MergeType >= Replace && row.MergeType < Keep ? Merging(row.MergeType) : Keep;
    }
  }
  return known;
}

}  // namespace

std::string_view StatsGroup::GetStatName(int index) {
  if (index >= 0 && index < Count) return names[size_t(index)];
  GLog::LogError("Get stats name failed. Index - {0}.", index);
  return {};
}

std::optional<int> StatsGroup::TryGetStatIndex(std::string_view name) {
  static const std::unordered_map<std::string_view, int> indexes = [] {
    std::unordered_map<std::string_view, int> made;
    // The index is the distance from the start of the array, so the loop has to go by reference; a
    // copy would have an unrelated address.
    for (const std::string_view& known : names) made.emplace(known, int(&known - names.data()));
    return made;
  }();
  const auto found = indexes.find(name);
  return found == indexes.end() ? std::nullopt : std::optional(found->second);
}

// Rates that are multiplied start at 1, so that a stat nobody named doesn't turn the product into
// 0: MaxHp 100 without a MaxHpRate gives 100. CdTimeRateReduce is subtracted and so starts at 0.
float StatsGroup::defaultOf(int index) {
  switch (index) {
    case GoldPlusRate:
    case ExpRate:
    case AllRecoverUp:
    case CollectRangeRate:
    case MaxHpRate:
    case EntityShapeRate:
    case EntityMoveSpeedRate:
    case CdTimeRate:
    case ApRate:
    case BulletShapeRate:
    case BulletSpeedRate:
    case BulletLifeTimeRate:
      return 1;
    case BulletLifeDurability:
      return -1;
    default:
      return 0;
  }
}

// Compares bytes, so equal NaNs match while 0 and −0 differ. The mask counts too: a stat that was
// set to its default differs from one that was never named.
bool StatsGroup::operator==(const StatsGroup& other) const {
  return std::memcmp(&values_, &other.values_, sizeof values_) == 0 && named_ == other.named_ &&
         EntityId == other.EntityId && WeaponId == other.WeaponId && BulletId == other.BulletId &&
         WaveId == other.WaveId;
}

// With root 10, Ap 5, rate 1.2 and final percent 0.5 this is 15 × 1.2 × 1.5 = 27. Without a
// positive root it is 0, whatever the bonuses are.
float StatsGroup::GetAp() const {
  const float root = GetStat(ApRoot);
  return root > 0 ? (root + GetStat(Ap)) * GetStat(ApRate) * (GetStat(ApFinalPercent) + 1) : 0;
}

int64_t StatsGroup::GetMaxHp() const { return saturated<int64_t>(GetStat(MaxHp) * GetStat(MaxHpRate)); }

// As with attack, a bonus alone moves nothing: the root must be positive.
float StatsGroup::GetMoveSpeed() const {
  const float root = GetStat(EntityMoveSpeedRoot);
  return root > 0 ? (root + GetStat(EntityMoveSpeed)) * GetStat(EntityMoveSpeedRate) : 0;
}

// The sign of the reduction doesn't matter. With CdTime 2, reduction 0.5, rate 1 and rate
// reduction 0.2 it is 1.5 × 0.8 = 1.2 seconds, unless the limit is higher.
float StatsGroup::GetCd(float reduction) const {
  const float seconds = (GetStat(CdTime) - std::abs(reduction)) * (GetStat(CdTimeRate) - GetStat(CdTimeRateReduce));
  const float least = GetStat(CdTimeLimit);
  return seconds >= least ? seconds : least;  // the limit also replaces NaN
}

// The flat part comes off first, then the percentages, which are fractions: 50 damage with
// ApReduce 10, 0.2 outside and 0.5 inside the game costs 40 × 0.8 × 0.5 = 16. If ApReduce exceeds
// the damage, 1 remains.
float StatsGroup::GetDamageTaken(int damage) const {
  if (damage == 0) return 0;
  return std::max(1.f, (float(damage) - GetStat(ApReduce)) * (1 - GetStat(ApReducePercentOutGame)) *
                           (1 - GetStat(ApReducePercentInGame)));
}

WeaponStats StatsGroup::ToWeaponStats() const {
  return {EntityId, WaveId, WeaponId, GetCd(), saturated<int>(GetStat(BulletTrajectory))};
}

// The rates are already applied to the sizes, speed and lifetime here. ShapeRate and SpeedRate go
// along as well, but multiplying by them again would count them twice. The angle isn't scaled, and
// a bullet without BulletHarm carries no attack.
BulletStats StatsGroup::ToBulletStats() const {
  const float size = GetStat(BulletShapeRate), speed = GetStat(BulletSpeedRate);
  return {.EntityId = EntityId,
          .WeaponId = WeaponId,
          .BulletId = BulletId,
          .WaveId = WaveId,
          .Ap = GetStat(BulletHarm) > 0 ? GetAp() : 0,
          .ShapeType = saturated<int>(GetStat(BulletShapeType)),
          .ShapeRadius = size * GetStat(BulletShapeRadius),
          .ShapeWidth = size * GetStat(BulletShapeWidth),
          .ShapeHeight = size * GetStat(BulletShapeHeight),
          .ShapeRadian = GetStat(BulletShapeRadian),
          .ShapeRate = size,
          .Speed = speed * GetStat(BulletSpeed),
          .SpeedRate = speed,
          .LifeDistance = GetStat(BulletLifeDistance),
          .LifeTime = GetStat(BulletLifeTime) * GetStat(BulletLifeTimeRate),
          .HitStrength = saturated<int>(GetStat(BulletHitStrength)),
          .LifeDurability = saturated<int>(GetStat(BulletLifeDurability)),
          .HitInterval = GetStat(BulletHitInterval)};
}

// Unlike that of a bullet, the radius is passed on unscaled, with its rate beside it.
EntityStats StatsGroup::ToEntityStats() const {
  return {EntityId,
          WaveId,
          GetAp(),
          GetMaxHp(),
          GetStat(EntityShapeRadius),
          GetStat(EntityShapeRate),
          GetMoveSpeed(),
          GetStat(EntityMass)};
}

// Overwrites without regard to the merging rule. The index isn't checked and must be from 0 to
// Count − 1.
StatsGroup& StatsGroup::SetStat(int index, float value) {
  values_[size_t(index)] = value;
  // The 1 has to be 64 bits wide, since indexes go beyond 31. The mask has room for 64 stats.
  named_ |= uint64_t(1) << index;
  return *this;
}

StatsGroup& StatsGroup::MergeStat(int index, float value) {
  if (index < 0 || index >= Count) {
    GLog::LogError("Add stats value error. Index - {0}, Value - {1}", index, value);
    return *this;
  }
  // The first value replaces the default instead of being combined with it, even for stats that
  // add or multiply. From then on the rule applies: 1.5 and then 1.2 gives 1.8 under Multiply and
  // 2.7 under Add.
  if (!has(index)) return SetStat(index, value);
  float& own = values_[size_t(index)];
  switch (mergings()[size_t(index)]) {
    case Replace:
      own = value;
      break;
    case Add:
      own += value;
      break;
    case Multiply:
      own *= value;
      break;
    case Keep:
      break;
  }
  return *this;
}

StatsGroup& StatsGroup::Merge(std::span<const StatsItem> items) {
  for (const StatsItem& item : items) MergeStat(item.Index, item.Value);
  return *this;
}

StatsGroup& StatsGroup::MergeGroup(const StatsGroup& other) {
  // Visits the named stats from the lowest index up, clearing the lowest set bit each time: mask
  // 1010 gives 1, then 3. Defaults of the other group are thus never merged in.
  for (uint64_t left = other.named_; left != 0; left &= left - 1) {
    const int index = std::countr_zero(left);
    MergeStat(index, other.values_[size_t(index)]);
  }
  // The ids are taken over even where the other group has −1.
  EntityId = other.EntityId, WeaponId = other.WeaponId, BulletId = other.BulletId, WaveId = other.WaveId;
  return *this;
}

StatsGroup& StatsGroup::Accumulate(std::span<const StatsItem> items) {
  for (const StatsItem& item : items) SetStat(item.Index, GetStat(item.Index) + item.Value);
  return *this;
}

StatsGroup& StatsGroup::MergeEntity(int entityId) {
  // The id is kept even if no row is found, so that the group still tells whom it was meant for.
  EntityId = entityId;
  if (entityId == 0) return *this;
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId);
  if (!row) {
    GLog::LogErrorOnce("Can't find entity by id : {0}", entityId);
    return *this;
  }
  // CollectRange has no column here; each entity brings 2.
  return Merge(std::array<StatsItem, 7>{{{ApRoot, row->Ap},
                                         {MaxHp, row->MaxHp},
                                         {EntityMoveSpeedRoot, row->MoveSpeed},
                                         {EntityShapeRadius, row->ColliderRadius},
                                         {EntityShapeRate, row->Scale},
                                         {EntityMass, row->Mass},
                                         {CollectRange, 2}}});
}

StatsGroup& StatsGroup::MergeWeapon(int weaponId) {
  WeaponId = weaponId;
  if (weaponId == 0) return *this;
  const WeaponRow* row = CsvAssistant::GetWeaponCsv().GetRowByKey(weaponId);
  if (!row) {
    GLog::LogErrorOnce("Can't find weapon by id : {0}", weaponId);
    return *this;
  }
  // A group that already has a rate, such as the hero's ApRate, combines it with the weapon's by
  // the table's rule.
  return Merge(std::array<StatsItem, 6>{{{ApRate, row->ApRate},
                                         {BulletShapeRate, row->ShapeRate},
                                         {BulletSpeedRate, row->SpeedRate},
                                         {BulletTrajectory, float(row->Trajectory)},
                                         {CdTime, row->CdTime},
                                         {CdTimeLimit, row->LimitCd}}});
}

StatsGroup& StatsGroup::MergeBullet(int bulletId) {
  if (const BulletRow* row = CsvAssistant::GetBulletCsv().GetRowByKey(bulletId)) return MergeBullet(*row);
  GLog::LogErrorOnce("Can't find bullet by id : {0}", bulletId);
  BulletId = bulletId;
  return *this;
}

StatsGroup& StatsGroup::MergeBullet(const BulletRow& row) {
  BulletId = row.ID;
  // Parameters that the row leaves out count as 0.
  const auto number = [&](size_t i) { return i < row.ShapeParam.size() ? row.ShapeParam[i] : 0; };
  const bool box = row.ShapeType == BulletShape::Box, sector = row.ShapeType == BulletShape::Sector;
  const bool view = row.ShapeType == BulletShape::View;  // its size is taken when it is fired
  // The first parameter is the width of a box and otherwise the radius; the second is the height
  // of a box or the angle of a sector. Zeros are merged too, so all 13 stats count as named
  // afterwards. A second bullet would merge with the first one's values, so start each from a
  // group without a bullet.
  return Merge(std::array<StatsItem, 13>{{{BulletSpeed, row.Speed},
                                          {BulletLifeDistance, row.LifeDistance},
                                          {BulletLifeTime, row.LifeTime},
                                          {BulletHitStrength, float(row.HitStrength)},
                                          {BulletHitInterval, row.HitMiddleTime},
                                          {BulletShapeType, float(row.ShapeType)},
                                          {BulletShapeWidth, box ? number(0) : 0},
                                          {BulletShapeHeight, box ? number(1) : 0},
                                          {BulletShapeRadius, box || view ? 0 : number(0)},
                                          {BulletShapeRadian, sector ? number(1) : 0},
                                          {BulletShapeRate, row.ModelScale},
                                          {BulletHarm, float(row.CanDamage)},
                                          {BulletLifeDurability, float(row.ThroughCount)}}});
}

StatsGroup& StatsGroup::MergeWave(int waveId) {
  WaveId = waveId;
  // Ids up to 0 mean no wave and aren't looked up. A missing row adds nothing and isn't logged.
  const WaveRow* row = waveId > 0 ? CsvAssistant::GetWaveCsv().GetRowByKey(waveId) : nullptr;
  return row ? Merge(JsonToStatsItems(row->MonsterAttr)) : *this;
}

std::vector<StatsItem> StatsGroup::JsonToStatsItems(const JsonObject& json, bool reportUnknown) {
  std::vector<StatsItem> items;
  for (const JsonObject::Member& member : json.members()) {
    if (const auto index = TryGetStatIndex(member.name)) {
      items.push_back({*index, float(member.number)});
    } else if (reportUnknown && !isExtra(member.name)) {
      GLog::LogError("JObject2StatsItemList has stats not register. Name: {0}", member.name);
    }
  }
  return items;
}

void StatsGroup::AccumulateExtraAttributes(std::map<std::string, float>& totals, const JsonObject& json) {
  for (const JsonObject::Member& member : json.members()) {
    // A new name starts at 0 and existing totals are kept, so several objects can be summed in
    // turn: "Reselect" 1 and then 2 gives 3.
    if (isExtra(member.name)) totals[member.name] += float(member.number);
  }
}

}  // namespace game
