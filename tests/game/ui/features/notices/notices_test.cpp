// Notices that the game shows by itself, and how players get past them.
#include "engine/text/text.h"
#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/login_activities.h"
#include "game/ui/main/main_entry_flow.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Opens the notices that come up by themselves and checks their texts, the ways to close them and
// what they leave behind. MainEntryFlow holds a slot for a notice that others wait for; the tests
// fill it by hand, and closing the notice has to free it. Taps that only lead elsewhere or have no
// effect must leave the slot or the window as it was.
constexpr WindowID Notice = WindowID::NotificationBoard, Offers = WindowID::LoginActivityPanel,
                   Rating = WindowID::ScoreUIPanel;

}  // namespace

// What the message means depends on the kind: a time in seconds, an address, or a detail to be
// added to the text. "soon" is no number, so the text stays empty. Only the recommended update may
// be closed.
TEST(ANotice, SaysWhyThePlayerCannotGoOn) {
  using enum NotificationKind;
  const struct {
    NotificationKind kind;
    const char *message, *text;
    bool closes;
  } cases[] = {{eServerOff, "1700000000", "We are repairing something until 2023-11-15 06:13 (UTC)", false},
               {eServerOff, "soon", "", false},
               {eBanned, "", "Account 7 is closed", false},
               {eForceUpdate, "https://kestrune.example", "There is a new version of Kestrune", false},
               {eRecommendUpdate, "https://kestrune.example", "There is a new version of Kestrune", true},
               {eCheat, "117-odd", "Something is wrong with account 7\n117-odd", false},
               {eLoginOnOtherDevice, "", "Account 7 has signed in on another device", false}};
  withPage("PageBattle", {}, [&](OpenPage& page) {
    // The texts name the account, so its number has to be known before the first notice opens.
    page.client->AccountInfo.UserID = 7;
    for (const auto& c : cases) {
      UIManager::Instance().OpenUI(Notice, NotificationBoardData{c.kind, c.message});
      EXPECT_EQ(page.at(Notice, "Root/Card/Content").get<Text>()->get(), c.text);
      EXPECT_EQ(page.at(Notice, "Root/Card/Close").active(), c.closes) << c.text;
      UIManager::Instance().CloseUI(Notice);
    }
  });
}

TEST(ANewVersion, CanWaitWhenItIsOnlyRecommended) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    MainEntryFlow::AddWaiting(EntryWaitSlot::UpdateNotice, 1);
    UIManager::Instance().OpenUI(
        Notice, NotificationBoardData{NotificationKind::eRecommendUpdate, "no address, so no browser"});
    pass(40);
    // Confirm only leads to the update, so the notice still holds its slot afterwards; Close gives
    // it up.
    page.tap(page.at(Notice, "Root/Card/Confirm"));
    EXPECT_TRUE(MainEntryFlow::IsWaiting(EntryWaitSlot::UpdateNotice));
    page.tap(page.at(Notice, "Root/Card/Close"));
    EXPECT_FALSE(MainEntryFlow::IsWaiting(EntryWaitSlot::UpdateNotice));
  });
}

TEST(WhatIsOnTheseDays, GoesAwayTapByTapOrLeadsThere) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    const std::string layout = "UI/LoginActivity/LoginActivity_TimeLimitSEquipUpBox";
    TimeLimitEquipBoxManager& offers = TimeLimitEquipBoxManager::Instance();
    // Two offers share one layout and differ in their dates. 1699920000 is midnight on 14 November
    // 2023 (UTC), and 1700524800 is 604800 seconds later, seven days.
    offers.activities = {{1, 1699920000, 1700524800, layout}, {2, 0, 86400, layout}};
    std::string wanted;
    // Collects the shop page asked for, so an empty string proves that nobody was sent to the
    // shop.
    const auto hear = EventDelegate::with({}, [&](const Event& event) { wanted += event.GetString(0); });
    EventManager::Dispatcher().AddReceiver(EventType::GotoShop, hear);

    MainEntryFlow::AddWaiting(EntryWaitSlot::LoginActivity, 1);
    UIManager::Instance().OpenUI(Offers);
    pass(40);
    EXPECT_EQ(page.at(Offers, "Offers/Heirlooms/Card/Dates/Days").get<Text>()->get(), "2023.11.14-2023.11.21");
    // A tap near the edge, away from the card, goes on to the next offer; after the last one it
    // closes the panel and frees the slot.
    page.finger.tap({540, 60});
    pass(40);
    EXPECT_EQ(page.at(Offers, "Offers/Heirlooms/Card/Dates/Days").get<Text>()->get(), "1970.01.01-1970.01.02");
    page.finger.tap({540, 60});
    pass(40);
    EXPECT_FALSE(isOpen(Offers) || MainEntryFlow::IsWaiting(EntryWaitSlot::LoginActivity));
    EXPECT_EQ(wanted, "");

    UIManager::Instance().OpenUI(Offers);
    pass(40);
    page.tap(page.at(Offers, "Offers/Heirlooms/Card/Go"));
    EXPECT_FALSE(isOpen(Offers));
    EXPECT_EQ(wanted, "ShopTimeLimitSEquipUpBoxPanel");
    // The receiver writes to a local string, so it must be gone before the test ends.
    EventManager::Dispatcher().RemoveReceiver(EventType::GotoShop, hear);
    offers.ResetActivities();
  });
}

TEST(ARating, TakesAsManyHeartsAsWereTappedAndComesOnce) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    // The store's address points to this machine, so the test depends on no outside page.
    PlayerPrefsMgr::AndroidScoreAddr.Set("https://127.0.0.1/store");
    UIManager::Instance().OpenUI(Rating);
    pass(40);
    page.tap(page.at(Rating, "Root/Card/Sure"));
    EXPECT_TRUE(isOpen(Rating)) << "no heart yet";
    // Three hearts, then one, then five: a lower choice has to empty hearts that were filled
    // before.
    for (const auto& [heart, filled] : {std::pair("Heart3", 3), {"Heart1", 1}, {"Heart5", 5}}) {
      page.tap(page.at(Rating, (std::string("Root/Card/Hearts/") + heart).c_str()));
      int count = 0;
      // Adds up the lit hearts. Each of the five children has an On object that is active when the
      // heart is filled.
      for (int i = 0; i < 5; ++i) count += page.at(Rating, "Root/Card/Hearts").child(i).find("On")->active();
      EXPECT_EQ(count, filled);
    }
    // Choosing hearts isn't enough to count as rated; the mark that keeps the window from coming
    // again is set by Sure.
    EXPECT_FALSE(PlayerPrefsMgr::ScoreIsAlreadyOpen.Get());
    page.tap(page.at(Rating, "Root/Card/Sure"));
    EXPECT_FALSE(isOpen(Rating));
    EXPECT_TRUE(PlayerPrefsMgr::ScoreIsAlreadyOpen.Get());
  });
}
