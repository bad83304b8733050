// Dialogs, gains and the details of items.
#include "game/panels/pop_data.h"
#include "game/panels/ui_manager.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

namespace {

// Shows dialogs, winnings, item cells, bubbles and the blinking hint on a bare canvas and touches
// them with a finger, without any page around them. Tests that open windows go through
// withManager, which adds the one UIManager to what withFinger provides; those that need a single
// widget use withFinger alone. The manager is shared by all tests, so it is reset after the canvas
// has been used, and the next test starts without the windows of the last. Between touches the
// tests let frames pass, since windows take time to come and go.
void withManager(const std::function<void(Object& canvas, Finger& finger, UIManager& manager)>& happens) {
  withFinger([&](Object& canvas, Finger& finger) { happens(canvas, finger, UIManager::Instance()); });
  UIManager::Instance().Reset(-1);
}

// The window must be open: the result of TryGetUI is used unchecked.
const Object& panel(UIManager& manager, WindowID window) { return manager.TryGetUI(window)->object(); }

}  // namespace

TEST(Dialogs, AreAnsweredOnce) {
  withManager([](Object&, Finger& finger, UIManager& manager) {
    // Pairs of the button to tap and the words the callbacks leave behind. As they are strung
    // together, "ok closed " proves the order as well as that each was called once.
    const std::pair<const char*, const char*> buttons[] = {{"Root/Card/Two/Sure", "ok closed "},
                                                           {"Root/Card/Two/Cancel", "cancel closed "},
                                                           {"Root/Card/Close", "cancel closed "},
                                                           {nullptr, "cancel closed "}};  // a tap beside it
    for (const auto& [button, answer] : buttons) {
      std::string heard;
      manager.ShowPopCommon({.Title = "Leave?",
                             .Content = "Really?",
                             .TwoButtons = true,
                             .OnOk = [&] { heard += "ok "; },
                             .OnCancel = [&] { heard += "cancel "; },
                             .OnClosed = [&] { heard += "closed "; }});
      pass(40);
      const Object& dialog = panel(manager, WindowID::PopCommon);
      EXPECT_FALSE(dialog.find("Root/Card/One")->active());
      // Without a button the finger goes to the upper edge of the screen, outside the card, which
      // has to count as a refusal.
      button ? finger.tap(*dialog.find(button)) : finger.tap({540, 100});
      // A second tap while the dialog is still on its way out. It must not add another answer to
      // what was heard.
      finger.tap({540, 960});
      EXPECT_EQ(heard, answer) << (button ? button : "beside");
      // Lets the dialog leave before the next round opens the same window. The callbacks also
      // refer to this round's string, which ends with the round.
      pass(40);
    }
  });
}

TEST(Dialogs, ShowAPriceOnTheirOnlyButton) {
  withManager([](Object&, Finger&, UIManager& manager) {
    // TwoButtons is not set, so there is a single button, and the cost takes the place of its word
    // OK. In the same way the item stands where the text would be.
    manager.ShowPopCommon({.Title = "Buy", .Item = DropItemData{2, 500}, .Cost = 20});
    const Object& card = *panel(manager, WindowID::PopCommon).find("Root/Card");
    EXPECT_EQ(card.find("One/Price/Gold/Text")->get<Text>()->get(), "x20");
    EXPECT_FALSE(card.find("One/OK/Text")->active());
    EXPECT_FALSE(card.find("Content")->active());
    EXPECT_TRUE(card.find("Item")->active());
  });
}

TEST(Winnings, PopInOneByOneAndLeaveWithATap) {
  withManager([](Object&, Finger& finger, UIManager& manager) {
    bool closed = false;
    manager.ShowRewards(
        {.Rewards = {{1, 5}, {2, 5}, {3, 5}}, .OnClose = [&] { closed = true; }, .NoCurrencyFly = true});
    // Counts images, not items, since a cell can be made of several. That is why the later check
    // compares with three times the number found for one cell.
    const auto shown = [&] {
      return panel(manager, WindowID::CommonRewardUIPanel).find("Root/View/Items")->allBelow<Image>(false).size();
    };
    // Short enough that just the first of the three has popped in.
    pass(2);
    const size_t one = shown();
    // A tap this early must not close the window. The same tap does so after 20 more frames, when
    // all three are there.
    finger.tap({540, 200});
    EXPECT_FALSE(closed) << "not all of them have been seen";
    pass(20);
    EXPECT_EQ(shown(), 3 * one);
    finger.tap({540, 200});
    EXPECT_TRUE(closed);
  });
}

TEST(Cells, ShowWhatAnItemIs) {
  const struct {
    DropItemData item;
    const char *count, *grade;
  } cases[] = {{{2, 20400}, "x 20.4K", ""}, {{1101, 3}, "x 3", ""}, {{3010610, 1}, "", "3"}, {{3010601, 1}, "", ""}};
  withFinger([&](Object& canvas, Finger&) {
    // One cell is used for all cases in turn, so SetData also has to take away what the case
    // before has left: the amount when gear follows, and the grade 3 when a piece without one
    // follows.
    auto& cell = show<RewardItemCtrl>("UI/Common/Item/RewardItemBig", canvas);
    for (const auto& c : cases) {
      cell.SetData(c.item);
      // A text that is switched off counts as empty, whatever words it still holds.
      const auto says = [&](const char* path) {
        const Object& text = *cell.object().find("Root/Back")->find(path);
        return text.active() ? text.get<Text>()->get() : "";
      };
      EXPECT_EQ(says("Count"), c.count) << c.item.DropId;
      EXPECT_EQ(says("Grade/Text"), c.grade) << c.item.DropId;
    }
  });
}

TEST(Bubbles, StayOnTheScreenUntilItIsTouchedOrAKeyPressed) {
  withManager([](Object& canvas, Finger& finger, UIManager& manager) {
    Object& cell = show<RewardItemCtrl>("UI/Common/Item/RewardItemBig", canvas).object();
    // Near the left edge, first at the top and then halfway down. The bubble is pushed back onto
    // the screen, so its left corner may not be below 0 nor its upper one above the canvas.
    for (const float height : {canvas.rect()->area().w / 2, 0.f}) {
      cell.rect()->setAnchored({-480, height});
      CommonPropsInfoManager::Instance().ShowPropsInfo(*cell.rect(), 2);
      const Object& bubble = *panel(manager, WindowID::TipsBubblePanel).find("All/Bubble");
      EXPECT_GE(bubble.rect()->corners()[0].x, 0);
      EXPECT_LE(bubble.rect()->corners()[1].y, canvas.rect()->corners()[1].y);
    }
    // The arrow stays with the cell though the bubble has moved: the middle of the canvas is at
    // 540, and 540 - 480 is 60.
    EXPECT_NEAR(panel(manager, WindowID::TipsBubblePanel).find("All/Arrow")->worldPosition().x, 60, 1);
    pass(5);
    // Pressed and not lifted, because the bubble has to go at the touch itself and not at the end
    // of a tap.
    finger.press({900, 300});
    pass(2);
    EXPECT_FALSE(manager.TryGetUI(WindowID::TipsBubblePanel));
    // Lifted before the bubble is asked for again, so that the old touch can't close the new one.
    finger.lift();
    CommonPropsInfoManager::Instance().ShowPropsInfo(*cell.rect(), 2);
    EXPECT_TRUE(manager.TryGetUI(WindowID::TipsBubblePanel)) << "again by the same cell";
    feedText("h");
    pass(2);
    EXPECT_FALSE(manager.TryGetUI(WindowID::TipsBubblePanel));
  });
}

TEST(TapToClose, BlinksOnlyWhileItCanBeSeen) {
  withFinger([](Object& canvas, Finger&) {
    const TapToCloseCtrl& end = show<TapToCloseCtrl>("UI/Common/TapToClose", canvas);
    const Text& words = *end.object().below<Text>();
    // The third round makes sure that the blinking starts again after the hint was hidden.
    for (const bool isSeen : {true, false, true}) {
      end.object().setActive(isSeen);
      const float alpha = words.colour->a;
      pass(10);
      // While it is hidden the alpha must stay exactly as it was; while it is seen, ten frames
      // have to change it.
      EXPECT_EQ(words.colour->a != alpha, isSeen);
    }
  });
}
