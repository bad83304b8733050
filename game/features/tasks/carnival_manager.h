// The first week: a few tasks for each of seven days, and a row of chests that open with their points. It is here as
// the server last told of it, with the login or when it was asked.
//
//   CarnivalManager::Instance().RequestCarnivalGetInfo();   brings it up to date
//
// Whenever something has changed, CarnivalPanel_RefreshTasks and MainUIIcon_Refresh are pushed.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "game/framework/singleton.h"
#include "game/tables/event.h"

namespace Proto::SevenDayTask {
class SevenDayDto;
class SevenDayTaskActiveRewardResponse;
class SevenDayTaskDto;
class SevenDayTaskRewardResponse;
}  // namespace Proto::SevenDayTask

namespace game {

struct CarnivalTaskData {
  const SevenDayTaskRow* Row;
  int Progress = 0, Target = 1;
  bool IsFinish = false, IsReceive = false;

  void UpdateFromDto(const Proto::SevenDayTask::SevenDayTaskDto& dto);
  bool BoolProgress() const { return Row->ProgressType == 0; }  // it is done or it isn't
  bool CanReceive() const { return IsFinish && !IsReceive; }
};

class CarnivalManager : public CInstance<CarnivalManager> {
 public:
  template <class Answer>
  using Done = std::function<void(const Answer&)>;

  bool IsOpen() const;
  bool IsTaskTimeOver() const;  // only chests are left
  bool IsOutdated() const;      // another day has begun since the server told of it
  bool HasRedDot() const;

  int CurDay = 0;                                  // that the player has reached
  int64_t TaskEndTimestamp = 0, EndTimestamp = 0;  // in seconds
  int ActivePoints = 0;
  const std::vector<CarnivalTaskData>& Tasks(int day) const;  // as they are shown
  bool CanReceiveAny(int day) const;
  int GetDayToShow() const;  // the latest on which something waits for the player

  bool IsActiveRewardGot(int id) const { return ActiveLog >> (id & 31) & 1; }
  bool IfActiveRewardCanGet(const SevenDayActiveRewardRow& chest) const;

  void OnGetInfo(const Proto::SevenDayTask::SevenDayDto& dto);  // without an end: there is none
  void OnRedFlag(bool flag);                                    // whether the server knows of something to collect
  // Without an answer all stays as it is.
  void RequestCarnivalGetInfo(std::function<void()> onFinish = {}, std::function<void(int code)> onError = {});
  void RequestGetCarnivalTaskReward(int taskId, Done<Proto::SevenDayTask::SevenDayTaskRewardResponse> onSuccess,
                                    std::function<void(int code)> onError);
  void RequestGetCarnivalActiveReward(int id, int choice,
                                      Done<Proto::SevenDayTask::SevenDayTaskActiveRewardResponse> onSuccess,
                                      std::function<void(int code)> onError);

 private:
  void UpdateTask(const Proto::SevenDayTask::SevenDayTaskDto& dto);

  std::map<int, std::vector<CarnivalTaskData>> Days;
  uint32_t ActiveLog = 0;  // a bit for each opened chest
  int64_t toldOn = 0;      // day of the server's clock
  bool ServerRedFlag = false;
};

}  // namespace game
