// The weapons and bullets of the hero and the monsters.
#pragma once

#include "game/tables/table.h"

namespace game {

struct BulletRow {
  int ID;
  std::string Desc;
  float ModelScale;    // of its picture and its hit area
  bool IsCritUnified;  // one roll decides for all its hits
  int PrefabId;        // 0: no picture
  int PreloadCount;
  std::vector<JsonObject> DeBuff;  // by "Id": see debuffs in choices.h
  int CanDamage;                   // 0: hits nothing
  int ThroughCount;                // hits until it disappears; -1: unlimited; 0: only a monster's shot ends it
  int ShapeType;                   // see BulletShape in choices.h, also for ShapeParam
  std::vector<float> ShapeParam;
  float Speed, LifeDistance, LifeTime;
  float LimitLifeTime;  // upper limit for a raised LifeTime; 0: none
  float HitMiddleTime;  // seconds between two hits
  int HitStrength;      // push, which works against the target's Mass
  bool IgnoreMass;
  int RotateWithDirection;
  int HitColorType;                       // flash of the target: 0 bright, 1 red
  std::vector<int> CollisionDestroyType;  // types of collision that end it
  std::vector<JsonObject> Components;     // by "Index", what it does besides flying: see bulletParts
  int WeaponId;
  JsonObject DestroyCreateBulletParams;  // what it launches when it ends: "Id", "MainLauncherId"; see launchers
  int CreateEffect, HitEffect, DestroyEffect, HitSoundId, CreatSound, EventId;

  static constexpr auto columns =
      table("Bullet", FIELDS(BulletRow, ID, Desc, ModelScale, IsCritUnified, PrefabId, PreloadCount, DeBuff, CanDamage,
                             ThroughCount, ShapeType, ShapeParam, Speed, LifeDistance, LifeTime, LimitLifeTime,
                             HitMiddleTime, HitStrength, IgnoreMass, RotateWithDirection, HitColorType,
                             CollisionDestroyType, Components, WeaponId, DestroyCreateBulletParams, CreateEffect,
                             HitEffect, DestroyEffect, HitSoundId, CreatSound, EventId));
};
class BulletCsv : public Table<BulletRow> {};

struct WeaponRow {
  int ID;  // the last digit is the level
  std::string Desc, Icon;
  int weapon_skill_id;                   // the same for all levels
  int weapon_class_id;                   // the class that controls it
  int Quality;                           // 1 ordinary, 2 evolved
  std::vector<int> limit_skill_active;   // Weapon rows that must be learned first; empty: none; -1: never offered
  std::vector<int> limit_skill_passive;  // Supply types that must be learned first
  int NameId, DescId;
  float ApRate, ShapeRate, SpeedRate, CdTime;  // factors for attack, size and speed; reload time in seconds
  float LimitCd;                               // lower limit for the reload time
  std::vector<int> UniqIds;                    // "Id"s in EquipCfg.Uniq_value that affect it
  int LaunchType;                              // see choices.h, also for the launchers
  int LaunchParam;
  float LaunchInterval;    // between shots of a clip; negative: only fires after reloading
  int MainParamCreatorID;  // determines position and direction of the shots
  int SubParamCreatorID;
  int Trajectory;  // shots at once
  int BulletID;
  JsonObject Params;  // keys of the weapon class and the launcher
  int GetSound, FireSound;

  static constexpr auto columns =
      table("Weapon", FIELDS(WeaponRow, ID, Desc, Icon, weapon_skill_id, weapon_class_id, Quality, limit_skill_active,
                             limit_skill_passive, NameId, DescId, ApRate, ShapeRate, SpeedRate, CdTime, LimitCd,
                             UniqIds, LaunchType, LaunchParam, LaunchInterval, MainParamCreatorID, SubParamCreatorID,
                             Trajectory, BulletID, Params, GetSound, FireSound));
};
class WeaponCsv : public Table<WeaponRow> {};

namespace CsvAssistant {
const BulletCsv& GetBulletCsv();
const WeaponCsv& GetWeaponCsv();
}  // namespace CsvAssistant

}  // namespace game
