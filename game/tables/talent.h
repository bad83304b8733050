// What grows outside battles.
#pragma once

#include "game/tables/table.h"

namespace game {

struct TalentRow {
  int Id;            // 1001 to 1999 ordinary, above 2000 great; each series opens in order
  JsonObject Value;  // stats, and keys of its own such as "Reselect"
  int Before;
  int LevelLimit;  // of the account; equal ones share a row of the tree
  int Position, Type, Sort;
  std::string IconPath, Name;
  int NameLanguage, DesLanguage;
  int NeedItem;  // 2 gold, 3 strands
  int ItemNum;

  static constexpr auto columns = table(
      "Talent", key("Id", &TalentRow::Id), col("Value", &TalentRow::Value), col("Before", &TalentRow::Before),
      col("LevelLimit", &TalentRow::LevelLimit), col("Position", &TalentRow::Position), col("Type", &TalentRow::Type),
      col("Sort", &TalentRow::Sort), col("IconPath", &TalentRow::IconPath), col("Name", &TalentRow::Name),
      col("NameLanguage", &TalentRow::NameLanguage), col("DesLanguage", &TalentRow::DesLanguage),
      col("NeedItem", &TalentRow::NeedItem), col("ItemNum", &TalentRow::ItemNum));
};
class TalentCsv : public Table<TalentRow> {};

struct OfflineEarnCfgRow {
  int chapter;  // from 1 without gap
  int time;     // seconds between two finds
  std::vector<int> reward_id;
  int hour_gold, hour_exp;
  IntGroups other_display;  // item, count
  IntGroups other_display_old;

  static constexpr auto columns =
      table("OfflineEarnCfg", key("chapter", &OfflineEarnCfgRow::chapter), col("time", &OfflineEarnCfgRow::time),
            col("reward_id", &OfflineEarnCfgRow::reward_id), col("hour_gold", &OfflineEarnCfgRow::hour_gold),
            col("hour_exp", &OfflineEarnCfgRow::hour_exp), col("other_display", &OfflineEarnCfgRow::other_display),
            col("other_display_old", &OfflineEarnCfgRow::other_display_old));
};
class OfflineEarnCfgCsv : public Table<OfflineEarnCfgRow> {};

namespace CsvAssistant {
const TalentCsv& GetTalentCsv();
const OfflineEarnCfgCsv& GetOfflineEarnCfgCsv();
}  // namespace CsvAssistant

}  // namespace game
