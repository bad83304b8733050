// Buying for money: every paid offer goes through here.
//
//   PurchaseManager::Instance().OnPurchaseClicked(row.IapId, "", [](const PurchaseResponse* answer) { … });
//
// The callback hears what the game server answered, and none when it didn't or refused. It does not come when the
// player changes his mind, or when nothing could be bought; that he is told here. What he has bought is in his data by
// then. One whose answer got lost is paid out later, once.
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

// For who counts purchases: comes as one is asked for, and again when the game server has answered; none: it refused.
std::function<void(const ShopRow& product, bool isOver, const PurchaseResponse* answer)>& onPurchase();

enum class ShopOpenSource {  // from where the player came to the shop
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

  void Init();  // after a login: opens the store, and sends what it has kept
  bool IsValid() const { return store != nullptr; }
  bool IsPurchasing() const { return purchaseInProgress.has_value(); }
  bool GetProduct_localpricestring(const std::string& id, std::string& price) const;  // false: the id in its place

  static bool is_only_one_currency(std::string_view productId);  // one of the six packs of diamonds
  static std::string GetDoubleDiamondID(int pack);  // 201 to 206: what is sold in its place to who hasn't had it yet

  void SetOpenSource(ShopOpenSource source) { openSource = store ? source : ShopOpenSource::ESHOP_PAGE; }
  ShopOpenSource GetOpenSource() const { return openSource; }

  void OnPurchaseClicked(std::string productId, std::string extraInfo, Callback callback);

 private:
  void confirm(const StoreOrder& order, Callback callback);

  std::unique_ptr<Store> store;
  std::optional<ScreenHold> purchaseInProgress;
  uint64_t lastOrder = 0;
  ShopOpenSource openSource = ShopOpenSource::ESHOP_PAGE;
};

}  // namespace game
