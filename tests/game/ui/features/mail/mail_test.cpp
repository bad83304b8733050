// Letters with something in them, with the real server.
#include "engine/net/request.h"
#include "game/data/equipment/equip_manager.h"
#include "game/features/mail/mail_manager.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

// Sends the player a letter with gold and a piece of gear, reads it and collects it under
// different delays and dates. withLetter brings each test to the point where the letter is open
// above the list, and settle has to follow whatever makes the mail manager ask the server. Results
// are read from the cells in the windows as well as from the user's gold and gear.
constexpr WindowID List = WindowID::MailUIPanel, Letter = WindowID::MailContentPanel,
                   Gains = WindowID::CommonRewardUIPanel;
constexpr int Slingshot = 3010104;

// The manager being idle only means that the answers are in; the 60 frames after that let windows
// open and close.
void settle() {
  while (!MailManager::IsIdle()) gameFrame();
  pass(60);
}

// Writes each visible cell as "id:count " in order, so 500 gold and a slingshot give "2:500
// 3010104:1 ". Hidden cells are passed over, as they may hold old contents.
std::string itemsIn(const Object& panel) {
  std::string items;
  for (const RewardItemCtrl* cell : panel.allBelow<RewardItemCtrl>()) {
    if (!cell->object().active()) continue;
    items += std::to_string(cell->RewardData().DropId) + ":" + std::to_string(cell->RewardData().DropCount) + " ";
  }
  return items;
}

void withLetter(const std::function<void(OpenPage& page)>& happens) {
  withPage("PageBattle", {}, [&](OpenPage& page) {
    page.client.order("mail 2,500 3010104,1");
    QuorvelMailManager::Instance().RequestMailList();
    settle();
    UIManager::Instance().OpenUI(List);
    pass(40);
    page.tap(page.at(List, "Root/Card/List/Content/Item_(0)"));
    settle();
    happens(page);
  });
}

}  // namespace

TEST(ALetter, GivesGoldAndGearEvenWhenItHasExpiredWhileItWasRead) {
  withLetter([](OpenPage& page) {
    const int gold = page.client->UserInfo.Gold;
    EXPECT_EQ(itemsIn(page.at(Letter, "Root")), "2:500 3010104:1 ");
    EXPECT_EQ(QuorvelMailManager::Instance().mailList.front().readed, true);
    EXPECT_FLOAT_EQ(page.at(List, "Root/Card/List/Content/Item_(0)").below<Group>()->alpha, 0.7f);

    // Thirty days and ten minutes pass on the server only, while the letter stays open in the
    // game.
    page.client.order("time " + std::to_string(30 * 86400 + 600));
    page.tap(page.at(Letter, "Root/Card/Confirm"));
    settle();
    EXPECT_EQ(itemsIn(page.at(Gains, "")), "2:500 3010104:1 ");
    EXPECT_EQ(page.client->UserInfo.Gold, gold + 500);
    // New gear is added at the end, so the last piece is the one from the letter.
    EXPECT_EQ(EquipManager::Instance().all().back().EquipId, Slingshot);
    EXPECT_TRUE(page.at(List, "Root/Card/None").active());
  });
}

TEST(ALetter, IsGoneOnceItsGiftHasComeEvenIfItWasOpenedAgain) {
  withLetter([](OpenPage& page) {
    // Answers come late, so after 40 frames the gift is still on its way and the letter can be
    // opened a second time.
    setLateness(2);
    page.finger.tap(page.at(Letter, "Root/Card/Confirm"));
    pass(40);
    page.finger.tap(page.at(List, "Root/Card/List/Content/Item_(0)"));
    EXPECT_TRUE(UIManager::Instance().TryGetUI(Letter));
    EXPECT_FALSE(UIManager::Instance().TryGetUI(Gains));
    settle();
    setLateness(0);
    EXPECT_TRUE(UIManager::Instance().TryGetUI(Gains));
    EXPECT_FALSE(UIManager::Instance().TryGetUI(Letter)) << "there is nothing left to collect";
  });
}

TEST(ALetter, StaysWhenItsGiftDoesNotCome) {
  withLetter([](OpenPage& page) {
    // After 40 days the server gives nothing any more, while ten minutes beyond 30 days still pay
    // above.
    page.client.order("time " + std::to_string(40 * 86400));
    page.tap(page.at(Letter, "Root/Card/Confirm"));
    settle();
    EXPECT_FALSE(UIManager::Instance().TryGetUI(Gains));
    EXPECT_TRUE(page.at(List, "Root/Card/List/Content/Item_(0)").active());
  });
}
