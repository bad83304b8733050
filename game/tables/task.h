// Tasks, and the chests that open with their points.
#pragma once

#include "game/tables/table.h"

namespace game {

// Describes the rows of the daily, weekly and achievement tasks and of the rewards for points.
// Cells are matched to columns by position, so the order in FIELDS must be that of the file,
// whatever the order of the members. ID comes first in each list, which makes it the key for
// GetRowByKey.
struct DailyTaskRow {
  int ID, DailyType;
  int AccumulationType;  // see Deed in choices.h
  int DailyNeed;
  std::string DailyDescribe;
  int DailyActiveReward;  // points
  int Jump;               // see TaskPage in choices.h
  int UnlockNeed;

  static constexpr auto columns = table("DailyTask", FIELDS(DailyTaskRow, ID, DailyType, AccumulationType, DailyNeed,
                                                            DailyDescribe, DailyActiveReward, Jump, UnlockNeed));
};
class DailyTaskCsv : public Table<DailyTaskRow> {};

struct WeeklyTaskRow {
  int ID, WeeklyType, AccumulationType, WeeklyNeed;
  std::string WeeklyDescribe;
  int WeeklyActiveReward, Jump, UnlockNeed;

  // A column added to the file before the last one listed must be added here at the same position,
  // or the later members get their neighbours' cells.
  static constexpr auto columns =
      table("WeeklyTask", FIELDS(WeeklyTaskRow, ID, WeeklyType, AccumulationType, WeeklyNeed, WeeklyDescribe,
                                 WeeklyActiveReward, Jump, UnlockNeed));
};
class WeeklyTaskCsv : public Table<WeeklyTaskRow> {};

struct AchievementTaskRow {
  int ID;
  int AchievementsType;  // the chain that it belongs to
  int Child;             // its position in the chain
  int AccumulationType, AchievementsNeed;
  std::string AchievementsDescribe;
  IntGroups Reward;  // item, count
  int Jump;

  static constexpr auto columns =
      table("AchievementTask", FIELDS(AchievementTaskRow, ID, AchievementsType, Child, AccumulationType,
                                      AchievementsNeed, AchievementsDescribe, Reward, Jump));
};
// Only ID is indexed. To find the links of a chain, go through GetTable() and compare
// AchievementsType and Child.
class AchievementTaskCsv : public Table<AchievementTaskRow> {};

struct DailyActiveRow {
  int ID;
  int Requirements;  // points
  IntGroups Reward;  // item, count

  static constexpr auto columns = table("DailyActive", FIELDS(DailyActiveRow, ID, Requirements, Reward));
};
class DailyActiveCsv : public Table<DailyActiveRow> {};

struct WeeklyActiveRow {
  int ID, Requirements;
  IntGroups FixReward;

  static constexpr auto columns = table("WeeklyActive", FIELDS(WeeklyActiveRow, ID, Requirements, FixReward));
};
class WeeklyActiveCsv : public Table<WeeklyActiveRow> {};

namespace CsvAssistant {
// Bind the result to a reference: BasicCsv deletes its copy constructor, so a plain auto doesn't
// compile.
const DailyTaskCsv& GetDailyTaskCsv();
const WeeklyTaskCsv& GetWeeklyTaskCsv();
const AchievementTaskCsv& GetAchievementTaskCsv();
const DailyActiveCsv& GetDailyActiveCsv();
const WeeklyActiveCsv& GetWeeklyActiveCsv();
}  // namespace CsvAssistant

}  // namespace game
