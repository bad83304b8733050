// Permanent upgrades, and earnings outside battles.
#pragma once

#include "game/tables/table.h"

namespace game {

struct TalentRow {
  int Id;            // 1001 to 1999 ordinary, above 2000 great; each series is learned in order
  JsonObject Value;  // stats, and special keys such as "Reselect"
  int Before;
  int LevelLimit;  // account level; talents with the same one share a row of the tree
  int Position, Type, Sort;
  std::string IconPath, Name;
  int NameLanguage, DesLanguage;
  int NeedItem;  // 2 gold, 3 strands
  int ItemNum;

  static constexpr auto columns = table("Talent", FIELDS(TalentRow, Id, Value, Before, LevelLimit, Position, Type, Sort,
                                                         IconPath, Name, NameLanguage, DesLanguage, NeedItem, ItemNum));
};
class TalentCsv : public Table<TalentRow> {};

struct OfflineEarnCfgRow {
  int chapter;  // from 1 without gaps
  int time;     // seconds between two finds
  std::vector<int> reward_id;
  int hour_gold, hour_exp;
  IntGroups other_display;  // what a quick harvest brings: item, count; count 0: unknown
  IntGroups other_display_old;

  static constexpr auto columns = table("OfflineEarnCfg", FIELDS(OfflineEarnCfgRow, chapter, time, reward_id, hour_gold,
                                                                 hour_exp, other_display, other_display_old));
};
class OfflineEarnCfgCsv : public Table<OfflineEarnCfgRow> {};

namespace CsvAssistant {
const TalentCsv& GetTalentCsv();
const OfflineEarnCfgCsv& GetOfflineEarnCfgCsv();
}  // namespace CsvAssistant

}  // namespace game
