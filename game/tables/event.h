// The first week, and windows of time for events.
#pragma once

#include "game/tables/table.h"

namespace game {

struct SevenDayTaskRow {
  int ID;  // 31000 to 31999: progress out of 6
  int Day;
  int TaskType;        // 1 to 13; 6 and 7 need a quality
  int StatisticsType;  // what the server counts
  int Need, Describe;
  int ProgressType;  // 0: done or not
  int Active;        // points
  IntGroups Reward;  // item, count

  static constexpr auto columns =
      table("SevenDayTask", key("ID", &SevenDayTaskRow::ID), col("Day", &SevenDayTaskRow::Day),
            col("TaskType", &SevenDayTaskRow::TaskType), col("StatisticsType", &SevenDayTaskRow::StatisticsType),
            col("Need", &SevenDayTaskRow::Need), col("Describe", &SevenDayTaskRow::Describe),
            col("ProgressType", &SevenDayTaskRow::ProgressType), col("Active", &SevenDayTaskRow::Active),
            col("Reward", &SevenDayTaskRow::Reward));
};
class SevenDayTaskCsv : public Table<SevenDayTaskRow> {};

struct SevenDayActiveRewardRow {
  int ID;  // 1 to 8
  int NeedActive;
  IntGroups Reward;  // item, count
  int IfEquip;       // 1: a chest of equipment

  static constexpr auto columns =
      table("SevenDayActiveReward", key("ID", &SevenDayActiveRewardRow::ID),
            col("NeedActive", &SevenDayActiveRewardRow::NeedActive), col("Reward", &SevenDayActiveRewardRow::Reward),
            col("IfEquip", &SevenDayActiveRewardRow::IfEquip));
};
class SevenDayActiveRewardCsv : public Table<SevenDayActiveRewardRow> {};

struct SevenDayActiveRewardOldRow {
  int ID, NeedActive;
  IntGroups Reward;
  int IfEquip;

  static constexpr auto columns =
      table("SevenDayActiveRewardOld", key("ID", &SevenDayActiveRewardOldRow::ID),
            col("NeedActive", &SevenDayActiveRewardOldRow::NeedActive),
            col("Reward", &SevenDayActiveRewardOldRow::Reward), col("IfEquip", &SevenDayActiveRewardOldRow::IfEquip));
};
class SevenDayActiveRewardOldCsv : public Table<SevenDayActiveRewardOldRow> {};

struct EventOpenTimeRow {
  int ActivityId, Type, EventID, StartTime, EndTime, Tag;
  std::vector<int> ExtraId;
  int NetVersion;

  static constexpr auto columns =
      table("EventOpenTime", key("ActivityId", &EventOpenTimeRow::ActivityId), col("Type", &EventOpenTimeRow::Type),
            col("EventID", &EventOpenTimeRow::EventID), col("StartTime", &EventOpenTimeRow::StartTime),
            col("EndTime", &EventOpenTimeRow::EndTime), col("Tag", &EventOpenTimeRow::Tag),
            col("ExtraId", &EventOpenTimeRow::ExtraId), col("NetVersion", &EventOpenTimeRow::NetVersion));
};
class EventOpenTimeCsv : public Table<EventOpenTimeRow> {};

struct EventIDRow {
  int ID, Type, ActiveType;
  float ActivePara;
  int Duration, extratine;
  std::vector<int> ExtraId;
  int NetVersion;

  static constexpr auto columns =
      table("EventID", key("ID", &EventIDRow::ID), col("Type", &EventIDRow::Type),
            col("ActiveType", &EventIDRow::ActiveType), col("ActivePara", &EventIDRow::ActivePara),
            col("Duration", &EventIDRow::Duration), col("extratine", &EventIDRow::extratine),
            col("ExtraId", &EventIDRow::ExtraId), col("NetVersion", &EventIDRow::NetVersion));
};
class EventIDCsv : public Table<EventIDRow> {};

namespace CsvAssistant {
const SevenDayTaskCsv& GetSevenDayTaskCsv();
const SevenDayActiveRewardCsv& GetSevenDayActiveRewardCsv();
const SevenDayActiveRewardOldCsv& GetSevenDayActiveRewardOldCsv();
const EventOpenTimeCsv& GetEventOpenTimeCsv();
const EventIDCsv& GetEventIDCsv();
}  // namespace CsvAssistant

}  // namespace game
