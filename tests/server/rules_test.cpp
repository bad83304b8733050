// The rules of each module, as a player meets them: requests in a row, and what each of them changes.
#include <gtest/gtest.h>

#include "game/protocol/receipt.h"
#include "game/tables/stats.h"
#include "tests/server/peer.h"

using namespace server;

namespace {

// Each test gets a server and a logged-in player of its own, so nothing that one test changes
// reaches the next. The house stands before the peer because the peer is built from it: members
// are made in this order and destroyed in reverse. The login waits for the constructor's body,
// when both are there.
class Rules : public testing::Test {
 protected:
  House house;
  Peer peer{house};
  Rules() { peer.login(); }

  // The map is ordered by row, so nth counts upwards from the lowest row with this piece:
  // row(3010401, 1) is the second such piece. The countdown moves for matching pieces alone, since
  // the left side of && is tested first. With too few pieces the result is "0", the number that
  // stands for an empty place in a wear request.
  std::string row(int piece, int nth = 0) {  // of equipment that the player owns
    for (const auto& [row, owned] : peer.pieces) {
      if (int(owned.equipid()) == piece && nth-- == 0) return std::to_string(row);
    }
    return "0";
  }
};

}  // namespace

TEST_F(Rules, ForFeaturesOpenThemAndCloseThemAgain) {
  const auto mask = [&](const char* fields) { return peer.get<UserUpdateSystemMaskResponse>(fields).systemmask(); };
  // The position is a bit's number and the value sets or clears it, leaving the other bits as they
  // are. The three answers are 32, then 32 + 128 = 160, then 128.
  EXPECT_EQ(mask("position: 5 value: 1"), 1u << 5);
  EXPECT_EQ(mask("position: 7 value: 1"), 1u << 5 | 1u << 7);
  EXPECT_EQ(mask("position: 5 value: 0"), 1u << 7);
}

TEST_F(Rules, ForTalentsTakeTheNextOneOfTheLineAndItsPrice) {
  // Two ordinary talents at 100 use up this gold. Five strands would pay for the great talent,
  // which costs 3, so its refusal below comes from the player's level and not from the price.
  peer.own({{Gold, 200}, {Strands, 5}});
  peer.play({step<TalentUpgradeRequest>("", "Gold -100"), step<TalentUpgradeRequest>("", "Gold -100"),
             step<TalentUpgradeRequest>("", "refused"),  // the third asks for level 2
             step<TalentUpgradeRequest>("isAdvanced: true", "refused")});
  // With this experience the level allows what was refused a moment ago, and the great talent is
  // now sold for its 3 strands.
  peer.own({{Experience, 160}});
  peer.play({step<TalentUpgradeRequest>("isAdvanced: true", "Strands -3"),
             step<TalentUpgradeRequest>("isAdvanced: true", "refused")});
  // The level no longer stands in the way, so with the gold taken away the same request must now
  // fail for its price, with a different reason than before.
  peer.own({{Gold, -200}});
  peer.play({step<TalentUpgradeRequest>("", "too little gold")});
  // A new login shows what the server has kept: the second talent of the ordinary line and the
  // first of the great one. The refused requests have moved neither line.
  EXPECT_EQ(peer.login().talentordinary(), 1002u);
  EXPECT_EQ(peer.login().talentadvanced(), 2001u);
}

TEST_F(Rules, ForEquipmentKnowWhatIsOwned) {
  // Equipment comes as separate pieces, each with a row of its own, while patterns and gold are
  // mere counts. The three patterns (item 1101) are chosen to pay for one upgrade by two levels
  // and to leave one.
  peer.own({{3010401, 4}, {3020401, 1}, {1101, 3}, {Gold, 1000}});
  const std::string first = row(3010401), second = row(3010401, 1), third = row(3010401, 2), fourth = row(3010401, 3);
  const std::string coat = row(3020401);
  // Each step builds on the state that the steps before it have left. The second weapon is put on
  // first, so that the merge at the end uses up a worn piece. A wear request names six places,
  // weapon first and coat second, with 0 for an empty one. A refused upgrade or merge changes
  // nothing, so the same rows serve again in the next step.
  peer.play(
      {step<EquipWearRequest>("rowIds: [" + second + "," + coat + ",0,0,0,0]", ""),
       step<EquipWearRequest>("rowIds: [" + coat + ",0,0,0,0,0]", "refused"),  // a coat is no weapon
       step<EquipWearRequest>("rowIds: [77,0,0,0,0,0]", "no such piece"),
       step<EquipWearRequest>("rowIds: [0]", "refused"),
       step<EquipUpgradeRequest>("count: 2 rowId: " + first, "Gold -210, Weapon Pattern -2"),
       step<EquipUpgradeRequest>("count: 2 rowId: " + first, "too few goods"),  // one pattern is left
       step<EquipUpgradeRequest>("count: 1 rowId: 77", "no such piece"),
       step<EquipLevelResetRequest>("rowIds: " + first, "Gold +210, Weapon Pattern +2"),
       step<EquipLevelResetRequest>("rowIds: " + first, "refused"),
       step<EquipComposeRequest>("composeData { rowIds: [" + first + "," + second + "] }", "no such piece"),
       step<EquipComposeRequest>("composeData { rowIds: [" + first + "," + second + "," + second + "] }",
                                 "no such piece"),
       step<EquipComposeRequest>("composeData { rowIds: [" + first + "," + second + "," + coat + "] }", "refused"),
       step<EquipComposeRequest>("composeData { rowIds: [" + first + "," + second + "," + third + "] }",
                                 "Glow Darts q1 -3, Glow Darts q2 +1")});
  // The first row of a group is the piece that stays. The last two digits of its id are the
  // quality, so 3010401 becomes 3010402.
  EXPECT_EQ(peer.pieces[std::stoull(first)].equipid(), 3010402u) << "the main piece keeps its row";
  EXPECT_EQ(peer.login().wearequiprowids(0), 0u) << "a worn one was used up";
  EXPECT_EQ(std::to_string(peer.login().wearequiprowids(1)), coat);
}

// Nine plain pieces become a blue one: the second half uses what the first has made. Three had been upgraded: the one
// that stays keeps its level, and the price of the others' levels comes back.
TEST_F(Rules, ForMergingTakeGroupsInTheirOrderAndGiveBackWhatLevelsHaveCost) {
  // The ten patterns are just what the upgrades below take: 1 + 2 + 7. Their gold is 90 + 210 +
  // 1170 = 1470, within the 2000.
  peer.own({{3010401, 9}, {1101, 10}, {Gold, 2000}});
  std::vector<std::string> rows;
  // The rows are noted before anything is merged. Afterwards pieces are gone or have another id,
  // and row() would count differently.
  for (int i = 0; i < 9; ++i) rows.push_back(row(3010401, i));
  // One upgraded piece is the main piece of the whole merge (0), one is used up in the first group
  // (1), and one is the main piece of the second group (3), which the last group then uses up.
  peer.play({step<EquipUpgradeRequest>("count: 1 rowId: " + rows[0], "Gold -90, Weapon Pattern -1"),
             step<EquipUpgradeRequest>("count: 2 rowId: " + rows[1], "Gold -210, Weapon Pattern -2"),
             step<EquipUpgradeRequest>("count: 6 rowId: " + rows[3], "Gold -1170, Weapon Pattern -7")});
  std::string groups;
  // This makes the groups 0-1-2, 3-4-5 and 6-7-8, whose results stay in rows 0, 3 and 6.
  for (int i = 0; i < 9; i += 3)
    groups += "composeData { rowIds: [" + rows[i] + "," + rows[i + 1] + "," + rows[i + 2] + "] }";
  // The last group names rows that reach the second quality during this very request, so the
  // server has to work through the groups in order.
  groups += "composeData { rowIds: [" + rows[0] + "," + rows[3] + "," + rows[6] + "] }";
  // What comes back is the cost of rows 1 and 3: 210 + 1170 = 1380 gold and 2 + 7 = 9 patterns.
  // The 90 gold of row 0 stay in its level. The three pieces of quality 2 do not appear, because
  // they are made and used up within one request.
  peer.play({step<EquipComposeRequest>(groups, "Gold +1380, Weapon Pattern +9, Glow Darts q1 -9, Glow Darts q3 +1")});
  // Levels begin at 1, so the single upgrade of row 0 has made it 2.
  EXPECT_EQ(peer.pieces[std::stoull(rows[0])].level(), 2u);
}

TEST_F(Rules, ForBoxesKeepTheirPromiseOfPurple) {
  // One small key opens one small box, nine large keys are one short of ten, and the diamonds pay
  // for 28 large boxes at 300 with 100 left over.
  peer.own({{Diamonds, 8500}, {SmallKey, 1}, {LargeKey, 9}});
  const auto open = [&](const char* fields) { return peer.get<ShopOpenBoxResponse>(fields); };
  // The cost type chooses the payment: 1 is a key, 2 is diamonds, and 0, which is also what a
  // missing field means, is an advert.
  EXPECT_EQ(open("type: 2 costType: 1").commondata().reward_size(), 1);
  EXPECT_EQ(peer.owned[SmallKey], 0);
  EXPECT_EQ(open("type: 2 costType: 1").code(), NotEnoughKeys);
  EXPECT_EQ(open("type: 1 costType: 1").code(), NotEnoughKeys) << "ten want ten keys";
  EXPECT_EQ(open("type: 1 costType: 0").code(), Refused) << "no advert opens ten";
  EXPECT_EQ(open("type: 7 costType: 2").code(), Refused);

  const auto advert = open("type: 2");
  // The next advert is a day away. The five seconds allow for the time that passes between the
  // answer and this line.
  EXPECT_GT(int64_t(advert.smallboxadtime()), house.server->now() + ADay - 5);
  EXPECT_EQ(open("type: 2").code(), Refused) << "not before that time";

  // Counts the large boxes since the last purple piece. Both the promise and the server's own
  // counter are compared with it.
  int sincePurple = 0;
  for (int i = 0; i < 28; ++i) {
    const auto answer = open("costType: 2");
    // The last two digits of an id are the quality, and purple begins at 4: 3010404 gives 4.
    const int quality = int(answer.commondata().reward(0).configid()) % 100;
    sincePurple = quality >= 4 ? 0 : sincePurple + 1;
    // Nine boxes without purple may follow one another, but the tenth has to bring one.
    EXPECT_LT(sincePurple, 10);
    // The counter tells within how many boxes purple is certain: 10 just after a purple piece, 1
    // after nine boxes without.
    EXPECT_EQ(int(answer.largeboxpurplecount()), 10 - sincePurple);
  }
  EXPECT_EQ(peer.owned[Diamonds], 100);
  // 28 boxes for diamonds, one for the key and one for the advert make 30 pieces, so the refused
  // requests gave none.
  EXPECT_EQ(peer.pieces.size(), 30u);
}

// Draws as often as there is time for. With a hundred thousand draws, each rate is met within half a percent.
TEST_F(Rules, ForBoxesDrawAsOftenAsTheShopSays) {
  constexpr int Tens = 100;
  // The parcels come at each multiple of 14 days. Adding what is left of the current span puts the
  // clock on the start of the next one, with their whole stay ahead.
  house.server->ahead += 14 * ADay - house.server->now() % (14 * ADay);  // heirloom parcels have just come
  // The heirloom shop stays closed until the player has won these chapters, and the list of
  // parcels below would be empty.
  for (const char* chapter : {"1", "2"}) {
    peer.ask<MissionCompleteRequest>(
        "missionCompleteDto { battleType: 1 isWin: true chapterId: " + std::string(chapter) + " }");
  }
  const auto parcels = peer.get<SuperEquipGetInfoResponse>().superequipdto(0);
  // The box is the number in the table of rates. It is not the type in the request, which here
  // stands for ten draws at once in both cases.
  const struct {
    int box;
    uint16_t request;
    std::string fields;
  } cases[] = {{2, idOf<ShopOpenBoxRequest>(), "type: 1 costType: 2"},
               {int(parcels.configid()), idOf<SuperEquipDrawRequest>(),
                "type: 1 activityId: " + std::to_string(parcels.activityid())}};
  for (const auto& c : cases) {
    // A hundred tens at up to 2700 diamonds. The stock is renewed for each case, so the second
    // does not depend on what the first has left.
    peer.own({{Diamonds, Tens * 2700}});
    std::map<int, double> drawn, told;  // percent, by quality
    for (int i = 0; i < Tens; ++i) {
      const auto answer = peer.ask(c.request, c.fields);
      // Each reward adds its share in percent: 100 tens are 1000 rewards of 0.1, which make 100.
      for (const auto& reward : commonData(*answer)->reward()) drawn[int(reward.configid()) % 100] += 10.0 / Tens;
    }
    // The table has a rate for each piece, so the rates of one box are added up by quality before
    // they are compared.
    for (const RateRow& row : CsvAssistant::GetRateCsv().GetTable()) {
      if (row.type == c.box) told[row.equip_id % 100] += row.rate_display;
    }
    // The number of qualities is compared first, because drawn[quality] below would add a missing
    // one as 0. The 4 percent allowed there suit a thousand draws and would have to grow if Tens
    // were made smaller.
    ASSERT_EQ(drawn.size(), told.size());
    for (const auto& [quality, percent] : told) EXPECT_NEAR(drawn[quality], percent, 4) << c.box << " " << quality;
  }
}

TEST_F(Rules, ForTheShopFollowItsPrices) {
  // The diamonds are counted out: 600 for three lots of sparks leave 300, and 90 for gold leave
  // 210, too few for type 3 but enough for the 100 of the next day.
  peer.own({{Diamonds, 900}});
  // The price climbs with each purchase of the day and starts at 100 again on the next. The advert
  // is counted apart, so it still works after the third purchase. Free gold and gold by advert are
  // likewise two separate gifts.
  peer.play({step<ShopBuyLifeValueRequest>("", "Diamonds -100, Sparks +15"),
             step<ShopBuyLifeValueRequest>("", "Diamonds -200, Sparks +15"),
             step<ShopBuyLifeValueRequest>("", "Diamonds -300, Sparks +15"),
             step<ShopBuyLifeValueRequest>("", "refused"),  // three a day
             step<ShopBuyLifeValueRequest>("isAd: true", "Sparks +5"),
             step<ShopBuyCoinsRequest>("type: 1 isFree: true", "Gold +880"),
             step<ShopBuyCoinsRequest>("type: 1 isFree: true", "taken before"),
             step<ShopBuyCoinsRequest>("type: 2 isAd: true", "refused"),
             step<ShopBuyCoinsRequest>("type: 1 isAd: true", "Gold +880"),
             step<ShopBuyCoinsRequest>("type: 1 isAd: true", "refused"),
             step<ShopBuyCoinsRequest>("type: 2", "Diamonds -90, Gold +2900"),
             step<ShopBuyCoinsRequest>("type: 3", "too few diamonds"), step<ShopBuyCoinsRequest>("type: 4", "refused"),
             step<ShopReceiveFirstPayGiftRequest>("", "refused"),  // nothing was bought for money
             step<DevelopToolsRequest>("params: 'time +86400'", ""),
             step<ShopBuyLifeValueRequest>("", "Diamonds -100, Sparks +15"),
             step<ShopBuyCoinsRequest>("type: 1 isFree: true", "Gold +880")});
}

TEST_F(Rules, ForTheStallSellEachPlaceOnceADay) {
  // The stall's offers are read from the server and not written down here, so the stock has to
  // cover whatever they cost.
  peer.own({{Diamonds, 1000}, {Gold, 100000}});
  const auto stall = peer.get<ShopGetInfoResponse>().dailystores();
  ASSERT_EQ(stall.size(), 6u);
  for (const auto& [place, offer] : stall) {
    // A place without a price type has no currency to compare. Place 1 is tried below with its
    // free and advert offers.
    if (offer.pricetype() == 0) continue;
    const std::string fields = "position: " + std::to_string(place);
    const int currency = offer.pricetype() == 1 ? Gold : Diamonds;
    const int64_t before = peer.owned[currency];
    EXPECT_EQ(code(*peer.ask<ShopDailyStoreBuyItemRequest>(fields)), Success);
    EXPECT_EQ(peer.owned[currency], before - offer.price());
    // The second attempt runs into the day's limit while the player may still have money, so the
    // reason has to be the earlier purchase.
    EXPECT_EQ(code(*peer.ask<ShopDailyStoreBuyItemRequest>(fields)), RewardAlreadyGot);
  }
  // After the first 300 seconds an advert works again. After the second 300 the wait is over as
  // well, so that refusal comes from the number of adverts and not from the time.
  peer.play(
      {step<ShopDailyStoreBuyItemRequest>("position: 1 isAd: true", "Diamonds +20"),  // it began yesterday
       step<ShopDailyStoreBuyItemRequest>("position: 1 isFree: true", "Diamonds +20"),
       step<ShopDailyStoreBuyItemRequest>("position: 1 isFree: true", "refused"),
       step<ShopDailyStoreBuyItemRequest>("position: 1 isAd: true", "refused"),  // five minutes lie between adverts
       step<DevelopToolsRequest>("params: 'time +300'", ""),
       step<ShopDailyStoreBuyItemRequest>("position: 1 isAd: true", "Diamonds +20"),
       step<DevelopToolsRequest>("params: 'time +300'", ""),
       step<ShopDailyStoreBuyItemRequest>("position: 1 isAd: true", "refused"),
       step<ShopDailyStoreBuyItemRequest>("position: 9", "refused")});
}

TEST_F(Rules, ForPurchasesPayAnOrderOnce) {
  // The order's number goes into the request and into the receipt, so that the two agree. Giving
  // buy() the same product and number twice repeats a purchase, and a new number makes a new one.
  const auto buy = [](const char* product, int order, const std::string& extra = "") {
    const std::string id = std::string("com.quorvel.kestrune_") + product;
    return "productId: '" + id + "' preOrderId: " + std::to_string(order) + " extraInfo: '" + extra +
           "' receiptData: '" + testReceipt(id, uint64_t(order)) + "'";
  };
  // An order that is sent again is answered without a refusal and without a change, since the game
  // may repeat a request whose answer it lost. A later order of the same product pays the plain
  // 80. The gift, fund and card steps each come before and after the purchase that opens them. Two
  // days later the card pays both days at once: 2 x 150 = 300.
  peer.play(
      {step<PayInAppPurchaseRequest>(buy("d1", 1), "Diamonds +160"),  // twice as many the first time
       step<PayInAppPurchaseRequest>(buy("d1", 1), ""),
       step<PayInAppPurchaseRequest>(buy("d1", 2), "Diamonds +80"),
       step<PayInAppPurchaseRequest>(buy("d1", 0), "refused"),
       step<PayInAppPurchaseRequest>(buy("d9", 3), "refused"),
       step<PayInAppPurchaseRequest>("productId: 'com.quorvel.kestrune_d1' preOrderId: 4 receiptData: 'paid'",
                                     "refused"),
       step<PayInAppPurchaseRequest>(buy("limit1", 5, "1_0"), "Diamonds +200, Gold +20000, Strands +20, Silver Key +1"),
       step<ShopReceiveFirstPayGiftRequest>("", "Strands +10, Silver Key +2, Cork Popper q3 +1"),
       step<ShopReceiveFirstPayGiftRequest>("", "taken before"),
       step<GrowthFundReceiveRewardRequest>("configId: 1", "refused"),
       step<PayInAppPurchaseRequest>(buy("fund", 6), "Diamonds +500"),
       step<GrowthFundReceiveRewardRequest>("configId: 1", "Diamonds +120"),
       step<GrowthFundReceiveRewardRequest>("configId: 1", "taken before"),
       step<GrowthFundReceiveRewardRequest>("configId: 2", "refused"),  // needs level 5
       step<ShopGetMonthCardRewardRequest>("type: 2", "taken before"),
       step<PayInAppPurchaseRequest>(buy("card2", 7), "Diamonds +600"),
       step<ShopGetMonthCardRewardRequest>("type: 2", "Diamonds +150"),
       step<ShopGetMonthCardRewardRequest>("type: 2", "taken before"),
       step<DevelopToolsRequest>("params: 'time +172800'", ""),
       step<ShopGetMonthCardRewardRequest>("type: 2", "Diamonds +300, Sparks +15"),  // only fifteen more sparks fit
       step<GiftPackChargeDaysRewardRequest>("configId: 1", "Wooden Key +2"),
       step<GiftPackChargeDaysRewardRequest>("configId: 2", "refused"),
       step<GiftPackAdRequest>("shopId: 301", "Diamonds +20, Wooden Key +1"),
       step<GiftPackAdRequest>("shopId: 301", "taken before"),
       step<GiftPackAdRequest>("shopId: 302", "refused")});
  // Test receipts count on a developer's server alone. Order 8 is new, so its refusal cannot come
  // from an order that was paid before.
  house.server->developer = false;
  peer.play({step<PayInAppPurchaseRequest>(buy("d1", 8), "refused")});
}

TEST_F(Rules, ForPurchasesPayAnOrderToOnePlayer) {
  const std::string product = "com.quorvel.kestrune_d1";
  const std::string order = "productId: '" + product + "' preOrderId: 5 receiptData: '" + testReceipt(product, 5) + "'";
  EXPECT_EQ(code(*peer.ask<PayInAppPurchaseRequest>(order)), Success);
  // Another device is another player on the same server. Both send the same order with the same
  // receipt, so the server has to remember whose it was.
  Peer other(house, "device-2");
  other.login();
  EXPECT_EQ(other.tell<PayInAppPurchaseRequest>(order), "taken before");
  EXPECT_EQ(code(*peer.ask<PayInAppPurchaseRequest>(order)), Success) << "told again, not paid again";
}

// Chapter 1 grows 220 gold and 14 experience an hour, and three patterns.
TEST_F(Rules, ForTheHarvestGiveWhatTheListShows) {
  // Nothing has grown yet at the start. Two hours later there are 2 x 220 = 440 gold and 2 x 14 =
  // 28 experience.
  peer.play({step<HangUpReceiveRequest>("", "refused"), step<DevelopToolsRequest>("params: 'time +7200'", "")});
  const auto shown = peer.get<HangUpGetInfoResponse>().hangupdto();
  // Added up by item, because an item may stand in the list more than once.
  std::map<int, int64_t> list;
  for (const auto& reward : shown.rewards()) list[int(reward.configid())] += reward.count();
  EXPECT_EQ(list[Gold], 440);
  EXPECT_EQ(list[Experience], 28);
  // A copy from before the harvest, so that the gains can be compared item by item. An item that
  // the player never had is missing here and counts as 0.
  const auto before = peer.owned;
  peer.ask<HangUpReceiveRequest>();
  // Experience goes into the player's level and not among the items, so it is checked on its own
  // below.
  list.erase(Experience);
  for (const auto& [item, count] : list) {
    EXPECT_EQ(peer.owned[item] - (before.contains(item) ? before.at(item) : 0), count) << item;
  }
  EXPECT_EQ(peer.level.exp(), 28u);

  // Ten days are 240 hours, but the pile stops growing at 16 hours, which is 3520 gold.
  peer.ask<DevelopToolsRequest>("params: 'time +864000'");
  EXPECT_EQ(peer.get<HangUpGetInfoResponse>().hangupdto().rewards(0).count(), 16u * 220);
  // A quick harvest is taken twice for sparks and once for an advert. It comes on top of the pile,
  // which is as full afterwards as before.
  for (const char* fields : {"", "", "isAd: true"}) EXPECT_EQ(code(*peer.ask<HangUpQuickRequest>(fields)), Success);
  EXPECT_EQ(code(*peer.ask<HangUpQuickRequest>()), NotEnoughPower) << "two have used up the sparks";
  EXPECT_EQ(code(*peer.ask<HangUpQuickRequest>("isAd: true")), Refused);
  EXPECT_EQ(peer.get<HangUpGetInfoResponse>().hangupdto().rewards(0).count(), 16u * 220) << "it stays as it was";
}

TEST_F(Rules, ForWaitingHoldWhenTheClockIsPutBack) {
  const std::string basketByAdvert = "type: 2 costType: 0";
  // The clock runs ten days ahead while the harvest and the advert's box are taken, so the server
  // notes times that lie far in the future once the clock is put right.
  peer.ask<DevelopToolsRequest>("params: 'time +864000'");
  EXPECT_EQ(code(*peer.ask<HangUpReceiveRequest>()), Success);
  EXPECT_EQ(code(*peer.ask<ShopOpenBoxRequest>(basketByAdvert)), Success);
  peer.ask<DevelopToolsRequest>("params: 'time -864000'");
  peer.ask<ShopGetInfoRequest>();  // as the game does when it starts
  peer.ask<ActivityGetListRequest>();
  // One day after the correction, both have to be there again. Waiting for the noted times would
  // keep the player from them for nine more days.
  peer.ask<DevelopToolsRequest>("params: 'time +86400'");
  EXPECT_EQ(peer.get<HangUpGetInfoResponse>().hangupdto().rewards(0).count(), 16u * 220);
  EXPECT_EQ(code(*peer.ask<ShopOpenBoxRequest>(basketByAdvert)), Success);
}

TEST_F(Rules, ForTasksCompareWhatWasDone) {
  const std::string battle = "missionCompleteDto { battleType: 1 chapterId: 1 isWin: true killMonsterCnt: 2000 }";
  // Rewards are asked for before and after the battle that earns them. Daily tasks bring points
  // instead of goods, hence the empty changes, and these points open the active rewards. An
  // achievement gives way to its next step when it is collected, so asking for 101 again is
  // refused and not "taken before".
  peer.play({step<TaskRewardRequest>("type: 1 id: 5002", ""),  // signed in
             step<TaskRewardRequest>("type: 1 id: 5002", "taken before"),
             step<TaskRewardRequest>("type: 1 id: 5004", "refused"),
             step<MissionCompleteRequest>(battle, "Gold +500, Strands +1, Sparks -5"),
             step<TaskRewardRequest>("type: 1 id: 5004", ""),
             step<TaskActiveRewardRequest>("type: 1 id: 1", "Charm Pattern +4, Gloves Pattern +4, Shoes Pattern +4"),
             step<TaskActiveRewardRequest>("type: 1 id: 1", "taken before"),
             step<TaskActiveRewardRequest>("type: 1 id: 2", "refused"),
             step<TaskActiveRewardRequest>("type: 2 id: 1", "refused"),
             step<TaskRewardRequest>("type: 3 id: 102", "refused"),
             step<TaskRewardRequest>("type: 3 id: 101", "Diamonds +40"),
             step<TaskRewardRequest>("type: 3 id: 101", "refused"),
             step<TaskRewardRequest>("type: 3 id: 201", "Diamonds +30")});
  const auto tasks = peer.get<TaskGetInfoResponse>();
  // The points of the two daily tasks collected above. They are enough for the first active reward
  // but not for the second, and the next day starts from 0.
  EXPECT_EQ(tasks.dailytaskactive(), 30u);
  EXPECT_EQ(tasks.tasks().achievements(0).id(), 102u) << "the next step stands in the place of the last";
  peer.ask<DevelopToolsRequest>("params: 'time +86400'");
  EXPECT_EQ(peer.get<TaskGetInfoResponse>().dailytaskactive(), 0u);
}

TEST_F(Rules, ForTheFirstWeekOpenADayEachDay) {
  // The event does not exist until the player has won the first chapter.
  EXPECT_FALSE(peer.get<SevenDayTaskGetInfoResponse>().has_sevendaydto());
  const std::string day = "params: 'time +86400'";
  peer.own({{Experience, 60}});  // almost level 2
  // The win carries the player over to level 2, and the gift for the new level is part of these
  // changes.
  peer.play({step<MissionCompleteRequest>("missionCompleteDto { battleType: 1 chapterId: 1 isWin: true }",
                                          "Diamonds +20, Gold +700, Strands +3, Sparks +5"),
             step<SevenDayTaskRewardRequest>("taskId: 30001", "Diamonds +20"),
             step<SevenDayTaskRewardRequest>("taskId: 30001", "taken before"),
             step<SevenDayTaskRewardRequest>("taskId: 30002", "Gold +1000"),
             step<SevenDayTaskRewardRequest>("taskId: 30003", "refused"),
             step<SevenDayTaskRewardRequest>("taskId: 30006", "refused"),  // tomorrow's
             step<SevenDayTaskActiveRewardRequest>("configId: 1", "refused"), step<DevelopToolsRequest>(day, ""),
             step<SevenDayTaskRewardRequest>("taskId: 30006", "Diamonds +20"),
             step<SevenDayTaskActiveRewardRequest>("configId: 1", "Diamonds +50"),
             step<SevenDayTaskActiveRewardRequest>("configId: 1", "taken before")});
  // The 3 strands from the battle pay for this, and level 2 allows it.
  peer.ask<TalentUpgradeRequest>("isAdvanced: true");
  const auto event = peer.get<SevenDayTaskGetInfoResponse>().sevendaydto();
  EXPECT_EQ(event.days(), 2u);
  EXPECT_EQ(event.tasks_size(), 35);
  EXPECT_EQ(event.tasks(8).process(), 1u) << "a great talent is a talent";
  // Five days pass without a login, yet the event moves on by one day: it counts the days on which
  // the player comes, not those of the calendar.
  peer.ask<DevelopToolsRequest>("params: 'time +432000'");
  EXPECT_EQ(peer.get<SevenDayTaskGetInfoResponse>().sevendaydto().days(), 3u) << "the player was away";
  // Four days with a login each lead from day 3 to day 7.
  for (int i = 0; i < 4; ++i) peer.ask<DevelopToolsRequest>(day), peer.login();
  EXPECT_EQ(peer.get<SevenDayTaskGetInfoResponse>().sevendaydto().days(), 7u);
  peer.ask<DevelopToolsRequest>(day);  // what is done by now can be collected, and no more
  const auto last = peer.get<SevenDayTaskGetInfoResponse>().sevendaydto();
  // The tasks end a day before the event does, which leaves that day for collecting.
  EXPECT_EQ(last.taskendtimestamp() + ADay, last.endtimestamp());
  for (const char* chapter : {"2", "3"}) {
    peer.ask<MissionCompleteRequest>(std::string("missionCompleteDto { battleType: 1 isWin: true chapterId: ") +
                                     chapter + " }");
  }
  peer.play({step<SevenDayTaskRewardRequest>("taskId: 30016", "Diamonds +20"),  // the player came on four days
             step<SevenDayTaskRewardRequest>("taskId: 30007", "refused")});     // the third chapter comes too late
  peer.ask<DevelopToolsRequest>(day);
  EXPECT_FALSE(peer.get<SevenDayTaskGetInfoResponse>().has_sevendaydto());
}

// The clock is wrong by a day or a year, to and fro. Each day that it shows brings its gift once, and none is left out.
TEST_F(Rules, ForDaysHoldWhateverTheClockSays) {
  // Days are counted from the start of the test. One is new when it stands here for the first
  // time: 366 brings a gift, 2 after it does not, and 3 does again. Remembering just the latest
  // day would not be enough, since 366 would then block day 3.
  const struct {
    int day;
    bool isNew;
  } days[] = {{0, true},    {1, true},   {0, false}, {1, false}, {2, true},    {366, true}, {2, false},
              {366, false}, {367, true}, {2, false}, {3, true},  {-365, true}, {3, false},  {-365, false},
              {4, true},    {44, true},  {4, false}, {84, true}, {4, false},   {44, false}, {5, true}};
  const int64_t today = house.server->ahead;
  for (const auto& [day, isNew] : days) {
    // Set from the starting value and not added to the last one, so each entry means the same day
    // wherever it stands in the list.
    house.server->ahead = today + day * ADay;
    EXPECT_EQ(peer.tell<ShopBuyCoinsRequest>("type: 1 isFree: true"), isNew ? "Gold +880" : "taken before") << day;
  }
}

// Sparks and harvest, which the player uses up at each visit. The clock begins at noon.
TEST_F(Rules, ForWhatGrowsPayEachHourOfTheClockOnce) {
  // The hours are counted from the start; the other two numbers are what the visit must find.
  // Sparks grow by 3 an hour up to 30 and the harvest fills up at 16 hours. From 25 to 28 that
  // makes 9 sparks and 3 hours, while going back to 0 and on to 28 again brings nothing.
  const struct {
    int hour, sparks, harvest;
  } visits[] = {{24, 30, 16}, {0, 0, 0},        {24, 0, 0},  {25, 3, 1},  {0, 0, 0},   {365 * 24, 30, 16},
                {25, 0, 0},   {28, 9, 3},       {0, 0, 0},   {28, 0, 0},  {-48, 0, 0}, {-47, 3, 1},
                {28, 0, 0},   {365 * 24, 0, 0}, {52, 0, 16}, {72, 30, 16}};
  // Empties both stores, so that the next visit shows new growth alone. Battles take sparks while
  // there are 5 or more, and the rest, such as the 3 of a single hour, is taken away directly. The
  // loop relies on each start of a battle lowering the count.
  const auto use = [&] {
    peer.ask<HangUpReceiveRequest>();
    while (peer.owned[Sparks] >= 5) peer.ask<MissionStartRequest>("battleType: 1");
    peer.own({{Sparks, -peer.owned[Sparks]}});
  };
  const int64_t today = house.server->ahead;
  // Clears what the player starts with; otherwise the first visit would find more than has grown.
  use();
  for (const auto& [hour, sparks, harvest] : visits) {
    SCOPED_TRACE(hour);
    house.server->ahead = today + hour * 3600;
    peer.login();
    EXPECT_EQ(peer.owned[Sparks], sparks);
    int gold = 0;
    const auto pile = peer.get<HangUpGetInfoResponse>().hangupdto();
    for (const auto& find : pile.rewards()) gold += find.configid() == Gold ? int(find.count()) : 0;
    // Whole hours: the division drops the little that grows while the test itself runs.
    EXPECT_EQ(gold / 220, harvest);
    use();
  }
}

// The clock is wrong when the player buys a card, and once more on the third day. Each card pays 150 diamonds thirty
// times and then ends.
TEST_F(Rules, ForMonthCardsPayThirtyDaysWhateverTheClockSays) {
  const std::string product = "com.quorvel.kestrune_card2";
  // The day that the clock shows at the purchase, and the one it shows on the third day. With 0
  // and 14, the days run 0, 1, 14, 3, 4 and so on.
  const struct { int first, third; } days[] = {{0, 2}, {0, 14}, {1, -366}, {12, 368}, {366, 2}, {-366, 2}};
  const int64_t today = house.server->ahead;
  uint64_t order = 0;
  for (const auto& [first, third] : days) {
    SCOPED_TRACE(std::to_string(first) + ", " + std::to_string(third));
    // A new player and a new order for each case, because an order pays just once.
    Peer other(house, "card " + std::to_string(++order));
    house.server->ahead = today + first * ADay;
    other.login();
    other.ask<PayInAppPurchaseRequest>("productId: '" + product + "' preOrderId: " + std::to_string(order) +
                                       " receiptData: '" + testReceipt(product, order) + "'");
    // Read after the purchase, so that the diamonds which the card brings at once are not counted
    // among its days.
    const int64_t before = other.owned[Diamonds];
    uint64_t end = 0;
    // Three days more than the card lasts, to show that it stops paying by itself.
    for (int day = 0; day < 33; ++day) {
      house.server->ahead = today + (day == 2 ? third : day) * ADay;
      end = other.get<ShopGetMonthCardInfoResponse>().advancedmonthcard().endtm();
      other.ask<ShopGetMonthCardRewardRequest>("type: 2");
      // The request before it has taken the day's reward if there was one, so a second one never
      // pays.
      EXPECT_EQ(other.tell<ShopGetMonthCardRewardRequest>("type: 2"), "taken before");
    }
    // Thirty days make 4500 diamonds. A day lost or paid twice through the wrong clock would
    // change this sum.
    EXPECT_EQ(other.owned[Diamonds] - before, 30 * 150);
    EXPECT_LE(int64_t(end), house.server->now());
  }
}

TEST_F(Rules, ForTheFirstWeekCountItsDaysWhateverTheClockSays) {
  for (const int wrong : {-366, -1, 0, 1, 366}) {  // days by which the clock is wrong when the week begins
    SCOPED_TRACE(wrong);
    Peer other(house, "clock " + std::to_string(wrong));
    other.login();
    // The clock is wrong just while the win begins the week, and is put right before the days are
    // counted.
    house.server->ahead += wrong * ADay;
    other.ask<MissionCompleteRequest>("missionCompleteDto { battleType: 1 chapterId: 1 isWin: true }");
    house.server->ahead -= wrong * ADay;
    uint32_t reached = 0;
    // Two days more than the week has, so that its end is passed too. The clock is not put back
    // afterwards: the next case has a player of its own and starts from wherever the clock stands.
    for (int day = 1; day <= 9; ++day, house.server->ahead += ADay) {
      other.login();
      const auto answer = other.get<SevenDayTaskGetInfoResponse>();
      if (!answer.has_sevendaydto()) continue;
      // The day may stand still or move on by one, but never skip one, since the tasks of a
      // skipped day would open too early.
      EXPECT_LE(answer.sevendaydto().days(), reached + 1);
      EXPECT_GT(int64_t(answer.sevendaydto().endtimestamp()), house.server->now()) << "else the game closes it";
      reached = answer.sevendaydto().days();
    }
    EXPECT_EQ(reached, 7u);
  }
}

TEST_F(Rules, ForHeirloomParcelsHoldWhileTheyAreHere) {
  // Five tens at 2700 diamonds.
  peer.own({{Diamonds, 13500}});
  const auto info = [&] { return peer.get<SuperEquipGetInfoResponse>(); };
  const int64_t intoEvent = house.server->now() % (14 * ADay);
  house.server->ahead += 14 * ADay - intoEvent;  // they have just come
  EXPECT_EQ(info().superequipdto_size(), 0) << "the shop is still closed";
  for (const char* chapter : {"1", "2"}) {
    peer.ask<MissionCompleteRequest>(
        "missionCompleteDto { battleType: 1 isWin: true chapterId: " + std::string(chapter) + " }");
  }
  const auto parcels = info().superequipdto(0);
  const std::string ten = "type: 1 activityId: " + std::to_string(parcels.activityid());
  // So many draws are left until an heirloom is certain. The five tens below are exactly 50, so
  // one must be among them whatever is drawn.
  EXPECT_EQ(parcels.supercount(), 50u);
  int heirlooms = 0;
  for (int i = 0; i < 5; ++i) {
    const auto answer = peer.get<SuperEquipDrawResponse>(ten);
    for (const auto& reward : answer.commondata().reward()) {
      // An heirloom has quality 4 and a number of at most 3 in the two digits before it. 3010304
      // counts, with 04 and 03, while 3010404 is an ordinary purple piece.
      heirlooms += reward.configid() % 100 == 4 && reward.configid() / 100 % 100 <= 3;
    }
  }
  EXPECT_GE(heirlooms, 1);
  EXPECT_EQ(code(*peer.ask<SuperEquipDrawRequest>("activityId: 1")), Refused);
  EXPECT_EQ(code(*peer.ask<SuperEquipDrawRequest>(ten + " costType: 1")), Refused);
  // The parcels stay for the first 7 of the 14 days. After that the list is empty, and even the
  // activity's own number, which worked before, is refused.
  house.server->ahead += 7 * ADay;
  EXPECT_EQ(info().superequipdto_size(), 0);
  EXPECT_EQ(code(*peer.ask<SuperEquipDrawRequest>(ten)), Refused);
}
