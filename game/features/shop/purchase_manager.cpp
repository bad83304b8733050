/*
 * Takes a purchase from the click to the game server's answer. OnPurchaseClicked announces the
 * order to the server and hands it to the store; once paid, confirm sends the receipt to the
 * server and closes the order. Init sends orders the store still lists as unfinished down the same
 * path after a login. purchaseInProgress_ admits one purchase at a time.
 */
#include "game/features/shop/purchase_manager.h"

#include <algorithm>

#include "engine/app/device.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/limit_gifts.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/protocol/pay.pb.h"

namespace game {

namespace {

void openShop() { PurchaseManager::Instance().Open(); }
void beginPurchases(const Proto::User::UserLoginResponse&, bool) { PurchaseManager::Instance().Init(); }

// The server sends the new total, so it is set and not added up here. LimitGiftItem derives its
// average spending from it.
AT_START(hear<PurchaseResponse>([](const auto& paid) {
  VekGame::User()->SetTotalRechargeAmount(paid.totalrechargeamount());
}));
AT_START(audience().loginEnds += Delegate<>::to<&openShop>(),
         audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&beginPurchases>());

}  // namespace

std::function<void(const ShopRow&, bool, const PurchaseResponse*)>& onPurchase() {
  // Starts with a function that does nothing, so it can be called before anyone has set a
  // listener.
  static std::function<void(const ShopRow&, bool, const PurchaseResponse*)> heard = [](const ShopRow&, bool, auto*) {};
  return heard;
}

void PurchaseManager::Open() {
  // May be called repeatedly: it tries again while there is no store, and the event is sent once,
  // when opening succeeds.
  if (!store_ && (store_ = openStore())) EventManager::Dispatcher().PushEvent(EventType::Purchase_InitFinish);
}

void PurchaseManager::Init() {
  Open();
  // The order of a running purchase could be among the unfinished ones and would then be confirmed
  // twice.
  if (!store_ || purchaseInProgress_) return;
  for (const StoreOrder& order : store_->unfinished()) confirm(order, {});
}

bool PurchaseManager::GetProductLocalPriceString(const std::string& id, std::string& price) const {
  price = store_ ? store_->price(id) : "";
  if (!price.empty()) return true;
  // Without a store the price stays empty instead of becoming the id.
  if (store_) price = id;
  return false;
}

bool PurchaseManager::IsOnlyOneCurrency(std::string_view productId) {
  constexpr std::string_view pack = "com.quorvel.kestrune_d";
  // The length test keeps out the double packs: an id ending in "_d3" passes, one ending in "_dd3"
  // is a character too long.
  return productId.size() == pack.size() + 1 && productId.starts_with(pack) && productId.back() >= '1' &&
         productId.back() <= '6';
}

std::string PurchaseManager::GetDoubleDiamondID(int pack) {
  const bool isKnown = pack >= 201 && pack <= 206;
  if (!isKnown) GLog::LogError("ShopItemDiamond GetDoubleDiamondID  mIndex is{0} is error", pack);
  // Pack 203 gives the ending "dd3"; an unknown pack is logged and gives "dd1".
  return "com.quorvel.kestrune_dd" + std::to_string(isKnown ? pack - 200 : 1);
}

void PurchaseManager::OnPurchaseClicked(std::string productId, std::string extraInfo, Callback callback) {
  using GameUtils::Tips::Show;
  std::transform(productId.begin(), productId.end(), productId.begin(), [](char c) { return char(std::tolower(c)); });
  const ShopRow* product = productOf(productId);
  if (product) onPurchase()(*product, false, nullptr);
  if (!store_) return Show(ETips::Tips_ShopNotReady);

  // By the server's clock, but not in whole seconds, or an order soon after a restart could get the number of an
  // earlier one, which pays nothing. The server is told even if the purchase can't begin now.
  const int64_t now = GameUtils::TimeMgr::FakeServeUTC() * 1000 + utcMilliseconds() % 1000;
  // A clock of 1700000000 seconds and 250 milliseconds gives 1700000000250000. A second order in
  // the same millisecond gets the last number plus one, so numbers keep rising even if the clock
  // steps back during a run.
  const uint64_t preOrderId = std::max(lastOrder_ + 1, uint64_t(now) * 1000);
  lastOrder_ = preOrderId;
  NetworkManager::PayPreOrderRequest(productId, extraInfo, preOrderId);
  if (!NetworkManager::IsNetConnect()) return Show(ETips::Tips_NetError);
  if (purchaseInProgress_) {
    const std::string text = say("Shop_Purchasing");
    return GameUtils::Tips::ShowTipsInfo(text);
  }
  purchaseInProgress_.emplace(NetDoingType::netdoing_purchase);
  // The hold is released last, so a purchase begun inside the callback is turned down as still in
  // progress.
  const Callback ended = [=, this](const PurchaseResponse* answer) {
    if (product) onPurchase()(*product, true, answer);
    if (callback) callback(answer);
    purchaseInProgress_.reset();
  };
  store_->buy({productId, extraInfo, preOrderId}, [=, this](const StoreOrder* paid) {
    if (paid) return confirm(*paid, ended);
    // Nothing was paid: the hold must go here, since `ended` won't run.
    purchaseInProgress_.reset();
  });
}

void PurchaseManager::confirm(const StoreOrder& order, Callback callback) {
  // The order is captured by value, as the reference may be gone when the answer comes. One that
  // isn't settled is left unfinished in the store, for a later Init to send again. It can be
  // settled without an answer, and then the callback gets null.
  const auto answered = [=, this](bool settled, const PurchaseResponse* answer) {
    if (settled) store_->finish(order.preOrderId);
    if (answer) LimitGiftManager::Instance().OnBought(order.extraInfo);
    if (callback) callback(answer);
  };
  NetworkManager::RequestPayInAppPurchaseRequest(order.productId, order.receipt, order.extraInfo, order.preOrderId,
                                                 answered);
}

}  // namespace game
