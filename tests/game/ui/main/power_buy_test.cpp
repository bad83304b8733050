// More power: for diamonds, three times a day at a rising price, and for adverts.
#include "engine/text/text.h"
#include "game/data/rules/player_rules.h"
#include "game/data/vek_game.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/panels/pop_data.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

const char* const Buy = "Root/Card/Diamonds/Buy";

// Gives null when no advert is shown, which the tests use to see that one has gone.
Object* advert() {
  const auto found =
      std::ranges::find(roots(), "Advert", [](const Object* root) { return std::string_view(root->name); });
  return found == roots().end() ? nullptr : &(*found)->child(0);
}

}  // namespace

TEST(MorePower, IsSoldThreeTimesADayToWhoCanPay) {
  withPage("PageBattle", {{Diamonds, 350}}, [](OpenPage& page) {
    const UserInfoData& user = page.client->UserInfo;
    // Makes it exactly 350, whatever a new player starts with, since the prices below depend on
    // it.
    VornethOutside::Currency::AddDiamond(350 - user.Diamond);
    const int power = user.Power;
    std::string shown;
    int closed = 0;
    const auto open = [&] {
      UIManager::Instance().OpenUI(WindowID::PowerBuyPanel,
                                   PowerBuyPanelData{PowerBuyOpenType::eNotEnough, [&] { ++closed; }});
      pass(40);
      shown +=
          page.at(WindowID::PowerBuyPanel, (Buy + std::string("/Price/Gold/Text")).c_str()).get<Text>()->get() + " ";
    };
    // 350 pays 100 and then 200; the 50 left don't pay the third price of 300. The panel closes
    // after each tap all the same, also when nothing was bought.
    for (int i = 0; i < 3; ++i) {
      open();
      page.tap(page.at(WindowID::PowerBuyPanel, Buy));
      EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::PowerBuyPanel));
    }
    EXPECT_EQ(shown, "x100 x200 x300 ");
    EXPECT_EQ(closed, 3);
    EXPECT_EQ(user.BuyPowerCount, 2) << "the third one was too dear";
    // Each of the two purchases brought 15.
    EXPECT_EQ(user.Power, power + 2 * 15);

    // Sets the count to the day's limit directly; the button must then be gone.
    VekGame::User()->UserInfo.SetBuyPowerCount(3);
    open();
    EXPECT_FALSE(page.at(WindowID::PowerBuyPanel, Buy).active());
  });
}

TEST(MorePower, IsForWhoWatchesAnAdvertToItsEndThreeTimesADay) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    AdsRequestHelper& adverts = AdsRequestHelper::Instance();
    adverts.Init();
    std::string power;
    // The first advert is closed early and leaves the power at 30. The next three bring 5 each, up
    // to 45, and the fifth try is over the limit of three a day.
    for (const bool toItsEnd : {false, true, true, true, true}) {
      pass(100);  // until there is an advert
      UIManager::Instance().OpenUI(WindowID::PowerBuyPanel, PowerBuyPanelData());
      pass(40);
      page.tap(page.at(WindowID::PowerBuyPanel, "Root/Card/Video/Watch"));
      // There may be no advert, as on the last try, so it is looked for before it is closed.
      if (advert() && !toItsEnd) page.tap(*advert()->find("Close"));
      // Long enough for an advert that isn't closed to run to its end by itself.
      for (int i = 0; i < 400; ++i) page.client.settle();
      EXPECT_FALSE(advert());
      power += std::to_string(page.client->UserInfo.Power) + " ";
      UIManager::Instance().CloseUI(WindowID::PowerBuyPanel);
    }
    EXPECT_EQ(power, "30 35 40 45 45 ");
    destroy(adverts.object());
  });
}
