// The daily runs: battles of which some are free each day, and a few more can be bought. The server counts them.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/framework/singleton.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace Proto::Mission {
class DailyPlayDto;
}

namespace game {

struct DailyConfigRow;

struct DailyPlayItem {
  const DailyConfigRow* Config = nullptr;  // null: a run that is still to come
  int BuyCount = 0, ChallengeCount = 0;    // plays that can still be bought; plays that are left
  int64_t RefreshTime = 0, OpenTime = 0;   // in seconds of the server's clock; 0: not set
  int CostLifeValue = 0;                   // power that a play costs
  int BuyCostDiamonds = 0;

  bool IsUnlocked() const;
  bool IsAvailable() const;  // can be played now
  std::string GetDescription() const;
  std::string GetStartButtonText() const;
  std::string GetResetTimeText() const;  // requests new data when the time is up
  std::string GetOpenTimeText() const;
  std::string GetBuyCountText() const;
  std::string GetChallengeCountText() const;
  static std::string FormatClock(int64_t seconds);  // "01:01:01", without whole days
};

class DailyPlayManager : public PlayersOwn<DailyPlayManager> {
 public:
  void UpdateDailyPlays(const google::protobuf::RepeatedPtrField<Proto::Mission::DailyPlayDto>& plays);
  void UpdateDailyPlay(const Proto::Mission::DailyPlayDto& play);
  void RequestInfo();  // at most once a minute

  const DailyPlayItem* GetMissionData(int configId) const;  // null if there is none
  int GetChallengeCount(int configId) const;
  bool HasAvailablePlay() const;
  std::vector<DailyPlayItem> GetListItems() const;  // as the panel shows them

 private:
  DailyPlayItem& ItemOf(int configId);

  std::vector<DailyPlayItem> plays_;
  bool isRequesting_ = false;
  double nextRequest_ = 0;  // in real time
};

}  // namespace game
