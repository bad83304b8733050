// What the shop sells, and how players pay for it.
#include "game/features/shop/shop_manager.h"

#include <gtest/gtest.h>

#include "game/data/kept_offers.h"
#include "game/data/server_clock.h"
#include "game/protocol/shop.pb.h"
#include "tests/game/data/player.h"

using namespace game;

// Checks prices and kept shop data on ShopManager by itself, with a Player fixture in place of a
// running game. The first test puts key counts and advert counters into the player and compares
// the pair of costs that comes back for a kind of box. The second hands the same server answer to
// one manager twice, collects the events it sends, and then builds another manager, which has to
// find the data in what the first one stored.
TEST(TheShop, OffersTheCheapestWayToABox) {
  Player player;
  const char* names[] = {"advert", "key", "diamonds"};
  const struct {
    ShopBoxType box;
    // Small keys don't pay for a large box, even five of them. The box of ten takes ten large
    // keys: nine leave the price at diamonds.
    int smallKeys, largeKeys;
    bool advertsLeft;
    std::string cost;
  } cases[] = {
      {ShopBoxType::eSmallBox, 0, 0, true, "advert, diamonds"},
      {ShopBoxType::eSmallBox, 1, 0, true, "advert, key"},
      {ShopBoxType::eSmallBox, 1, 0, false, "key, diamonds"},
      {ShopBoxType::eLargeBox, 5, 0, false, "diamonds, diamonds"},
      {ShopBoxType::eTenBox, 0, 9, true, "diamonds, diamonds"},
      {ShopBoxType::eTenBox, 0, 10, true, "key, diamonds"},
  };
  for (const auto& c : cases) {
    player->UserInfo.SmallBoxKeyCount = c.smallKeys;
    player->UserInfo.LargeBoxKeyCount = c.largeKeys;
    for (const AdsShowType type : {AdsShowType::eDiamondBoxSmall, AdsShowType::eDiamondBoxLarge}) {
      // Both kinds are set in every case, so nothing carries over from the case before.
      PlayerPrefsMgr::SetAdShowTimes(type, c.advertsLeft ? 0 : PlayerPrefsMgr::GetAdShowTimesMax(type));
    }
    const ShopManager::Cost cost = ShopManager::GetShopBoxCostType(c.box);
    // The number of the cost type is the index, so names must keep the order of ShopCostType.
    EXPECT_EQ(std::string(names[int(cost.first)]) + ", " + names[int(cost.second)], c.cost) << int(c.box);
    EXPECT_EQ(cost.isAdOffered, cost.first == ShopCostType::eAd);
  }
}

TEST(TheShop, IsThereBeforeTheServerAnswers) {
  Player player{{"Shop", "ID Order", {"301 5", "302 2"}}};
  Proto::Shop::ShopGetInfoResponse answer;
  answer.set_systemresettimestamp(uint64_t(GameUtils::TimeMgr::FakeServeUTC() + 1000));
  for (const uint32_t id : {301, 302}) answer.add_shopchaptergifts()->set_id(id);
  auto& pack = *answer.add_diamondsconfig();
  pack.set_shopid(101), pack.set_rate(2), pack.set_count(3), pack.set_buycount(1);
  (*answer.mutable_dailystores())[2].set_price(50);

  Events events{EventType::UIMain_ShopChapterDataChanged, EventType::UIMain_UpdateShopUI};
  ShopManager shop;
  shop.UpdateByResponse(answer);
  // Sorted by Order, not by ID or by place in the answer: 302 has 2 and 301 has 5.
  EXPECT_EQ(shop.ChapterBoxes().front().UnlockTableId, 302);
  EXPECT_FALSE(shop.IsDailyStoreExpired());
  shop.UpdateByResponse(answer);
  const int changed = EventType::UIMain_ShopChapterDataChanged, updated = EventType::UIMain_UpdateShopUI;
  // The second answer brings the same chapters, so it sends just the general update.
  EXPECT_EQ(events.take(), Utils::FormatString("{0} {1} {1} ", changed, updated));

  const ShopManager next;  // as the next start reads it
  EXPECT_EQ(next.ChapterBoxes().size(), 2u);
  EXPECT_EQ(next.GetDiamondRate(101), 2);
  // Three at a discount less the one already bought.
  EXPECT_EQ(next.GetDiamondDiscountCount(101), 2);
  EXPECT_EQ(next.DailyStore().DailyStoreDic.at(2).price, 50);
  EXPECT_TRUE(next.IsDailyStoreExpired()) << "what is kept counts as yesterday's";
}
