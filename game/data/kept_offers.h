// Small collections among the settings: limited offers, how often each kind of advert was watched, and how the icons at
// the side of the main screen are grouped.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "game/storage/record.h"

namespace Proto::Common {
class AdDataDto;
}

namespace game {

enum class AdsShowType {  // what an advert is watched for
  eNone,
  eDailyStore1,
  eDiamondToCoin,
  eQuickEarnings,
  ePowerBuy,
  eDiamondBoxSmall,
  eDiamondBoxLarge,
  eRevive,
  DailyMission_Gold,
  DailyMission_AdRevive,
  eDayGiftPack = 103,
  eWeekGiftPack,
  eMonthGiftPack,
};

struct AdsShowData {
  std::map<int, int> AdShowedDic;  // by AdsShowType: how often today
  bool empty() const { return AdShowedDic.empty(); }
  static constexpr auto members = std::tuple(FIELDS(AdsShowData, AdShowedDic));
};

struct DropDownData {
  enum Mode { eSingle, eMultiple };
  std::map<int, Mode> DropDownDataDic;  // by place in the column
  static constexpr auto members = std::tuple(FIELDS(DropDownData, DropDownDataDic));

  bool TryGetMode(int listId, Mode& mode) const;
  void SetMode(int listId, Mode mode) { DropDownDataDic[listId] = mode; }
};

namespace PlayerPrefsMgr {

// Limited offers keep two texts of their own each.
bool AddLimitGiftId(int id);  // false when it is known
void SetLimitGiftParam(int id, std::string_view text);
std::string GetLimitGiftParam(int id);
void SetLimitGiftShow(int id, std::string_view text);
std::string GetLimitGiftShow(int id);
void ClearLimitGifts();

AdsShowData GetAdShowData();
bool UpdateAdShowData(const Proto::Common::AdDataDto& fromServer);  // whether it changed anything
void SetAdShowTimes(AdsShowType type, int count);
int GetAdShowTimesMax(AdsShowType type);
int GetAdShowTimesLeft(AdsShowType type);  // may be below 0

game::DropDownData GetDropDownData();
bool GetDropDownValue(int index, game::DropDownData::Mode& value);
void SetDropDownValue(int index, game::DropDownData::Mode value);

}  // namespace PlayerPrefsMgr
}  // namespace game
