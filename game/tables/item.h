// All that the player can own or receive.
#pragma once

#include "game/tables/table.h"

namespace game {

struct ItemRow {
  int id;  // equipment has the id of its EquipCfg row
  std::string name;
  int type;   // 0 currency, 1 equipment, 2 item, 3 in battle, 4 random pack, 5 choice pack, 6 fixed pack, 9 revive, 12
              // idle
  int type2;  // 0 none, 1 strand, 2 pattern, 3 key
  std::string atlasId, iconId;
  int show_package, desc, item_name;
  int useable;  // 1: opens by its RandomGift row
  int quality, stackable;
  std::vector<int> JumpType;  // where to get it: 1 diamonds, 2 gold, 3 chapter, 4 gifts, 5 sparks, 6 trials
  int ProriteLevel;           // the smallest one missing is asked for first

  static constexpr auto columns = table(
      "Item", key("id", &ItemRow::id), col("name", &ItemRow::name), col("type", &ItemRow::type),
      col("type2", &ItemRow::type2), col("atlasId", &ItemRow::atlasId), col("iconId", &ItemRow::iconId),
      col("show_package", &ItemRow::show_package), col("desc", &ItemRow::desc), col("item_name", &ItemRow::item_name),
      col("useable", &ItemRow::useable), col("quality", &ItemRow::quality), col("stackable", &ItemRow::stackable),
      col("JumpType", &ItemRow::JumpType), col("ProriteLevel", &ItemRow::ProriteLevel));
};
class ItemCsv : public Table<ItemRow> {};

struct RewardRow {
  int id;
  std::string desc;
  IntGroups reward_old;
  IntGroups reward;  // item, count

  static constexpr auto columns = table("Reward", key("id", &RewardRow::id), col("desc", &RewardRow::desc),
                                        col("reward_old", &RewardRow::reward_old), col("reward", &RewardRow::reward));
};
class RewardCsv : public Table<RewardRow> {};

struct ColorQualityRow {
  int id;
  std::string notes, equipBgName, equipPartBgName, equipGradeName, equipTitleBgName, itemBgAtlas, itemBgName;
  int nameID, nameID2;
  std::string colorNum;

  static constexpr auto columns = table(
      "ColorQuality", key("id", &ColorQualityRow::id), col("notes", &ColorQualityRow::notes),
      col("equipBgName", &ColorQualityRow::equipBgName), col("equipPartBgName", &ColorQualityRow::equipPartBgName),
      col("equipGradeName", &ColorQualityRow::equipGradeName),
      col("equipTitleBgName", &ColorQualityRow::equipTitleBgName), col("itemBgAtlas", &ColorQualityRow::itemBgAtlas),
      col("itemBgName", &ColorQualityRow::itemBgName), col("nameID", &ColorQualityRow::nameID),
      col("nameID2", &ColorQualityRow::nameID2), col("colorNum", &ColorQualityRow::colorNum));
};
class ColorQualityCsv : public Table<ColorQualityRow> {};

namespace CsvAssistant {
const ItemCsv& GetItemCsv();
const RewardCsv& GetRewardCsv();
const ColorQualityCsv& GetColorQualityCsv();
}  // namespace CsvAssistant

}  // namespace game
