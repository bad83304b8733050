/*
 * Holds the daily packs that the server offers and requests their rewards. Activity lists,
 * purchase answers and the answers to the three requests all go through packsOf into
 * UpdateServerData, which builds the group anew. GiftPackGroupData joins the server's packs with
 * the shop table and marks what has been bought.
 */
#include "game/features/shop/gift_packs.h"

#include <algorithm>

#include "game/data/neighbours.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/show_rewards.h"
#include "game/features/shop/store.h"
#include "game/framework/glog.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/gift_pack.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"

namespace game {

using namespace Proto::GiftPack;

namespace {

template <class Answer>
const DailyGiftPackDto* packsOf(const Answer& answer) {
  // An unset protobuf message reads as a default one, so its presence is checked; null makes
  // UpdateServerData clear the packs.
  return answer.has_dailygiftpackdto() ? &answer.dailygiftpackdto() : nullptr;
}

void takePacks(const Proto::Activity::ActivityGetListResponse& answer) {
  MonthGiftPackManager::Instance().UpdateServerData(packsOf(answer));
}

AT_START(hear<Proto::Pay::PayInAppPurchaseResponse>([](const auto& paid) {
  MonthGiftPackManager::Instance().UpdateServerData(packsOf(paid));
}));
AT_START(audience().activities += Delegate<const Proto::Activity::ActivityGetListResponse&>::to<&takePacks>());

// For all three requests: takes over the packs from the answer, shows the rewards, and sends the events.
template <class Answer>
std::function<void(const Answer&)> taking(MonthGiftPackManager::Done onSuccess) {
  return [=](const Answer& answer) {
    // The packs are replaced first, so that the reward display, onSuccess and the receivers of the
    // events find the new state.
    MonthGiftPackManager::Instance().UpdateServerData(packsOf(answer));
    // Compiled only for answers that have a commondata(); the others just update the packs.
    if constexpr (requires { answer.commondata(); }) showRewards(answer.commondata());
    if (onSuccess) onSuccess();
    EventManager::Dispatcher().PushEvent(EventType::RefreshMonthGiftPackagePanel);
    EventManager::Dispatcher().PushEvent(EventType::RefreshMonthGiftPackageRedDto);
  };
}

}  // namespace

GiftPackGroupData::GiftPackGroupData(const DailyGiftPackDto& dto) : EndTime(dto.tm()) {
  const std::vector<int> bought(dto.buyshopids().begin(), dto.buyshopids().end());
  for (const auto& config : dto.config()) {
    // A pack with an iapid is for money and is left out where there is no store. Packs without one
    // are kept.
    if (!config.iapid().empty() && !hasStore()) continue;
    if (const ShopRow* row = CsvAssistant::GetShopCsv().GetRowByKey(int(config.shopid()))) {
      DayDataList.emplace_back().SetData(*row, toDropItems(config.rewards()), config.iapid(), bought);
    } else {
      GLog::LogError("there is no product {0} for a gift pack", config.shopid());
    }
  }
  // Without a store nobody can collect days with a purchase, so ChargeRewardList stays empty.
  if (!hasStore()) return;
  const std::vector<int> received(dto.chargerewardlog().begin(), dto.chargerewardlog().end());
  for (const DailyChargeRewardRow& row : CsvAssistant::GetDailyChargeRewardCsv().GetTable()) {
    // The table holds the rewards of several rounds; only those of the server's current round are
    // taken.
    if (row.Turn_Round != int(dto.chargeturnid())) continue;
    ChargeRewardList.emplace_back().SetData(row, received, dto.chargedays());
  }
}

// Looks only at the first pack without an iapId. Once that is bought the dot is off, even if packs
// for money are still unbought.
bool GiftPackGroupData::HasRedDot() const {
  const auto free =
      std::find_if(DayDataList.begin(), DayDataList.end(), [](const auto& pack) { return pack.iapId.empty(); });
  return free != DayDataList.end() && !free->isBuy;
}

// Destroys the old groups, so pointers or references to their packs must not be kept across an
// update.
void MonthGiftPackManager::UpdateServerData(const DailyGiftPackDto* dto) {
  GiftPackGroups.clear();
  if (dto) GiftPackGroups.emplace(GiftPackPeriod::Day, GiftPackGroupData(*dto));
}

// A failure goes straight to onError: the groups stay as they are and none of the refresh events
// is sent. The same holds for the two requests below.
void MonthGiftPackManager::RequestGiftPackGetInfo(Done onSuccess, Failed onError) {
  NetworkManager::RequestGiftPackGetInfo(taking<GiftPackGetInfoResponse>(onSuccess), onError);
}
void MonthGiftPackManager::RequestGiftPackRewardByAd(int shopId, Done onSuccess, Failed onError) {
  NetworkManager::RequestGiftPackRewardByAd(shopId, taking<GiftPackAdResponse>(onSuccess), onError);
}
void MonthGiftPackManager::RequestGiftPackChargeDaysReward(int configId, Done onSuccess, Failed onError) {
  NetworkManager::RequestGiftPackChargeDaysReward(configId, taking<GiftPackChargeDaysRewardResponse>(onSuccess),
                                                  onError);
}

bool MonthGiftPackManager::HasRedDot(GiftPackPeriod period) const {
  const auto group = GiftPackGroups.find(period);
  return group != GiftPackGroups.end() && group->second.HasRedDot();
}

// Stricter than HasRedDot: a free pack that is still open shows no main dot until an advert is
// loaded.
bool MonthGiftPackManager::IsShowMainRedDot() const {
  return HasRedDot(GiftPackPeriod::Day) && neighbours().isAdLoaded();
}

bool MonthGiftPackManager::IsOpen() { return neighbours().isUnlocked(SystemType::DailyPurchase); }

}  // namespace game
