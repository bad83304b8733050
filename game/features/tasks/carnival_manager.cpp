/*
 * Keeps the state of the seven-day event and works out from it which day to show and whether a red
 * dot is due. A full answer, requested here or arriving with the list of activities, goes through
 * OnGetInfo and replaces everything; answers to claimed rewards only change single tasks, points
 * or the chest log. Each of these ends in changed(), which tells the panel and the main page's
 * icon to redraw. Between answers, a red flag from an event can light the dot as well.
 */
#include "game/features/tasks/carnival_manager.h"

#include <algorithm>

#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/seven_day_task.pb.h"

namespace game {

using namespace Proto::SevenDayTask;

namespace {

constexpr int LastDay = 7;

int64_t now() { return GameUtils::TimeMgr::FakeServeUTC(); }
// Whole days since the epoch in UTC: second 172799 is still day 1, second 172800 starts day 2.
int64_t today() { return now() / (24 * 60 * 60); }

void changed() {
  EventManager::Dispatcher().PushEvent(EventType::CarnivalPanel_RefreshTasks);
  EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
}

void onActivities(const Proto::Activity::ActivityGetListResponse& answer) {
  CarnivalManager::Instance().OnGetInfo(answer.sevendaydto());
}
void onRedFlag(const Event& event) { CarnivalManager::Instance().OnRedFlag(event.GetBool(0)); }
void onRefresh(const Event&) {
  // The icon needs no event here, since the answer sends one through OnGetInfo.
  if (CarnivalManager::Instance().IsOpen()) return CarnivalManager::Instance().RequestCarnivalGetInfo();
  EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);  // it is over
}
AT_START(audience().activities += Delegate<const Proto::Activity::ActivityGetListResponse&>::to<&onActivities>(),
         EventManager::Dispatcher().AddReceiver(EventType::CarnivalData_RedeNode_Refresh,
                                                EventDelegate::to<&onRedFlag>()),
         EventManager::Dispatcher().AddReceiver(EventType::CarnivalData_Refresh, EventDelegate::to<&onRefresh>()));

}  // namespace

void CarnivalTaskData::UpdateFromDto(const SevenDayTaskDto& dto) {
  constexpr int AllWorn = 31;  // tasks with the ids 31000 to 31999 count all worn pieces
  constexpr int Pieces = 6;
  IsFinish = dto.isfinish();
  IsReceive = dto.isreceive();
  // IsFinish must be set before this and Target before Progress, as each is used by what follows.
  // Task 31005 gives 31005 / 1000 = 31 and so a target of 6, whatever its row needs; a reported 9
  // is then cut to 6. Yes-or-no tasks show 0 or 1 of 1.
  Target = BoolProgress() ? 1 : Row->ID / 1000 == AllWorn ? Pieces : Row->Need;
  Progress = BoolProgress() ? int(IsFinish) : std::min(saturated<int>(dto.process()), Target);
}

bool CarnivalManager::IsOpen() const { return now() < EndTimestamp; }
bool CarnivalManager::IsTaskTimeOver() const { return now() >= TaskEndTimestamp; }
// An answer is good for the UTC day on which it came, because a new day can open further tasks.
// After the end nothing counts as outdated.
bool CarnivalManager::IsOutdated() const { return IsOpen() && today() != toldOn_; }

const std::vector<CarnivalTaskData>& CarnivalManager::Tasks(int day) const {
  // Lets a day without tasks return a reference that stays valid. References to real days end with
  // the next OnGetInfo, which clears days_.
  static const std::vector<CarnivalTaskData> none;
  const auto found = days_.find(day);
  return found == days_.end() ? none : found->second;
}

bool CarnivalManager::CanReceiveAny(int day) const {
  // Days still to come don't count, even if their tasks are already finished: with CurDay 4, day 5
  // gives false.
  return day <= CurDay && std::ranges::any_of(Tasks(day), &CarnivalTaskData::CanReceive);
}

bool CarnivalManager::IfActiveRewardCanGet(const SevenDayActiveRewardRow& chest) const {
  return !IsActiveRewardGot(chest.ID) && ActivePoints >= chest.NeedActive;
}

bool CarnivalManager::HasRedDot() const {
  if (!IsOpen()) return false;
  const auto waits = [this](const auto& day) { return CanReceiveAny(day.first); };
  const auto opens = [this](const SevenDayActiveRewardRow& chest) { return IfActiveRewardCanGet(chest); };
  return serverRedFlag_ || std::ranges::any_of(days_, waits) ||
         std::ranges::any_of(CsvAssistant::GetSevenDayActiveRewardCsv().GetTable(), opens);
}

int CarnivalManager::GetDayToShow() const {
  // A day without tasks counts as finished, as all_of is true for an empty list, so the search
  // passes over it.
  const auto isOpen = [this](int day) { return !std::ranges::all_of(Tasks(day), &CarnivalTaskData::IsFinish); };
  // CurDay can lie outside the week: 9 becomes 7 and 0 becomes 1.
  const int reached = std::clamp(CurDay, 1, LastDay);
  // A waiting reward goes before unfinished tasks, and later days before earlier ones. If day 5 is
  // reached and unfinished but day 3 has a reward to collect, the result is 3.
  for (int day = reached; day > 0; --day) {
    if (CanReceiveAny(day)) return day;
  }
  for (int day = reached; day > 0; --day) {
    if (isOpen(day)) return day;
  }
  return reached;
}

// ---- answers of the server

void CarnivalManager::OnGetInfo(const SevenDayDto& dto) {
  CurDay = saturated<int>(dto.days());
  TaskEndTimestamp = saturated<int64_t>(dto.taskendtimestamp());
  EndTimestamp = saturated<int64_t>(dto.endtimestamp());
  ActivePoints = saturated<int>(dto.active());
  activeLog_ = uint32_t(dto.activelog());
  // The full state replaces the flag, so from here the red dot depends on tasks and chests until
  // OnRedFlag sets it again.
  serverRedFlag_ = false;
  toldOn_ = today();
  // UpdateTask only adds or changes tasks; without clearing, those missing from the answer would
  // remain.
  days_.clear();
  for (const SevenDayTaskDto& task : dto.tasks()) UpdateTask(task);
  changed();
}

void CarnivalManager::OnRedFlag(bool flag) {
  // exchange returns the old value, so a repeated flag sends no event.
  if (std::exchange(serverRedFlag_, flag) != flag) EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
}

// Tasks with a reward to collect come first, collected ones last.
static void sort(std::vector<CarnivalTaskData>& tasks) {
  // IsReceive is tested first, since a collected task can be finished too and would otherwise land
  // at the top. The sort is stable, so tasks in the same place keep their order.
  const auto place = [](const CarnivalTaskData& one) { return one.IsReceive ? 2 : one.IsFinish ? 0 : 1; };
  std::ranges::stable_sort(tasks, {}, place);
}

void CarnivalManager::UpdateTask(const SevenDayTaskDto& dto) {
  const int id = saturated<int>(dto.id());
  const SevenDayTaskRow* row = CsvAssistant::GetSevenDayTaskCsv().GetRowByKey(id);
  if (!row) return GLog::LogError("There is no row for the task {0} of the first week.", id);
  std::vector<CarnivalTaskData>& tasks = days_[row->Day];
  // Rows are compared by address, which works because both pointers come from the same table.
  auto task = std::ranges::find(tasks, row, &CarnivalTaskData::Row);
  if (task == tasks.end()) task = tasks.insert(tasks.end(), CarnivalTaskData{row});
  task->UpdateFromDto(dto);
  // Sorting moves the tasks, so the iterator must not be used after this.
  sort(tasks);
}

void CarnivalManager::UpdateTasks(const google::protobuf::RepeatedPtrField<SevenDayTaskDto>& changed) {
  for (const SevenDayTaskDto& task : changed) {
    const SevenDayTaskRow* row = CsvAssistant::GetSevenDayTaskCsv().GetRowByKey(saturated<int>(task.id()));
    // A day that isn't loaded is skipped, because UpdateTask would create it with this task alone
    // and it would look complete.
    if (row && days_.contains(row->Day)) UpdateTask(task);
  }
}

void CarnivalManager::MarkReceived(int taskId) {
  for (auto& [day, tasks] : days_) {
    // The id doesn't tell the day, so all are searched; |= keeps the marks of tasks collected
    // earlier.
    for (CarnivalTaskData& task : tasks) task.IsReceive |= task.Row->ID == taskId;
    sort(tasks);
  }
}

void CarnivalManager::RequestCarnivalGetInfo(std::function<void()> onFinish) {
  const auto came = [this, onFinish = std::move(onFinish)](const SevenDayDto& dto) {
    OnGetInfo(dto);
    if (onFinish) onFinish();
  };
  NetworkManager::RequestGetSevenDayInfo(came);
}

void CarnivalManager::RequestGetCarnivalTaskReward(int taskId, Done<SevenDayTaskRewardResponse> onSuccess,
                                                   std::function<void(int code)> onError) {
  const auto came = [=, this](const SevenDayTaskRewardResponse& answer) {
    ActivePoints = saturated<int>(answer.active());
    // Marked before the server's updates are applied, so if those include the same task, the
    // server has the last word. The events go out before onSuccess, once all state is new.
    MarkReceived(taskId);
    UpdateTasks(answer.updatetaskdto());
    changed();
    onSuccess(answer);
  };
  NetworkManager::RequestGetSevenDayTaskReward(taskId, came, std::move(onError));
}

void CarnivalManager::RequestGetCarnivalActiveReward(int id, int choice,
                                                     Done<SevenDayTaskActiveRewardResponse> onSuccess,
                                                     std::function<void(int code)> onError) {
  const auto came = [=, this](const SevenDayTaskActiveRewardResponse& answer) {
    // The log is taken over whole and not merged. ActivePoints stays as it is, since opening a
    // chest here changes only the log and the tasks sent along.
    activeLog_ = uint32_t(answer.activelog());
    UpdateTasks(answer.updatetaskdto());
    changed();
    onSuccess(answer);
  };
  NetworkManager::RequestGetCarnivalActiveReward(id, choice, came, std::move(onError));
}

}  // namespace game
