// Everything that the player can own or receive.
#pragma once

#include "game/tables/table.h"

namespace game {

struct ItemRow {
  int id;  // for equipment the same as the EquipCfg id
  std::string name;
  int type;   // 0 currency, 1 equipment, 2 item, 3 in battle, 4 random pack, 5 choice pack, 6 fixed pack, 9 revive, 12
              // idle
  int type2;  // 0 none, 1 strand, 2 pattern, 3 key
  std::string atlasId, iconId;
  int show_package, desc, item_name;
  int useable;  // 1: opens as its RandomGift row says
  int quality, stackable;
  std::vector<int> JumpType;  // see ItemSource in choices.h
  int ProriteLevel;           // if several are missing, the lowest is requested first

  static constexpr auto columns =
      table("Item", FIELDS(ItemRow, id, name, type, type2, atlasId, iconId, show_package, desc, item_name, useable,
                           quality, stackable, JumpType, ProriteLevel));
};
class ItemCsv : public Table<ItemRow> {};

struct RewardRow {
  int id;
  std::string desc;
  IntGroups reward_old;
  IntGroups reward;  // item, count

  static constexpr auto columns = table("Reward", FIELDS(RewardRow, id, desc, reward_old, reward));
};
class RewardCsv : public Table<RewardRow> {};

struct ColorQualityRow {
  int id;
  std::string notes, equipBgName, equipPartBgName, equipGradeName, equipTitleBgName, itemBgAtlas, itemBgName;
  int nameID, nameID2;
  std::string colorNum;

  static constexpr auto columns =
      table("ColorQuality", FIELDS(ColorQualityRow, id, notes, equipBgName, equipPartBgName, equipGradeName,
                                   equipTitleBgName, itemBgAtlas, itemBgName, nameID, nameID2, colorNum));
};
class ColorQualityCsv : public Table<ColorQualityRow> {};

namespace CsvAssistant {
const ItemCsv& GetItemCsv();
const RewardCsv& GetRewardCsv();
const ColorQualityCsv& GetColorQualityCsv();
}  // namespace CsvAssistant

}  // namespace game
