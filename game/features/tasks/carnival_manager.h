// The first week: a few tasks for each of seven days, and a row of chests that open with the points of these tasks. The
// data are those that the server last sent, with the login or on request.
//
//   CarnivalManager::Instance().RequestCarnivalGetInfo();   updates them
//
// Each change pushes CarnivalPanel_RefreshTasks and MainUIIcon_Refresh. At the end of a countdown, push
// CarnivalData_Refresh.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "game/framework/singleton.h"
#include "game/tables/event.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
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
  bool BoolProgress() const { return Row->ProgressType == 0; }  // either done or not, without a count
  bool CanReceive() const { return IsFinish && !IsReceive; }
};

class CarnivalManager : public PlayersOwn<CarnivalManager> {
 public:
  template <class Answer>
  using Done = std::function<void(const Answer&)>;

  bool IsOpen() const;
  bool IsTaskTimeOver() const;  // only chests are left
  bool IsOutdated() const;      // a new day has begun since the server's last report
  bool HasRedDot() const;

  int CurDay = 0;                                  // the day that the player has reached
  int64_t TaskEndTimestamp = 0, EndTimestamp = 0;  // in seconds
  int ActivePoints = 0;
  const std::vector<CarnivalTaskData>& Tasks(int day) const;  // in display order
  bool CanReceiveAny(int day) const;
  int GetDayToShow() const;  // the latest day with something to collect

  bool IsActiveRewardGot(int id) const { return activeLog_ >> (id & 31) & 1; }
  bool IfActiveRewardCanGet(const SevenDayActiveRewardRow& chest) const;

  void OnGetInfo(const Proto::SevenDayTask::SevenDayDto& dto);  // without an end time there is no first week
  void OnRedFlag(bool flag);                                    // whether the server has something to collect
  // If a request fails, nothing changes.
  void RequestCarnivalGetInfo(std::function<void()> onFinish = {});
  void RequestGetCarnivalTaskReward(int taskId, Done<Proto::SevenDayTask::SevenDayTaskRewardResponse> onSuccess,
                                    std::function<void(int code)> onError);
  void RequestGetCarnivalActiveReward(int id, int choice,
                                      Done<Proto::SevenDayTask::SevenDayTaskActiveRewardResponse> onSuccess,
                                      std::function<void(int code)> onError);

 private:
  void UpdateTask(const Proto::SevenDayTask::SevenDayTaskDto& dto);
  void UpdateTasks(const google::protobuf::RepeatedPtrField<Proto::SevenDayTask::SevenDayTaskDto>& changed);
  void MarkReceived(int taskId);

  std::map<int, std::vector<CarnivalTaskData>> days_;
  uint32_t activeLog_ = 0;  // a bit for each opened chest
  int64_t toldOn_ = 0;      // the server's day of the last report
  bool serverRedFlag_ = false;
};

}  // namespace game
