// What the hero and the monsters fire.
#pragma once

#include "game/tables/table.h"

namespace game {

struct BulletRow {
  int ID;
  std::string Desc;
  float ModelScale;    // of the picture and the hit shape
  bool IsCritUnified;  // one roll decides all its hits
  int PrefabId;        // 0: no picture
  int PreloadCount;
  std::vector<JsonObject> DeBuff;  // by "Id": see debuffs in choices.h
  int CanDamage;                   // 0: hits nothing
  int ThroughCount;                // hits until it is spent; -1: never; 0: by a monster's shot alone
  int ShapeType;                   // see BulletShape in choices.h, and what ShapeParam has
  std::vector<float> ShapeParam;
  float Speed, LifeDistance, LifeTime;
  float LimitLifeTime;  // cuts a LifeTime that was raised; 0: no bound
  float HitMiddleTime;  // seconds between two hits
  int HitStrength;      // push against the target's Mass
  bool IgnoreMass;
  int RotateWithDirection;
  int HitColorType;                       // how the body that it hits flashes: 0 bright, 1 red
  std::vector<int> CollisionDestroyType;  // kinds of collision that end it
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
  int ID;  // its last digit is the level
  std::string Desc, Icon;
  int weapon_skill_id;                   // the line, one for all levels
  int weapon_class_id;                   // how it behaves
  int Quality;                           // 1 ordinary, 2 evolved
  std::vector<int> limit_skill_active;   // Weapon rows to have first; none: offered to all; -1: never
  std::vector<int> limit_skill_passive;  // lines of Supply to have first
  int NameId, DescId;
  float ApRate, ShapeRate, SpeedRate, CdTime;  // times attack, size and speed; seconds to reload
  float LimitCd;                               // least wait, however much shortens it
  std::vector<int> UniqIds;                    // "Id"s of EquipCfg.Uniq_value that count for it
  int LaunchType;                              // what this and the launchers are: choices.h
  int LaunchParam;
  float LaunchInterval;    // between the shots of a clip; below 0: fires only when a reload ends
  int MainParamCreatorID;  // places and aims the shots
  int SubParamCreatorID;
  int Trajectory;  // shots at once
  int BulletID;
  JsonObject Params;  // keys are the class's and the launcher's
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
