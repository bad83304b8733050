// The first week, and time windows for events.
#pragma once

#include "game/tables/table.h"

namespace game {

// Declares the row layouts of five tables and a Table class for each, reached through the
// CsvAssistant getters. Every row struct pairs plain members with a static columns that gives the
// table's name and lists those members, so a new column needs both a member and an entry in
// FIELDS. The structs hold data only; nothing here checks ids, times or rewards.
struct SevenDayTaskRow {
  int ID;  // 31000 to 31999: progress out of 6
  int Day;
  int TaskType;        // see CarnivalTaskType in choices.h
  int StatisticsType;  // what the server counts
  int Need, Describe;
  int ProgressType;  // 0: done or not
  int Active;        // points
  IntGroups Reward;  // item, count

  static constexpr auto columns = table("SevenDayTask", FIELDS(SevenDayTaskRow, ID, Day, TaskType, StatisticsType, Need,
                                                               Describe, ProgressType, Active, Reward));
};
class SevenDayTaskCsv : public Table<SevenDayTaskRow> {};

struct SevenDayActiveRewardRow {
  int ID;  // 1 to 8
  int NeedActive;
  IntGroups Reward;  // item, count
  int IfEquip;       // 1: a chest of equipment

  static constexpr auto columns =
      table("SevenDayActiveReward", FIELDS(SevenDayActiveRewardRow, ID, NeedActive, Reward, IfEquip));
};
class SevenDayActiveRewardCsv : public Table<SevenDayActiveRewardRow> {};

// Has the same four columns as SevenDayActiveRewardRow, but is a separate type bound to another
// table name, so a change to one doesn't reach the other.
struct SevenDayActiveRewardOldRow {
  int ID, NeedActive;
  IntGroups Reward;
  int IfEquip;

  static constexpr auto columns =
      table("SevenDayActiveRewardOld", FIELDS(SevenDayActiveRewardOldRow, ID, NeedActive, Reward, IfEquip));
};
class SevenDayActiveRewardOldCsv : public Table<SevenDayActiveRewardOldRow> {};

struct EventOpenTimeRow {
  int ActivityId, Type, EventID, StartTime, EndTime, Tag;
  std::vector<int> ExtraId;
  int NetVersion;

  static constexpr auto columns = table("EventOpenTime", FIELDS(EventOpenTimeRow, ActivityId, Type, EventID, StartTime,
                                                                EndTime, Tag, ExtraId, NetVersion));
};
class EventOpenTimeCsv : public Table<EventOpenTimeRow> {};

struct EventIDRow {
  int ID, Type, ActiveType;
  // A float, so code that reads it beside the int columns must not assume a whole number.
  float ActivePara;
  int Duration, extratine;
  std::vector<int> ExtraId;
  int NetVersion;

  static constexpr auto columns =
      table("EventID", FIELDS(EventIDRow, ID, Type, ActiveType, ActivePara, Duration, extratine, ExtraId, NetVersion));
};
class EventIDCsv : public Table<EventIDRow> {};

namespace CsvAssistant {
// The getters return const references, so a caller neither owns nor copies a table by asking for
// it.
const SevenDayTaskCsv& GetSevenDayTaskCsv();
const SevenDayActiveRewardCsv& GetSevenDayActiveRewardCsv();
const SevenDayActiveRewardOldCsv& GetSevenDayActiveRewardOldCsv();
const EventOpenTimeCsv& GetEventOpenTimeCsv();
const EventIDCsv& GetEventIDCsv();
}  // namespace CsvAssistant

}  // namespace game
