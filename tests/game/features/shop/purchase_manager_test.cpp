// Buying for money, with the developers' store and a real game server.
#include "game/features/shop/purchase_manager.h"

#include <gtest/gtest.h>

#include "game/panels/show_tips.h"
#include "game/protocol/pay.pb.h"
#include "tests/game/net/client.h"

using namespace game;

// Takes one product past each obstacle in turn and then through a purchase that succeeds. Tips are
// taken after each step, or they would turn up in a later comparison.
TEST(APurchase, SaysWhatStandsInItsWay) {
  Client client;
  Events tips{EventType::Tips_ShowEnum, EventType::Tips_ShowString};
  PurchaseManager shop;
  const std::string product = "com.quorvel.kestrune_card1";
  int paid = 0;
  const auto buy = [&](const std::string& id) {
    // An answer adds 1 and a null answer 100, so the sum tells how often the callback came and
    // with what.
    shop.OnPurchaseClicked(id, "", [&](const PurchaseResponse* answer) { paid += answer ? 1 : 100; });
  };
  buy(product);
  EXPECT_EQ(tips.take(), Utils::FormatString("100005:{0} ", int(ETips::Tips_ShopNotReady)));

  client.login();
  shop.Init();
  std::string price;
  EXPECT_TRUE(shop.GetProductLocalPriceString(product, price));
  EXPECT_EQ(price, "$4.99");
  // An unknown product puts its own id in place of the price.
  EXPECT_FALSE(shop.GetProductLocalPriceString("unknown", price));
  EXPECT_EQ(price, "unknown");

  setOnline(false);
  buy(product);
  EXPECT_EQ(tips.take(), Utils::FormatString("100005:{0} 100005:{0} ", int(ETips::Tips_NetError)))
      << "neither the server nor the store can be told";
  setOnline(true);

  settings().set("Debug_NoMoney", true);
  buy(product);
  client.settle();
  EXPECT_FALSE(shop.IsPurchasing());
  EXPECT_EQ(paid, 0) << "the player doesn't want it after all";
  settings().set("Debug_NoMoney", false);

  // Upper and lower case don't matter in a product id. settle() comes only after the second call,
  // which therefore meets the first purchase still open.
  buy("COM.QUORVEL.Kestrune_Card1");
  EXPECT_TRUE(shop.IsPurchasing());
  buy(product);
  EXPECT_EQ(tips.take(), "100006:0 ") << "one at a time";
  client.settle();
  EXPECT_EQ(paid, 1);
  EXPECT_FALSE(shop.IsPurchasing());
}

TEST(AnOrder, LeavesTheStoreOnceItIsPaidOutOrRefusedForGood) {
  // Codes 1 and 114 credit nothing, while 112 still credits the 4.99. In each case the store must
  // be left without an unfinished order.
  const struct {
    const char* order;
    double paid;
  } cases[] = {{"next 10701 code 1", 0}, {"next 10701 code 114", 0}, {"next 10701 code 112", 4.99}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.order);
    Client client;
    client.login();
    PurchaseManager shop;
    shop.Init();
    // Concerns the next 10701, so it has to be given before the purchase starts.
    client.order(c.order);
    shop.OnPurchaseClicked("com.quorvel.kestrune_card1", "", {});
    client.settle();
    EXPECT_EQ(client->UserInfo.TotalRechargeAmount, c.paid);
    EXPECT_TRUE(openStore()->unfinished().empty());
  }
}
