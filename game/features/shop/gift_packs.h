// Packs that the server offers for a day: some for money, some for watching an advert, each once. Where there is no
// store, those for money stay away.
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

enum class GiftPackPeriod { Day, Week, Month };  // names of texts, too; only Day is ever filled

struct GiftPackGroupData {
  uint64_t EndTime = 0;  // in seconds; 0: they stay
  std::vector<GiftPackDayData> DayDataList;
  std::vector<DailyChargeRewardData> ChargeRewardList;  // for days on which something was bought

  explicit GiftPackGroupData(const Proto::GiftPack::DailyGiftPackDto& dto);
  bool HasRedDot() const;  // the free one waits
};

class MonthGiftPackManager : public CInstance<MonthGiftPackManager> {
 public:
  std::map<GiftPackPeriod, GiftPackGroupData> GiftPackGroups;

  void UpdateServerData(const Proto::GiftPack::DailyGiftPackDto* dto);  // none: there are no packs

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
