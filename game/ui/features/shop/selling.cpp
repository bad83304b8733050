/*
 * Stateless helpers that a shop offer calls on its way from the question to the reward. The work
 * is handed to managers, and the outcome comes back as a return value or through a callback.
 * AskToBuy doesn't look at the balance and BuyForMoney doesn't ask for confirmation, so a caller
 * that needs both steps has to chain them itself.
 */
#include "game/ui/features/shop/selling.h"

#include "game/data/rules/items.h"
#include "game/data/shop_records.h"
#include "game/features/shop/show_rewards.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/protocol/pay.pb.h"
#include "game/tables/shop.h"
#include "game/ui/features/rewards/gift_data.h"

namespace game {

bool CanPay(CurrencyType currency, int price) {
  // With a price of 50 and 30 owned, missing is 20 and the window asks for 20. With 50 or more
  // owned it is zero or negative, and nothing opens. Nothing is deducted here.
  const int missing = price - uiNeighbours().countOf(int(currency));
  if (missing > 0) UIManager::Instance().ShowMaterialNeeded({}, missing, {int(currency)});
  return missing <= 0;
}

void AskToBuy(const ShopOffer& offer, std::function<void()> buy) {
  // Equipment has its own panel, which is also told whether the offer is sold out; the common
  // popup below gets no such flag.
  if (GetItemType(offer.Item.DropId) == ItemType::eEquip) {
    UIManager::Instance().OpenUI(WindowID::ShopEquipDetailPanel,
                                 ShopEquipDetailArgs{.EquipId = offer.Item.DropId,
                                                     .Mode = ShopEquipDetailMode::BuyEquip,
                                                     .OnBuy = buy,
                                                     .PriceCurrency = offer.Currency,
                                                     .Price = offer.Price,
                                                     .SoldOut = offer.SoldOut});
    return;
  }
  UIManager::Instance().ShowPopCommon(
      {.Title = offer.Title, .Item = offer.Item, .Cost = offer.Price, .CostCurrency = offer.Currency, .OnOk = buy});
}

std::string PriceText(const ShopRow& row) { return PriceText(row, row.IapId); }

std::string PriceText(const ShopRow& row, const std::string& productId) {
  std::string price;
  // The call fills price before the conditional reads it. If it fails, the row's own price is
  // shown in dollars, so "4.99" becomes "$4.99".
  return PurchaseManager::Instance().GetProductLocalPriceString(productId, price) ? price : "$" + row.Price;
}

std::string SoldText(bool wasFree) { return say(wasFree ? "MissionBox_Got" : "Tips_DailyStoreBought"); }

void BuyForMoney(std::string productId, std::function<void(const PurchaseResponse&)> onBought, std::string extraInfo) {
  // Captures by copy, because the answer can arrive after this function has returned. A null
  // answer is dropped, so the caller hears nothing of it.
  const auto ended = [=](const PurchaseResponse* answer) {
    if (answer) onBought(*answer);
  };
  PurchaseManager::Instance().OnPurchaseClicked(std::move(productId), std::move(extraInfo), ended);
}

void ShowGains(const Proto::Common::CommonData& changes, ItemFlyAmount amount, const Ref<Object>& from) {
  // Passes on a position instead of the object, and no position if the object is gone.
  showGains(toDropItems(changes.reward()), amount, from ? std::optional(from->worldPosition()) : std::nullopt);
}

}  // namespace game
