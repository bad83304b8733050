// Buying for money: every paid offer uses this.
//
//   PurchaseManager::Instance().OnPurchaseClicked(row.IapId, "", [](const PurchaseResponse* answer) { … });
//
// The callback gets the game server's answer, or null if the server refused or didn't answer. It doesn't run if the
// player cancels or nothing can be bought; in the latter case the player is told here. The purchase is in the player's
// data before the callback runs. If an answer gets lost, the purchase is paid out later, once.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/features/shop/store.h"
#include "game/framework/singleton.h"
#include "game/panels/ui_manager.h"

namespace Proto::Pay {
class PayInAppPurchaseResponse;
}

namespace game {

using PurchaseResponse = Proto::Pay::PayInAppPurchaseResponse;

// For analytics: called when a purchase is requested, and again when the game server has answered; null: it refused.
std::function<void(const ShopRow& product, bool isOver, const PurchaseResponse* answer)>& onPurchase();

enum class ShopOpenSource {  // where the player entered the shop from
  ESHOP_PAGE,
  EREBORN,
  EBLACK_SHOP,
  EEQUIP_UPGRADE,
  ETALENT,
  EFIRST_SHOP,
  EACTIVE,
  BATTLEPASS,
  EMAGE
};

class PurchaseManager : public CInstance<PurchaseManager> {
 public:
  using Callback = std::function<void(const PurchaseResponse* answer)>;

  void Open();  // after the first attempt to sign in, since prices can be seen without the game server
  void Init();  // after a login: also sends orders that the store has kept
  bool IsValid() const { return store_ != nullptr; }
  bool IsPurchasing() const { return purchaseInProgress_.has_value(); }
  bool GetProductLocalPriceString(const std::string& id, std::string& price) const;  // false: price is the id

  static bool IsOnlyOneCurrency(std::string_view productId);  // whether it is one of the six packs of diamonds
  static std::string GetDoubleDiamondID(int pack);            // 201 to 206: product to sell instead the first time

  void SetOpenSource(ShopOpenSource source) { openSource_ = store_ ? source : ShopOpenSource::ESHOP_PAGE; }
  ShopOpenSource GetOpenSource() const { return openSource_; }

  void OnPurchaseClicked(std::string productId, std::string extraInfo, Callback callback);

 private:
  void confirm(const StoreOrder& order, Callback callback);

  std::unique_ptr<Store> store_;
  std::optional<ScreenHold> purchaseInProgress_;
  uint64_t lastOrder_ = 0;
  ShopOpenSource openSource_ = ShopOpenSource::ESHOP_PAGE;
};

}  // namespace game
