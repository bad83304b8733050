/*
 * Keeps the server's record of both month cards and answers what they currently give. Records
 * arrive through the listener `take`, or from RequestGetReward, and end up in UpdateServerData.
 * Questions about benefits go through isValid, so a card stops giving anything as soon as its end
 * is reached, without a new answer from the server. The request methods add callbacks and tell the
 * screens through events.
 */
#include "game/features/shop/month_cards.h"

#include "game/data/neighbours.h"
#include "game/data/server_clock.h"
#include "game/data/shop_records.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/purchase_manager.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/panels/ui_neighbours.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"

namespace game {

using Proto::Common::MonthCardDto;
using namespace Proto::Shop;
using enum MonthCardType;

namespace {

void tellChanges() {
  for (const int event :
       {EventType::Panel_MonthCard_Update, EventType::MainUIIcon_Refresh, EventType::UIMain_MonthCardButton_Update}) {
    EventManager::Dispatcher().PushEvent(event);
  }
}

// Serves three kinds of answers that carry the same two optional cards. A card that is absent is
// passed as null, which leaves its record alone.
const auto take = [](const auto& answer) {
  MonthCardManager::Instance().UpdateServerData(answer.has_ordinarymonthcard() ? &answer.ordinarymonthcard() : nullptr,
                                                answer.has_advancedmonthcard() ? &answer.advancedmonthcard() : nullptr);
};

AT_START(hear<ShopGetInfoResponse>(take) && hear<ShopGetMonthCardInfoResponse>(take) && hear<PurchaseResponse>(take));
AT_START(
    neighbours().extraQuickEarnings = [] { return MonthCardManager::Instance().GetQuickEarningsBonus(); },
    uiNeighbours().earningsBonus = [] { return MonthCardManager::Instance().GetPatrolBonus(); });

}  // namespace

MonthCardManager::MonthCardRecord MonthCardManager::GetCard(MonthCardType type) const {
  const auto card = cards_.find(type);
  // A card without a record yields an end of 0, which IsUnlock rejects and IsExpired accepts.
  return card == cards_.end() ? MonthCardRecord() : card->second;
}

bool MonthCardManager::IsUnlock(MonthCardType type) const {
  const int64_t end = GetCard(type).EndTime;
  // With an end of 1000, the card is valid at 999; at 1000 this still holds, but so does
  // IsExpired, and isValid fails.
  return end != 0 && end >= GameUtils::TimeMgr::FakeServeUTC();
}

bool MonthCardManager::IsExpired(MonthCardType type) const {
  return GetCard(type).EndTime <= GameUtils::TimeMgr::FakeServeUTC();
}

bool MonthCardManager::CanGetReward(MonthCardType type) const { return isValid(type) && GetCard(type).RewardDays > 0; }
bool MonthCardManager::IsSuperCardValid() const { return isValid(Card_Super); }

const MonthCardRow* MonthCardManager::GetPrivilegeRow(MonthCardType type, MonthCardPrivilege privilege) {
  const auto& rows = CsvAssistant::GetMonthCardCsv().GetTable();
  const auto found = std::find_if(rows.begin(), rows.end(), [=](const MonthCardRow& row) {
    return row.CardType == int(type) && row.EquityType == int(privilege);
  });
  // Points into the table, so the caller doesn't own the row; null means that this card lacks the
  // privilege.
  return found == rows.end() ? nullptr : &*found;
}

// Calls `use` with the parameter of each valid card that has the privilege, so the bonuses of both
// cards add up: shares of 0.1 and 0.2 give 0.3.
template <class F>
void MonthCardManager::eachValid(MonthCardPrivilege privilege, F use) const {
  for (const MonthCardType type : {Card, Card_Super}) {
    const MonthCardRow* row = isValid(type) ? GetPrivilegeRow(type, privilege) : nullptr;
    if (row) use(row->EquityPara);
  }
}

float MonthCardManager::GetPatrolBonus() const {
  float sum = 0;
  eachValid(MonthCardPrivilege::Patrol, [&](float share) { sum += share; });
  return sum;
}

int MonthCardManager::GetQuickEarningsBonus() const {
  int sum = 0;
  // The parameter comes as a float and is cut to a whole number for each card before adding: 1.5
  // and 1.5 give 2.
  eachValid(MonthCardPrivilege::QuickEarningsCountIncrease, [&](float count) { sum += int(count); });
  return sum;
}

void MonthCardManager::UpdateServerData(const MonthCardDto* ordinary, const MonthCardDto* advanced) {
  const auto take = [&](MonthCardType type, const MonthCardDto* card) {
    // Values too large for the record's types are clamped instead of wrapping round, so a far end
    // can't turn into a negative one.
    if (card) cards_[type] = {saturated<int64_t>(card->endtm()), saturated<int>(card->rewarddays())};
  };
  take(Card, ordinary);
  take(Card_Super, advanced);
  // Comes after both cards are stored, so that whatever is refreshed can already ask for the new
  // bonuses.
  neighbours().refreshUserProperties();
}

void MonthCardManager::RequestMonthCardData(Done onSuccess, Failed onError) {
  // Doesn't store the answer, because `take` listens for the same type.
  const auto came = [=](const ShopGetMonthCardInfoResponse&) {
    EventManager::Dispatcher().PushEvent(EventType::UIMain_MonthCardButton_Update);
    EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
    if (onSuccess) onSuccess();
  };
  NetworkManager::RequestGetMonthCardInfo(came, onError);
}

void MonthCardManager::RequestGetReward(MonthCardType type, Got onSuccess, Failed onError) {
  // Neither callback runs in this case.
  if (type == None) return GLog::LogError("type is error! type is None!  MonthCardManager->RequestGetReward function");
  const auto came = [=, this](const ShopGetMonthCardRewardResponse& answer) {
    const MonthCardDto* card = answer.has_monthcard() ? &answer.monthcard() : nullptr;
    // This answer holds a single card and isn't among those that `take` hears, so it is stored
    // here under the type that was asked for; the other card gets null and stays as it is.
    UpdateServerData(type == Card ? card : nullptr, type == Card ? nullptr : card);
    showRewards(answer.commondata());
    tellChanges();
    if (onSuccess) onSuccess(answer.commondata());
  };
  // The server numbers the cards 1 and 2, unlike the Shop table with 7001 and 7002.
  NetworkManager::RequestGetMonthCardReward(type == Card ? 1 : 2, came, onError);
}

void MonthCardManager::RequestPurchase(MonthCardType type, Done onSuccess, Done onError) {
  const ShopRow* product = CsvAssistant::GetShopCsv().GetRowByKey(int(type));
  if (type == None || !product) {
    return GLog::LogError("RequestPurchase  type is MonthCardType.None! MonthCardManager->RequestPurchase");
  }
  // The new end reaches UpdateServerData through `take`, so the callback just shows the rewards
  // and tells the screens. A null response means failure and leads to onError; if the player
  // cancels, neither callback runs.
  PurchaseManager::Instance().OnPurchaseClicked(product->IapId, "", [=](const PurchaseResponse* response) {
    if (response) {
      showRewards(response->commondata());
      tellChanges();
    }
    if (const Done& done = response ? onSuccess : onError) done();
  });
}

}  // namespace game
