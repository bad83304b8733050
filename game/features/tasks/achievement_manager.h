// Tasks and achievements, as last reported by the server. Before its first answer there are none.
//
//   AchievementManager::Instance().RequestAchievementData(true, [] { … });   updates them
#pragma once

#include <functional>

#include "game/data/rules/tasks.h"
#include "game/framework/singleton.h"

namespace game {

class AchievementManager : public PlayersOwn<AchievementManager> {
 public:
  GameTaskData TaskData;

  static void OpenTaskPanel();
  void RequestAchievementData(bool busy, std::function<void()> onSuccess = {}, std::function<void()> onFail = {});

  const std::vector<GameTaskItemData>& GetTasks(TaskType kind) const { return TaskData.get(kind)->tasks; }
  const std::vector<GameTaskRewardData>& GetActiveRewards(TaskType kind) const { return TaskData.get(kind)->rewards; }
  int GetActivePoints(TaskType kind) const { return isTold_ ? TaskData.GetActive(kind) : 0; }
  int GetMaxActivePoints(TaskType kind) const { return TaskData.GetMaxActive(kind); }
  bool HasClaimableTask(TaskType kind) const { return TaskData.CheckRedDot(kind) > 0; }
  bool IsActiveRewardClaimed(TaskType kind, int index) const {  // a chest of the day, otherwise one of the week
    const bool isDaily = kind == TaskType::eDailyTask;
    const auto* tasks = TaskData.get(isDaily ? kind : TaskType::eWeeklyTask);
    return int(tasks->rewardLog & 1u << (index & 31)) > 0;  // bit 31 doesn't count
  }
  static bool HasTaskRedDot();  // from the page's last state, or from the server

 private:
  bool isTold_ = false;
};

}  // namespace game
