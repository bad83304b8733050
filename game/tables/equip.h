// Equipment, and how the hero looks with it.
#pragma once

#include <map>

#include "game/tables/table.h"

namespace game {

struct EquipCfgRow {
  int id;  // same hundreds: one family; the last two digits are its steps, from 1 without gap
  std::string name, desc;
  int NameId, DescId, rank, show_quality, quality;
  int part;  // slot
  int suit;
  int show_id;  // EquipAvatar id
  std::string icon;
  int upgrade_item;
  JsonObject attribute_value;          // "Ap" or "MaxHp" at level 1, "Upgrade" for each further one
  JsonObject plus_value;               // stat, value
  std::vector<JsonObject> Uniq_value;  // stats for weapons that name the "Id" in UniqIds
  std::vector<int> weapon_skill_id;    // Weapon rows
  std::vector<int> weapon_id;          // Weapon rows
  int QualityId;                       // text of what this step adds; 0: nothing

  static constexpr auto columns =
      table("EquipCfg", key("id", &EquipCfgRow::id), col("name", &EquipCfgRow::name), col("desc", &EquipCfgRow::desc),
            col("NameId", &EquipCfgRow::NameId), col("DescId", &EquipCfgRow::DescId), col("rank", &EquipCfgRow::rank),
            col("show_quality", &EquipCfgRow::show_quality), col("quality", &EquipCfgRow::quality),
            col("part", &EquipCfgRow::part), col("suit", &EquipCfgRow::suit), col("show_id", &EquipCfgRow::show_id),
            col("icon", &EquipCfgRow::icon), col("upgrade_item", &EquipCfgRow::upgrade_item),
            col("attribute_value", &EquipCfgRow::attribute_value), col("plus_value", &EquipCfgRow::plus_value),
            col("Uniq_value", &EquipCfgRow::Uniq_value), col("weapon_skill_id", &EquipCfgRow::weapon_skill_id),
            col("weapon_id", &EquipCfgRow::weapon_id), col("QualityId", &EquipCfgRow::QualityId));
};
class EquipCfgCsv : public Table<EquipCfgRow> {
 public:
  // The texts of the steps of id's family that add something, by step.
  std::map<int, int> GetAllQualityList(int id) const;
};

struct EquipQualityCfgRow {
  int quality, level_limit;
  std::vector<int> special_type;
  std::string des;
  int quality_add;  // number on the badge; 0: none
  std::vector<int> cost_old;
  std::vector<int> cost;  // merging: 1 the same piece or 2 any of the slot, quality, count
  int exp, extra_coin, extra_item;

  static constexpr auto columns =
      table("EquipQualityCfg", key("quality", &EquipQualityCfgRow::quality),
            col("level_limit", &EquipQualityCfgRow::level_limit),
            col("special_type", &EquipQualityCfgRow::special_type), col("des", &EquipQualityCfgRow::des),
            col("quality_add", &EquipQualityCfgRow::quality_add), col("cost_old", &EquipQualityCfgRow::cost_old),
            col("cost", &EquipQualityCfgRow::cost), col("exp", &EquipQualityCfgRow::exp),
            col("extra_coin", &EquipQualityCfgRow::extra_coin), col("extra_item", &EquipQualityCfgRow::extra_item));
};
class EquipQualityCfgCsv : public Table<EquipQualityCfgRow> {};

struct EquipUpgradeCfgRow {
  int level;
  int cost_coin;        // to the next level
  int cost_coin_total;  // up to this one
  int cost_item_num, cost_item_total;

  static constexpr auto columns = table("EquipUpgradeCfg", key("level", &EquipUpgradeCfgRow::level),
                                        col("cost_coin", &EquipUpgradeCfgRow::cost_coin),
                                        col("cost_coin_total", &EquipUpgradeCfgRow::cost_coin_total),
                                        col("cost_item_num", &EquipUpgradeCfgRow::cost_item_num),
                                        col("cost_item_total", &EquipUpgradeCfgRow::cost_item_total));
};
class EquipUpgradeCfgCsv : public Table<EquipUpgradeCfgRow> {};

struct EquipAvatarRow {
  int id;
  std::string skeletonSkin;
  std::string upgradeSkin;  // with an evolved weapon
  int weaponResId, upgradeWeaponResId;
  std::string showSkin;  // outside battles
  std::string showAnimation, attackAnimation;

  static constexpr auto columns = table(
      "EquipAvatar", key("id", &EquipAvatarRow::id), col("skeletonSkin", &EquipAvatarRow::skeletonSkin),
      col("upgradeSkin", &EquipAvatarRow::upgradeSkin), col("weaponResId", &EquipAvatarRow::weaponResId),
      col("upgradeWeaponResId", &EquipAvatarRow::upgradeWeaponResId), col("showSkin", &EquipAvatarRow::showSkin),
      col("showAnimation", &EquipAvatarRow::showAnimation), col("attackAnimation", &EquipAvatarRow::attackAnimation));
};
class EquipAvatarCsv : public Table<EquipAvatarRow> {};

namespace CsvAssistant {
const EquipCfgCsv& GetEquipCfgCsv();
const EquipQualityCfgCsv& GetEquipQualityCfgCsv();
const EquipUpgradeCfgCsv& GetEquipUpgradeCfgCsv();
const EquipAvatarCsv& GetEquipAvatarCsv();
}  // namespace CsvAssistant

}  // namespace game
