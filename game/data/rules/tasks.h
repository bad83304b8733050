// Daily tasks, weekly tasks and achievements, as reported by the server, and the chests that the points of the first
// two open.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/data/item_data.h"
#include "game/protocol/values.h"

namespace Proto::Task {
class TaskActiveRewardResponse;
class TaskDto;
class TaskGetInfoResponse;
class TaskRewardResponse;
}  // namespace Proto::Task

namespace game {

using TaskType = TaskKind;  // eDailyTask, eWeeklyTask, eAchievement

struct GameTaskItemData {
  TaskType taskType{};
  int id = 0;  // row of its table
  int progress = 0, target = 1;
  bool isFinish = false, isReceive = false;
  int boostCount = 0;                        // points that it is worth
  std::vector<DropItemData> achieveRewards;  // for an achievement
  std::string describe;                      // key of its text
  int jump = 4;                              // page where the task can be done

  bool UpdateFromDto(const Proto::Task::TaskDto& dto);  // false if the table has no row for it
  bool CountsOthers() const;                            // the daily task of finishing the other ones
  void AddAllFinishProgress();
  bool CanReceive() const { return isFinish && !isReceive; }
  std::string GetDescKey() const;  // despite its name the text, in the player's language

  static constexpr auto members = std::tuple(FIELDS(GameTaskItemData, taskType, id, progress, target, isFinish,
                                                    isReceive, boostCount, achieveRewards, describe, jump));
};

struct GameTaskRewardData {  // a chest
  int id = 0, score = 0;     // score: points that open it
  bool isGot = false, isCanOpen = false;
  std::vector<DropItemData> rewards;
  bool CanReceive() const { return isCanOpen && !isGot; }

  static constexpr auto members = std::tuple(FIELDS(GameTaskRewardData, id, score, isGot, isCanOpen, rewards));
};

class GameTaskData {
 public:
  struct List {
    std::vector<GameTaskItemData> tasks;  // in display order
    std::vector<GameTaskRewardData> rewards;
    int64_t resetTime = -1;
    uint32_t rewardLog = 0;  // a bit for each opened chest
    int active = 0;          // points

    static constexpr auto members = std::tuple(FIELDS(List, tasks, rewards, resetTime, rewardLog, active));
  };

  GameTaskData() = default;
  explicit GameTaskData(const Proto::Task::TaskGetInfoResponse& answer);

  // A reward was collected. Returns the task's index before the list was sorted again, or −1 if it wasn't there.
  int UpdateDataByResp(const Proto::Task::TaskRewardResponse& answer);
  void UpdateActiveRewards(const Proto::Task::TaskActiveRewardResponse& answer);  // a chest was opened

  const List* get(TaskType type) const;
  int GetActive(TaskType type) const;
  int GetMaxActive(TaskType type) const;  // points for the last chest
  int CheckRedDot(TaskType type) const;   // number of tasks with a reward to collect
  bool IsWaiting(TaskType type) const;    // a reward to collect, or a chest to open
  bool HasAnyRedDot() const;

 private:
  List* own(TaskType type) { return const_cast<List*>(get(type)); }
  List dailyTask, weeklyTask, achievements;

 public:
  static constexpr auto members = std::tuple(FIELDS(GameTaskData, dailyTask, weeklyTask, achievements));
};

}  // namespace game
