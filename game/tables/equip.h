// Equipment, and the hero's appearance with it.
#pragma once

#include <map>

#include "game/tables/table.h"

namespace game {

struct EquipCfgRow {
  int id;  // id / 100 is the family; the last two digits are its quality, from 1 without gaps
  std::string name, desc;
  int NameId, DescId, rank, show_quality, quality;
  int part;  // slot
  int suit;
  int show_id;  // EquipAvatar id
  std::string icon;
  int upgrade_item;
  JsonObject attribute_value;          // "Ap" or "MaxHp" at level 1, and what each "Upgrade" adds
  JsonObject plus_value;               // stat, value
  std::vector<JsonObject> Uniq_value;  // stats for weapons whose UniqIds contain the "Id"
  std::vector<int> weapon_skill_id;    // Weapon rows
  std::vector<int> weapon_id;          // Weapon rows
  int QualityId;                       // text about what this quality adds; 0: nothing

  static constexpr auto columns =
      table("EquipCfg",
            FIELDS(EquipCfgRow, id, name, desc, NameId, DescId, rank, show_quality, quality, part, suit, show_id, icon,
                   upgrade_item, attribute_value, plus_value, Uniq_value, weapon_skill_id, weapon_id, QualityId));
};
class EquipCfgCsv : public Table<EquipCfgRow> {
 public:
  // Quality → text, for those qualities of id's family that add something.
  std::map<int, int> GetAllQualityList(int id) const;
};

struct EquipQualityCfgRow {
  int quality, level_limit;
  std::vector<int> special_type;
  std::string des;
  int quality_add;  // number on the badge; 0: none
  std::vector<int> cost_old;
  std::vector<int> cost;  // for merging: 1 (same piece) or 2 (any for the same slot), quality, count
  int exp, extra_coin, extra_item;

  static constexpr auto columns =
      table("EquipQualityCfg", FIELDS(EquipQualityCfgRow, quality, level_limit, special_type, des, quality_add,
                                      cost_old, cost, exp, extra_coin, extra_item));
};
class EquipQualityCfgCsv : public Table<EquipQualityCfgRow> {};

struct EquipUpgradeCfgRow {
  int level;
  int cost_coin;        // for the next level
  int cost_coin_total;  // for all levels up to this one
  int cost_item_num, cost_item_total;

  static constexpr auto columns = table(
      "EquipUpgradeCfg", FIELDS(EquipUpgradeCfgRow, level, cost_coin, cost_coin_total, cost_item_num, cost_item_total));
};
class EquipUpgradeCfgCsv : public Table<EquipUpgradeCfgRow> {};

struct EquipAvatarRow {
  int id;
  std::string skeletonSkin;
  std::string upgradeSkin;  // with an evolved weapon
  int weaponResId, upgradeWeaponResId;
  std::string showSkin;  // outside battles
  std::string showAnimation, attackAnimation;

  static constexpr auto columns =
      table("EquipAvatar", FIELDS(EquipAvatarRow, id, skeletonSkin, upgradeSkin, weaponResId, upgradeWeaponResId,
                                  showSkin, showAnimation, attackAnimation));
};
class EquipAvatarCsv : public Table<EquipAvatarRow> {};

namespace CsvAssistant {
const EquipCfgCsv& GetEquipCfgCsv();
const EquipQualityCfgCsv& GetEquipQualityCfgCsv();
const EquipUpgradeCfgCsv& GetEquipUpgradeCfgCsv();
const EquipAvatarCsv& GetEquipAvatarCsv();
}  // namespace CsvAssistant

}  // namespace game
