// What the shop sells.
#pragma once

#include "game/tables/table.h"

namespace game {

struct ShopRow {
  int ID;
  std::string Desc;
  int Type;
  std::vector<int> UnlockLevel;
  std::string IapId;  // of the store; empty: not sold for money
  std::string Price;  // US dollars
  std::string OriginPrice, Price1, OriginPrice1;
  int Discount;  // percent of the price shown as the one before
  int Order, FirstDouble;
  IntGroups Reward;  // item, count
  std::string NameLanguageId;
  int Version;

  static constexpr auto columns =
      table("Shop", key("ID", &ShopRow::ID), col("Desc", &ShopRow::Desc), col("Type", &ShopRow::Type),
            col("UnlockLevel", &ShopRow::UnlockLevel), col("IapId", &ShopRow::IapId), col("Price", &ShopRow::Price),
            col("OriginPrice", &ShopRow::OriginPrice), col("Price1", &ShopRow::Price1),
            col("OriginPrice1", &ShopRow::OriginPrice1), col("Discount", &ShopRow::Discount),
            col("Order", &ShopRow::Order), col("FirstDouble", &ShopRow::FirstDouble), col("Reward", &ShopRow::Reward),
            col("NameLanguageId", &ShopRow::NameLanguageId), col("Version", &ShopRow::Version));
};
class ShopCsv : public Table<ShopRow> {};

struct ShopDailyStoreRow {
  int ID, ChapterID, Position, PriceType;
  IntGroups ItemID;    // item, count, price
  IntGroups discount;  // tenths, weight

  static constexpr auto columns =
      table("ShopDailyStore", key("ID", &ShopDailyStoreRow::ID), col("ChapterID", &ShopDailyStoreRow::ChapterID),
            col("Position", &ShopDailyStoreRow::Position), col("PriceType", &ShopDailyStoreRow::PriceType),
            col("ItemID", &ShopDailyStoreRow::ItemID), col("discount", &ShopDailyStoreRow::discount));
};
class ShopDailyStoreCsv : public Table<ShopDailyStoreRow> {};

struct ShopDiamondToCoinRow {
  int ID;                         // chapter
  std::vector<int> ConvertCoins;  // gold for each of the three offers

  static constexpr auto columns = table("ShopDiamondToCoin", key("ID", &ShopDiamondToCoinRow::ID),
                                        col("ConvertCoins", &ShopDiamondToCoinRow::ConvertCoins));
};
class ShopDiamondToCoinCsv : public Table<ShopDiamondToCoinRow> {};

struct DiamondsRow {
  int ID, ActiveType, Rate, Count, CountOld, ShopId;

  static constexpr auto columns =
      table("Diamonds", key("ID", &DiamondsRow::ID), col("ActiveType", &DiamondsRow::ActiveType),
            col("Rate", &DiamondsRow::Rate), col("Count", &DiamondsRow::Count), col("CountOld", &DiamondsRow::CountOld),
            col("ShopId", &DiamondsRow::ShopId));
};
class DiamondsCsv : public Table<DiamondsRow> {};

struct EquipmentBoxRow {
  int ID;  // 1 small, 2 large, 4 heirlooms
  int AD_Count_Down, Daily_Freetime, Key_ID;
  int Single;       // diamonds for one
  int Ten;          // for ten
  int PurpleLimit;  // one of so many is purple
  int PurpleDropId, judge;
  IntGroups SLimit;
  int SDropId1, SDropId2;
  std::vector<int> UpEquipsID;  // equipment shown
  std::vector<float> Rates;

  static constexpr auto columns =
      table("EquipmentBox", key("ID", &EquipmentBoxRow::ID), col("AD_Count_Down", &EquipmentBoxRow::AD_Count_Down),
            col("Daily_Freetime", &EquipmentBoxRow::Daily_Freetime), col("Key_ID", &EquipmentBoxRow::Key_ID),
            col("Single", &EquipmentBoxRow::Single), col("Ten", &EquipmentBoxRow::Ten),
            col("PurpleLimit", &EquipmentBoxRow::PurpleLimit), col("PurpleDropId", &EquipmentBoxRow::PurpleDropId),
            col("judge", &EquipmentBoxRow::judge), col("SLimit", &EquipmentBoxRow::SLimit),
            col("SDropId1", &EquipmentBoxRow::SDropId1), col("SDropId2", &EquipmentBoxRow::SDropId2),
            col("UpEquipsID", &EquipmentBoxRow::UpEquipsID), col("Rates", &EquipmentBoxRow::Rates));
};
class EquipmentBoxCsv : public Table<EquipmentBoxRow> {};

struct EquipmentBoxRuleRow {
  int ID, TypeId, MinCount, MaxCount, DropId;

  static constexpr auto columns =
      table("EquipmentBoxRule", key("ID", &EquipmentBoxRuleRow::ID), col("TypeId", &EquipmentBoxRuleRow::TypeId),
            col("MinCount", &EquipmentBoxRuleRow::MinCount), col("MaxCount", &EquipmentBoxRuleRow::MaxCount),
            col("DropId", &EquipmentBoxRuleRow::DropId));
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
