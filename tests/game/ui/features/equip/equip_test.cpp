// What the gear page does to the player's record, with a finger and the real server.
#include "engine/text/text.h"
#include "game/events/event_type.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/main/main_page.h"
#include "tests/game/net/client.h"
#include "tests/game/ui/widgets/finger.h"

using namespace game;

namespace {

constexpr int Gold = 2, Patterns = 1101, Brolly = 3010104, Tunic = 3020101;

struct Page {  // open, with what the player was given
  explicit Page(std::initializer_list<std::pair<int, int>> gifts) {
    client.login();
    for (const auto& [item, count] : gifts) {
      GameUtils::Develop::DoRequestChangeResource(count, item);
      client.settle();
    }
    page = UIResourceCreator::Create<MainUIPageBase>("UI/MainUI/PageEquip", &makeCanvas());
    page->Init();
    page->Show();
    page->OnLanguageChange();
    pass(5);
  }
  ~Page() {
    page->Close();
    UIManager::Instance().Reset(-1);
  }

  void tap(WindowID panel, const char* button) {
    finger.tap(*UIManager::Instance().TryGetUI(panel)->object().find(button));
    client.settle();
    pass(60);
  }
  void choose(const char* cell) {
    finger.tap(*page->object().find(cell)->find("Item/Root/Back"));
    pass(60);
  }
  const EquipItemData& piece(int id) const {
    const auto& all = EquipManager::Instance().all();
    return *std::ranges::find(all, id, &EquipItemData::EquipId);
  }
  std::string says(WindowID panel, const char* text) const {
    return UIManager::Instance().TryGetUI(panel)->object().find(text)->get<Text>()->get();
  }

  Client client;
  Finger finger;
  MainUIPageBase* page;
};

constexpr const char *FirstInBag = "Scroll/View/Content/item_0", *Weapon = "Scroll/View/Content/Slot_0/Worn";

void withPage(std::initializer_list<std::pair<int, int>> gifts, const std::function<void(Page&)>& happens) {
  setContentFolder("build/content");
  onScreen({1080, 1920}, [&] {
    Page page(gifts);
    happens(page);
  });
}

}  // namespace

TEST(TheGearPage, DressesTheHeroAndUndressesHim) {
  withPage({{Tunic, 1}, {Brolly, 1}}, [](Page& page) {
    page.choose(FirstInBag);
    page.tap(WindowID::EquipInfoUIPanel, "Root/Card/Wear");
    EXPECT_EQ(page.piece(Brolly).WearPos, 0) << "the better piece comes first";
    EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::EquipInfoUIPanel));
    page.client.login();
    EXPECT_EQ(page.piece(Brolly).WearPos, 0) << "the server knows";

    page.choose(Weapon);
    EXPECT_EQ(page.says(WindowID::EquipInfoUIPanel, "Root/Card/Wear/Text"), "Take off");
    page.tap(WindowID::EquipInfoUIPanel, "Root/Card/Wear");
    EXPECT_FALSE(page.piece(Brolly).IsWorn());
    EXPECT_FALSE(page.page->object().find(Weapon)->active());
  });
}

TEST(TheGearPage, KeepsAPieceThatIsOnItsWayWhenThePlayerLeaves) {
  withPage({{Brolly, 1}}, [](Page& page) {
    page.choose(FirstInBag);
    page.finger.tap(*UIManager::Instance().TryGetUI(WindowID::EquipInfoUIPanel)->object().find("Root/Card/Wear"));
    EXPECT_FALSE(page.piece(Brolly).IsWorn());
    page.page->object().setActive(false);
    page.page->Close();
    EXPECT_TRUE(page.piece(Brolly).IsWorn());
  });
}

TEST(APieceOfEquipment, GivesBackWhatItsLevelsCost) {
  withPage({{Brolly, 1}, {Gold, 1000}, {Patterns, 4}}, [](Page& page) {
    const int gold = page.client->UserInfo.Gold;
    page.choose(FirstInBag);
    page.tap(WindowID::EquipInfoUIPanel, "Root/Card/Upgrade");
    EXPECT_EQ(page.piece(Brolly).Level, 2);
    EXPECT_EQ(page.client->UserInfo.Gold, gold - EquipManager::GetLevelUpCost(1));
    page.tap(WindowID::EquipInfoUIPanel, "Root/Card/Quick");
    EXPECT_GT(page.piece(Brolly).Level, 3) << "as far as patterns and gold go";
    EXPECT_FALSE(page.piece(Brolly).CanLevelUp());

    Events tips{EventType::Tips_ShowEnum, EventType::Tips_ShowString};
    const int level = page.piece(Brolly).Level;
    page.tap(WindowID::EquipInfoUIPanel, "Root/Card/Upgrade");
    EXPECT_NE(tips.take(), "") << "says what is missing";
    EXPECT_EQ(page.piece(Brolly).Level, level);

    page.tap(WindowID::EquipInfoUIPanel, "Root/Card/Head/Apart");
    page.tap(WindowID::EquipBreakDownDialog, "Root/Card/Sure");
    EXPECT_EQ(page.piece(Brolly).Level, 1);
    EXPECT_EQ(page.client->UserInfo.Gold, gold);
    EXPECT_EQ(EquipManager::Instance().TryGetScroll(Patterns)->Count, 4);
    EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::EquipInfoUIPanel));
    EXPECT_TRUE(UIManager::Instance().TryGetUI(WindowID::CommonRewardUIPanel));
  });
}
