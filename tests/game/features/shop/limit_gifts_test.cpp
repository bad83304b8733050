// Offers that open at their moment, once.
#include "game/features/shop/limit_gifts.h"

#include <gtest/gtest.h>

#include "game/data/kept_offers.h"
#include "game/data/server_clock.h"
#include "tests/game/data/player.h"

using namespace game;
using enum LimitGiftTrigger;

// Gives a gift manager a table of three offers: 1 and 2 open when the level gets to 10 and 20, 3
// after three lost battles. The player is declared before the manager, so the table is in place
// when the manager is built.
struct LimitedGifts : testing::Test {
  Player player{{"LimitGiftPack",
                 "ID TriggerType TriggerParam LimitTime ShopId",
                 {"1 102 10 100 0,401|2,402|8,403|-1,404", "2 102 20 100 0,401|2,402|8,403|-1,404",
                  "3 101 0|3 100 0,401|2,402|8,403|-1,404"}}};
  std::unique_ptr<LimitGiftManager> gifts = std::make_unique<LimitGiftManager>();
  int64_t began = GameUtils::TimeMgr::LocalUTC();

  // The new manager is built before the old one goes, so it can rely only on what has been saved
  // by then.
  void restart() { gifts = std::make_unique<LimitGiftManager>(); }
  std::string open() const {  // which are on offer
    std::string ids;
    for (const int id : {1, 2, 3}) ids += gifts->IsGiftActive(id) ? std::to_string(id) : "";
    return ids;
  }
};

TEST_F(LimitedGifts, OpenOneAfterTheOther) {
  EXPECT_FALSE(gifts->TryShowLimitGift());
  // From 9 to 25 the player passes 10 and 20 at once, so gifts 1 and 2 both qualify. The losses
  // are split 2 + 1 around a restart, so their count has to be kept.
  gifts->DispatchTriggerEvent(eUserLevel, 9, 25);
  for (int lost = 0; lost < 2; ++lost) gifts->DispatchTriggerEvent(eBattleLose, 0, 0);
  restart();
  gifts->DispatchTriggerEvent(eBattleLose, 0, 0);
  EXPECT_TRUE(gifts->TryShowLimitGift());
  EXPECT_EQ(open(), "1");
  EXPECT_TRUE(gifts->TryShowLimitGift()) << "of another kind";
  EXPECT_EQ(open(), "13");
  EXPECT_FALSE(gifts->TryShowLimitGift()) << "the second of the first kind waits";

  // The purchase is matched by the gift's id, 1, and not by the shop id, 401, which gift 3 shares.
  gifts->OnBought("1_0");
  EXPECT_EQ(open(), "3") << "though both cost the same";
  EXPECT_TRUE(gifts->TryShowLimitGift());
  restart();
  EXPECT_EQ(open(), "23");
  EXPECT_TRUE(gifts->TryGetShowing(eUserLevel));
  // One more than the LimitTime of 100.
  GameUtils::TimeMgr::SynTimestamp(began + 101);
  EXPECT_EQ(open(), "");
  EXPECT_FALSE(gifts->TryShowLimitGift()) << "each opens once";
}

TEST_F(LimitedGifts, TellDevelopersWhatTheyWaitFor) {
  gifts->DispatchTriggerEvent(eUserLevel, 9, 25);
  gifts->DispatchTriggerEvent(eBattleLose, 0, 0);
  ASSERT_TRUE(gifts->TryShowLimitGift());
  EXPECT_EQ(gifts->GetDebugInfo(),
            "1 Already showed\n2 Valid By Order\n3 Not Trigger as loseTimes:1 < triggerTimes:3\n");
}

TEST_F(LimitedGifts, CostWhatThePlayerIsUsedToSpend) {
  // Spending per login day picks the entry, with upper bounds 0, 2 and 8, and -1 for the rest: 4 /
  // 2 = 2 still gets 402, 4.1 / 2 = 2.05 gets 403, and 100 / 1 gets 404. Zero days with nothing
  // spent gets 401.
  const struct {
    double spent;
    int days, shopId;
  } cases[] = {{0, 0, 401}, {4, 2, 402}, {4.1, 2, 403}, {100, 1, 404}};
  for (const auto& c : cases) {
    player->UserInfo.TotalRechargeAmount = c.spent;
    player->UserInfo.LoginTotalDays = c.days;
    // A gift opens once, so the record is cleared before the new manager is built; otherwise gift
    // 1 couldn't open in the next case.
    PlayerPrefsMgr::ClearLimitGifts();
    restart();
    gifts->DispatchTriggerEvent(eUserLevel, 1, 10);
    ASSERT_TRUE(gifts->TryShowLimitGift());
    const LimitGiftItem& item = *gifts->TryGetShowing(eUserLevel);
    EXPECT_EQ(item.PackRow.ShopId[size_t(item.ExtraInfo->index)][1], c.shopId);
  }
}
