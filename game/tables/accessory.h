// Accessories. Nothing reads them yet.
#pragma once

#include "game/tables/table.h"

namespace game {

struct AccessoryCfgRow {
  int id;
  std::string Name;
  int SlotType, Quality;
  std::vector<JsonObject> Attributes;
  int StrengthApplyExp, StrengthLimit;

  static constexpr auto columns = table(
      "AccessoryCfg", key("id", &AccessoryCfgRow::id), col("Name", &AccessoryCfgRow::Name),
      col("SlotType", &AccessoryCfgRow::SlotType), col("Quality", &AccessoryCfgRow::Quality),
      col("Attributes", &AccessoryCfgRow::Attributes), col("StrengthApplyExp", &AccessoryCfgRow::StrengthApplyExp),
      col("StrengthLimit", &AccessoryCfgRow::StrengthLimit));
};
class AccessoryCfgCsv : public Table<AccessoryCfgRow> {};

struct AccessoryUpgradeCfgRow {
  int level, quality1_exp, quality1_total_exp, quality2_exp, quality2_total_exp, quality3_exp, quality3_total_exp,
      quality4_exp, quality4_total_exp, quality7_exp, quality7_total_exp, quality11_exp, quality11_total_exp;

  static constexpr auto columns = table("AccessoryUpgradeCfg", key("level", &AccessoryUpgradeCfgRow::level),
                                        col("quality1_exp", &AccessoryUpgradeCfgRow::quality1_exp),
                                        col("quality1_total_exp", &AccessoryUpgradeCfgRow::quality1_total_exp),
                                        col("quality2_exp", &AccessoryUpgradeCfgRow::quality2_exp),
                                        col("quality2_total_exp", &AccessoryUpgradeCfgRow::quality2_total_exp),
                                        col("quality3_exp", &AccessoryUpgradeCfgRow::quality3_exp),
                                        col("quality3_total_exp", &AccessoryUpgradeCfgRow::quality3_total_exp),
                                        col("quality4_exp", &AccessoryUpgradeCfgRow::quality4_exp),
                                        col("quality4_total_exp", &AccessoryUpgradeCfgRow::quality4_total_exp),
                                        col("quality7_exp", &AccessoryUpgradeCfgRow::quality7_exp),
                                        col("quality7_total_exp", &AccessoryUpgradeCfgRow::quality7_total_exp),
                                        col("quality11_exp", &AccessoryUpgradeCfgRow::quality11_exp),
                                        col("quality11_total_exp", &AccessoryUpgradeCfgRow::quality11_total_exp));
};
class AccessoryUpgradeCfgCsv : public Table<AccessoryUpgradeCfgRow> {};

namespace CsvAssistant {
const AccessoryCfgCsv& GetAccessoryCfgCsv();
const AccessoryUpgradeCfgCsv& GetAccessoryUpgradeCfgCsv();
}  // namespace CsvAssistant

}  // namespace game
