// The gifts along the chapters as players take them, with the real server.
#include "tests/game/ui/main/open_page.h"

using namespace game;

TEST(ChapterGifts, AreTakenOneAfterTheOtherAndShownTogether) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr WindowID Gifts = WindowID::MissionBoxPanel, Shown = WindowID::CommonRewardUIPanel;
    const UIManager& panels = UIManager::Instance();
    page.win(GameMode::MainMission, 1);
    for (const bool inOneGo : {false, true}) {
      UIManager::Instance().OpenUI(Gifts);
      pass(60);
      page.tap(page.at(Gifts, "Root/Card/Get"));
      EXPECT_FALSE(panels.TryGetUI(Shown)) << "there is more";
      const Object& gifts = page.at(Gifts, "Root/Card/Row/Content/Views");
      int taken = 0;
      for (int i = 0; i < gifts.childCount(); ++i) taken += gifts.child(i).find("Taken")->active();
      EXPECT_EQ(taken, page.client->MissionInfo.BoxLog);
      if (inOneGo) page.tap(page.at(Gifts, "Root/Card/Get"));
      if (!inOneGo) UIManager::Instance().CloseUI(Gifts);
      EXPECT_TRUE(panels.TryGetUI(Shown));
      UIManager::Instance().CloseUI(Shown);
      EXPECT_FALSE(panels.TryGetUI(Gifts)) << "nothing is left to do there";
    }
  });
}
