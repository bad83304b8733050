// Purchases for money.
//
// The only store gives test receipts, which only a developer's server accepts. An order pays once, however often and by
// whichever account it is reported: its answer is stored under the order's number (answer.cpp).
#include "game/protocol/pay.pb.h"
#include "game/protocol/receipt.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::Pay;
using namespace Proto::Shop;

namespace {

constexpr Name Bought{"bought"};  // by product: how often

// Products without a store id aren't for sale, so an empty id must not find one of them.
const ShopRow* sold(const std::string& productId) {
  if (productId.empty()) return nullptr;
  for (const ShopRow& row : CsvAssistant::GetShopCsv().GetTable()) {
    if (row.IapId == productId) return &row;
  }
  return nullptr;
}

const DiamondsRow* diamondPack(int product) {
  for (const DiamondsRow& row : CsvAssistant::GetDiamondsCsv().GetTable()) {
    if (row.ShopId == product) return &row;
  }
  return nullptr;
}

// The product of a limited offer only sets the price. The extra text names the offer, as "offer_step".
const IntGroups* limitedOffer(const ShopRow& product, const std::string& extra) {
  const size_t bar = extra.find('_');
  if (bar == std::string::npos) return nullptr;
  const LimitGiftPackRow* offer = CsvAssistant::GetLimitGiftPackCsv().GetRowByKey(extra.substr(0, bar));
  // Steps count from 0, as a single digit. If nothing follows the bar, or a character below '0',
  // the subtraction wraps round to a huge number, which the next check turns away.
  const size_t step = size_t(extra[bar + 1] - '0');
  // The offer's step must name the product that was paid for, or a cheap product could fetch the
  // rewards of a dear offer. For step 2, ShopId[2] must hold the product, and Reward3 is given.
  if (!offer || step >= offer->ShopId.size() || offer->ShopId[step][1] != product.ID) return nullptr;
  const IntGroups* rewards[] = {&offer->Reward1, &offer->Reward2, &offer->Reward3, &offer->Reward4};
  return rewards[step];
}

// Nothing is stored here: the number comes from the game and is only sent back if the product
// exists.
void preOrder(Player&, const PayPreOrderRequest& request, PayPreOrderResponse& answer) {
  need(sold(request.productid()));
  answer.set_preorderid(request.preorderid());
}

void grant(Player& player, const ShopRow& product, const std::string& extra) {
  const DiamondsRow* pack = diamondPack(product.ID);
  // The first purchases of a diamond pack pay more. With Count 1 and Rate 2, a reward of 60 gives
  // 120 the first time and 60 from then on. Bought must therefore be raised only after this.
  const int rate = pack && player[Bought(product.ID)] < pack->Count ? pack->Rate : 1;
  const IntGroups* limited = limitedOffer(product, extra);
  // Without a matching offer, the product's own rewards are given.
  for (const auto& reward : limited ? *limited : product.Reward) player.give(reward[0], int64_t(reward[1]) * rate);
  // The fund is tried only if the product isn't a card; being neither is fine.
  buyCard(player, product.ID) || buyFund(player, product.ID);
  buyPack(player, product.ID);
  ++player[Bought(product.ID)];
  // Rounded, because 19.99 * 100 comes out just below 1999 and would be cut to 1998.
  player[PaidCents] += std::lround(std::stod(product.Price) * 100);
}

// Looks only at other accounts, as the order's number is the same whoever reports it.
bool isPaidToAnother(Player& player, uint64_t order) {
  const std::string name = orderName(order);
  return player.server.database.read("SELECT 1 FROM answered WHERE name = ? AND player != ?", name, player.id).next();
}

void purchase(Player& player, const PayInAppPurchaseRequest& request, PayInAppPurchaseResponse& answer) {
  const ShopRow* product = sold(request.productid());
  // Order number 0 counts as missing.
  need(product && request.preorderid() != 0 && player.server.developer);
  // The receipt depends on both product and order number, so it can't be used for another of
  // either.
  need(request.receiptdata() == testReceipt(request.productid(), request.preorderid()));
  need(!isPaidToAnother(player, request.preorderid()), RewardAlreadyGot);
  grant(player, *product, request.extrainfo());
  answer.set_rechargeid(uint32_t(product->ID));
  answer.set_totalrechargeamount(double(player[PaidCents]) / 100);
  // The records are filled after grant(), so they already include this purchase.
  for (const DiamondsConfigDto& pack : diamondPacks(player)) *answer.add_diamondsconfig() = pack;
  write(player, *answer.mutable_dailygiftpackdto());
  write(player, SmallCard, *answer.mutable_ordinarymonthcard());
  write(player, GreatCard, *answer.mutable_advancedmonthcard());
}

}  // namespace

// Player.cpp keeps answers whose name begins with "order " when it deletes old ones. If this
// prefix changes, that query must change too, or an old order could pay again.
std::string orderName(uint64_t order) { return "order " + std::to_string(order); }

std::vector<ShopChapterGift> chapterOffers(Player& player) {
  std::vector<ShopChapterGift> offers;
  for (const ShopRow& row : CsvAssistant::GetShopCsv().GetTable()) {
    // Chapter is the highest open one, so with Chapter 3 the offers of chapters 1 and 2 appear.
    // Each disappears once bought.
    if (row.UnlockLevel.empty() || row.UnlockLevel[0] >= player[Chapter] || player[Bought(row.ID)]) continue;
    ShopChapterGift& offer = offers.emplace_back();
    offer.set_id(uint32_t(row.ID));
    offer.set_productid(row.IapId);
    list(row.Reward, *offer.mutable_rewards());
  }
  return offers;
}

std::vector<DiamondsConfigDto> diamondPacks(Player& player) {
  std::vector<DiamondsConfigDto> packs;
  for (const DiamondsRow& row : CsvAssistant::GetDiamondsCsv().GetTable()) {
    DiamondsConfigDto& pack = packs.emplace_back();
    pack.set_shopid(uint32_t(row.ShopId));
    pack.set_rate(uint32_t(row.Rate));
    pack.set_count(uint32_t(row.Count));
    // Stops at Count: after 5 purchases of a pack with Count 1, the game is told 1.
    pack.set_buycount(uint32_t(std::min<int64_t>(player[Bought(row.ShopId)], row.Count)));
  }
  return packs;
}

Rules purchaseRules() { return {rule<preOrder>(), rule<purchase>()}; }

}  // namespace server
