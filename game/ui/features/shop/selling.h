// Shared by all offers: asks the player for confirmation, tells what is missing, takes the payment, and lets the
// rewards fly to their counters.
#pragma once

#include "game/features/shop/purchase_manager.h"
#include "game/panels/currency_type.h"
#include "game/panels/item_fly.h"

namespace Proto::Common {
class CommonData;
}

namespace game {

struct ShopRow;

struct ShopOffer {
  std::string Title;
  DropItemData Item;
  CurrencyType Currency = CurrencyType::Diamond;
  int Price = 0;
  bool SoldOut = false;  // equipment can still be looked at
};
void AskToBuy(const ShopOffer& offer, std::function<void()> buy);  // `buy` is called if the player confirms
bool CanPay(CurrencyType currency, int price);                     // returns false and tells the player what is missing

// The price in money, from the store. The server may sell a row's content as another product than the row's.
std::string PriceText(const ShopRow& row);
std::string PriceText(const ShopRow& row, const std::string& productId);
std::string SoldText(bool wasFree);  // the text on a sold offer
void BuyForMoney(std::string productId, std::function<void(const PurchaseResponse&)> onBought,
                 std::string extraInfo = {});

// Currencies fly from this object, or from the middle of the screen if it is gone; everything else is shown in a panel.
void ShowGains(const Proto::Common::CommonData& changes, ItemFlyAmount amount, const Ref<Object>& from);

}  // namespace game
