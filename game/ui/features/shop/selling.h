// What all offers do in the same way: they ask whether the player wants it at that price, tell what he is short of,
// take the money, and let his gains fly to their counters.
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
  bool SoldOut = false;  // gear can still be looked at
};
void AskToBuy(const ShopOffer& offer, std::function<void()> buy);  // comes when he agrees and can pay
bool CanPay(CurrencyType currency, int price);                     // false: he is told what is missing

std::string PriceText(const ShopRow& row);  // in money, as the store has it
std::string SoldText(bool wasFree);         // over what he has got already
void BuyForMoney(const ShopRow& row, std::function<void(const PurchaseResponse&)> onBought, std::string extraInfo = {});

// Currencies fly from there, or from the middle of the screen when it has gone; all else is shown in a panel.
void ShowGains(const Proto::Common::CommonData& changes, ItemFlyAmount amount, const Ref<Object>& from);

}  // namespace game
