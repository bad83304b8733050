/*
 * Keeps small collections as text in the settings and holds no copy of its own between calls.
 * Limited offers use one list of ids plus two texts for each id, and that list is the sole record
 * of which text keys exist. Advert counts and icon modes are JSON: changing one entry reads the
 * whole record, alters it and writes all of it back.
 */
#include "game/data/kept_offers.h"

#include <algorithm>
#include <limits>

#include "engine/base/settings.h"
#include "engine/base/strings.h"
#include "game/data/player_prefs.h"
#include "game/data/shop_records.h"
#include "game/framework/format.h"
#include "game/framework/numbers.h"
#include "game/framework/saturate.h"
#include "game/protocol/common.pb.h"
#include "game/storage/json_text.h"

namespace game {

// The comma keeps the result true for eSingle, whose value is 0. When the position is unknown,
// mode is left as it was.
bool DropDownData::TryGetMode(int listId, Mode& mode) const {
  const auto found = DropDownDataDic.find(listId);
  return found != DropDownDataDic.end() && (mode = found->second, true);
}

namespace PlayerPrefsMgr {

namespace {

constexpr const char *GiftSet = "Key_LimitGiftSet", *GiftParam = "Key_LimitGiftParam{0}",
                     *GiftShow = "Key_LimitGiftShow{0}";

std::vector<int> giftIds() {
  std::vector<int> ids;
  const auto joined = settings().get<std::string>(GiftSet);
  for (const std::string_view part : split(joined, ',')) {
    int id;
    if (GameTools::TryParseToInt(part, id)) ids.push_back(id);
  }
  return ids;
}

void setGiftText(const char* key, int id, std::string_view text) {
  settings().set(Utils::FormatString(key, id), std::string(text));
  // Listing the id is what lets ClearLimitGifts find this text later.
  AddLimitGiftId(id);
}

}  // namespace

// Rewrites the whole list with the new id at the end: with 3 and 7 stored, adding 5 gives 3,7,5.
// Parts that giftIds couldn't parse are dropped by the rewrite.
bool AddLimitGiftId(int id) {
  std::vector<int> ids = giftIds();
  if (std::find(ids.begin(), ids.end(), id) != ids.end()) return false;
  ids.push_back(id);
  std::string joined;
  for (const int known : ids) joined += (joined.empty() ? "" : ",") + std::to_string(known);
  settings().set(GiftSet, joined);
  return true;
}

void SetLimitGiftParam(int id, std::string_view text) { setGiftText(GiftParam, id, text); }
void SetLimitGiftShow(int id, std::string_view text) { setGiftText(GiftShow, id, text); }
std::string GetLimitGiftParam(int id) { return settings().get<std::string>(Utils::FormatString(GiftParam, id)); }
std::string GetLimitGiftShow(int id) { return settings().get<std::string>(Utils::FormatString(GiftShow, id)); }

void ClearLimitGifts() {
  for (const int id : giftIds()) {
    for (const char* key : {GiftParam, GiftShow}) settings().erase(Utils::FormatString(key, id));
  }
  // The list goes last, since the keys above are built from its ids.
  settings().erase(GiftSet);
}

AdsShowData GetAdShowData() { return FromJson<AdsShowData>(AdsShowTimeDic.Get()); }

bool UpdateAdShowData(const Proto::Common::AdDataDto& fromServer) {
  AdsShowData data;
  for (const auto& [type, count] : fromServer.addatamap()) data.AdShowedDic[int(type)] = saturated<int>(count);
  // The new map replaces the old one whole, so a type that is stored here but left out by the
  // server counts as a change too.
  if (data.AdShowedDic == GetAdShowData().AdShowedDic) return false;
  AdsShowTimeDic.Set(ToJson(data));
  return true;
}

void SetAdShowTimes(AdsShowType type, int count) {
  AdsShowData data = GetAdShowData();
  data.AdShowedDic[int(type)] = count;
  AdsShowTimeDic.Set(ToJson(data));
}

int GetAdShowTimesMax(AdsShowType type) {
  switch (type) {
    case AdsShowType::eDailyStore1:
      return FromJson<ShopDailyStoreInfo>(ShopDailyStoreConfig.Get()).m_diamondFreeTotalCount;
    case AdsShowType::ePowerBuy:
    case AdsShowType::eRevive:
      return 3;
    case AdsShowType::eDiamondBoxSmall:
    case AdsShowType::eDiamondBoxLarge:
      return 999;
    case AdsShowType::DailyMission_AdRevive:
      return std::numeric_limits<int>::max();
    default:
      return 1;
  }
}

int GetAdShowTimesLeft(AdsShowType type) {
  const AdsShowData data = GetAdShowData();
  const auto shown = data.AdShowedDic.find(int(type));
  // A type without an entry counts as not shown yet. For ePowerBuy, two shown of 3 leave 1, and
  // four leave −1.
  return GetAdShowTimesMax(type) - (shown == data.AdShowedDic.end() ? 0 : shown->second);
}

// The game:: is needed because DropDownData alone means the setting of that name in this
// namespace.
game::DropDownData GetDropDownData() { return FromJson<game::DropDownData>(DropDownData.Get()); }

bool GetDropDownValue(int index, game::DropDownData::Mode& value) { return GetDropDownData().TryGetMode(index, value); }

void SetDropDownValue(int index, game::DropDownData::Mode value) {
  game::DropDownData data = GetDropDownData();
  data.SetMode(index, value);
  DropDownData.Set(ToJson(data));
}

}  // namespace PlayerPrefsMgr
}  // namespace game
