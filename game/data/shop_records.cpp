/*
 * Converts the server's shop messages and the table rows into the records that are kept between
 * runs, and works out the values that pages derive from them. The Update methods replace their
 * whole map, so an entry that is absent from the newest answer is gone. The SetData methods keep a
 * pointer to their table row, which has to outlive the record. Lookups without a match give
 * neutral values instead of failing.
 */
#include "game/data/shop_records.h"

#include <algorithm>

#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/storage/json_text.h"
#include "game/tables/constants.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"

namespace game {

static DropItemData toDropItem(const Proto::Common::RewardDto& reward) {
  return {saturated<int>(reward.configid()), saturated<int>(reward.count())};
}

std::vector<DropItemData> toDropItems(const Repeated<Proto::Common::RewardDto>& rewards) {
  std::vector<DropItemData> items;
  std::transform(rewards.begin(), rewards.end(), std::back_inserter(items), toDropItem);
  return items;
}

// Keeps the server's order; Priority is only stored here. A box without a Shop row gets priority
// 0, not the record's default of 99999.
ShopChapterData ShopChapterData::CreateByResponse(const Repeated<Proto::Shop::ShopChapterGift>& gifts) {
  ShopChapterData data;
  for (const auto& gift : gifts) {
    ChapterBoxData box{saturated<int>(gift.id()), gift.productid()};
    box.RewardList = toDropItems(gift.rewards());
    const ShopRow* row = CsvAssistant::GetShopCsv().GetRowByKey(box.UnlockTableId);
    box.Priority = row ? row->Order : 0;
    data.ChapterBoxDataList.push_back(std::move(box));
  }
  return data;
}

void ShopRechargeDiamondData::UpdateConfigs(const Repeated<Proto::Shop::DiamondsConfigDto>& configs) {
  m_diamondsConfigDic.clear();
  for (const auto& config : configs) {
    const int shopId = saturated<int>(config.shopid());
    m_diamondsConfigDic[shopId] = {shopId, saturated<int>(config.rate()), saturated<int>(config.count()),
                                   saturated<int>(config.buycount()), config.isreset()};
  }
}

// With a count of 3 and a buyCount of 1, two are left. A pack that the server didn't list has
// none.
int ShopRechargeDiamondData::GetLeftCount(int shopId) const {
  const auto found = m_diamondsConfigDic.find(shopId);
  return found == m_diamondsConfigDic.end() ? 0 : found->second.count - found->second.buyCount;
}

// An unlisted pack has the rate 1, so multiplying by it changes nothing.
int ShopRechargeDiamondData::GetRate(int shopId) const {
  const auto found = m_diamondsConfigDic.find(shopId);
  return found == m_diamondsConfigDic.end() ? 1 : found->second.rate;
}

// Entries are filed under the key of the server's map, not under their position. The free diamond
// fields and SystemResetTime are not touched here.
void ShopDailyStoreInfo::UpdateStores(const google::protobuf::Map<uint32_t, Proto::Shop::DailyStoreDto>& stores) {
  DailyStoreDic.clear();
  for (const auto& [key, store] : stores) {
    DailyStoreDic[key] = {saturated<int>(store.position()),
                          toDropItem(store.rewarddto()),
                          saturated<int>(store.pricetype()),
                          saturated<int>(store.price()),
                          store.isbuy(),
                          saturated<int>(store.discount()),
                          store.isfree(),
                          saturated<int>(store.adtotalcnt()),
                          store.adtimestamp()};
  }
}

// A factor, not a number up to 100: with base 100, initial 120 and maximum 500, a content of 300
// gives 3.0, 50 gives 1.2 and 600 gives 5.0. A base below 1 gives 1, which avoids dividing by
// zero.
float PiggyBankItemData::DiscountPercent() const {
  if (BaseRewardCount < 1) return 1;
  const auto share = [this](int count) { return float(count) / float(BaseRewardCount); };
  return std::max(share(InitRewardCount), std::min(share(CurrentRewardCount), share(MaxRewardCount)));
}

// From 100 to 500, a content of 300 is 0.5. Equal bounds count as full, since the division would
// be by zero.
float PiggyBankItemData::RewardPercent() const {
  if (InitRewardCount == MaxRewardCount) return 1;
  return std::clamp(float(CurrentRewardCount - InitRewardCount) / float(MaxRewardCount - InitRewardCount), 0.f, 1.f);
}

// Any ActivityId other than the two named ones, 0 included, gets the window 66.
int PiggyBankItemData::GetPanelWindowId() const {
  if (ActivityId == Const::ActivityID::ChristmasPiggyId) return 93;
  return ActivityId == Const::ActivityID::SpringFestivalPiggyId ? 116 : 66;
}

// boughtIds holds Shop row ids. Returns the record itself, so that calls can be chained.
GiftPackDayData& GiftPackDayData::SetData(const ShopRow& row, std::vector<DropItemData> rewards, std::string id,
                                          std::span<const int> boughtIds) {
  tableRow = &row;
  isBuy = std::find(boughtIds.begin(), boughtIds.end(), row.ID) != boughtIds.end();
  rewardList = std::move(rewards);
  iapId = std::move(id);
  return *this;
}

// Needs SetData first. {1, 5} unlocks once the current chapter is 5; a shorter list or another
// first number sets no condition.
bool GiftPackDayData::IsUnlock() const {
  const std::vector<int>& need = tableRow->UnlockLevel;  // 1, chapter
  return need.size() < 2 || need[0] != 1 || VekGame::User()->MissionInfo.GetCurChapter() >= need[1];
}

// Listed in members, so it must also work on a record that has no row yet.
int GiftPackDayData::ShopID() const { return tableRow ? tableRow->ID : 0; }

void DailyChargeRewardData::SetData(const DailyChargeRewardRow& row, std::span<const int> receivedIds,
                                    uint32_t chargeTimes) {
  tableRow = &row;
  isGetReward = std::find(receivedIds.begin(), receivedIds.end(), row.ID) != receivedIds.end();
  // Collectable and collected exclude each other. With Need_Times 3, the third charge makes it
  // collectable. int64_t holds every uint32_t value, so a large count can't turn negative.
  catIsGetReward = !isGetReward && int64_t(chargeTimes) >= row.Need_Times;
}

// Only the first entry of the row counts, as id and amount. An empty or too short entry gives a
// default item.
DropItemData DailyChargeRewardData::GetReward() const {
  const bool has = tableRow && !tableRow->Rewards.empty() && tableRow->Rewards[0].size() >= 2;
  return has ? DropItemData{tableRow->Rewards[0][0], tableRow->Rewards[0][1]} : DropItemData();
}

// An empty text gives the defaults without a log entry, while an unreadable one is logged in full.
QuorvelCloudConfigData QuorvelCloudConfigData::FromJson(std::string_view text) {
  QuorvelCloudConfigData data;
  if (text.empty()) return data;
  const bool read = parseJsonText(text, [&](const JsonValue& value) { readStored(value, data); });
  if (!read) GLog::LogError("QuorvelCloudConfigInfo == Error : {0}", text);
  return data;
}

}  // namespace game
