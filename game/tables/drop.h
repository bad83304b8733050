// Items on the battlefield, what drops them, and the supplies that the hero can learn besides weapons.
#pragma once

#include <map>

#include "game/tables/table.h"

namespace game {

struct BattleItemRow {
  int id;  // for equipment and patterns the same as the Item id
  std::string name;
  bool in_battle;
  int item_type;  // see BattleItemType in choices.h
  bool item_talent_drop;
  int item_GuideType;  // type of the arrow that points to it; 0: none
  int item_value;      // depends on the type: experience, percent of health, gold
  int mesh_index;      // index in BattleItemMeshMapping, from 0
  int mat_index;
  float scale;
  int CreateFx, TriggerFx, DestroyFx, Sound;  // on the ground, when it starts flying to the hero, when collected

  static constexpr auto columns =
      table("BattleItem", FIELDS(BattleItemRow, id, name, in_battle, item_type, item_talent_drop, item_GuideType,
                                 item_value, mesh_index, mat_index, scale, CreateFx, TriggerFx, DestroyFx, Sound));
};
class BattleItemCsv : public Table<BattleItemRow> {};

struct BattleItemMeshMappingRow {
  int Id, MappingResourceId;

  static constexpr auto columns =
      table("BattleItemMeshMapping", FIELDS(BattleItemMeshMappingRow, Id, MappingResourceId));
};
class BattleItemMeshMappingCsv : public Table<BattleItemMeshMappingRow> {};

struct DropRow {
  int id;
  std::string key;
  IntGroups DropId_old;
  IntGroups DropId;  // item (0: nothing), weight, count
  IntGroups DifficultDropA;

  static constexpr auto columns = table("Drop", FIELDS(DropRow, id, key, DropId_old, DropId, DifficultDropA));
};
class DropCsv : public Table<DropRow> {
 public:
  // Unused. Returns the groups of each row, from all named columns ("DropId|DifficultDropA").
  std::map<int, IntGroups> GetDrops(std::string_view names) const;
  // For one row; an unknown column reads as "DropId". Null if there is no such row.
  const IntGroups* GetDrops(std::string_view rowName, int rowKey) const;
};

struct SupplyRow {
  int ID;  // the last digit is the level
  std::string Desc, Icon;
  int Supply_type;                    // the same for all levels
  std::vector<int> EvoWeaponSkillId;  // lines of weapons that it helps to evolve
  std::vector<std::string> EvoIcon;
  std::vector<int> limit_skill;  // Supply rows that must be learned first
  int NameId, DescId;
  JsonObject Params;  // stat, value

  static constexpr auto columns = table("Supply", FIELDS(SupplyRow, ID, Desc, Icon, Supply_type, EvoWeaponSkillId,
                                                         EvoIcon, limit_skill, NameId, DescId, Params));
};
class SupplyCsv : public Table<SupplyRow> {};

namespace CsvAssistant {
const BattleItemCsv& GetBattleItemCsv();
const BattleItemMeshMappingCsv& GetBattleItemMeshMappingCsv();
const DropCsv& GetDropCsv();
const SupplyCsv& GetSupplyCsv();
}  // namespace CsvAssistant

}  // namespace game
