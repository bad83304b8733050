// What the shop sells.
#pragma once

#include "game/tables/table.h"

namespace game {

struct ShopRow {
  int ID;
  std::string Desc;
  int Type;
  std::vector<int> UnlockLevel;
  std::string IapId;  // in the device's store; empty: not sold for money
  std::string Price;  // US dollars
  std::string OriginPrice, Price1, OriginPrice1;
  int Discount;  // percent; for the crossed-out original price
  int Order, FirstDouble;
  IntGroups Reward;  // item, count
  std::string NameLanguageId;
  int Version;

  static constexpr auto columns =
      table("Shop", FIELDS(ShopRow, ID, Desc, Type, UnlockLevel, IapId, Price, OriginPrice, Price1, OriginPrice1,
                           Discount, Order, FirstDouble, Reward, NameLanguageId, Version));
};
class ShopCsv : public Table<ShopRow> {};

struct ShopDailyStoreRow {
  int ID, ChapterID, Position, PriceType;
  IntGroups ItemID;    // item, count, price
  IntGroups discount;  // tenths of the price, weight

  static constexpr auto columns =
      table("ShopDailyStore", FIELDS(ShopDailyStoreRow, ID, ChapterID, Position, PriceType, ItemID, discount));
};
class ShopDailyStoreCsv : public Table<ShopDailyStoreRow> {};

struct ShopDiamondToCoinRow {
  int ID;                         // chapter
  std::vector<int> ConvertCoins;  // gold for each of the three offers

  static constexpr auto columns = table("ShopDiamondToCoin", FIELDS(ShopDiamondToCoinRow, ID, ConvertCoins));
};
class ShopDiamondToCoinCsv : public Table<ShopDiamondToCoinRow> {};

struct DiamondsRow {
  int ID, ActiveType, Rate, Count, CountOld, ShopId;

  static constexpr auto columns = table("Diamonds", FIELDS(DiamondsRow, ID, ActiveType, Rate, Count, CountOld, ShopId));
};
class DiamondsCsv : public Table<DiamondsRow> {};

struct EquipmentBoxRow {
  int ID;  // 1 small, 2 large, 4 heirlooms
  int AD_Count_Down, Daily_Freetime, Key_ID;
  int Single;       // diamonds for one
  int Ten;          // for ten
  int PurpleLimit;  // at least one of this many is purple
  int PurpleDropId, judge;
  IntGroups SLimit;
  int SDropId1, SDropId2;
  std::vector<int> UpEquipsID;  // pieces that are shown
  std::vector<float> Rates;

  static constexpr auto columns =
      table("EquipmentBox", FIELDS(EquipmentBoxRow, ID, AD_Count_Down, Daily_Freetime, Key_ID, Single, Ten, PurpleLimit,
                                   PurpleDropId, judge, SLimit, SDropId1, SDropId2, UpEquipsID, Rates));
};
class EquipmentBoxCsv : public Table<EquipmentBoxRow> {};

struct EquipmentBoxRuleRow {
  int ID, TypeId, MinCount, MaxCount, DropId;

  static constexpr auto columns =
      table("EquipmentBoxRule", FIELDS(EquipmentBoxRuleRow, ID, TypeId, MinCount, MaxCount, DropId));
};
class EquipmentBoxRuleCsv : public Table<EquipmentBoxRuleRow> {};

namespace CsvAssistant {
const ShopCsv& GetShopCsv();
const ShopDailyStoreCsv& GetShopDailyStoreCsv();
const ShopDiamondToCoinCsv& GetShopDiamondToCoinCsv();
const DiamondsCsv& GetDiamondsCsv();
const EquipmentBoxCsv& GetEquipmentBoxCsv();
const EquipmentBoxRuleCsv& GetEquipmentBoxRuleCsv();
}  // namespace CsvAssistant

}  // namespace game
