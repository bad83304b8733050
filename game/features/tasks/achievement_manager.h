// Tasks and feats as the server last told of them. Before its first answer there are none.
//
//   AchievementManager::Instance().RequestAchievementData(true, [] { … });   brings them up to date
#pragma once

#include <functional>

#include "game/data/rules/tasks.h"
#include "game/framework/singleton.h"

namespace game {

class AchievementManager : public CInstance<AchievementManager> {
 public:
  GameTaskData TaskData;

  static void OpenTaskPanel();
  void RequestAchievementData(bool busy, std::function<void()> onSuccess = {}, std::function<void()> onFail = {});

  const std::vector<GameTaskItemData>& GetTasks(TaskType kind) const { return TaskData.get(kind)->tasks; }
  const std::vector<GameTaskRewardData>& GetActiveRewards(TaskType kind) const { return TaskData.get(kind)->rewards; }
  int GetActivePoints(TaskType kind) const { return isTold ? TaskData.GetActive(kind) : 0; }
  int GetMaxActivePoints(TaskType kind) const { return TaskData.GetMaxActive(kind); }
  bool HasClaimableTask(TaskType kind) const { return TaskData.CheckRedDot(kind) > 0; }
  bool IsActiveRewardClaimed(TaskType kind, int index) const {  // a chest
    return TaskData.get(kind)->rewardLog >> (index & 31) & 1;
  }
  static bool HasTaskRedDot();  // as it was when the page was left, or as the server says

 private:
  bool isTold = false;
};

}  // namespace game
