// Amounts that the player sees: prices, and gains on their way into the currency bar.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/item_fly.h"
#include "game/panels/ui_neighbours.h"
#include "game/resources/ui_resource_creator.h"
#include "tests/engine/ui/screen.h"

using namespace game;

namespace {

class Gains : public testing::Test {
 protected:
  Gains() {
    setContentFolder("build/content");
    // The count is read at each call, so a test can change owned in the middle of a flight.
    uiNeighbours().countOf = [this](int) { return owned; };
  }
  ~Gains() {
    // The replacement holds a pointer to this fixture, so it has to go before the fixture does.
    uiNeighbours() = others;
    destroyAll();
  }
  int owned = 0;
  // Its initialiser runs before the constructor's body, so it holds the neighbours as they were
  // before countOf was replaced.
  const UINeighbours others = uiNeighbours();
};

}  // namespace

TEST_F(Gains, AreCountedAsTheirPiecesArrive) {
  owned = 107;
  std::string counter, arrived;
  const auto count = EventDelegate::with(
      {}, [&](const Event& event) { counter += std::to_string(event.GetInt(0)) + (event.GetBool(1) ? "! " : " "); });
  EventManager::Dispatcher().AddReceiver(EventType::Main_Currency_SetDiamond, count);
  const auto arrive = [&](bool isLast, int index, int, const DropItemData&) {
    arrived += std::to_string(index) + (isLast ? "." : " ");
  };
  ItemFlyMgr::Instance().Fly({1, 7}, ItemFlyAmount::eSome, {}, {}, arrive);
  // Neither a gain of nothing nor an item that isn't this currency may move the counter.
  ItemFlyMgr::Instance().Fly({1, 0}, ItemFlyAmount::eSome);
  ItemFlyMgr::Instance().Fly({3010101, 5}, ItemFlyAmount::eSome);
  // The flight has to go on while game time stands still.
  now().scale = 0;
  for (int i = 0; i < 100; ++i) gameFrame();
  now().scale = 1;
  EventManager::Dispatcher().RemoveReceiver(EventType::Main_Currency_SetDiamond, count);
  // The 7 gained are already among the 107 owned, so the counter starts at 100. Five pieces bring
  // it to 100 + 7 * k / 5, rounded down: 101, 102, 104, 105, 107.
  EXPECT_EQ(counter, "100! 101 102 104 105 107 ");
  EXPECT_EQ(arrived, "0 1 2 3 4.");
}

TEST_F(Gains, OfWhichSomeIsSpentOnTheWayEndAtWhatIsLeft) {
  owned = 107;
  int counter = 0;
  const auto count = EventDelegate::with({}, [&](const Event& event) { counter = event.GetInt(0); });
  EventManager::Dispatcher().AddReceiver(EventType::Main_Currency_SetGold, count);
  ItemFlyMgr::Instance().Fly({2, 7}, ItemFlyAmount::eSome);
  for (int i = 0; i < 30; ++i) gameFrame();
  // Spends 50 while pieces are in the air. The end has to follow what is owned now and not the 107
  // from the start.
  owned = 57;
  for (int i = 0; i < 70; ++i) gameFrame();
  EventManager::Dispatcher().RemoveReceiver(EventType::Main_Currency_SetGold, count);
  EXPECT_EQ(counter, 57);
}

TEST_F(Gains, ThatFollowEachOtherAreCountedTogether) {
  owned = 300;
  std::vector<int> counter;
  const auto count = EventDelegate::with({}, [&](const Event& event) { counter.push_back(event.GetInt(0)); });
  EventManager::Dispatcher().AddReceiver(EventType::Main_Currency_SetGold, count);
  ItemFlyMgr::Instance().Fly({2, 200}, ItemFlyAmount::eSome);
  for (int i = 0; i < 30; ++i) gameFrame();
  // The second gain joins the first in flight. Taken alone it would begin at 600 - 300 = 300;
  // together they run from 100 to 600 without a step back.
  owned += 300;
  ItemFlyMgr::Instance().Fly({2, 300}, ItemFlyAmount::eSome);
  for (int i = 0; i < 130; ++i) gameFrame();
  EventManager::Dispatcher().RemoveReceiver(EventType::Main_Currency_SetGold, count);
  EXPECT_TRUE(std::ranges::is_sorted(counter)) << "it never falls back";
  EXPECT_EQ(counter.front(), 100);
  EXPECT_EQ(counter.back(), 600);
}

TEST_F(Gains, ThatThePlayerCannotAffordAreRed) {
  onScreen({1080, 1920}, [&] {
    auto* price = UIResourceCreator::Create<GoldTextCtrl>("UI/Common/GoldText", &makeCanvas());
    const Text& text = *price->object().below<Text>();
    const auto isRed = [&] { return *text.colour == Colour{1, 0, 0}; };
    owned = 499;
    price->SetCurrencyType(CurrencyType::Gold);
    price->SetValue(500);
    EXPECT_FALSE(isRed());
    // Being short by one coin isn't enough: the price turns red once this is asked for.
    price->UseTextRed();
    EXPECT_TRUE(isRed());
    // The copies drawn with the text keep their black.
    EXPECT_EQ(text.look->copies.front().top, (Colour{0, 0, 0}));
    price->SetButtonEnable(false);
    EXPECT_FALSE(isRed());
    owned = 500;
    price->SetValue(500);
    EXPECT_FALSE(isRed());
    EXPECT_EQ(text.get(), "x500");
    EXPECT_FLOAT_EQ(price->GetWidth(), 56 + 10 + text.preferred().x);
    owned = 0;
    price->SetCurrencyType(CurrencyType::Diamond);
    // With nothing owned, a pair such as 3/5 still isn't marked as too dear.
    price->SetKeyValue(3, 5);
    EXPECT_EQ(text.get(), "3/5");
    EXPECT_FALSE(isRed());
  });
}
