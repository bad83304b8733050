// Each button that offers an advert, with the real server and a network that makes every mistake it can.
#include "game/features/shop/adverts.h"

#include "engine/ui/scroll.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/player_rules.h"
#include "game/data/server_clock.h"
#include "game/features/shop/gift_packs.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/shop_manager.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/panels/pop_data.h"
#include "game/protocol/common.pb.h"
#include "game/services/analytics/tga_manager.h"
#include "tests/game/features/adverts/fake_network.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Waits for the server and then for the panel before it looks for the button. The reference is
// good only while the panel stays open.
const Object& opened(OpenPage& page, WindowID panel, const char* button, PanelData data = {}) {
  UIManager::Instance().OpenUI(panel, std::move(data));
  page.client.settle();
  pass(40);
  return page.at(panel, button);
}

// Goes to the section on each call and updates the page by hand, so the first card is up to date
// when its part is returned.
const Object& inShop(OpenPage& page, const std::string& section, const char* cards, const char* button) {
  EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, section);
  pass(120);
  page.page->OnUpdate();
  return *page.at(("Scroll/Content/" + section + cards).c_str()).child(0).find(button);
}

// One place in the shop or a panel that pays for adverts. The test compares what owned gives
// before and after, so it must read the very thing that the place pays out. Both functions are
// plain pointers, so their lambdas can't capture anything.
struct Place {
  const char* name;
  const Object& (*button)(OpenPage&);
  int (*owned)(OpenPage&);
  int times;                 // a day
  // The free one comes on top of the times above and has to be used up before adverts are counted.
  bool isFirstFree = false;  // without an advert
};

// The month card test takes the first entry for the sparks, so that one must stay in front.
const Place places[] = {
    {"sparks",
     [](OpenPage& page) -> const Object& {
       return opened(page, WindowID::PowerBuyPanel, "Root/Card/Video/Watch", PowerBuyPanelData());
     },
     [](OpenPage& page) { return page.client->UserInfo.Power; }, 3},
    {"quick harvest",
     [](OpenPage& page) -> const Object& {
       // The quick page is opened over the earnings page, which stays open below it.
       opened(page, WindowID::OfflineEarningsUIPanel, "Root");
       return opened(page, WindowID::QuickEarningsUIPanel, "Root/Card/Buttons/Advert/Button");
     },
     [](OpenPage& page) { return page.client->UserInfo.Gold; }, 1},
    {"pack of the day",
     [](OpenPage& page) -> const Object& {
       return *opened(page, WindowID::MonthGiftPackagePanel, "Root/View/Page/Packs").child(0).find("Card/Name");
     },
     [](OpenPage& page) { return page.client->UserInfo.Diamond; }, 1},
    {"today's stall",
     [](OpenPage& page) -> const Object& { return inShop(page, "ShopDailyStorePanel", "/Cells", "Card/Name"); },
     [](OpenPage& page) { return page.client->UserInfo.Diamond; }, 1, true},
    {"gold",
     [](OpenPage& page) -> const Object& { return inShop(page, "ShopDiamondToCoinPanel", "/Cells", "Card/Name"); },
     [](OpenPage& page) { return page.client->UserInfo.Gold; }, 1, true},
    {"basket",
     [](OpenPage& page) -> const Object& { return inShop(page, "ShopDiamondBoxPanel", "/Boxes", "Ways/Middle/Free"); },
     [](OpenPage&) { return int(EquipManager::Instance().all().size()); }, 1},
};

// Also closes pages that show rewards, so the next try starts from the bare page.
void closeAll(OpenPage& page) {
  for (const WindowID open : UIManager::Instance().OpenWindowIds()) UIManager::Instance().CloseUI(open);
  page.client.settle();
  pass(40);
}

}  // namespace

TEST(AdvertsAtEachPlace, PayOnceOrNotAtAllWhateverTheNetworkTells) {
  const Heard log;
  const auto unlocked = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage("PageShop", {}, [](OpenPage& page) {
    TGAManager::Init();
    ShopManager::Instance().RequestShopGetInfo(false);
    page.client.settle();
    FakeNetwork network;
    AdsRequestHelper::Instance().Init(network.load);
    int paid = 0;
    for (const Place& place : places) {
      SCOPED_TRACE(place.name);
      // Plays one visit and returns what it paid. Each letter is one event that the network tells
      // after the tap, in that order: "OC" is an advert closed without a reward, "ORC" one watched
      // to its end.
      const auto watch = [&](const char* events, bool expires = false) {
        // Goes over a copy, since an event may make the game load another ad and so change the
        // list.
        for (const auto& ad : std::vector(network.ads)) network.tell(*ad, AdEvent::Loaded);
        const int before = place.owned(page);
        auto& button = const_cast<Object&>(place.button(page));
        // Set only around the tap: the ad was good when the button appeared and is found expired
        // when it is pressed.
        for (const auto& ad : network.ads) ad->hasExpired = expires;
        page.tap(button);
        for (const auto& ad : network.ads) ad->hasExpired = false;
        for (const auto& ad : std::vector(network.ads)) {
          // Only ads that the game has really shown get the events, and the flag is cleared so
          // that the next visit doesn't tell them again.
          if (!std::exchange(ad->isShown, false)) continue;
          for (const char* event = events; *event; ++event) network.tell(*ad, adEvents.at(*event));
        }
        pass(40);
        page.client.settle();
        const int got = place.owned(page) - before;
        closeAll(page);
        return got;
      };
      // Takes the free one, with no events to tell.
      if (place.isFirstFree) watch("");
      EXPECT_EQ(watch("OC"), 0) << "closed early";
      EXPECT_EQ(watch("F"), 0) << "it can't be shown";
      EXPECT_EQ(watch("ORC", true), 0) << "it has expired under the player's finger";
      // The worst order: closed before the reward, then rewarded three times and closed again. It
      // must pay, and the clean "ORC" visits below must pay the same amount.
      const int got = watch("OCRRCR");
      EXPECT_GT(got, 0);
      for (int times = 1; times < place.times; ++times) EXPECT_EQ(watch("ORC"), got);
      // For the sparks this is the fourth paid visit: one with the muddled events, two clean ones,
      // and now one over the limit of three.
      EXPECT_EQ(watch("ORC"), 0) << "no more today";
      paid += place.times;
      // The count runs on through the places: 3 after the sparks, 4 after the quick harvest and 8
      // at the end. Free ones and failed ones don't add to it.
      EXPECT_EQ(PlayerPrefsEncrypt::GetInt("Af_ad-times"), paid) << "each is told of once";
    }
    TGAManager::OnAppQuit();
    // The helper was given the fake network's load function, so it goes before that network does.
    destroy(AdsRequestHelper::Instance().object());
  });
  neighbours().isUnlocked = unlocked;
  EXPECT_FALSE(log.has("can't start")) << "the basket counts down to its next one";
}

TEST(TheGreatMonthCard, PaysInPlaceOfAdvertsButNoMoreOfThemADay) {
  const Heard log;
  withPage("PageBattle", {}, [](OpenPage& page) {
    Proto::Common::MonthCardDto card;
    card.set_endtm(uint64_t(GameUtils::TimeMgr::FakeServeUTC() + 86400));
    // Only the second card is given, and it runs for one more day.
    MonthCardManager::Instance().UpdateServerData(nullptr, &card);
    const int before = page.client->UserInfo.Power;
    for (int times = 0; times < 4; ++times) {
      page.tap(const_cast<Object&>(places[0].button(page)));
      pass(5);
      closeAll(page);
    }
    // Four taps pay three times 5. No network is set up in this test, so the power comes from the
    // card alone.
    EXPECT_EQ(page.client->UserInfo.Power, before + 15);
    bool isPaid = false;
    EXPECT_TRUE(AdsPlatformHelper::TryShow(AdsShowType::eRevive, [&] { isPaid = true; }, {}));
    EXPECT_TRUE(isPaid) << "within the call";
  });
  EXPECT_FALSE(log.has("10605")) << "the server isn't asked for a fourth one";
}

TEST(TheFirstGoldInTheShop, IsForNothingWhileThereIsAnAdvert) {
  const auto unlocked = neighbours().isUnlocked;
  neighbours().isUnlocked = [](SystemType) { return true; };
  withPage("PageShop", {}, [](OpenPage& page) {
    // Each call goes to the section again and updates the page, so the checks below see the
    // present state and not the one before the last event.
    const auto part = [&](const char* name) -> Object& {
      return const_cast<Object&>(inShop(page, "ShopDiamondToCoinPanel", "/Cells", name));
    };
    FakeNetwork network;
    AdsRequestHelper::Instance().Init(network.load);
    page.tap(part("Card/Name"));
    EXPECT_FALSE(part("Card/Word").active()) << "today's gift is taken, and no advert has come";
    const auto& first = *network.ads.front();
    network.tell(first, AdEvent::Loaded);
    EXPECT_TRUE(part("Card/Word").active());
    page.tap(part("Card/Name"));
    // Opened and closed without a reward. The ad is used up all the same, so the word goes until
    // another one has loaded.
    for (const AdEvent event : {AdEvent::Opened, AdEvent::Closed}) network.tell(first, event);
    pass(60);
    EXPECT_FALSE(part("Card/Word").active()) << "the next one hasn't come yet";
    destroy(AdsRequestHelper::Instance().object());
  });
  neighbours().isUnlocked = unlocked;
}
