// Today's stall, the shop's daily store.
//
// Its goods depend only on the player and the day, so only taken ones are stored.
#include "game/protocol/shop.pb.h"
#include "game/tables/constants.h"
#include "game/tables/shop.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Shop;

namespace {

constexpr Name Taken{"stall taken", Lasts::Day};          // by place
constexpr Name ChapterThen{"stall chapter", Lasts::Day};  // today's goods stay the same when a chapter is cleared
constexpr Name NextAdvert{"stall advert", Lasts::Day};
constexpr int64_t AdvertWait = Constant::dailyshop_diamond_ad_CD;
constexpr int AdvertsADay = Constant::dailyshop_diamond_ad_count;

// Returns the stored number itself, so that buy() can assign the next time through it. A value of
// 0 stays 0, which means no wait before the first advert.
int64_t& nextAdvert(Player& player) {
  int64_t& next = player[NextAdvert];
  next = std::min(next, player.time + AdvertWait);  // in case the clock was put back
  return next;
}

struct Offer {
  int place;
  DailyStorePriceType priceType;
  Count goods;
  int64_t price;
  int tenths;  // of the usual price
};

std::vector<Offer> offers(Player& player) {
  int64_t& chapter = player[ChapterThen];
  // The first call of a day fixes the chapter, whether the player looks at the stall or buys from
  // it.
  if (!chapter) chapter = player[Chapter];
  std::map<int, const ShopDailyStoreRow*> places;  // for each place, the last row whose chapter was reached
  for (const ShopDailyStoreRow& row : CsvAssistant::GetShopDailyStoreCsv().GetTable()) {
    // Later rows overwrite earlier ones for the same place, so the table's rows must be in
    // ascending order of chapter for the best one reached to win.
    if (row.ChapterID <= chapter) places[row.Position] = &row;
  }
  std::vector<Offer> all;
  // The same player and day give the same sequence, so buy() and stall() see equal offers without
  // storing them. The map below is walked in order of place; another order or an extra draw would
  // change today's goods while Taken still refers to the old ones.
  Random today(uint64_t(player.id * 100003 + player[Today]));
  for (const auto& [place, row] : places) {
    const std::vector<int>& goods = row->ItemID[size_t(today.pick(0, int(row->ItemID.size())))];
    int weights = 0, tenths = 10;
    for (const auto& discount : row->discount) weights += discount[1];
    // A weighted choice: the weights are subtracted in turn until the number falls below 0. With
    // weights 20, 30 and 50, a draw of 35 becomes 15, then -15, so the second discount is used.
    // Without discounts, tenths stays at 10, the full price.
    int at = today.pick(0, weights);
    for (const auto& discount : row->discount) {
      if ((at -= discount[1]) >= 0) continue;
      tenths = discount[0];
      break;
    }
    // The goods hold item, count and usual price. Multiplying first keeps the precision, and the
    // division rounds down: 55 at 7 tenths is 385 / 10 = 38.
    const int64_t price = goods[2] * int64_t(tenths) / 10;
    all.push_back({place, DailyStorePriceType(row->PriceType), {goods[0], goods[1]}, price, tenths});
  }
  return all;
}

void buy(Player& player, const ShopDailyStoreBuyItemRequest& request, ShopDailyStoreBuyItemResponse& answer) {
  const std::vector<Offer> all = offers(player);
  const auto offer = std::find_if(all.begin(), all.end(), [&](auto& o) { return o.place == int(request.position()); });
  need(offer != all.end());
  int64_t& taken = player[Taken(offer->place)];
  // An advert place has one free take and then takes for adverts. A request without isad gets the
  // free one below, and is refused here once that is gone. Watching an advert first does not use
  // up the free take, since this branch leaves `taken` alone. For other price types isad has no
  // effect.
  if (offer->priceType == DailyStorePriceType::eAd && (taken || request.isad())) {
    need(request.isad() && player.time >= nextAdvert(player));
    player.watch(Advert::Stall);
    nextAdvert(player) = player.time + AdvertWait;
  } else {
    need(!taken, RewardAlreadyGot);
    // An advert place matches neither currency, so its first take costs nothing.
    if (offer->priceType == DailyStorePriceType::eGold) player.pay(Gold, offer->price);
    if (offer->priceType == DailyStorePriceType::eDiamond) player.pay(Diamonds, offer->price);
    taken = 1;
  }
  player.give(offer->goods.item, offer->goods.count);
  player.count(Deed::Stall);
  for (const DailyStoreDto& place : stall(player)) (*answer.mutable_dailystores())[place.position()] = place;
}

}  // namespace

std::vector<DailyStoreDto> stall(Player& player) {
  std::vector<DailyStoreDto> places;
  for (const Offer& offer : offers(player)) {
    DailyStoreDto& place = places.emplace_back();
    place.set_position(uint32_t(offer.place));
    place.mutable_rewarddto()->set_configid(uint32_t(offer.goods.item));
    place.mutable_rewarddto()->set_count(uint32_t(offer.goods.count));
    place.set_pricetype(uint32_t(offer.priceType));
    place.set_price(uint32_t(offer.price));
    place.set_discount(uint32_t(offer.tenths));
    place.set_isbuy(player[Taken(offer.place)] != 0);
    if (offer.priceType != DailyStorePriceType::eAd) continue;
    // The order matters: isbuy still says here whether the free take is gone. The next line gives
    // it another meaning for advert places, that the day's adverts are used up.
    place.set_isfree(!place.isbuy());
    place.set_isbuy(player[Adverts(int(Advert::Stall))] >= AdvertsADay);
    place.set_adtotalcnt(AdvertsADay);
    place.set_adtimestamp(uint64_t(nextAdvert(player)));
  }
  return places;
}

Rules stallRules() { return {rule<buy>()}; }

}  // namespace server
