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
  std::map<int, int> AdShowedDic;  // AdsShowType → how often today
  bool empty() const { return AdShowedDic.empty(); }
  static constexpr auto members = std::tuple(FIELDS(AdsShowData, AdShowedDic));
};

struct DropDownData {
  enum Mode { eSingle, eMultiple };
  std::map<int, Mode> DropDownDataDic;  // by position in the column
  static constexpr auto members = std::tuple(FIELDS(DropDownData, DropDownDataDic));

  bool TryGetMode(int listId, Mode& mode) const;
  void SetMode(int listId, Mode mode) { DropDownDataDic[listId] = mode; }
};

namespace PlayerPrefsMgr {

// Each limited offer has two texts of its own.
bool AddLimitGiftId(int id);  // false if it is known already
void SetLimitGiftParam(int id, std::string_view text);
std::string GetLimitGiftParam(int id);
void SetLimitGiftShow(int id, std::string_view text);
std::string GetLimitGiftShow(int id);
void ClearLimitGifts();

AdsShowData GetAdShowData();
bool UpdateAdShowData(const Proto::Common::AdDataDto& fromServer);  // returns whether it changed anything
void SetAdShowTimes(AdsShowType type, int count);
int GetAdShowTimesMax(AdsShowType type);
int GetAdShowTimesLeft(AdsShowType type);  // may be below 0

game::DropDownData GetDropDownData();
bool GetDropDownValue(int index, game::DropDownData::Mode& value);
void SetDropDownValue(int index, game::DropDownData::Mode value);

}  // namespace PlayerPrefsMgr
}  // namespace game
