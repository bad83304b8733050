// The shop as players use it, with the real server.
#include "engine/text/text.h"
#include "engine/ui/scroll.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/game_data_hub.h"
#include "game/data/server_clock.h"
#include "game/features/shop/purchase_manager.h"
#include "game/features/shop/shop_manager.h"
#include "game/features/shop/up_boxes.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Buys from the shop page as a player would and checks the account, the cards and the windows that
// follow. withShop unlocks every system while the page is open and then puts the old rule back,
// because the neighbours are shared with other tests. The tests reach a section with sectionOf,
// tap its cards, mostly by buy, and call the page's OnUpdate by hand, since cards take on the new
// state there. Some move the server's clock to end an offer and set its difference back to 0 when
// they are done.
void withShop(Gifts gifts, const std::function<void(OpenPage&)>& happens) {
  const auto open = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage("PageShop", gifts, happens);
  neighbours().isUnlocked = open;
}

// Null both for a section that is not there and for one that is switched off. Callers that use the
// result at once count on the section being shown.
Object* sectionOf(OpenPage& page, const std::string& name) {
  Object* found = page.page->object().find("Scroll/Content/" + name);
  return found && found->active() ? found : nullptr;
}

// The part has to exist, shown or not, because the result of find is used unchecked.
bool isSeen(const Object& card, const char* part) { return card.find(part)->active(); }

// Taps the name, as a tap on the item opens details instead. Then it agrees to whichever question
// has come up: a dialog, the details of gear, or none at all for what is free. The update at the
// end brings the card up to date.
void buy(OpenPage& page, const Object& card) {
  page.tap(*card.find("Card/Name"));
  const std::pair<WindowID, const char*> questions[] = {{WindowID::PopCommon, "Root/Card/One/OK"},
                                                        {WindowID::ShopEquipDetailPanel, "Root/Card/Buy"}};
  for (const auto& [panel, agrees] : questions) {
    if (UIManager::Instance().TryGetUI(panel)) page.tap(page.at(panel, agrees));
  }
  page.page->OnUpdate();
}

}  // namespace

TEST(TodaysStall, SellsEachThingOnce) {
  withShop({{Diamonds, 5000}, {Gold, 500000}}, [](OpenPage& page) {
    const UserInfoData& user = page.client->UserInfo;
    const Object& goods = *sectionOf(page, "ShopDailyStorePanel")->find("Cells");
    // The loop below would pass without checking anything if the stall were empty.
    ASSERT_GT(goods.childCount(), 3);
    for (int i = 0; i < goods.childCount(); ++i) {
      // Read before the purchase, as the card changes with it.
      const bool isFree = isSeen(goods.child(i), "Card/Word");
      // Prices are in diamonds or in gold, so the sum of both shows a payment in either. It falls
      // when something is paid for and rises when a free thing is taken.
      const int before = user.Diamond + user.Gold;
      buy(page, goods.child(i));
      // The winnings lie above the page and would get the next tap.
      UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel);
      EXPECT_EQ(isSeen(goods.child(i), "Sold"), !isFree) << i;
      const int after = user.Diamond + user.Gold;
      EXPECT_EQ(after > before, isFree) << i;
      // A second try has to leave the sum as it is, for sold things and for free ones alike.
      buy(page, goods.child(i));
      EXPECT_EQ(user.Diamond + user.Gold, after) << i << " is bought, or waits for an advert";
    }
  });
}

TEST(TodaysStall, ShowsGearWithItsPrice) {
  // The fifth card, counted from 0. The test depends on the stall having gear in this place.
  constexpr int GearPlace = 4;
  withShop({{Gold, 500000}}, [](OpenPage& page) {
    const Object& goods = *sectionOf(page, "ShopDailyStorePanel")->find("Cells");
    const auto look = [&] { page.tap(*goods.child(GearPlace).find("Card/Item")); };
    look();
    ASSERT_TRUE(UIManager::Instance().TryGetUI(WindowID::ShopEquipDetailPanel));
    page.tap(page.at(WindowID::ShopEquipDetailPanel, "Root/Card/Buy"));
    UIManager::Instance().CloseUI(WindowID::CommonRewardUIPanel);
    page.page->OnUpdate();
    EXPECT_TRUE(isSeen(goods.child(GearPlace), "Sold"));
    // Gear that is sold can still be looked at, but its details say so and no longer offer to sell
    // it.
    look();
    EXPECT_TRUE(page.at(WindowID::ShopEquipDetailPanel, "Root/Card/Sold").active());
    EXPECT_FALSE(page.at(WindowID::ShopEquipDetailPanel, "Root/Card/Buy").active());
  });
}

TEST(TodaysStall, TellsWhoCannotPayWhereToGetMore) {
  // No gifts, so there is only what a new player owns, and that is too little for the last card.
  withShop({}, [](OpenPage& page) {
    const Object& goods = *sectionOf(page, "ShopDailyStorePanel")->find("Cells");
    buy(page, goods.child(goods.childCount() - 1));
    EXPECT_TRUE(UIManager::Instance().TryGetUI(WindowID::PopMaterialNeededPanel));
    EXPECT_FALSE(isSeen(goods.child(goods.childCount() - 1), "Sold"));
  });
}

TEST(TheShop, ShowsWhatIsOnOfferNow) {
  withShop({}, [](OpenPage& page) {
    for (const char* section : {"ShopDailyStorePanel", "ShopPurchaseDiamondPanel", "ShopDiamondToCoinPanel"}) {
      EXPECT_TRUE(sectionOf(page, section)) << section;
    }
    const Rect& content = *page.at("Scroll/Content").rect();
    // The event names the section to scroll to. How far the content has moved is its anchored y,
    // with 0 at the top.
    EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, "ShopDiamondToCoinPanel");
    pass(120);
    const float scrolled = content.anchored().y;
    EXPECT_GT(scrolled, 500);
    EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, "ShopEquipUpBoxPanel");
    pass(120);
    EXPECT_NEAR(content.anchored().y, 0, 1) << "there is none, so the top";
    page.page->object().setScale(vec3(0.75f));  // as on wide screens
    EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, "ShopDiamondToCoinPanel");
    pass(120);
    // The page is now at three quarters of its size, but the content has to move as far as before
    // in its own units. A way measured on the screen would fall short: 750 instead of 1000, for
    // example.
    EXPECT_NEAR(content.anchored().y, scrolled, 5);

    settings().set("Debug_NoStore", true);
    // One second after the stall's time is up. Its goods are then those of another day and may not
    // be shown any more.
    GameUtils::TimeMgr::SynTimestamp(int64_t(ShopManager::Instance().DailyStore().SystemResetTime) + 1);
    EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
    page.page->OnUpdate();
    EXPECT_FALSE(sectionOf(page, "ShopDailyStorePanel")) << "it is another day";
    EXPECT_FALSE(sectionOf(page, "ShopPurchaseDiamondPanel")) << "nothing can be bought for money";
    EXPECT_TRUE(sectionOf(page, "ShopDiamondToCoinPanel"));
    // The clock is shared, so the next test would otherwise start on the wrong day.
    GameUtils::TimeMgr::synDeltaTime = 0;
  });
}

TEST(TheShop, SellsGoldForDiamondsAndDiamondsForMoney) {
  withShop({}, [](OpenPage& page) {
    const UserInfoData& user = page.client->UserInfo;
    const Object& gold = *sectionOf(page, "ShopDiamondToCoinPanel")->find("Cells");
    // The gold is further down the page and has to be on the screen before a finger can reach it.
    page.page->object().find("Scroll")->get<Scroll>()->setNormalizedY(0);
    pass(5);
    const int goldBefore = user.Gold;
    page.tap(*gold.child(0).find("Card/Name"));
    EXPECT_EQ(user.Gold, goldBefore + 880) << "once a day for nothing";
    EXPECT_FALSE(isSeen(gold.child(0), "Card/Word"));

    PurchaseManager::Instance().Init();
    EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, "ShopPurchaseDiamondPanel");
    pass(120);
    const Object& pack = sectionOf(page, "ShopPurchaseDiamondPanel")->find("Cells")->child(1);
    // The badge promises 500 on top of the pack's own 500, which makes the 1000 that are added
    // below. It goes away after the first purchase.
    EXPECT_EQ(pack.find("Card/Badge/Text")->get<Text>()->get(), "+500");
    const int before = user.Diamond;
    page.tap(*pack.find("Card/Name"));
    page.page->OnUpdate();
    EXPECT_EQ(user.Diamond, before + 1000) << "twice as much the first time";
    EXPECT_FALSE(isSeen(pack, "Card/Badge"));
  });
}

TEST(BasketsAndParcels, OpenForKeysAndForDiamonds) {
  constexpr int SmallKey = 6;
  withShop({{Diamonds, 3000}, {SmallKey, 1}}, [](OpenPage& page) {
    const UserInfoData& user = page.client->UserInfo;
    UIManager& panels = UIManager::Instance();
    EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, "ShopDiamondBoxPanel");
    pass(120);
    const Object& boxes = *sectionOf(page, "ShopDiamondBoxPanel")->find("Boxes");
    // Pays with a key as long as the box offers that, otherwise with diamonds. The update
    // afterwards lets the box change its offer.
    const auto open = [&](int box) {
      const Object& ways = *boxes.child(box).find("Ways");
      page.tap(isSeen(ways, "Keys") ? *ways.find("Keys") : *ways.find("Diamonds"));
      page.page->OnUpdate();
    };
    const size_t piecesBefore = EquipManager::Instance().all().size();
    open(0);
    EXPECT_EQ(user.SmallBoxKeyCount, 0);
    EXPECT_EQ(user.Diamond, 3000);
    EXPECT_FALSE(isSeen(boxes.child(0), "Ways/Keys")) << "the next one is for diamonds";
    // The show needs its time before Continue can be tapped.
    pass(60);
    page.tap(page.at(WindowID::OpenRewardBoxPanel, "Root/Continue/child/Button"));
    EXPECT_FALSE(panels.TryGetUI(WindowID::OpenRewardBoxPanel)) << "a single piece is seen once";

    open(0);
    // One opening of the small box costs 80: 3000 - 80 = 2920.
    EXPECT_EQ(user.Diamond, 2920);
    pass(60);
    page.tap(page.at(WindowID::OpenRewardBoxPanel, "Root/Continue/child/Button"));

    open(2);
    // The big box costs 2700: 2920 - 2700 = 220. That is too little for another one, which the end
    // of the test relies on.
    EXPECT_EQ(user.Diamond, 220);
    // One piece each from the two small boxes and ten from the big one. They are owned at once,
    // before the show is over.
    EXPECT_EQ(EquipManager::Instance().all().size(), piecesBefore + 12);
    pass(60);
    // Ten pieces would be shown one after the other. Skip goes to the view of all of them, and
    // Continue closes the window from there.
    page.tap(page.at(WindowID::OpenRewardBoxPanel, "Root/Skip"));
    pass(60);
    EXPECT_EQ(page.at(WindowID::OpenRewardBoxPanel, "Root/All/Pieces").childCount(), 10);
    page.tap(page.at(WindowID::OpenRewardBoxPanel, "Root/Continue/child/Button"));
    EXPECT_FALSE(panels.TryGetUI(WindowID::OpenRewardBoxPanel));

    open(2);
    EXPECT_EQ(user.Diamond, 220);
    EXPECT_TRUE(panels.TryGetUI(WindowID::PopMaterialNeededPanel)) << "the player can't pay";
  });
}

TEST(LuckyParcels, StayForTheirTimeAndSayWhenItIsUp) {
  // Being static, these can be used in the lambda without a capture, even where a reference to
  // them is needed.
  static constexpr int Activity = 3, Brolly = 3010104, Cape = 3020104;
  withShop({}, [](OpenPage& page) {
    // A second is 60 frames. The page is updated in every one of them, as it has to notice by
    // itself when the offer begins and ends.
    const auto tick = [&](int seconds) {
      for (int i = 0; i < seconds * 60; ++i) pass(1), page.page->OnUpdate();
    };
    const int64_t now = GameUtils::TimeMgr::FakeServeUTC();
    // Puts the offer straight into the shared data, where it runs for a minute from now and has
    // two pieces.
    UpBoxDataManager::Instance().UpBoxDataDic[Activity] = {10, 50, now, now + 60, {Brolly, Cape}};
    EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
    tick(1);
    ASSERT_TRUE(sectionOf(page, "ShopEquipUpBoxPanel"));
    EXPECT_EQ(sectionOf(page, "ShopEquipUpBoxPanel")->find("Card/Pieces")->childCount(), 2);
    UIManager::Instance().OpenUI(WindowID::BoxRateDetailPanel_New, Activity);
    EXPECT_EQ(page.at(WindowID::BoxRateDetailPanel_New, "Root/Card/Up/Rate").get<Text>()->get(), "3.5%");

    Events shown{EventType::GotoShop};
    // First while the offer runs, then after its end. The clock jumps to now + 61 with the window
    // already open, so the window has to look at the time when Go is tapped, and then must not
    // lead to the shop.
    for (const bool isOver : {false, true}) {
      UIManager::Instance().OpenUI(WindowID::ChristmasUpBoxAdsPanel, Activity);
      if (isOver) GameUtils::TimeMgr::SynTimestamp(now + 61);
      pass(40);
      page.tap(page.at(WindowID::ChristmasUpBoxAdsPanel, "Root/Card/Go"));
      EXPECT_EQ(shown.take().empty(), isOver);
    }
    tick(2);
    EXPECT_FALSE(sectionOf(page, "ShopEquipUpBoxPanel"));
    GameUtils::TimeMgr::synDeltaTime = 0;
  });
}

TEST(TheShopAboveABattle, LetsItGoOnWhenItCloses) {
  withShop({}, [](OpenPage& page) {
    Events events{EventType::BuyRebronResetTime};
    // Twice, so that a pause left over from the first time or a second listener would be noticed.
    for (int times = 0; times < 2; ++times) {
      ASSERT_TRUE(UIManager::Instance().OpenUI(WindowID::ShopPop));
      pass(40);
      EXPECT_TRUE(GameDataHub::IsPaused());
      page.tap(page.at(WindowID::ShopPop, "Root/Close"));
      // Checked right after the tap: the battle goes on without waiting for the window to
      // disappear.
      EXPECT_FALSE(GameDataHub::IsPaused());
      // The list holds the number of the event and a blank, once. Taking it empties it, so the
      // second round is counted on its own.
      EXPECT_EQ(events.take(), Utils::FormatString("{0} ", int(EventType::BuyRebronResetTime)));
    }
  });
}
