// The two month cards: when they end, and what they give until then.
//
// A card is valid as long as its end lies after the server's time. Its daily diamonds add up on the server until the
// player claims them.
#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "game/framework/singleton.h"

namespace Proto::Common {
class CommonData;
class MonthCardDto;
}  // namespace Proto::Common

namespace game {

struct MonthCardRow;

enum class MonthCardType { None = 0, Card = 7001, Card_Super = 7002 };  // the values are also rows of the Shop table
enum class MonthCardPrivilege {
  EveryDayRewardDim = 1,
  Patrol,
  QuickEarningsCountIncrease,
  ExemptAD,
  VitalityUpperLimitIncrease
};

class MonthCardManager : public PlayersOwn<MonthCardManager> {
 public:
  struct MonthCardRecord {
    int64_t EndTime = 0;  // in seconds of the server's clock; 0: never bought
    int RewardDays = 0;   // days that can be claimed
  };
  MonthCardRecord GetCard(MonthCardType type) const;

  // In its last second a card is both unlocked and expired, and gives nothing any more.
  bool IsUnlock(MonthCardType type) const;
  bool IsExpired(MonthCardType type) const;
  bool CanGetReward(MonthCardType type) const;
  bool IsSuperCardValid() const;  // adverts count as watched

  static const MonthCardRow* GetPrivilegeRow(MonthCardType type, MonthCardPrivilege privilege);
  float GetPatrolBonus() const;  // extra share of idle earnings
  int GetQuickEarningsBonus() const;

  void UpdateServerData(const Proto::Common::MonthCardDto* ordinary, const Proto::Common::MonthCardDto* advanced);
  using Done = std::function<void()>;
  using Failed = std::function<void(int code)>;
  void RequestMonthCardData(Done onSuccess = {}, Failed onError = {});
  using Got = std::function<void(const Proto::Common::CommonData&)>;
  void RequestGetReward(MonthCardType type, Got onSuccess = {}, Failed onError = {});
  void RequestPurchase(MonthCardType type, Done onSuccess = {}, Done onError = {});  // also renews a card

 private:
  bool isValid(MonthCardType type) const { return IsUnlock(type) && !IsExpired(type); }
  template <class F>
  void eachValid(MonthCardPrivilege privilege, F use) const;

  std::map<MonthCardType, MonthCardRecord> cards_;
};

}  // namespace game
