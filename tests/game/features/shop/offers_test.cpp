// Cards, the level fund and packs: what the server says of them, as the player sees it.
#include <gtest/gtest.h>

#include "game/data/player_prefs.h"
#include "game/data/server_clock.h"
#include "game/features/shop/first_pay.h"
#include "game/features/shop/gift_packs.h"
#include "game/features/shop/level_invest.h"
#include "game/features/shop/month_cards.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/gift_pack.pb.h"
#include "game/protocol/growth_fund.pb.h"
#include "tests/game/data/player.h"

using namespace game;

// Compares a card before, at and after its end, with five answers packed into one string:
// unlocked, expired, reward to take, patrol bonus in percent and quick earnings bonus.
TEST(AMonthCard, GivesNothingInItsLastSecond) {
  Player player{{"MonthCard", "ID CardType EquityType EquityPara", {"1 7001 2 0.2", "2 7002 2 0.3", "3 7002 3 2"}}};
  MonthCardManager cards;
  const int64_t end = GameUtils::TimeMgr::LocalUTC() + 5000;
  Proto::Common::MonthCardDto card;
  card.set_endtm(uint64_t(end)), card.set_rewarddays(2);
  const auto state = [&](int64_t time) {
    GameUtils::TimeMgr::SynTimestamp(time);
    constexpr auto type = MonthCardType::Card_Super;
    return Utils::FormatString("{0}{1}{2} {3} {4}", int(cards.IsUnlock(type)), int(cards.IsExpired(type)),
                               int(cards.CanGetReward(type)), std::lround(cards.GetPatrolBonus() * 100),
                               cards.GetQuickEarningsBonus());
  };
  EXPECT_EQ(state(end - 500), "010 0 0") << "never bought";
  // The same data serves for both cards, so their patrol bonuses add up: 0.2 + 0.3 gives 50. At
  // the end itself the card still counts as unlocked, but also as expired, and gives nothing.
  cards.UpdateServerData(&card, &card);
  EXPECT_EQ(state(end - 500), "101 50 2");
  EXPECT_EQ(state(end), "110 0 0");
  EXPECT_EQ(state(end + 500), "010 0 0");
  // The clock was moved for the whole program, so it is put back for the tests that follow.
  GameUtils::TimeMgr::synDeltaTime = 0;
}

TEST(TheLevelFund, ShowsFirstWhatCanBeClaimed) {
  Player player{{"GrowthFund", "ID Level Rewards", {"1 1 1,120", "2 5 1,140", "3 8 1,160", "4 11 1,180"}}};
  player->UserInfo.Level = 8;
  LevelInvestManager fund;
  // Step n is bit n of the log. Bit 0 stays unused, and 0b11110 means that all four are claimed.
  const auto order = [&](bool bought, uint64_t claimed) {
    Proto::GrowthFund::GrowthFundDto dto;
    dto.set_isbuy(bought), dto.set_log(claimed);
    fund.ApplyServerData(dto);
    std::string ids;
    for (const LevelInvestReward& step : fund.RewardSteps()) ids += std::to_string(step.Id);
    return ids;
  };
  EXPECT_EQ(order(false, 0), "1234");
  // Steps 1 and 3 are claimed. At level 8, step 2 (level 5) can be claimed and leads, step 4
  // (level 11) is still out of reach and comes next, and the claimed ones go last.
  EXPECT_EQ(order(true, 1 << 1 | 1 << 3), "2413");
  EXPECT_EQ(fund.State(), LevelInvestState::Purchased);
  EXPECT_EQ(order(true, 0b11110), "1234");
  EXPECT_EQ(fund.State(), LevelInvestState::Off) << "all is claimed";
  EXPECT_FALSE(fund.ShouldShowEntry());
}

TEST(GiftPacks, CallForThePlayerWhileTheFreeOneWaits) {
  Player player{{"Shop", "ID", {"601", "602"}}};
  Proto::GiftPack::DailyGiftPackDto dto;
  // 601 gets a product id and costs money, 602 has none and is free. The red dot depends on 602
  // alone: it goes out once 602 is among the bought ones, though 601 isn't.
  dto.add_config()->set_shopid(601);
  dto.mutable_config(0)->set_iapid("pack");
  dto.add_config()->set_shopid(602);
  MonthGiftPackManager packs;
  packs.UpdateServerData(&dto);
  EXPECT_TRUE(packs.HasRedDot(GiftPackPeriod::Day));
  EXPECT_FALSE(packs.HasRedDot(GiftPackPeriod::Week));
  dto.add_buyshopids(602);
  packs.UpdateServerData(&dto);
  EXPECT_FALSE(packs.HasRedDot(GiftPackPeriod::Day));
  settings().set("Debug_NoStore", true);
  packs.UpdateServerData(&dto);
  EXPECT_EQ(packs.GiftPackGroups.at(GiftPackPeriod::Day).DayDataList.size(), 1u) << "the other one is for money";
  // No data empties the groups instead of keeping the old ones.
  packs.UpdateServerData(nullptr);
  EXPECT_TRUE(packs.GiftPackGroups.empty());
}

TEST(TheFirstPurchase, HasAGiftOnce) {
  Player player;
  player->MissionInfo.SetCurChapter(4);  // which opens the shop, and the gift
  FirstPayManager gift;
  EXPECT_FALSE(gift.IsShowEntry()) << "before the server has said anything";
  gift.SetServerData(false, false);
  EXPECT_TRUE(gift.IsShowEntry());
  EXPECT_FALSE(gift.CanReceive());
  // Paying opens the claim at once, without new data from the server.
  gift.MarkPaid();
  EXPECT_TRUE(gift.CanReceive());
  gift.SetServerData(true, true);
  EXPECT_FALSE(gift.IsShowEntry() || gift.CanReceive());
}

TEST(TheThankYouGift, CountsItsTimeAgainAndAgain) {
  Player player;
  FirstPayManager gift;
  gift.CountdownPeriod = 100;
  // Moves the start into the past, so the test needn't wait.
  const auto started = [](int64_t ago) {
    PlayerPrefsMgr::FirstPayCountdownStart.Set(GameUtils::TimeMgr::LocalUTC() - ago);
  };
  started(30);
  EXPECT_EQ(gift.GetCountdown(), 0) << "nothing is known yet";
  gift.SetServerData(false, false);
  // 30 of 100 are gone, which leaves 70. The tolerance of 1 allows for a tick of the clock between
  // two reads.
  EXPECT_NEAR(gift.GetCountdown(), 70, 1);
  started(100);
  // After the full 100 the count begins anew at 100 rather than stopping at 0.
  EXPECT_EQ(gift.GetCountdown(), 100);
  EXPECT_NEAR(gift.GetCountdown(), 100, 1);
  gift.MarkPaid();
  EXPECT_EQ(gift.GetCountdown(), 0);
}
