// What the JSON objects of a column must hold.
#include "game/tables/weapon.h"
#include "tools/content/check.h"

namespace content {

namespace {

// Keys that an object needs, by a number. Those in brackets may be left out.
using Keys = std::map<int, std::string_view>;

const Keys mainCreators = {{2, "Radius"}, {3, "Gravity Angle"}};
const Keys subCreators = {
    {100, "AngularSpacing"}, {101, "Acceleration"}, {106, "Angle"}, {600, "Radius"}, {601, "RandomRadius"}};

const Keys weaponClasses = {
    {1, "FxId"},
    {3, "EffectId"},
    {4, "AngleSpeed Distance CircleFxId FollowFxId RandomRadius"},
    {5, "AngularSpacing"},
    {6, "AngleSpeed"},
    {7, "AngleSpeed Distance CircleFxId FollowFxId CircleRadius"},
    {8, "During Interval"},
    {9, "KillCount MaxLevel"},
    {10, "KillCount MaxLevel"},
    {11, "KillCount MaxLevel"},
    {12, "BulletId"},
    {15, "Duration Value"},
    {16, "KillCount MaxLevel MoveSpeedRate"},
    {18, "MaxTimes RecoverMeat"},
    {19, "MoveSpeedRate"},
    {20, "FirstValuePercent"},
    {21, "MoveSpeedRate"},
    {22, "ApReducePercent ApReducePercentDuration"},
    {23, "Distance BulletId"},
    {24, "BulletId CdTime"},
    {25, "BulletId"},
    {26, "KillCount MaxLevel AddtionShieldCount"},
    {27, "MaxTriggerCount BulletId"},
    {28, "ReviveHpPercent"},
    {30, "MaxAngle RightOffsetAngle"},
    {31, "AngularSpacing"},
    {32, "Percent"},
    {34, "TrailId FireDistance"},
    {35, "MoveSpeedRate ShadowInterval ShadowDuration"},
    {36, "ApRate"},
};

const Keys bulletComponents = {
    {1, ""},
    {2, "ChangeRotate"},
    {3, "AutoRotateSpeed"},
    {4, "Time"},
    {5, "Time"},
    {6, "BreatheMaxScale BreatheMinScale BreatheSpeed HyperventilateTime"},
    {7, "ForceScale"},
    {8, ""},
    {9, ""},
    {10, "ExpandStartScale ExpandTargetScale ExpandSpeed"},
    {11, "[ApRateValue] [Count]"},
};
const Keys debuffs = {
    {1, "Rate During"}, {2, "Rate During"}, {3, "Rate During"}, {4, "During Interval [ApRateValue] [ApConstValue]"}};

const Keys entityComponents = {{1, "ShieldValue"},
                               {2, "CdTime DuringTime Rate [StartCd]"},
                               {3, "EntityId Count Cd Radius CallTimes"},
                               {4, "EntityId Count"}};
const Keys goals = {{0, ""}, {1, "KillId"}, {2, "Time"}, {3, "KillCount"}};

struct Choice {
  const char *table, *column;
  const char* by;  // where the number stands: in the object, or in this column of the row
  const Keys& keys;
  bool complete;  // no other numbers, and no other keys
};

const Choice choices[] = {
    {"Entity", "ComponentParam", "Index", entityComponents, true},
    {"Mission", "Goal", "Type", goals, true},
    {"Bullet", "Components", "Index", bulletComponents, true},
    {"Bullet", "DeBuff", "Id", debuffs, true},
    {"Bullet", "DestroyCreateBulletParams", "MainLauncherId", mainCreators, false},
    {"Bullet", "DestroyCreateBulletParams", "SubLauncherId", subCreators, false},
    {"Weapon", "Params", "MainParamCreatorID", mainCreators, false},
    {"Weapon", "Params", "SubParamCreatorID", subCreators, false},
    {"Weapon", "Params", "weapon_class_id", weaponClasses, false},
};

// Every key that some weapon class or launcher reads.
const std::set<std::string_view> weaponKeys = {"Acceleration",
                                               "AddtionShieldCount",
                                               "Angle",
                                               "AngleSpeed",
                                               "AngularSpacing",
                                               "ApConstValue",
                                               "ApRate",
                                               "ApRateDuration",
                                               "ApRateValue",
                                               "ApReducePercent",
                                               "ApReducePercentBullet",
                                               "ApReducePercentCollision",
                                               "ApReducePercentDuration",
                                               "ApReducePercentOutGame",
                                               "BuffDuration",
                                               "BulletId",
                                               "Cd",
                                               "CdRate",
                                               "CdTime",
                                               "CdTimeRate",
                                               "CircleFxId",
                                               "CircleRadius",
                                               "DeputyBulletApRate",
                                               "DeputyBulletId",
                                               "DestroyWithWeapon",
                                               "Distance",
                                               "Duration",
                                               "During",
                                               "EffectId",
                                               "ExtraLeechPercent",
                                               "ExtraTrajectory",
                                               "FireDistance",
                                               "FirstValuePercent",
                                               "FollowFxId",
                                               "FxId",
                                               "GoldFx",
                                               "Gravity",
                                               "IgnoreTrackDuration",
                                               "Interval",
                                               "InvincibleTime",
                                               "KillCount",
                                               "KillEnemyReload",
                                               "LastValuePercent",
                                               "LimitAngle",
                                               "MaxAngle",
                                               "MaxLevel",
                                               "MaxTimes",
                                               "MaxTriggerCount",
                                               "MinusReloadTime",
                                               "MoveSpeed",
                                               "MoveSpeedRate",
                                               "OffHand_BulletId",
                                               "Percent",
                                               "Radius",
                                               "RadiusAddition",
                                               "RandomRadius",
                                               "RecoverMeat",
                                               "ReviveApRate",
                                               "ReviveHpPercent",
                                               "ReviveMoveSpeedRate",
                                               "RightOffsetAngle",
                                               "SecondWeaponId",
                                               "ShadowDuration",
                                               "ShadowInterval",
                                               "SpeedRate",
                                               "TargetType",
                                               "TotalAngle",
                                               "TrailId",
                                               "Upgrade",
                                               "UpgradeLeech",
                                               "UpgradePurple",
                                               "UpgradePurple_ApRate",
                                               "UpgradePurple_MoveSpeedRate",
                                               "UpgradePurple_SpinAttackId",
                                               "UpgradeRed",
                                               "UpgradeRed_ApRate",
                                               "UpgradeRed_BulletId",
                                               "Value",
                                               "XScale",
                                               "ZScale"};

void compare(Check& check, const void* row, const Choice& choice, const game::JsonObject& object, int number) {
  const auto keys = choice.keys.find(number);
  if (keys == choice.keys.end()) {
    if (choice.complete) {
      check.wrong(row, choice.column, "unknown " + std::string(choice.by) + " " + std::to_string(number));
    }
    return;
  }
  std::set<std::string_view> known = {choice.by};
  for (std::string_view key : game::split(keys->second, ' ')) {
    const bool optional = key.starts_with('[');
    if (optional) key = key.substr(1, key.size() - 2);
    known.insert(key);
    if (!key.empty() && !optional && !object.has(key)) {
      check.wrong(row, choice.column, "lacks \"" + std::string(key) + '"');
    }
  }
  for (const auto& member : object.members()) {
    if (choice.complete && !known.contains(member.name)) {
      check.wrong(row, choice.column, "nobody reads \"" + member.name + '"');
    }
  }
}

}  // namespace

void checkKeys(Check& check) {
  for (const Choice& choice : choices) {
    const game::BasicCsv& table = tableNamed(choice.table);
    const game::Column* by = findColumn(table, choice.by);
    for (size_t i = 0; i < table.size(); ++i) {
      const void* row = table.row(i);
      for (const game::JsonObject* object : objectsIn(row, columnNamed(table, choice.column))) {
        if (by) {
          compare(check, row, choice, *object, std::stoi(valuesIn(row, *by)[0]));
        } else if (object->has(choice.by)) {
          compare(check, row, choice, *object, object->whole(choice.by));
        } else if (choice.complete) {
          check.wrong(row, choice.column, "lacks \"" + std::string(choice.by) + '"');
        }
      }
    }
  }

  for (const game::BulletRow& row : game::CsvAssistant::GetBulletCsv().GetTable()) {
    const game::JsonObject& after = row.DestroyCreateBulletParams;
    if (!after.empty() && !(after.has("Id") && after.has("MainLauncherId"))) {
      check.wrong(&row, "DestroyCreateBulletParams", "needs \"Id\" and \"MainLauncherId\"");
    }
  }
  for (const game::WeaponRow& row : game::CsvAssistant::GetWeaponCsv().GetTable()) {
    for (const auto& member : row.Params.members()) {
      if (!weaponKeys.contains(member.name)) check.wrong(&row, "Params", "nobody reads \"" + member.name + '"');
    }
  }
}

}  // namespace content
