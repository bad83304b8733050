// The shop's overview, sparks, gold for diamonds, and the gift for a first purchase.
#include "game/tables/shop.h"

#include "game/protocol/shop.pb.h"
#include "game/tables/constants.h"
#include "game/tables/item.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::Shop;

namespace {

constexpr Name FreeGoldTaken{"free gold taken", Lasts::Day};
constexpr Name ThanksTaken{"thanks taken"};

// Both branches are lvalues of the same type, so the result refers to the table's row or to the
// static empty one, not to a temporary. Without row 3001 the gift is an empty list.
const IntGroups& thanks() {
  static const RewardRow none{};
  const RewardRow* row = CsvAssistant::GetRewardCsv().GetRowByKey(3001);
  return (row ? *row : none).reward;
}

void getShop(Player& player, const ShopGetInfoRequest&, ShopGetInfoResponse& answer) {
  const BoxState boxes = boxState(player);
  answer.set_smallboxadtime(uint64_t(boxes.basketAdvert));
  answer.set_largeboxadtime(uint64_t(boxes.parcelAdvert));
  answer.set_largeboxpurplecount(uint32_t(boxes.untilPurple));
  for (const DailyStoreDto& place : stall(player)) (*answer.mutable_dailystores())[place.position()] = place;
  // The next midnight in UTC: on day 19,000 this is 19,001 * 86,400 = 1,641,686,400.
  answer.set_systemresettimestamp(uint64_t((player[Today] + 1) * ADay));
  for (const ShopChapterGift& offer : chapterOffers(player)) *answer.add_shopchaptergifts() = offer;
  for (const DiamondsConfigDto& pack : diamondPacks(player)) *answer.add_diamondsconfig() = pack;
  answer.set_isbuycoinfree(!player[FreeGoldTaken]);
  answer.set_ispay(player[PaidCents] > 0);
  answer.set_isreceivefirstpaygift(player[ThanksTaken] != 0);
  list(thanks(), *answer.mutable_firstchargereward());
  write(player, SmallCard, *answer.mutable_ordinarymonthcard());
  write(player, GreatCard, *answer.mutable_advancedmonthcard());
}

void buySparks(Player& player, const ShopBuyLifeValueRequest& request, ShopBuyLifeValueResponse& answer) {
  // A reference to the player's stored number, so the increment below is kept and the answer shows
  // the new count. Sparks for an advert leave it unchanged here.
  int64_t& bought = player[SparksBought];
  if (request.isad()) {
    player.watch(Advert::Sparks);
    player.give(Sparks, Constant::VitalityAdGetCount);
  } else {
    // Limits the purchases to the length of the price list, and so keeps the index in the next
    // line within it.
    need(bought < std::ssize(Constant::VitalityDiamondBuyCosts));
    // The old count chooses the price: the first purchase pays entry 0 and leaves the count at 1.
    player.pay(Diamonds, Constant::VitalityDiamondBuyCosts[bought++]);
    player.give(Sparks, Constant::VitalityDiamondBuyGetCount);
  }
  answer.set_buylifevaluecount(uint32_t(bought));
}

void buyGold(Player& player, const ShopBuyCoinsRequest& request, ShopBuyCoinsResponse& answer) {
  constexpr int64_t prices[] = {Constant::DiamondCoinCost1, Constant::DiamondCoinCost2, Constant::DiamondCoinCost3};
  // The type counts from 1 and is used as an index less 1 below, both for the prices and for the
  // row's amounts.
  need(request.type() >= 1 && request.type() <= std::size(prices));
  const bool free = request.isfree() || request.isad();
  // Only type 1 can be had without diamonds. If a request sets both flags, isfree wins and no
  // advert is counted.
  need(!free || request.type() == 1);
  if (request.isfree()) {
    need(!player[FreeGoldTaken], RewardAlreadyGot);
    player[FreeGoldTaken] = 1;
  } else if (request.isad()) {
    player.watch(Advert::GoldExchange);
  } else {
    player.pay(Diamonds, prices[request.type() - 1]);
  }
  const std::vector<ShopDiamondToCoinRow>& rows = CsvAssistant::GetShopDiamondToCoinCsv().GetTable();
  // Row 0 belongs to chapter 1. A chapter beyond the table uses the last row: with 3 rows, chapter
  // 5 gives index 2. The table must have at least one row.
  const auto& row = rows[size_t(std::clamp<int64_t>(player[Chapter], 1, std::ssize(rows)) - 1)];
  const double rate = 1 + privilege(player, Privilege::Harvest);
  // The privilege is a fraction added to 1: 250 coins at 0.25 are 312.5, which lround turns into
  // 313.
  player.give(Gold, std::lround(row.ConvertCoins[request.type() - 1] * rate));
  answer.set_isbuycoinfree(!player[FreeGoldTaken]);
}

void getThanks(Player&, const ShopGetFirstChargeRewardRequest&, ShopGetFirstChargeRewardResponse& answer) {
  list(thanks(), *answer.mutable_firstchargereward());
}

void takeThanks(Player& player, const ShopReceiveFirstPayGiftRequest&, ShopReceiveFirstPayGiftResponse& answer) {
  // The gift needs some money paid, however little, and can be taken once, because ThanksTaken is
  // not limited to a day.
  need(player[PaidCents] > 0);
  need(!player[ThanksTaken], RewardAlreadyGot);
  player[ThanksTaken] = 1;
  player.give(thanks());
  answer.set_isreceivefirstpaygift(true);
}

}  // namespace

// The handlers are local to this file, so a new one can be reached from outside only after it is
// added here.
Rules shopRules() {
  return {rule<getShop>(), rule<buySparks>(), rule<buyGold>(), rule<getThanks>(), rule<takeThanks>()};
}

}  // namespace server
