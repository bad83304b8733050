// Accessories. Nothing reads them yet.
#pragma once

#include "game/tables/table.h"

namespace game {

struct AccessoryCfgRow {
  int id;
  std::string Name;
  int SlotType, Quality;
  // Read from one cell with "|" between the JSON objects, such as {"a":1}|{"b":2} for two entries.
  std::vector<JsonObject> Attributes;
  int StrengthApplyExp, StrengthLimit;

  // A member added above becomes a column only when it is listed here too.
  static constexpr auto columns = table("AccessoryCfg", FIELDS(AccessoryCfgRow, id, Name, SlotType, Quality, Attributes,
                                                               StrengthApplyExp, StrengthLimit));
};
class AccessoryCfgCsv : public Table<AccessoryCfgRow> {};

// Has an exp and a total_exp for qualities 1, 2, 3, 4, 7 and 11; a quality such as 5 has no
// columns, so code that picks them by number must handle the gaps.
struct AccessoryUpgradeCfgRow {
  int level, quality1_exp, quality1_total_exp, quality2_exp, quality2_total_exp, quality3_exp, quality3_total_exp,
      quality4_exp, quality4_total_exp, quality7_exp, quality7_total_exp, quality11_exp, quality11_total_exp;

  static constexpr auto columns =
      table("AccessoryUpgradeCfg",
            FIELDS(AccessoryUpgradeCfgRow, level, quality1_exp, quality1_total_exp, quality2_exp, quality2_total_exp,
                   quality3_exp, quality3_total_exp, quality4_exp, quality4_total_exp, quality7_exp, quality7_total_exp,
                   quality11_exp, quality11_total_exp));
};
class AccessoryUpgradeCfgCsv : public Table<AccessoryUpgradeCfgRow> {};

namespace CsvAssistant {
const AccessoryCfgCsv& GetAccessoryCfgCsv();
const AccessoryUpgradeCfgCsv& GetAccessoryUpgradeCfgCsv();
}  // namespace CsvAssistant

}  // namespace game
