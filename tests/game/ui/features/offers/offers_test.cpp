// Offers for money as players meet them: their pages, the developers' store and the real server.
#include "engine/text/text.h"
#include "game/data/equipment/equip_manager.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/first_pay.h"
#include "game/features/shop/level_invest.h"
#include "game/features/shop/limit_gifts.h"
#include "game/features/shop/purchase_manager.h"
#include "game/features/shop/shop_manager.h"
#include "game/features/shop/spending.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Buys each kind of offer through its panel and checks that the player gets the goods once, even
// if the server refuses or its answer is lost. withOffers unlocks every system, starts the
// purchase manager and waits for the shop's data before a test runs, then puts the shared hook
// back. The tests read the balance, tap, and compare it with fixed sums. They close the reward
// window before going on, since it opens above the offers.
void withOffers(const std::function<void(OpenPage&)>& happens) {
  const auto open = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage("PageBattle", {}, [&](OpenPage& page) {
    PurchaseManager::Instance().Init();
    ShopManager::Instance().RequestShopGetInfo(false);
    page.client.settle();
    happens(page);
  });
  neighbours().isUnlocked = open;
}

int diamonds(const OpenPage& page) { return page.client->UserInfo.Diamond; }

void closeRewards() {
  UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel);
  pass(30);
}

}  // namespace

TEST(OffersAtHome, StayFoldedOnceThePlayerHasFoldedThem) {
  withOffers([](OpenPage& page) {
    // The fourth number of the area is its height.
    const auto height = [&] { return page.at("Left/View").rect()->area().w; };
    // Lets the offers lay themselves out first, so that the open height is measured with them in
    // place.
    EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
    pass(2);
    const float open = height();
    page.tap(page.at("Left/Arrow/Button"));
    const float folded = height();
    EXPECT_LT(folded, open);
    page.page->Close();
    // Closing and showing the page again is what coming home does; the fold has to outlast it.
    page.page->Show();
    EXPECT_EQ(height(), folded) << "when the player comes home again";
  });
}

TEST(OffersAtHome, CountDownFromTheMomentTheyAppear) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    // The list must be hidden at first, or the offer below wouldn't be the one that makes it
    // appear.
    ASSERT_FALSE(page.at("Left").active()) << "it is the first one";
    AccumulateGemsManager::Instance().Data = {.EndTimeStamp = GameUtils::TimeMgr::FakeServeUTC() + Hour};
    EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
    // Read straight after the event, without a frame in between, so the time has to be filled in
    // at once and not by a later update.
    EXPECT_NE(page.at("Left/View/Content/AccumulateGems/Time").get<Text>()->get(), "");
  });
}

// For one card the server answers with an error, for the other it books the purchase but its
// answer is lost. Either way the diamonds must come once: 300 and then 100 a day for the small
// card, 600 and then 150 for the great one.
TEST(AMonthCard, IsPaidOutOnceWhateverHappensOnTheWay) {
  withOffers([](OpenPage& page) {
    const struct {
      const char *card, *trouble;
      int diamonds, daily;
    } cases[] = {{"Root/Cards/Small", "next 10701 code -3", 300, 100},
                 {"Root/Cards/Great", "next 10701 drop-after-commit", 600, 150}};
    for (const auto& c : cases) {
      SCOPED_TRACE(c.trouble);
      open(page, WindowID::MonthCardPanel);
      const Object& offered = page.at(WindowID::MonthCardPanel, c.card);
      const int before = diamonds(page);
      for (int i = 0; i < 2; ++i) page.client.order(c.trouble);  // the game asks twice
      page.tap(*offered.find("Offer/Buy"));
      UIManager::Instance().CloseUI(WindowID::MonthCardPanel);
      // Init stands for a start of the game, which takes up unfinished purchases. The second start
      // must find nothing left to pay out.
      for (int start = 0; start < 2; ++start) {
        PurchaseManager::Instance().Init();
        page.client.settle();
        EXPECT_EQ(diamonds(page), before + c.diamonds) << start;
      }

      open(page, WindowID::MonthCardPanel);
      // The panel was closed and opened again, so the card's object has to be looked up anew.
      const Object& mine = page.at(WindowID::MonthCardPanel, c.card);
      EXPECT_FALSE(mine.find("Offer")->active());
      page.tap(*mine.find("Get"));
      EXPECT_EQ(diamonds(page), before + c.diamonds + c.daily) << "and each day some more";
      EXPECT_TRUE(mine.find("Got")->active());
      closeRewards();
      UIManager::Instance().CloseUI(WindowID::MonthCardPanel);
    }
    EXPECT_GT(page.client->UserInfo.MaxPower, Constant::VitalityMax) << "the great one makes room for sparks";
  });
}

TEST(TheLevelFund, PaysAtEachLevelOnceItIsBought) {
  withOffers([](OpenPage& page) {
    // The fund's state comes from the server and has to be there before the panel is opened.
    LevelInvestManager::Instance().RefreshServerData();
    page.client.settle();
    open(page, WindowID::LevelInvestPanel);
    Object& offer = page.at(WindowID::LevelInvestPanel, "Root/Offer");
    // Looks the first step up at each use, because the next step takes its place once it is
    // collected.
    const auto first = [&]() -> Object& { return page.at(WindowID::LevelInvestPanel, "Root/View/Steps").child(0); };
    const int before = diamonds(page);
    page.tap(*first().find("Get"));
    EXPECT_EQ(diamonds(page), before) << "it isn't bought yet";
    page.tap(*offer.find("Buy"));
    EXPECT_TRUE(offer.find("Mine")->active());
    // CloseUI tells whether the window was there, so this both checks for the reward and clears it
    // away.
    EXPECT_TRUE(UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel)) << "it shows the first diamonds";
    // Taken after the purchase has paid, so the 120 below belong to the first step alone.
    const int bought = diamonds(page);
    page.tap(*first().find("Get"));
    EXPECT_EQ(diamonds(page), bought + 120);
    EXPECT_FALSE(first().find("Get")->active()) << "the next one needs a higher level";
  });
}

TEST(PacksOfTheDay, AreSoldOnceEach) {
  withOffers([](OpenPage& page) {
    // With this card bought, an advert pack can be collected without showing an advert.
    PurchaseManager::Instance().OnPurchaseClicked("com.quorvel.kestrune_card2", "", {});  // adverts count as watched
    page.client.settle();
    open(page, WindowID::MonthGiftPackagePanel);
    const auto pack = [&](int i) -> Object& {
      return page.at(WindowID::MonthGiftPackagePanel, "Root/View/Page/Packs").child(i);
    };
    for (const int i : {0, 1}) {  // for an advert; for money
      const int before = diamonds(page);
      // The second round taps a pack that is already sold. It compares with the same earlier
      // balance, so a second payment of 20 or 100 would show.
      for (int times = 0; times < 2; ++times) {
        page.tap(*pack(i).find("Card/Name"));
        closeRewards();
        EXPECT_EQ(diamonds(page), before + (i == 0 ? 20 : 100)) << i;
        EXPECT_TRUE(pack(i).find("Sold")->active()) << i;
        EXPECT_EQ(pack(i).find("Sold/Label/Text")->get<Text>()->get(), i == 0 ? "Collected" : "Already bought");
      }
    }
    page.tap(page.at(WindowID::MonthGiftPackagePanel, "Root/Tabs/Week"));
    EXPECT_TRUE(page.at(WindowID::MonthGiftPackagePanel, "Root/Soon").active());
  });
}

TEST(AnOfferForSomeHours, GoesWhenItIsBought) {
  withOffers([](OpenPage& page) {
    LimitGiftManager& gifts = LimitGiftManager::Instance();
    // Reports a level to the manager, as the game does when the player rises, which makes the
    // offer appear.
    gifts.DispatchTriggerEvent(LimitGiftTrigger::eUserLevel, 1, 10);
    // Stops the test here if no offer came up, since the panel below would have nothing to show.
    ASSERT_TRUE(gifts.TryShowLimitGift());
    open(page, WindowID::LimitGiftPackagePanel, LimitGiftTrigger::eUserLevel);
    const int before = diamonds(page);
    page.tap(page.at(WindowID::LimitGiftPackagePanel, "Root/Card/Buy"));
    EXPECT_EQ(diamonds(page), before + 200);
    EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::LimitGiftPackagePanel));
    EXPECT_FALSE(gifts.TryGetShowing(LimitGiftTrigger::eUserLevel));
  });
}

TEST(ThanksForTheFirstPurchase, CanBeCollectedAfterIt) {
  withOffers([](OpenPage& page) {
    // The same button does two things: before a purchase it closes the panel and leads to the
    // shop, after one it collects the gift. The panel closes in both cases.
    const auto press = [&] {
      open(page, WindowID::FirstPayRewardPanel);
      page.tap(page.at(WindowID::FirstPayRewardPanel, "Root/Card/OK"));
      EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::FirstPayRewardPanel));
    };
    press();
    EXPECT_FALSE(FirstPayManager::Instance().IsReceived) << "it has only shown the way to the shop";
    // Counted just before the purchase, so the one extra piece at the end is the gift.
    const size_t pieces = EquipManager::Instance().all().size();
    PurchaseManager::Instance().OnPurchaseClicked("com.quorvel.kestrune_d1", "", {});
    page.client.settle();
    press();
    EXPECT_TRUE(FirstPayManager::Instance().IsReceived);
    EXPECT_EQ(EquipManager::Instance().all().size(), pieces + 1);
  });
}
