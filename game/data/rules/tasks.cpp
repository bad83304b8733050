/*
 * Turns the server's task answers into display-ready lists and keeps them current. The constructor
 * fills all three lists from a full answer; afterwards, collecting a task goes through
 * UpdateDataByResp and opening a chest through UpdateActiveRewards. Texts, targets and points come
 * from the tables by id, while progress and flags come from the server. Chests are derived from a
 * list's active points and rewardLog, so both must be set before rebuildRewards runs. Each change
 * to a list's tasks ends with a new sort, so an index into it is valid only until then.
 */
#include "game/data/rules/tasks.h"

#include <algorithm>
#include <array>

#include "game/data/rules/item_lists.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/localisation/language_manager.h"
#include "game/protocol/task.pb.h"
#include "game/tables/constants.h"
#include "game/tables/task.h"

namespace game {

using namespace Proto::Task;

namespace {

// What a row says, whichever of the three tables it comes from.
struct Goal {
  int need;
  std::string describe;
  int points;
  // Points into the table row, so it is only good while the table stays loaded. Null for daily and
  // weekly tasks, which give points instead.
  const IntGroups* reward;
  int jump;
};

// Any type other than daily or weekly is looked up among the achievements. Empty if the table has
// no row for the id.
std::optional<Goal> goalOf(TaskType type, int id) {
  using namespace CsvAssistant;
  if (type == TaskType::eDailyTask) {
    if (const DailyTaskRow* row = GetDailyTaskCsv().GetRowByKey(id)) {
      return Goal{row->DailyNeed, row->DailyDescribe, row->DailyActiveReward, nullptr, row->Jump};
    }
  } else if (type == TaskType::eWeeklyTask) {
    if (const WeeklyTaskRow* row = GetWeeklyTaskCsv().GetRowByKey(id)) {
      return Goal{row->WeeklyNeed, row->WeeklyDescribe, row->WeeklyActiveReward, nullptr, row->Jump};
    }
  } else if (const AchievementTaskRow* row = GetAchievementTaskCsv().GetRowByKey(id)) {
    return Goal{row->AchievementsNeed, row->AchievementsDescribe, 0, &row->Reward, row->Jump};
  }
  return std::nullopt;
}

// Needs list.active and list.rewardLog to be up to date. Achievements have no chests, so their
// list just ends up empty.
void rebuildRewards(TaskType type, GameTaskData::List& list, uint32_t bits = ~0u) {
  list.rewards.clear();
  const auto add = [&](int id, int score, const IntGroups& rewards) {
    // Only the low five bits of the id choose the bit: chest 2 reads bit 2, and chest 33 would
    // read bit 1. With a log of 6 (binary 110), chests 1 and 2 are taken.
    const bool got = ((list.rewardLog & bits) >> (id & 31) & 1) != 0;
    list.rewards.push_back({id, score, got, list.active >= score, GameUtils::Item::ToDropItemDataList(rewards)});
  };
  if (type == TaskType::eDailyTask) {
    for (const auto& row : CsvAssistant::GetDailyActiveCsv().GetTable()) add(row.ID, row.Requirements, row.Reward);
  } else if (type == TaskType::eWeeklyTask) {
    for (const auto& row : CsvAssistant::GetWeeklyActiveCsv().GetTable()) add(row.ID, row.Requirements, row.FixReward);
  }
}

// Order: the task of finishing the others, then tasks with a reward to collect, then open ones, then collected ones.
void sort(std::vector<GameTaskItemData>& tasks) {
  // Gives 1 for finished and uncollected, 2 for open, 3 for collected. The sort is stable, so
  // tasks with the same place keep their previous order.
  const auto place = [](const GameTaskItemData& task) {
    return task.CountsOthers() ? 0 : 1 + 2 * task.isReceive + !task.isFinish;
  };
  std::stable_sort(tasks.begin(), tasks.end(), [&](const auto& a, const auto& b) { return place(a) < place(b); });
}

}  // namespace

// taskType must be set beforehand, because it selects the table. Without a row the task stays
// exactly as it was.
bool GameTaskItemData::UpdateFromDto(const TaskDto& dto) {
  const auto goal = goalOf(taskType, saturated<int>(dto.id()));
  if (!goal) return false;
  id = saturated<int>(dto.id());
  progress = saturated<int>(dto.process());
  target = goal->need;
  isFinish = dto.isfinish();
  isReceive = dto.isreceive();
  boostCount = goal->points;
  achieveRewards = goal->reward ? GameUtils::Item::ToDropItemDataList(*goal->reward) : std::vector<DropItemData>();
  describe = goal->describe;
  jump = goal->jump;
  return true;
}

bool GameTaskItemData::CountsOthers() const {
  using namespace Const::DailyTask;
  return taskType == TaskType::eDailyTask && (id == AllFinishTask || id == AllFinishTask_Daily);
}

// Does nothing for ordinary tasks, so it can be called on a whole list. With a target of 5,
// progress goes from 4 to 5 and the task becomes finished; a further call leaves it at 5.
void GameTaskItemData::AddAllFinishProgress() {
  if (!CountsOthers()) return;
  progress = std::min(progress + 1, target);
  isFinish = progress == target;
}

std::string GameTaskItemData::GetDescKey() const { return say(describe, target); }

GameTaskData::GameTaskData(const TaskGetInfoResponse& answer) {
  const auto fill = [](List& list, TaskType type, const auto& tasks) {
    for (const TaskDto& dto : tasks) {
      GameTaskItemData task{type};
      if (task.UpdateFromDto(dto)) {
        list.tasks.push_back(std::move(task));
      } else {
        GLog::LogError("There is no row for the task {0} of kind {1}.", dto.id(), int(type));
      }
    }
    sort(list.tasks);
    rebuildRewards(type, list, INT_MAX);  // bit 31 only counts in later answers
  };
  dailyTask.active = saturated<int>(answer.dailytaskactive());
  dailyTask.rewardLog = uint32_t(answer.dailytaskrewardlog());
  dailyTask.resetTime = saturated<int64_t>(answer.dailytaskresettime());
  weeklyTask.active = saturated<int>(answer.weeklytaskactive());
  weeklyTask.rewardLog = uint32_t(answer.weeklytaskrewardlog());
  weeklyTask.resetTime = saturated<int64_t>(answer.weeklytaskresettime());
  // The points and logs above have to be in place by now, since fill builds the chests from them.
  fill(dailyTask, TaskType::eDailyTask, answer.tasks().dailytask());
  fill(weeklyTask, TaskType::eWeeklyTask, answer.tasks().weeklytask());
  fill(achievements, TaskType::eAchievement, answer.tasks().achievements());
}

int GameTaskData::UpdateDataByResp(const TaskRewardResponse& answer) {
  const auto type = TaskType(answer.type());
  // The counting tasks advance before the answer's own task is applied. If that task is itself a
  // counting one, the server's numbers replace the local count.
  if (type == TaskType::eDailyTask) {
    for (GameTaskItemData& task : dailyTask.tasks) task.AddAllFinishProgress();
  }
  List* list = own(type);
  if (!answer.has_updatetaskdto() || !list) return -1;
  if (type != TaskType::eAchievement) {
    list->active = saturated<int>(answer.active());
    rebuildRewards(type, *list);
  }

  // The server may replace the collected task by the next one of its chain.
  const TaskDto& dto = answer.updatetaskdto();
  // Zero means that the task stays and only its state changes; otherwise it is the id of the task
  // that makes way for the new one.
  const int replaced = saturated<int>(answer.deletetaskdtoid());
  const int before = replaced != 0 ? replaced : saturated<int>(dto.id());
  const auto found = std::find_if(list->tasks.begin(), list->tasks.end(),
                                  [&](const GameTaskItemData& task) { return task.id == before; });
  // Taken before the list is altered and sorted, because the caller wants the old index.
  const int place = found == list->tasks.end() ? -1 : int(found - list->tasks.begin());
  GameTaskItemData task{type};
  if (!task.UpdateFromDto(dto)) {
    GLog::LogError("UpdateDataByResp == the tables have no task {0}", dto.id());
    // The replaced task is over even though its successor can't be shown, so it is removed. When
    // nothing was replaced, the old entry stays.
    if (place >= 0 && replaced != 0) {
      GLog::LogError("UpdateDataByResp == new Task is null!!! {0}", dto.id());
      list->tasks.erase(found);
    }
    return -1;
  }
  if (place >= 0) {
    *found = std::move(task);
  } else {
    GLog::LogError("UpdateDataByResp == cannot find :{0}", replaced);
    list->tasks.push_back(std::move(task));
  }
  sort(list->tasks);
  return place;
}

// The answer carries the complete log, so it replaces the old one. The type check also guarantees
// that own doesn't return null.
void GameTaskData::UpdateActiveRewards(const TaskActiveRewardResponse& answer) {
  const auto type = TaskType(answer.type());
  if (type != TaskType::eDailyTask && type != TaskType::eWeeklyTask) return;
  own(type)->rewardLog = uint32_t(answer.rewardlog());
  rebuildRewards(type, *own(type));
}

// Null for a number outside the three kinds, which can occur because the type is cast from the
// server's answer.
const GameTaskData::List* GameTaskData::get(TaskType type) const {
  switch (type) {
    case TaskType::eDailyTask:
      return &dailyTask;
    case TaskType::eWeeklyTask:
      return &weeklyTask;
    case TaskType::eAchievement:
      return &achievements;
  }
  return nullptr;
}

// Achievements have no points and report a fixed 100.
int GameTaskData::GetActive(TaskType type) const {
  return type == TaskType::eDailyTask || type == TaskType::eWeeklyTask ? get(type)->active : 100;
}

// Takes the last chest's score as the highest, so the chest tables must be in ascending order of
// points. Zero without chests.
int GameTaskData::GetMaxActive(TaskType type) const {
  const List* list = get(type);
  return list && !list->rewards.empty() ? list->rewards.back().score : 0;
}

int GameTaskData::CheckRedDot(TaskType type) const {
  const List* list = get(type);
  return list ? int(std::count_if(list->tasks.begin(), list->tasks.end(),
                                  [](const GameTaskItemData& task) { return task.CanReceive(); }))
              : 0;
}

// The type must be one of the three kinds, since the list is used here without a null check.
bool GameTaskData::IsWaiting(TaskType type) const {
  return CheckRedDot(type) > 0 || std::ranges::any_of(get(type)->rewards, &GameTaskRewardData::CanReceive);
}

// Counts tasks only; a chest that is ready to open doesn't show here, unlike in IsWaiting.
bool GameTaskData::HasAnyRedDot() const {
  return std::ranges::any_of(std::array{TaskType::eDailyTask, TaskType::eWeeklyTask, TaskType::eAchievement},
                             [this](TaskType type) { return CheckRedDot(type) > 0; });
}

}  // namespace game
