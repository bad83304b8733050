// Daily and weekly tasks with their chests, and achievements.
//
// Deeds are counted in total, for this week and for today; a task only compares its count.
#include "game/protocol/task.pb.h"
#include "game/tables/task.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Task;

namespace {

constexpr Name TaskPaid{"task paid", Lasts::Day}, WeekTaskPaid{"week task paid", Lasts::Week};  // by task
constexpr Name Points{"points", Lasts::Day}, WeekPoints{"week points", Lasts::Week};
constexpr Name ChestsPaid{"chests paid", Lasts::Day},
    WeekChestsPaid{"week chests paid", Lasts::Week};  // a bit for each
constexpr Name FeatsPaid{"feats paid"};               // by chain: number of paid steps

// The common form of daily, weekly and achievement rows, so that writing and checking need no
// version for each table.
struct Task {
  int id;
  int64_t done, needed;
  bool paid;
  bool isFinished() const { return done >= needed; }
};

void write(const Task& task, TaskDto& record) {
  record.set_id(uint32_t(task.id));
  // Progress is capped for display: 7 deeds of 5 needed are sent as 5.
  record.set_process(uint64_t(std::min(task.done, task.needed)));
  record.set_isfinish(task.isFinished());
  record.set_isreceive(task.paid);
}

Task state(Player& player, const DailyTaskRow& row) {
  return {row.ID, player[DoneToday(row.AccumulationType)], row.DailyNeed, player[TaskPaid(row.ID)] != 0};
}
Task state(Player& player, const WeeklyTaskRow& row) {
  return {row.ID, player[DoneThisWeek(row.AccumulationType)], row.WeeklyNeed, player[WeekTaskPaid(row.ID)] != 0};
}
// A chain shows only its first unpaid step, or the last one if all are paid.
std::optional<Task> state(Player& player, const AchievementTaskRow& row) {
  // `Child` is a step's number in its chain, counted from 1. With 2 steps paid, step 3 is shown
  // and steps 1 and 2 are not.
  const int64_t paid = player[FeatsPaid(row.AchievementsType)];
  const Task task{row.ID, done(player, Deed(row.AccumulationType)), row.AchievementsNeed, row.Child <= paid};
  if (row.Child == paid + 1) return task;
  const AchievementTaskRow* next = CsvAssistant::GetAchievementTaskCsv().GetRowByKey(row.ID + 1);
  // The end of a chain is recognised by the row with the next id, so the steps of a chain must
  // have consecutive ids.
  const bool last = !next || next->AchievementsType != row.AchievementsType;
  return last && task.paid ? std::optional(task) : std::nullopt;
}

void getTasks(Player& player, const TaskGetInfoRequest&, TaskGetInfoResponse& answer) {
  Tasks& tasks = *answer.mutable_tasks();
  for (const auto& row : CsvAssistant::GetDailyTaskCsv().GetTable()) write(state(player, row), *tasks.add_dailytask());
  for (const auto& row : CsvAssistant::GetWeeklyTaskCsv().GetTable())
    write(state(player, row), *tasks.add_weeklytask());
  for (const auto& row : CsvAssistant::GetAchievementTaskCsv().GetTable()) {
    // Steps that are not shown come back empty and are left out; daily and weekly rows are all
    // sent.
    if (const auto feat = state(player, row)) write(*feat, *tasks.add_achievements());
  }
  answer.set_dailytaskactive(uint32_t(player[Points]));
  answer.set_dailytaskrewardlog(uint64_t(player[ChestsPaid]));
  answer.set_dailytaskresettime(uint64_t((player[Today] + 1) * ADay));
  answer.set_weeklytaskactive(uint32_t(player[WeekPoints]));
  answer.set_weeklytaskrewardlog(uint64_t(player[WeekChestsPaid]));
  // Week w begins on day 7w - 3, so the next one begins on day 7w + 4. Day 4, a Monday, is in week
  // 1, and its reset is on day 11.
  answer.set_weeklytaskresettime(uint64_t((weekOf(player[Today]) * 7 + 4) * ADay));
}

void check(const Task& task) {
  need(task.isFinished());
  need(!task.paid, RewardAlreadyGot);
}

void reward(Player& player, const TaskRewardRequest& request, TaskRewardResponse& answer) {
  const int id = int(request.id());
  answer.set_type(request.type());
  switch (TaskKind(request.type())) {
    case TaskKind::eDailyTask: {
      const DailyTaskRow* row = CsvAssistant::GetDailyTaskCsv().GetRowByKey(id);
      need(row);
      check(state(player, *row));
      // The payment is recorded before the state is read again below, so that the answer already
      // shows the task as received. The points are what openChest() later compares with a chest's
      // requirement.
      player[TaskPaid(id)] = 1;
      player[Points] += row->DailyActiveReward;
      // Only daily tasks count as a deed here; weekly tasks and achievements do not.
      player.count(Deed::Task);
      answer.set_active(uint32_t(player[Points]));
      write(state(player, *row), *answer.mutable_updatetaskdto());
      break;
    }
    case TaskKind::eWeeklyTask: {
      const WeeklyTaskRow* row = CsvAssistant::GetWeeklyTaskCsv().GetRowByKey(id);
      need(row);
      check(state(player, *row));
      player[WeekTaskPaid(id)] = 1;
      player[WeekPoints] += row->WeeklyActiveReward;
      answer.set_active(uint32_t(player[WeekPoints]));
      write(state(player, *row), *answer.mutable_updatetaskdto());
      break;
    }
    case TaskKind::eAchievement: {
      const AchievementTaskRow* row = CsvAssistant::GetAchievementTaskCsv().GetRowByKey(id);
      // Refuses steps that the game is not shown. This lets through the chain's first unpaid step,
      // or its last one when all are paid, which check() then refuses as already received.
      need(row && state(player, *row));
      check(*state(player, *row));
      // One more paid step moves the chain on, so the state of the following row exists from here
      // on.
      ++player[FeatsPaid(row->AchievementsType)];
      player.give(row->Reward);
      const AchievementTaskRow* next = CsvAssistant::GetAchievementTaskCsv().GetRowByKey(id + 1);
      // If the chain goes on, the game removes this step and gets the next one. Otherwise the row
      // stays, now as the paid last step. The state written below is present in both cases,
      // provided that `Child` rises by 1 with each id.
      if (next && next->AchievementsType == row->AchievementsType) {
        answer.set_deletetaskdtoid(uint32_t(id));
        row = next;
      }
      write(*state(player, *row), *answer.mutable_updatetaskdto());
      break;
    }
    default:
      refuse();
  }
}

// Works for both kinds of chest: the caller passes the points and the stored bits of the same
// period. `paid` is a reference, so the new bit goes straight into the player's numbers.
void open(Player& player, int64_t points, int needed, int64_t& paid, int id, const IntGroups& reward) {
  need(points >= needed);
  // The remainder is taken before the shift: id 35 gives bit 3, the mask 8. Two chests of one
  // table must not have ids that are equal modulo 32, or opening one would close the other.
  need(!(paid & int64_t(1) << id % 32), RewardAlreadyGot);
  paid |= int64_t(1) << id % 32;
  player.give(reward);
}

void openChest(Player& player, const TaskActiveRewardRequest& request, TaskActiveRewardResponse& answer) {
  const int id = int(request.id());
  const DailyActiveRow* daily = CsvAssistant::GetDailyActiveCsv().GetRowByKey(id);
  const WeeklyActiveRow* weekly = CsvAssistant::GetWeeklyActiveCsv().GetRowByKey(id);
  const bool today = TaskKind(request.type()) == TaskKind::eDailyTask;
  // Ensures that the row used below exists: the daily one for a daily request, the weekly one for
  // a weekly request. Other types are refused.
  need(today ? daily != nullptr : weekly && TaskKind(request.type()) == TaskKind::eWeeklyTask);
  if (today) open(player, player[Points], daily->Requirements, player[ChestsPaid], id, daily->Reward);
  if (!today) open(player, player[WeekPoints], weekly->Requirements, player[WeekChestsPaid], id, weekly->FixReward);
  answer.set_type(request.type());
  answer.set_rewardlog(uint64_t(player[today ? ChestsPaid : WeekChestsPaid]));
}

}  // namespace

// Chapters and levels are read from the player's present state instead of a counter. A player in
// chapter 5 has cleared 4.
int64_t done(Player& player, Deed deed) {
  if (deed == Deed::Chapter) return player[Chapter] - 1;
  if (deed == Deed::Level) return player[Level];
  return player[Done(int(deed))];
}

bool hasTaskToClaim(Player& player) {
  // Takes an optional because an achievement row may have no state; a plain Task from the other
  // tables converts to it.
  const auto waits = [](const std::optional<Task>& task) { return task && task->isFinished() && !task->paid; };
  // Generic over the table, as overload resolution picks the state() for its row type. Chests that
  // could be opened are not considered.
  const auto any = [&](const auto& csv) {
    const auto& rows = csv.GetTable();
    return std::any_of(rows.begin(), rows.end(), [&](const auto& row) { return waits(state(player, row)); });
  };
  return any(CsvAssistant::GetDailyTaskCsv()) || any(CsvAssistant::GetWeeklyTaskCsv()) ||
         any(CsvAssistant::GetAchievementTaskCsv());
}

Rules taskRules() { return {rule<getTasks>(), rule<reward>(), rule<openChest>()}; }

}  // namespace server
