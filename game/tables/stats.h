// Levels, curves, stats and effects.
#pragma once

#include <map>

#include "engine/base/curve.h"
#include "game/tables/table.h"

namespace game {

struct LevelRow {
  int id;  // of the account; the last row is the highest
  int exp;
  IntGroups Rewards;  // for reaching the next one: item, count

  static constexpr auto columns =
      table("Level", key("id", &LevelRow::id), col("exp", &LevelRow::exp), col("Rewards", &LevelRow::Rewards));
};
class LevelCsv : public Table<LevelRow> {};

struct RoleLevelRow {
  int Level;  // of the hero in a battle
  int Exp;    // to the next one

  static constexpr auto columns =
      table("RoleLevel", key("Level", &RoleLevelRow::Level), col("Exp", &RoleLevelRow::Exp));
};
class RoleLevelCsv : public Table<RoleLevelRow> {};

struct curveRow {
  int id;
  std::string notes;
  std::vector<std::string> Values;  // keys: time, value, slope before, slope after

  static constexpr auto columns =
      table("curve", key("id", &curveRow::id), col("notes", &curveRow::notes), col("Values", &curveRow::Values));
};
class curveCsv : public Table<curveRow> {
 public:
  const Curve* GetCurve(int id) const;

 private:
  void loaded() override;
  std::map<int, Curve> curves_;
};

struct StatsRow {
  std::string Attribute, Desc;
  float DefaultValue;
  bool EncryptType;
  int MergeType;  // 0 replaces, 1 adds, 2 multiplies
  int UserType;

  static constexpr auto columns =
      table("Stats", key("Attribute", &StatsRow::Attribute), col("Desc", &StatsRow::Desc),
            col("DefaultValue", &StatsRow::DefaultValue), col("EncryptType", &StatsRow::EncryptType),
            col("MergeType", &StatsRow::MergeType), col("UserType", &StatsRow::UserType));
};
class StatsCsv : public Table<StatsRow> {};

struct AttributeRow {
  std::string Attribute;  // stat, and key of the text that names it
  int Type;               // 1 whole, 2 real
  bool ShowPercent, AutoGenerate;
  std::string DefaultValue;
  int DescId, OnlyNameId;

  static constexpr auto columns =
      table("Attribute", key("Attribute", &AttributeRow::Attribute), col("Type", &AttributeRow::Type),
            col("ShowPercent", &AttributeRow::ShowPercent), col("AutoGenerate", &AttributeRow::AutoGenerate),
            col("DefaultValue", &AttributeRow::DefaultValue), col("DescId", &AttributeRow::DescId),
            col("OnlyNameId", &AttributeRow::OnlyNameId));
};
class AttributeCsv : public Table<AttributeRow> {};

struct ColorDamageRow {
  int id;
  std::string notes;
  int damageType;
  int damageRate;  // the colour starts at so many times a usual hit
  std::string colorNum, image;

  static constexpr auto columns =
      table("ColorDamage", key("id", &ColorDamageRow::id), col("notes", &ColorDamageRow::notes),
            col("damageType", &ColorDamageRow::damageType), col("damageRate", &ColorDamageRow::damageRate),
            col("colorNum", &ColorDamageRow::colorNum), col("image", &ColorDamageRow::image));
};
class ColorDamageCsv : public Table<ColorDamageRow> {};

struct FxRow {
  int ID;
  std::string Desc;
  int Type, ResourceId;
  float Scale;
  float LifeTime;  // below 0: until its owner returns it
  int PreloadCount;
  bool InitialLoading;  // made at start and kept between battles

  static constexpr auto columns =
      table("Fx", key("ID", &FxRow::ID), col("Desc", &FxRow::Desc), col("Type", &FxRow::Type),
            col("ResourceId", &FxRow::ResourceId), col("Scale", &FxRow::Scale), col("LifeTime", &FxRow::LifeTime),
            col("PreloadCount", &FxRow::PreloadCount), col("InitialLoading", &FxRow::InitialLoading));
};
class FxCsv : public Table<FxRow> {};

struct RateRow {
  int id;
  int type;  // EquipmentBox id
  int equip_id;
  float rate_display;  // percent

  static constexpr auto columns =
      table("Rate", key("id", &RateRow::id), col("type", &RateRow::type), col("equip_id", &RateRow::equip_id),
            col("rate_display", &RateRow::rate_display));
};
class RateCsv : public Table<RateRow> {};

namespace CsvAssistant {
const LevelCsv& GetLevelCsv();
const RoleLevelCsv& GetRoleLevelCsv();
const curveCsv& GetcurveCsv();
const StatsCsv& GetStatsCsv();
const AttributeCsv& GetAttributeCsv();
const ColorDamageCsv& GetColorDamageCsv();
const FxCsv& GetFxCsv();
const RateCsv& GetRateCsv();
inline const Curve* GetCurve(int id) { return GetcurveCsv().GetCurve(id); }
}  // namespace CsvAssistant

}  // namespace game
