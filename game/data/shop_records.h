// What the server says about shop and offers, in the form in which it is kept between runs, so that the shop can be
// shown before the server answers. Each record is one text in the settings, written and read by ToJson and FromJson of
// json_text.h.
#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "game/data/item_data.h"
#include "game/storage/record.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
template <class K, class V>
class Map;
}  // namespace google::protobuf
namespace Proto {
namespace Common {
class RewardDto;
}
namespace Shop {
class DailyStoreDto;
class DiamondsConfigDto;
class ShopChapterGift;
}  // namespace Shop
}  // namespace Proto

namespace game {

struct DailyChargeRewardRow;
struct ShopRow;

template <class T>
using Repeated = google::protobuf::RepeatedPtrField<T>;

std::vector<DropItemData> toDropItems(const Repeated<Proto::Common::RewardDto>& rewards);

struct ScoreInfo {
  std::vector<int> ScoreDataList;
  void UpdateByResponse(std::span<const uint32_t> values) { ScoreDataList.assign(values.begin(), values.end()); }
  static constexpr auto members = std::tuple(FIELDS(ScoreInfo, ScoreDataList));
};

struct FirstChapterInfo {
  int MaxChapter = 0, Count = 0;
  static constexpr auto members = std::tuple(FIELDS(FirstChapterInfo, MaxChapter, Count));
};

// Bundles that unlock with the chapters.
struct ChapterBoxData {
  int UnlockTableId = 0;  // Shop row
  std::string ProductId;
  int Priority = 99999;
  std::vector<DropItemData> RewardList;

  static constexpr auto members = std::tuple(FIELDS(ChapterBoxData, UnlockTableId, ProductId, Priority, RewardList));
};
struct ShopChapterData {
  std::vector<ChapterBoxData> ChapterBoxDataList;
  static constexpr auto members = std::tuple(FIELDS(ShopChapterData, ChapterBoxDataList));

  bool empty() const { return ChapterBoxDataList.empty(); }
  static ShopChapterData CreateByResponse(const Repeated<Proto::Shop::ShopChapterGift>& gifts);
};

// Diamonds for money: some packs give more the first few times.
struct DiamondsConfig {
  int shopId = 0, rate = 1, count = 0, buyCount = 0;
  bool isReset = false;

  static constexpr auto members = std::tuple(FIELDS(DiamondsConfig, shopId, rate, count, buyCount, isReset));
};
struct ShopRechargeDiamondData {
  std::map<int, DiamondsConfig> m_diamondsConfigDic;
  static constexpr auto members = std::tuple(FIELDS(ShopRechargeDiamondData, m_diamondsConfigDic));

  bool empty() const { return m_diamondsConfigDic.empty(); }
  void UpdateConfigs(const Repeated<Proto::Shop::DiamondsConfigDto>& configs);
  int GetLeftCount(int shopId) const;  // purchases left that give more
  int GetRate(int shopId) const;       // the multiplier
};

struct DailyStore {
  int position = 0;
  DropItemData reward;
  int priceType = 0, price = 0;
  bool isBuy = false;
  int discount = 0;
  bool isFree = false;
  int adTotalCnt = 0;
  uint64_t adTimestamp = 0;

  static constexpr auto members = std::tuple(
      FIELDS(DailyStore, position, reward, priceType, price, isBuy, discount, isFree, adTotalCnt, adTimestamp));
};
struct ShopDailyStoreInfo {
  std::map<uint32_t, DailyStore> DailyStoreDic;
  int m_diamondFreeTotalCount = 2;
  uint64_t m_diamondAdTimestemp = 0;
  bool m_diamondFree = true;
  uint64_t SystemResetTime = 0;  // from an answer in this run; a stored value counts as out of date

  void UpdateStores(const google::protobuf::Map<uint32_t, Proto::Shop::DailyStoreDto>& stores);
  bool IfDataValid() const { return SystemResetTime != 0 && !DailyStoreDic.empty(); }
  uint64_t resetTime() const { return SystemResetTime; }

  static constexpr auto members = std::tuple(
      FIELDS(ShopDailyStoreInfo, DailyStoreDic, m_diamondFreeTotalCount, m_diamondAdTimestemp, m_diamondFree),
      Named{"SystemResetTime", &ShopDailyStoreInfo::resetTime}, FIELDS(ShopDailyStoreInfo, IfDataValid));
};

struct ShopDiamondBoxInfo {
  uint64_t TimeStamp = 0;           // when it can next be opened for an advert
  uint32_t OpenBoxPurpleCount = 0;  // chests until a purple piece is certain

  static constexpr auto members = std::tuple(FIELDS(ShopDiamondBoxInfo, TimeStamp, OpenBoxPurpleCount));
};

// A bank that fills with diamonds as chapters are played, and is bought as a whole.
struct PiggyBankItemData {
  int Id = 0, CurrentRewardCount = 0;
  std::string IapId;
  int RewardId = 0, BaseRewardCount = 0, InitRewardCount = 0, MaxRewardCount = 0, LayerAddition = 0;
  int64_t FinishTimeStamp = 0;
  int ActivityId = 0;

  float DiscountPercent() const;  // value of its content compared with the price
  float RewardPercent() const;    // how full it is
  bool IsFull() const { return CurrentRewardCount >= MaxRewardCount; }
  int GetPanelWindowId() const;

  static constexpr auto members =
      std::tuple(FIELDS(PiggyBankItemData, Id, CurrentRewardCount, IapId, RewardId, BaseRewardCount, InitRewardCount,
                        MaxRewardCount, LayerAddition, FinishTimeStamp, ActivityId, DiscountPercent, RewardPercent));
};

struct GiftPackDayData {
  bool isBuy = false;
  std::vector<DropItemData> rewardList;
  std::string iapId;
  const ShopRow* tableRow = nullptr;

  GiftPackDayData& SetData(const ShopRow& row, std::vector<DropItemData> rewards, std::string iapId,
                           std::span<const int> boughtIds);
  bool IsUnlock() const;
  int ShopID() const;

  static constexpr auto members = std::tuple(FIELDS(GiftPackDayData, isBuy, rewardList, iapId, ShopID));
};

struct DailyChargeRewardData {
  bool isGetReward = false, catIsGetReward = false;  // taken; can be taken
  const DailyChargeRewardRow* tableRow = nullptr;

  void SetData(const DailyChargeRewardRow& row, std::span<const int> receivedIds, uint32_t chargeTimes);
  DropItemData GetReward() const;

  static constexpr auto members = std::tuple(FIELDS(DailyChargeRewardData, isGetReward, catIsGetReward, GetReward));
};

struct LimitGiftExtraInfo {
  int LimitGiftPackId = 0, index = 0;
  std::string ProductId;  // not kept

  static constexpr auto members = std::tuple(FIELDS(LimitGiftExtraInfo, LimitGiftPackId, index));
};

// The configuration from the mail service.
struct QuorvelCloudConfigData {
  bool IfShowRate = false, IfShowGDPR = false, IfShowDeleteAccount = false;
  std::vector<std::string> events;
  int upgradeType = 0;  // 1: a newer version exists, 2: it is required
  std::string upgradeURI;
  bool giftEntranceVisible = false;
  std::string upgradeTip;
  bool clearUserVisible = false, daily_mission = false, month_gift = false, month_card = false, achievement = false;

  static QuorvelCloudConfigData FromJson(std::string_view text);  // logs a text that can't be read

  static constexpr auto members = std::tuple(
      FIELDS(QuorvelCloudConfigData, IfShowRate, IfShowGDPR, IfShowDeleteAccount, events, upgradeType, upgradeURI,
             giftEntranceVisible, upgradeTip, clearUserVisible, daily_mission, month_gift, month_card, achievement));
};

}  // namespace game
