// Packs that the server offers for a day, each once: some for money, some for watching an advert. Where there is no
// store, the packs for money are hidden.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "game/data/shop_records.h"
#include "game/framework/singleton.h"

namespace Proto::GiftPack {
class DailyGiftPackDto;
}

namespace game {

enum class GiftPackPeriod { Day, Week, Month };  // the names are also part of text keys; only Day is in use

struct GiftPackGroupData {
  uint64_t EndTime = 0;  // in seconds; 0: no end
  std::vector<GiftPackDayData> DayDataList;
  std::vector<DailyChargeRewardData> ChargeRewardList;  // rewards for days with a purchase

  explicit GiftPackGroupData(const Proto::GiftPack::DailyGiftPackDto& dto);
  bool HasRedDot() const;  // the free pack can be collected
};

class MonthGiftPackManager : public PlayersOwn<MonthGiftPackManager> {
 public:
  std::map<GiftPackPeriod, GiftPackGroupData> GiftPackGroups;

  void UpdateServerData(const Proto::GiftPack::DailyGiftPackDto* dto);  // null: there are no packs

  using Done = std::function<void()>;
  using Failed = std::function<void(int code)>;
  void RequestGiftPackGetInfo(Done onSuccess = {}, Failed onError = {});
  void RequestGiftPackRewardByAd(int shopId, Done onSuccess = {}, Failed onError = {});
  void RequestGiftPackChargeDaysReward(int configId, Done onSuccess = {}, Failed onError = {});

  bool HasRedDot(GiftPackPeriod period) const;
  bool IsShowMainRedDot() const;
  static bool IsOpen();
};

}  // namespace game
