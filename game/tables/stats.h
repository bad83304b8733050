// Levels, curves, stats and effects.
#pragma once

#include <map>

#include "engine/base/curve.h"
#include "game/tables/table.h"

namespace game {

struct LevelRow {
  int id;  // level of the account; the last row is the highest
  int exp;
  IntGroups Rewards;  // for reaching the next level: item, count

  static constexpr auto columns = table("Level", FIELDS(LevelRow, id, exp, Rewards));
};
class LevelCsv : public Table<LevelRow> {};

struct RoleLevelRow {
  int Level;  // level of the hero in a battle
  int Exp;    // for the next level

  static constexpr auto columns = table("RoleLevel", FIELDS(RoleLevelRow, Level, Exp));
};
class RoleLevelCsv : public Table<RoleLevelRow> {};

struct CurveRow {
  int id;
  std::string notes;
  std::vector<std::string> Values;  // keyframes: time, value, slope before, slope after

  static constexpr auto columns = table("curve", FIELDS(CurveRow, id, notes, Values));
};
class CurveCsv : public Table<CurveRow> {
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
      table("Stats", FIELDS(StatsRow, Attribute, Desc, DefaultValue, EncryptType, MergeType, UserType));
};
class StatsCsv : public Table<StatsRow> {};

struct AttributeRow {
  std::string Attribute;  // name of the stat, and key of its text
  int Type;               // 1: integer, 2: decimal
  bool ShowPercent, AutoGenerate;
  std::string DefaultValue;
  int DescId, OnlyNameId;

  static constexpr auto columns = table(
      "Attribute", FIELDS(AttributeRow, Attribute, Type, ShowPercent, AutoGenerate, DefaultValue, DescId, OnlyNameId));
};
class AttributeCsv : public Table<AttributeRow> {};

struct ColorDamageRow {
  int id;
  std::string notes;
  int damageType;
  int damageRate;  // the colour is used from this multiple of a usual hit
  std::string colorNum, image;

  static constexpr auto columns =
      table("ColorDamage", FIELDS(ColorDamageRow, id, notes, damageType, damageRate, colorNum, image));
};
class ColorDamageCsv : public Table<ColorDamageRow> {};

struct FxRow {
  int ID;
  std::string Desc;
  int Type, ResourceId;
  float Scale;
  float LifeTime;  // negative: until its owner returns it
  int PreloadCount;
  bool InitialLoading;  // created at the start and kept between battles

  static constexpr auto columns =
      table("Fx", FIELDS(FxRow, ID, Desc, Type, ResourceId, Scale, LifeTime, PreloadCount, InitialLoading));
};
class FxCsv : public Table<FxRow> {};

struct RateRow {
  int id;
  int type;  // EquipmentBox id
  int equip_id;
  float rate_display;  // percent

  static constexpr auto columns = table("Rate", FIELDS(RateRow, id, type, equip_id, rate_display));
};
class RateCsv : public Table<RateRow> {};

namespace CsvAssistant {
const LevelCsv& GetLevelCsv();
const RoleLevelCsv& GetRoleLevelCsv();
const CurveCsv& GetCurveCsv();
const StatsCsv& GetStatsCsv();
const AttributeCsv& GetAttributeCsv();
const ColorDamageCsv& GetColorDamageCsv();
const FxCsv& GetFxCsv();
const RateCsv& GetRateCsv();
inline const Curve* GetCurve(int id) { return GetCurveCsv().GetCurve(id); }
}  // namespace CsvAssistant

}  // namespace game
