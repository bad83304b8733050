// New levels of the account, celebrated one after the other on the main screen.
#include "game/data/game_data_hub.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/panels/item_fly.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/main/main_entry_flow.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

TEST(ANewLevel, ShowsWhatItBringsAndLetsTheMainScreenGoOn) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    // One wait for each of the two levels below. The slot must still be waiting when the second
    // page opens and be free only after that one is closed.
    MainEntryFlow::AddWaiting(EntryWaitSlot::LevelUp, 2);
    for (const int level : {2, 3}) {
      EXPECT_TRUE(MainEntryFlow::IsWaiting(EntryWaitSlot::LevelUp));
      UIManager::Instance().OpenUI(WindowID::ExpLevelUpUIPanel, level);
      pass(60);
      // This tap comes too early: it must not close the page, so the game stays paused. The same
      // tap after another wait does close it.
      page.finger.tap({540, 150});
      EXPECT_TRUE(GameDataHub::IsPaused()) << "not all rewards have been seen";
      pass(60);
      std::string items;
      for (RewardItemCtrl* cell : page.at(WindowID::ExpLevelUpUIPanel, "Rewards").allBelow<RewardItemCtrl>()) {
        items += std::to_string(cell->RewardData().DropId) + ":" + std::to_string(cell->RewardData().DropCount) + " ";
      }
      // Item and count of each cell in the order shown, for instance 20 diamonds and 200 gold
      // first for level 2.
      EXPECT_EQ(items, level == 2 ? "1:20 2:200 4:10 3:2 " : "1:20 2:300 4:10 6:1 ");
      page.finger.tap({540, 150});
      EXPECT_FALSE(GameDataHub::IsPaused());
    }
    EXPECT_FALSE(MainEntryFlow::IsWaiting(EntryWaitSlot::LevelUp));
  });
}

TEST(SeveralNewLevels, CanEachBeTappedAway) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    constexpr int Experience = 5;
    UserInfoData& user = VekGame::User()->UserInfo;
    UIManager::Instance().ShowCurrency();
    // Just enough to fill levels 1 and 2, with 1 left over.
    const int gained = GameUtils::User::GetExpByLevel(1) + GameUtils::User::GetExpByLevel(2) + 1;
    // The account already stands at the result, level 3 with 1 point; the flying experience then
    // has to bring up the pages for the levels passed on the way.
    user.Level = 3, user.Exp = 1;
    ItemFlyMgr::Instance().Fly({Experience, gained}, ItemFlyAmount::eSome);
    std::string seen;
    // More rounds than the two pages need. Rounds without a page are skipped, so a missing page or
    // a third one would show in the string.
    for (int i = 0; i < 6; ++i) {
      pass(240);
      if (!UIManager::Instance().TryGetUI(WindowID::ExpLevelUpUIPanel)) continue;
      seen += page.at(WindowID::ExpLevelUpUIPanel, "Grown/Badge/Text").get<Text>()->get() + " ";
      page.finger.tap({540, 150});
    }
    EXPECT_EQ(seen, "2 3 ");
    EXPECT_FALSE(GameDataHub::IsPaused());
  });
}
