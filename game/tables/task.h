// Tasks, and the chests that their points open.
#pragma once

#include "game/tables/table.h"

namespace game {

struct DailyTaskRow {
  int ID, DailyType;
  int AccumulationType;  // what the server counts
  int DailyNeed;
  std::string DailyDescribe;
  int DailyActiveReward;  // points
  int Jump;               // page that the button opens
  int UnlockNeed;

  static constexpr auto columns = table(
      "DailyTask", key("ID", &DailyTaskRow::ID), col("DailyType", &DailyTaskRow::DailyType),
      col("AccumulationType", &DailyTaskRow::AccumulationType), col("DailyNeed", &DailyTaskRow::DailyNeed),
      col("DailyDescribe", &DailyTaskRow::DailyDescribe), col("DailyActiveReward", &DailyTaskRow::DailyActiveReward),
      col("Jump", &DailyTaskRow::Jump), col("UnlockNeed", &DailyTaskRow::UnlockNeed));
};
class DailyTaskCsv : public Table<DailyTaskRow> {};

struct WeeklyTaskRow {
  int ID, WeeklyType, AccumulationType, WeeklyNeed;
  std::string WeeklyDescribe;
  int WeeklyActiveReward, Jump, UnlockNeed;

  static constexpr auto columns =
      table("WeeklyTask", key("ID", &WeeklyTaskRow::ID), col("WeeklyType", &WeeklyTaskRow::WeeklyType),
            col("AccumulationType", &WeeklyTaskRow::AccumulationType), col("WeeklyNeed", &WeeklyTaskRow::WeeklyNeed),
            col("WeeklyDescribe", &WeeklyTaskRow::WeeklyDescribe),
            col("WeeklyActiveReward", &WeeklyTaskRow::WeeklyActiveReward), col("Jump", &WeeklyTaskRow::Jump),
            col("UnlockNeed", &WeeklyTaskRow::UnlockNeed));
};
class WeeklyTaskCsv : public Table<WeeklyTaskRow> {};

struct AchievementTaskRow {
  int ID;
  int AchievementsType;  // chain
  int Child;             // step in it
  int AccumulationType, AchievementsNeed;
  std::string AchievementsDescribe;
  IntGroups Reward;  // item, count
  int Jump;

  static constexpr auto columns =
      table("AchievementTask", key("ID", &AchievementTaskRow::ID),
            col("AchievementsType", &AchievementTaskRow::AchievementsType), col("Child", &AchievementTaskRow::Child),
            col("AccumulationType", &AchievementTaskRow::AccumulationType),
            col("AchievementsNeed", &AchievementTaskRow::AchievementsNeed),
            col("AchievementsDescribe", &AchievementTaskRow::AchievementsDescribe),
            col("Reward", &AchievementTaskRow::Reward), col("Jump", &AchievementTaskRow::Jump));
};
class AchievementTaskCsv : public Table<AchievementTaskRow> {};

struct DailyActiveRow {
  int ID;
  int Requirements;  // points
  IntGroups Reward;  // item, count

  static constexpr auto columns =
      table("DailyActive", key("ID", &DailyActiveRow::ID), col("Requirements", &DailyActiveRow::Requirements),
            col("Reward", &DailyActiveRow::Reward));
};
class DailyActiveCsv : public Table<DailyActiveRow> {};

struct WeeklyActiveRow {
  int ID, Requirements;
  IntGroups FixReward;

  static constexpr auto columns =
      table("WeeklyActive", key("ID", &WeeklyActiveRow::ID), col("Requirements", &WeeklyActiveRow::Requirements),
            col("FixReward", &WeeklyActiveRow::FixReward));
};
class WeeklyActiveCsv : public Table<WeeklyActiveRow> {};

namespace CsvAssistant {
const DailyTaskCsv& GetDailyTaskCsv();
const WeeklyTaskCsv& GetWeeklyTaskCsv();
const AchievementTaskCsv& GetAchievementTaskCsv();
const DailyActiveCsv& GetDailyActiveCsv();
const WeeklyActiveCsv& GetWeeklyActiveCsv();
}  // namespace CsvAssistant

}  // namespace game
