// The rules of each module, as a player meets them: requests in a row, and what each of them changes.
#include <gtest/gtest.h>

#include "game/protocol/hangup.pb.h"
#include "game/protocol/receipt.h"
#include "game/protocol/seven_day_task.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/protocol/task.pb.h"
#include "game/tables/stats.h"
#include "tests/server/peer.h"

using namespace server;

namespace {

struct Step {
  uint16_t request;
  std::string fields, changes;
};

class Rules : public testing::Test {
 protected:
  House house;
  Peer peer{house};
  Rules() { peer.login(); }

  // A first step for riches: items and counts.
  void own(std::initializer_list<Count> items) {
    for (const Count& item : items) {
      peer.ask(9003, "itemId: " + std::to_string(item.item) + " resNum: " + std::to_string(item.count));
    }
  }
  void play(const std::vector<Step>& steps) {
    for (const Step& step : steps) {
      EXPECT_EQ(peer.tell(step.request, step.fields), step.changes) << step.request << " " << step.fields;
    }
  }
  std::string row(int piece, int nth = 0) {  // of equipment that the player owns
    for (const auto& [row, owned] : peer.pieces) {
      if (int(owned.equipid()) == piece && nth-- == 0) return std::to_string(row);
    }
    return "0";
  }
};

}  // namespace

TEST_F(Rules, ForTalentsTakeTheNextOneOfTheLineAndItsPrice) {
  own({{Gold, 200}, {Strands, 5}});
  play({{11001, "", "2-100"},
        {11001, "", "2-100"},
        {11001, "", "code 1"},  // the third asks for level 2
        {11001, "isAdvanced: true", "code 1"}});
  own({{Experience, 100}});
  play({{11001, "isAdvanced: true", "3-3"}, {11001, "isAdvanced: true", "code 1"}});
  own({{Gold, -200}});
  play({{11001, "", "code 107"}});
  EXPECT_EQ(peer.login().talentordinary(), 1002u);
  EXPECT_EQ(peer.login().talentadvanced(), 2001u);
}

TEST_F(Rules, ForEquipmentKnowWhatIsOwned) {
  own({{3010401, 4}, {3020401, 1}, {1101, 3}, {Gold, 1000}});
  const std::string first = row(3010401), second = row(3010401, 1), third = row(3010401, 2), fourth = row(3010401, 3);
  const std::string coat = row(3020401);
  play({{10303, "rowIds: [" + second + "," + coat + ",0,0,0,0]", ""},
        {10303, "rowIds: [" + coat + ",0,0,0,0,0]", "code 1"},  // a coat is no weapon
        {10303, "rowIds: [77,0,0,0,0,0]", "code 109"},
        {10303, "rowIds: [0]", "code 1"},
        {10305, "count: 2 rowId: " + first, "2-210 1101-2"},
        {10305, "count: 2 rowId: " + first, "code 110"},  // one pattern is left
        {10305, "count: 1 rowId: 77", "code 109"},
        {10309, "rowIds: " + first, "2+210 1101+2"},
        {10309, "rowIds: " + first, "code 1"},
        {10307, "composeData { rowIds: [" + first + "," + second + "] }", "code 109"},
        {10307, "composeData { rowIds: [" + first + "," + second + "," + second + "] }", "code 109"},
        {10307, "composeData { rowIds: [" + first + "," + second + "," + coat + "] }", "code 1"},
        {10307, "composeData { rowIds: [" + first + "," + second + "," + third + "] }", "3010401-3 3010402+1"}});
  EXPECT_EQ(peer.pieces[std::stoull(first)].equipid(), 3010402u) << "the main piece keeps its row";
  EXPECT_EQ(peer.login().wearequiprowids(0), 0u) << "a worn one was used up";
  EXPECT_EQ(std::to_string(peer.login().wearequiprowids(1)), coat);
}

// Nine plain pieces become a blue one: the second half uses what the first has made. Three had been upgraded: the one
// that stays keeps its level, and the price of the others' levels comes back.
TEST_F(Rules, ForMergingTakeGroupsInTheirOrderAndGiveBackWhatLevelsHaveCost) {
  own({{3010401, 9}, {1101, 10}, {Gold, 2000}});
  std::vector<std::string> rows;
  for (int i = 0; i < 9; ++i) rows.push_back(row(3010401, i));
  play({{10305, "count: 1 rowId: " + rows[0], "2-90 1101-1"},
        {10305, "count: 2 rowId: " + rows[1], "2-210 1101-2"},
        {10305, "count: 6 rowId: " + rows[3], "2-1170 1101-7"}});
  std::string groups;
  for (int i = 0; i < 9; i += 3)
    groups += "composeData { rowIds: [" + rows[i] + "," + rows[i + 1] + "," + rows[i + 2] + "] }";
  groups += "composeData { rowIds: [" + rows[0] + "," + rows[3] + "," + rows[6] + "] }";
  play({{10307, groups, "2+1380 1101+9 3010401-9 3010403+1"}});
  EXPECT_EQ(peer.pieces[std::stoull(rows[0])].level(), 2u);
}

TEST_F(Rules, ForBoxesKeepTheirPromiseOfPurple) {
  own({{Diamonds, 8500}, {SmallKey, 1}, {LargeKey, 9}});
  const auto open = [&](const char* fields) { return peer.get<Proto::Shop::ShopOpenBoxResponse>(10603, fields); };
  EXPECT_EQ(open("type: 2 costType: 1").commondata().reward_size(), 1);
  EXPECT_EQ(peer.owned[SmallKey], 0);
  EXPECT_EQ(open("type: 2 costType: 1").code(), 111);
  EXPECT_EQ(open("type: 1 costType: 1").code(), 111) << "ten want ten keys";
  EXPECT_EQ(open("type: 1 costType: 0").code(), 1) << "no advert opens ten";
  EXPECT_EQ(open("type: 7 costType: 2").code(), 1);

  const auto advert = open("type: 2");
  EXPECT_GT(int64_t(advert.smallboxadtime()), house.server->now() + ADay - 5);
  EXPECT_EQ(open("type: 2").code(), 1) << "not before that time";

  int sincePurple = 0;
  for (int i = 0; i < 28; ++i) {
    const auto answer = open("costType: 2");
    const int quality = int(answer.commondata().reward(0).configid()) % 100;
    sincePurple = quality >= 4 ? 0 : sincePurple + 1;
    EXPECT_LT(sincePurple, 10);
    EXPECT_EQ(int(answer.largeboxpurplecount()), 10 - sincePurple);
  }
  EXPECT_EQ(peer.owned[Diamonds], 100);
  EXPECT_EQ(peer.pieces.size(), 30u);
}

// As many draws as there is time for. A hundred thousand come within half a percent of each rate.
TEST_F(Rules, ForBoxesDrawAsOftenAsTheShopSays) {
  constexpr int Tens = 100;
  house.server->ahead += 14 * ADay - house.server->now() % (14 * ADay);  // heirloom parcels have just come
  for (const char* chapter : {"1", "2"}) {
    peer.ask(10405, "missionCompleteDto { battleType: 1 isWin: true chapterId: " + std::string(chapter) + " }");
  }
  const auto parcels = peer.get<Proto::SuperEquip::SuperEquipGetInfoResponse>(11301).superequipdto(0);
  const struct {
    int box;
    uint16_t request;
    std::string fields;
  } cases[] = {{2, 10603, "type: 1 costType: 2"},
               {int(parcels.configid()), 11303, "type: 1 activityId: " + std::to_string(parcels.activityid())}};
  for (const auto& c : cases) {
    own({{Diamonds, Tens * 2700}});
    std::map<int, double> drawn, told;  // percent, by quality
    for (int i = 0; i < Tens; ++i) {
      const auto answer = peer.ask(c.request, c.fields);
      for (const auto& reward : commonData(*answer)->reward()) drawn[int(reward.configid()) % 100] += 10.0 / Tens;
    }
    for (const RateRow& row : CsvAssistant::GetRateCsv().GetTable()) {
      if (row.type == c.box) told[row.equip_id % 100] += row.rate_display;
    }
    ASSERT_EQ(drawn.size(), told.size());
    for (const auto& [quality, percent] : told) EXPECT_NEAR(drawn[quality], percent, 4) << c.box << " " << quality;
  }
}

TEST_F(Rules, ForTheShopFollowItsPrices) {
  own({{Diamonds, 900}});
  play({{10605, "", "1-100 4+15"},
        {10605, "", "1-200 4+15"},
        {10605, "", "1-300 4+15"},
        {10605, "", "code 1"},  // three a day
        {10605, "isAd: true", "4+5"},
        {10609, "type: 1 isFree: true", "2+880"},
        {10609, "type: 1 isFree: true", "code 114"},
        {10609, "type: 2 isAd: true", "code 1"},
        {10609, "type: 1 isAd: true", "2+880"},
        {10609, "type: 1 isAd: true", "code 1"},
        {10609, "type: 2", "1-90 2+2900"},
        {10609, "type: 3", "code 108"},
        {10609, "type: 4", "code 1"},
        {10611, "", "code 1"},  // nothing was bought for money
        {9005, "params: 'time +86400'", ""},
        {10605, "", "1-100 4+15"},
        {10609, "type: 1 isFree: true", "2+880"}});
}

TEST_F(Rules, ForTheStallSellEachPlaceOnceADay) {
  own({{Diamonds, 1000}, {Gold, 100000}});
  const auto stall = peer.get<Proto::Shop::ShopGetInfoResponse>(10601).dailystores();
  ASSERT_EQ(stall.size(), 6u);
  for (const auto& [place, offer] : stall) {
    if (offer.pricetype() == 0) continue;
    const std::string fields = "position: " + std::to_string(place);
    const int currency = offer.pricetype() == 1 ? Gold : Diamonds;
    const int64_t before = peer.owned[currency];
    EXPECT_EQ(code(*peer.ask(10607, fields)), 0);
    EXPECT_EQ(peer.owned[currency], before - offer.price());
    EXPECT_EQ(code(*peer.ask(10607, fields)), 114);
  }
  play({{10607, "position: 1 isFree: true", "1+20"},
        {10607, "position: 1 isFree: true", "code 1"},
        {10607, "position: 1 isAd: true", "1+20"},
        {10607, "position: 1 isAd: true", "code 1"},  // five minutes lie between adverts
        {9005, "params: 'time +300'", ""},
        {10607, "position: 1 isAd: true", "1+20"},
        {9005, "params: 'time +300'", ""},
        {10607, "position: 1 isAd: true", "code 1"},
        {10607, "position: 9", "code 1"}});
}

TEST_F(Rules, ForPurchasesPayAnOrderOnce) {
  const auto buy = [](const char* product, int order, const std::string& extra = "") {
    const std::string id = std::string("com.quorvel.kestrune_") + product;
    return "productId: '" + id + "' preOrderId: " + std::to_string(order) + " extraInfo: '" + extra +
           "' receiptData: '" + testReceipt(id, uint64_t(order)) + "'";
  };
  play({{10701, buy("d1", 1), "1+160"},  // twice as many the first time
        {10701, buy("d1", 1), ""},
        {10701, buy("d1", 2), "1+80"},
        {10701, buy("d1", 0), "code 1"},
        {10701, buy("d9", 3), "code 1"},
        {10701, "productId: 'com.quorvel.kestrune_d1' preOrderId: 4 receiptData: 'paid'", "code 1"},
        {10701, buy("limit1", 5, "1_0"), "1+200 2+20000 3+20 7+1"},
        {10611, "", "3+10 7+2 3010203+1"},
        {10611, "", "code 114"},
        {11103, "configId: 1", "code 1"},
        {10701, buy("fund", 6), "1+500"},
        {11103, "configId: 1", "1+120"},
        {11103, "configId: 1", "code 114"},
        {11103, "configId: 2", "code 1"},  // level 5
        {10617, "type: 2", "code 114"},
        {10701, buy("card2", 7), "1+600"},
        {10617, "type: 2", "1+150"},
        {10617, "type: 2", "code 114"},
        {9005, "params: 'time +172800'", ""},
        {10617, "type: 2", "1+300 4+15"},  // fifteen more sparks fit
        {11405, "configId: 1", "6+2"},
        {11405, "configId: 2", "code 1"},
        {11403, "shopId: 301", "1+20 6+1"},
        {11403, "shopId: 301", "code 114"},
        {11403, "shopId: 302", "code 1"}});
  house.server->developer = false;
  play({{10701, buy("d1", 8), "code 1"}});
}

TEST_F(Rules, ForPurchasesPayAnOrderToOnePlayer) {
  const std::string product = "com.quorvel.kestrune_d1";
  const std::string order = "productId: '" + product + "' preOrderId: 5 receiptData: '" + testReceipt(product, 5) + "'";
  EXPECT_EQ(code(*peer.ask(10701, order)), 0);
  Peer other(house, "device-2");
  other.login();
  EXPECT_EQ(other.tell(10701, order), "code 114");
  EXPECT_EQ(code(*peer.ask(10701, order)), 0) << "told again, not paid again";
}

// Chapter 1 grows 110 gold and 14 experience an hour, and one pattern.
TEST_F(Rules, ForTheHarvestGiveWhatTheListShows) {
  using Proto::HangUp::HangUpGetInfoResponse;
  play({{10903, "", "code 1"}, {9005, "params: 'time +7200'", ""}});
  const auto shown = peer.get<HangUpGetInfoResponse>(10901).hangupdto();
  std::map<int, int64_t> list;
  for (const auto& reward : shown.rewards()) list[int(reward.configid())] += reward.count();
  EXPECT_EQ(list[Gold], 220);
  EXPECT_EQ(list[Experience], 28);
  const auto before = peer.owned;
  peer.ask(10903);
  list.erase(Experience);
  for (const auto& [item, count] : list) {
    EXPECT_EQ(peer.owned[item] - (before.contains(item) ? before.at(item) : 0), count) << item;
  }
  EXPECT_EQ(peer.level.exp(), 28u);

  peer.ask(9005, "params: 'time +864000'");
  EXPECT_EQ(peer.get<HangUpGetInfoResponse>(10901).hangupdto().rewards(0).count(), 16u * 110);
  for (const char* fields : {"", "", "isAd: true"}) EXPECT_EQ(code(*peer.ask(10905, fields)), 0);
  EXPECT_EQ(code(*peer.ask(10905)), 115) << "two have used up the sparks";
  EXPECT_EQ(code(*peer.ask(10905, "isAd: true")), 1);
  EXPECT_EQ(peer.get<HangUpGetInfoResponse>(10901).hangupdto().rewards(0).count(), 16u * 110) << "it stays as it was";
}

TEST_F(Rules, ForWaitingHoldWhenTheClockIsPutBack) {
  const std::string basketByAdvert = "type: 2 costType: 0";
  peer.ask(9005, "params: 'time +864000'");
  EXPECT_EQ(code(*peer.ask(10903)), 0);
  EXPECT_EQ(code(*peer.ask(10603, basketByAdvert)), 0);
  peer.ask(9005, "params: 'time -864000'");
  peer.ask(10601);  // as the game does when it starts
  peer.ask(10801);
  peer.ask(9005, "params: 'time +86400'");
  EXPECT_EQ(peer.get<Proto::HangUp::HangUpGetInfoResponse>(10901).hangupdto().rewards(0).count(), 16u * 110);
  EXPECT_EQ(code(*peer.ask(10603, basketByAdvert)), 0);
}

TEST_F(Rules, ForTasksCompareWhatWasDone) {
  const std::string battle = "missionCompleteDto { battleType: 1 chapterId: 1 isWin: true killMonsterCnt: 2000 }";
  play({{10503, "type: 1 id: 5002", ""},  // signed in
        {10503, "type: 1 id: 5002", "code 114"},
        {10503, "type: 1 id: 5004", "code 1"},
        {10405, battle, "1+20 2+700 3+3 4+5"},
        {10503, "type: 1 id: 5004", ""},
        {10505, "type: 1 id: 1", "1105+2 1106+2"},
        {10505, "type: 1 id: 1", "code 114"},
        {10505, "type: 1 id: 2", "code 1"},
        {10505, "type: 2 id: 1", "code 1"},
        {10503, "type: 3 id: 102", "code 1"},
        {10503, "type: 3 id: 101", "1+40"},
        {10503, "type: 3 id: 101", "code 1"},
        {10503, "type: 3 id: 201", "1+30"}});
  const auto tasks = peer.get<Proto::Task::TaskGetInfoResponse>(10501);
  EXPECT_EQ(tasks.dailytaskactive(), 30u);
  EXPECT_EQ(tasks.tasks().achievements(0).id(), 102u) << "the next step stands in the place of the last";
  peer.ask(9005, "params: 'time +86400'");
  EXPECT_EQ(peer.get<Proto::Task::TaskGetInfoResponse>(10501).dailytaskactive(), 0u);
}

TEST_F(Rules, ForTheFirstWeekOpenADayEachDay) {
  using Proto::SevenDayTask::SevenDayTaskGetInfoResponse;
  EXPECT_FALSE(peer.get<SevenDayTaskGetInfoResponse>(11201).has_sevendaydto());
  const std::string day = "params: 'time +86400'";
  play({{10405, "missionCompleteDto { battleType: 1 chapterId: 1 isWin: true }", "1+20 2+700 3+3 4+5"},
        {11203, "taskId: 30001", "1+20"},
        {11203, "taskId: 30001", "code 114"},
        {11203, "taskId: 30002", "2+1000"},
        {11203, "taskId: 30003", "code 1"},
        {11203, "taskId: 30006", "code 1"},  // tomorrow's
        {11205, "configId: 1", "code 1"},
        {9005, day, ""},
        {11203, "taskId: 30006", "1+20"},
        {11205, "configId: 1", "1+50"},
        {11205, "configId: 1", "code 114"}});
  peer.ask(11001, "isAdvanced: true");
  const auto event = peer.get<SevenDayTaskGetInfoResponse>(11201).sevendaydto();
  EXPECT_EQ(event.days(), 2u);
  EXPECT_EQ(event.tasks_size(), 35);
  EXPECT_EQ(event.tasks(8).process(), 1u) << "a great talent is a talent";
  peer.ask(9005, "params: 'time +432000'");
  EXPECT_EQ(peer.get<SevenDayTaskGetInfoResponse>(11201).sevendaydto().days(), 7u);
  peer.ask(9005, day);  // what is done by now can be collected, and no more
  const auto last = peer.get<SevenDayTaskGetInfoResponse>(11201).sevendaydto();
  EXPECT_EQ(last.taskendtimestamp() + ADay, last.endtimestamp());
  play({{11203, "taskId: 30011", "1+20"},      // his third visit was yesterday …
        {11203, "taskId: 30016", "code 1"}});  // … and the fourth comes too late
  peer.ask(9005, day);
  EXPECT_FALSE(peer.get<SevenDayTaskGetInfoResponse>(11201).has_sevendaydto());
}

TEST_F(Rules, ForHeirloomParcelsHoldWhileTheyAreHere) {
  using Proto::SuperEquip::SuperEquipGetInfoResponse;
  own({{Diamonds, 13500}});
  const auto info = [&] { return peer.get<SuperEquipGetInfoResponse>(11301); };
  const int64_t intoEvent = house.server->now() % (14 * ADay);
  house.server->ahead += 14 * ADay - intoEvent;  // they have just come
  EXPECT_EQ(info().superequipdto_size(), 0) << "the shop is still closed";
  for (const char* chapter : {"1", "2"}) {
    peer.ask(10405, "missionCompleteDto { battleType: 1 isWin: true chapterId: " + std::string(chapter) + " }");
  }
  const auto parcels = info().superequipdto(0);
  const std::string ten = "type: 1 activityId: " + std::to_string(parcels.activityid());
  EXPECT_EQ(parcels.supercount(), 50u);
  int heirlooms = 0;
  for (int i = 0; i < 5; ++i) {
    const auto answer = peer.get<Proto::SuperEquip::SuperEquipDrawResponse>(11303, ten);
    for (const auto& reward : answer.commondata().reward()) {
      heirlooms += reward.configid() % 100 == 4 && reward.configid() / 100 % 100 <= 3;
    }
  }
  EXPECT_GE(heirlooms, 1);
  EXPECT_EQ(code(*peer.ask(11303, "activityId: 1")), 1);
  EXPECT_EQ(code(*peer.ask(11303, ten + " costType: 1")), 1);
  house.server->ahead += 7 * ADay;
  EXPECT_EQ(info().superequipdto_size(), 0);
  EXPECT_EQ(code(*peer.ask(11303, ten)), 1);
}
