// The gifts along the chapters as players take them, with the real server.
#include "tests/game/ui/main/open_page.h"

using namespace game;

TEST(ChapterGifts, AreTakenOneAfterTheOtherAndEachIsShown) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr WindowID Gifts = WindowID::MissionBoxPanel, Shown = WindowID::CommonRewardUIPanel;
    // Winning chapter 1 makes its three gifts ready.
    page.win(GameMode::MainMission, 1);
    UIManager::Instance().OpenUI(Gifts);
    pass(60);
    // The same button serves for each gift in turn. The reward page is closed every time, so that
    // its being open after the next tap proves a new one.
    for (int gift = 1; gift <= 3; ++gift) {
      page.tap(page.at(Gifts, "Root/Card/Get"));
      EXPECT_TRUE(UIManager::Instance().TryGetUI(Shown));
      UIManager::Instance().CloseUI(Shown);
    }
    EXPECT_FALSE(page.at(Gifts, "Root/Card/Get").active()) << "the next one belongs to chapter 2";
  });
}
