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
  std::vector<JsonObject> DeBuff;  // by "Id": 1 to 3 slow, 4 bleed
  int CanDamage;                   // 0: hits nothing
  int ThroughCount;                // hits until it is spent; -1: never; 0: by a monster's shot alone
  int ShapeType;                   // 0 circle, 1 rectangle, 2 all that is in view, 3 sector
  std::vector<float> ShapeParam;   // radius; width, height; nothing; radius, degrees
  float Speed, LifeDistance, LifeTime;
  float LimitLifeTime;  // cuts a LifeTime that was raised; 0: no bound
  float HitMiddleTime;  // seconds between two hits
  int HitStrength;      // push against the target's Mass
  bool IgnoreMass;
  int RotateWithDirection;
  int HitColorType;                       // how the body that it hits flashes: 0 bright, 1 red
  std::vector<int> CollisionDestroyType;  // kinds of collision that end it
  std::vector<JsonObject> Components;     // by "Index", 1 to 11: what it does besides flying
  int WeaponId;
  JsonObject DestroyCreateBulletParams;  // what it launches when it ends: "Id", "MainLauncherId" …
  int CreateEffect, HitEffect, DestroyEffect, HitSoundId, CreatSound, EventId;

  static constexpr auto columns = table(
      "Bullet", key("ID", &BulletRow::ID), col("Desc", &BulletRow::Desc), col("ModelScale", &BulletRow::ModelScale),
      col("IsCritUnified", &BulletRow::IsCritUnified), col("PrefabId", &BulletRow::PrefabId),
      col("PreloadCount", &BulletRow::PreloadCount), col("DeBuff", &BulletRow::DeBuff),
      col("CanDamage", &BulletRow::CanDamage), col("ThroughCount", &BulletRow::ThroughCount),
      col("ShapeType", &BulletRow::ShapeType), col("ShapeParam", &BulletRow::ShapeParam),
      col("Speed", &BulletRow::Speed), col("LifeDistance", &BulletRow::LifeDistance),
      col("LifeTime", &BulletRow::LifeTime), col("LimitLifeTime", &BulletRow::LimitLifeTime),
      col("HitMiddleTime", &BulletRow::HitMiddleTime), col("HitStrength", &BulletRow::HitStrength),
      col("IgnoreMass", &BulletRow::IgnoreMass), col("RotateWithDirection", &BulletRow::RotateWithDirection),
      col("HitColorType", &BulletRow::HitColorType), col("CollisionDestroyType", &BulletRow::CollisionDestroyType),
      col("Components", &BulletRow::Components), col("WeaponId", &BulletRow::WeaponId),
      col("DestroyCreateBulletParams", &BulletRow::DestroyCreateBulletParams),
      col("CreateEffect", &BulletRow::CreateEffect), col("HitEffect", &BulletRow::HitEffect),
      col("DestroyEffect", &BulletRow::DestroyEffect), col("HitSoundId", &BulletRow::HitSoundId),
      col("CreatSound", &BulletRow::CreatSound), col("EventId", &BulletRow::EventId));
};
class BulletCsv : public Table<BulletRow> {};

struct WeaponRow {
  int ID;  // its last digit is the level
  std::string Desc, Icon;
  int weapon_skill_id;                   // the line, one for all levels
  int weapon_class_id;                   // how it behaves
  int Quality;                           // 1 ordinary, 2 evolved
  std::vector<int> limit_skill_active;   // Weapon rows to have first; -1: never offered
  std::vector<int> limit_skill_passive;  // lines of Supply to have first
  int NameId, DescId;
  float ApRate, ShapeRate, SpeedRate, CdTime;  // times attack, size and speed; seconds to reload
  float LimitCd;                               // least wait, however much shortens it
  std::vector<int> UniqIds;                    // "Id"s of EquipCfg.Uniq_value that count for it
  int LaunchType;                              // -1: fires nothing by itself
  int LaunchParam;
  float LaunchInterval;    // between the shots of a clip; below 0: fires only when a reload ends
  int MainParamCreatorID;  // places and aims the shots
  int SubParamCreatorID;
  int Trajectory;  // shots at once
  int BulletID;
  JsonObject Params;  // keys are the class's and the launcher's
  int GetSound, FireSound;

  static constexpr auto columns = table(
      "Weapon", key("ID", &WeaponRow::ID), col("Desc", &WeaponRow::Desc), col("Icon", &WeaponRow::Icon),
      col("weapon_skill_id", &WeaponRow::weapon_skill_id), col("weapon_class_id", &WeaponRow::weapon_class_id),
      col("Quality", &WeaponRow::Quality), col("limit_skill_active", &WeaponRow::limit_skill_active),
      col("limit_skill_passive", &WeaponRow::limit_skill_passive), col("NameId", &WeaponRow::NameId),
      col("DescId", &WeaponRow::DescId), col("ApRate", &WeaponRow::ApRate), col("ShapeRate", &WeaponRow::ShapeRate),
      col("SpeedRate", &WeaponRow::SpeedRate), col("CdTime", &WeaponRow::CdTime), col("LimitCd", &WeaponRow::LimitCd),
      col("UniqIds", &WeaponRow::UniqIds), col("LaunchType", &WeaponRow::LaunchType),
      col("LaunchParam", &WeaponRow::LaunchParam), col("LaunchInterval", &WeaponRow::LaunchInterval),
      col("MainParamCreatorID", &WeaponRow::MainParamCreatorID),
      col("SubParamCreatorID", &WeaponRow::SubParamCreatorID), col("Trajectory", &WeaponRow::Trajectory),
      col("BulletID", &WeaponRow::BulletID), col("Params", &WeaponRow::Params), col("GetSound", &WeaponRow::GetSound),
      col("FireSound", &WeaponRow::FireSound));
};
class WeaponCsv : public Table<WeaponRow> {};

namespace CsvAssistant {
const BulletCsv& GetBulletCsv();
const WeaponCsv& GetWeaponCsv();
}  // namespace CsvAssistant

}  // namespace game
