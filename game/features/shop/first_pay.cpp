/*
 * Tracks whether the first purchase was made and its gift received, from the shop's data, purchase
 * answers and the claim. Changes of this state are followed by NotifyChanged, which refreshes the
 * icons.
 */
#include "game/features/shop/first_pay.h"

#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/times.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/shop.pb.h"

namespace game {

namespace {

AT_START(hear<Proto::Pay::PayInAppPurchaseResponse>([](const auto&) { FirstPayManager::Instance().MarkPaid(); }) &&
         hear<Proto::Shop::ShopGetInfoResponse>([](const auto& shop) {
           FirstPayManager& gift = FirstPayManager::Instance();
           // The rewards go first, because SetServerData sends the events and listeners should
           // find the new rewards.
           gift.SetRewards(shop.firstchargereward());
           gift.SetServerData(shop.ispay(), shop.isreceivefirstpaygift());
         }));

}  // namespace

void FirstPayManager::SetServerData(bool paid, bool received) {
  IsReceived = received;
  IsPaid = paid;
  HasServerInfo = true;
  NotifyChanged();
}

void FirstPayManager::MarkPaid() {
  if (!HasServerInfo) return;  // the server's data will include the purchase
  IsPaid = true;
  NotifyChanged();
}

void FirstPayManager::NotifyChanged() {
  EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
  EventManager::Dispatcher().PushEvent(EventType::MainFirstPayRewardIconUpdate);
}

// A purchase alone doesn't hide the entry; it stays until the gift is received.
bool FirstPayManager::IsShowEntry() const {
  return HasServerInfo && !IsReceived && neighbours().isUnlocked(SystemType::Page_Shop) &&
         neighbours().isUnlocked(SystemType::FirstPayReward);
}

int FirstPayManager::GetCountdown() const {
  if (!HasServerInfo || IsPaid || IsReceived) return 0;
  // With a period of 3600 and a start at 1000, 2700 seconds are left at 1900. At 4600 the period
  // is over, so the start moves to 4600 and the full 3600 are returned. A clock that was set back
  // makes passed negative and restarts it too.
  const int64_t now = Utils::GetLocalTime(), passed = now - PlayerPrefsMgr::FirstPayCountdownStart.Get();
  if (passed >= 0 && passed < CountdownPeriod) return CountdownPeriod - int(passed);
  PlayerPrefsMgr::FirstPayCountdownStart.Set(now);
  return CountdownPeriod;
}

void FirstPayManager::RequestShopReceiveFirstPayGift(std::function<void()> onSuccess) {
  NetworkManager::RequestShopReceiveFirstPayGift([=, this](const Proto::Shop::ShopReceiveFirstPayGiftResponse& answer) {
    showRewards(answer.commondata());
    IsReceived = answer.isreceivefirstpaygift();
    // Runs before the events, but after IsReceived has been updated.
    if (onSuccess) onSuccess();
    NotifyChanged();
  });
}

}  // namespace game
