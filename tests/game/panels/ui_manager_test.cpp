// Panels that open, close, lie above each other and wait for their turn.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/log.h"
#include "tests/game/panels/spy_panel.h"

using namespace game;

namespace windows {  // their names would hide others in the files that are compiled with this one

using enum WindowID;

// The mail panel is kept when it closes and shown again as the same object, so it is initialised
// once. The gift panel is destroyed when it closes and is built anew the next time.
TEST(Panels, LiveAsTheirTableRowSays) {
  withPanels([](UIManager& manager) {
    EXPECT_TRUE(manager.OpenUI(MailUIPanel, 1));
    EXPECT_FALSE(manager.OpenUI(MailUIPanel, 2)) << "it is open";
    // This reference is used after the panel has closed, which is valid because this panel is
    // kept. With one that is destroyed it would dangle.
    Object& canvas = manager.TryGetUI(MailUIPanel)->FrontCanvas()->object();
    EXPECT_EQ(canvas.name, "MailUIPanel");
    EXPECT_TRUE(manager.CloseUI(MailUIPanel));
    EXPECT_FALSE(manager.CloseUI(MailUIPanel));
    EXPECT_FALSE(canvas.active());
    EXPECT_TRUE(manager.OpenUI(MailUIPanel, 3));
    EXPECT_TRUE(canvas.active()) << "the same one again";
    EXPECT_EQ(SpyPanel::take(), "MailUIPanel:init MailUIPanel:show1 MailUIPanel:close MailUIPanel:show3 ");

    manager.OpenUI(SelectGiftPanel);
    manager.CloseUI(SelectGiftPanel);
    manager.OpenUI(SelectGiftPanel);
    EXPECT_EQ(SpyPanel::take(),
              "SelectGiftPanel:init SelectGiftPanel:show SelectGiftPanel:close SelectGiftPanel:destroy "
              "SelectGiftPanel:init SelectGiftPanel:show ");
    EXPECT_FALSE(manager.OpenUI(ChooseChapter)) << "has no row";
    EXPECT_FALSE(manager.CloseUI(ChooseChapter));
  });
}

// The panels go 20 above the highest open one: 20, 40, 60. Closing the one at 40 frees no place,
// as the next is counted from 60 and gets 80.
TEST(Panels, OpenAboveAllOthers) {
  withPanels([](UIManager& manager) {
    const auto order = [&](WindowID id) { return manager.TryGetUI(id)->SortingOrder(); };
    manager.OpenUI(MainUIPanel);
    manager.OpenUI(MailUIPanel);
    manager.OpenUI(MailContentPanel);
    EXPECT_EQ(order(MainUIPanel), 20);
    EXPECT_EQ(order(MailUIPanel), 40);
    EXPECT_EQ(order(MailContentPanel), 60);
    EXPECT_EQ(manager.TryGetUI(MailContentPanel)->FrontCanvas()->distance, -400);
    manager.CloseUI(MailUIPanel);
    manager.OpenUI(PowerBuyPanel);
    EXPECT_EQ(order(PowerBuyPanel), 80);
    manager.SetMask(true);
    EXPECT_EQ(order(WindowID::Mask), 560) << "as its row says";
    // The mask is shown too, but it isn't listed among the open windows.
    EXPECT_EQ(manager.OpenWindowIds(), (std::vector{MainUIPanel, MailContentPanel, PowerBuyPanel}));
  });
}

TEST(Panels, ThatCloseThemselvesAsTheyOpenAreClosed) {
  withPanels([](UIManager& manager) {
    // The hook runs inside OpenUI, as the panel is shown, so the manager has to bear a CloseUI for
    // a panel that it is still opening.
    SpyPanel::onShow[MailUIPanel] = [&] { manager.CloseUI(MailUIPanel); };
    manager.OpenUI(MailUIPanel);
    EXPECT_FALSE(manager.TryGetUI(MailUIPanel));
    EXPECT_TRUE(manager.OpenWindowIds().empty());
    // The hooks are static and outlast this test. Left in place, this one would close the panel
    // again as soon as it is next opened.
    SpyPanel::onShow.clear();
    EXPECT_TRUE(manager.OpenUI(MailUIPanel));
  });
}

// Shows and hides of the bar are counted, so two shows need two hides. The second show lifts it
// from 20 to 60, above the panel at 40, and the first hide puts it back to 20.
TEST(Overlays, CountAndRise) {
  withPanels([](UIManager& manager) {
    const auto order = [&] { return manager.TryGetUI(Currency) ? manager.TryGetUI(Currency)->SortingOrder() : 0; };
    manager.ShowCurrency();
    manager.OpenUI(MailUIPanel);
    EXPECT_EQ(order(), 20);
    manager.ShowCurrency();
    EXPECT_EQ(order(), 60) << "above the panel";
    manager.HideCurrency();
    EXPECT_EQ(order(), 20);
    manager.HideCurrency();
    EXPECT_EQ(order(), 0) << "closed";

    manager.ShowCurrency();
    manager.ShowCurrency();
    // CloseAll takes the bar down before this panel, whose hook then hides a bar that is already
    // closed. That must not be logged as an error.
    SpyPanel::onClose[MailUIPanel] = [&] { manager.HideCurrency(); };
    std::string errors;
    const auto hear = Delegate<Severity, std::string>::with({}, [&](Severity severity, const std::string& line) {
      if (severity >= Severity::Error) errors += line;
    });
    onLog += hear;
    manager.CloseAll();
    // The listener writes to a local string, so it has to be taken off again before the test ends.
    onLog -= hear;
    SpyPanel::onClose.clear();
    EXPECT_EQ(errors, "") << "the panel closes after the bar";
    manager.ShowCurrency();
    EXPECT_EQ(order(), 20);
  });
}

TEST(TheBusyPanel, StaysForAsLongAsSomebodyHoldsIt) {
  withPanels([](UIManager& manager) {
    const auto isBusy = [&] { return manager.TryGetUI(NetDoing) != nullptr; };
    auto first = std::make_unique<ScreenHold>(NetDoingType::netdoing_http);
    {
      const ScreenHold second(NetDoingType::netdoing_sync);
      first.reset();
      EXPECT_TRUE(isBusy());
    }
    EXPECT_FALSE(isBusy());
    {
      // This hold ends after CloseAll has closed its panel. If it were still subtracted, the count
      // would be one short and the next hold would show nothing.
      const ScreenHold before(NetDoingType::netdoing_http);
      manager.CloseAll();
    }
    const ScreenHold after(NetDoingType::netdoing_http);
    EXPECT_TRUE(isBusy()) << "one that has outlived its panel takes nothing from the next";
  });
}

TEST(APanel, HearsAnAnswerOnlyWhileItIsOpen) {
  withPanels([](UIManager& manager) {
    for (const WindowID kept : {MailUIPanel, EquipCombineUpUIPanel}) {  // and one that is destroyed
      manager.OpenUI(kept);
      int heard = 0;
      // The wrapped callback is kept outside the panel and is called after its end, so it has to
      // notice the closing by itself. Of the three calls only the first adds its 1.
      const auto answer = manager.TryGetUI<SpyPanel>(kept)->whileOpen([&](int code) { heard += code; });
      answer(1);
      manager.CloseUI(kept);
      answer(1);
      gameFrame();
      answer(1);
      EXPECT_EQ(heard, 1);
    }
  });
}

TEST(TheBackKey, ClosesTheNewestPanelThatAllowsIt) {
  withPanels([](UIManager& manager) {
    manager.OpenUI(MainUIPanel);
    manager.OpenUI(MailUIPanel);
    manager.OpenUI(EquipCombineUpUIPanel);
    manager.SetMask(true);
    SpyPanel::take();
    EXPECT_TRUE(manager.Back()) << "the mask swallows it";
    EXPECT_EQ(SpyPanel::take(), "");
    manager.SetMask(false);
    SpyPanel::take();
    // The newest panel, EquipCombineUpUIPanel, doesn't allow the key and is passed over, so the
    // mail below it closes. Neither of the two that are left allows it, and the next Back says
    // false.
    EXPECT_TRUE(manager.Back());
    EXPECT_EQ(SpyPanel::take(), "MailUIPanel:back MailUIPanel:close ");
    EXPECT_FALSE(manager.Back());
  });
}

TEST(PopUps, ComeOneAfterTheOtherInOrderOfPriority) {
  withPanels([](UIManager& manager) {
    std::string told;
    const auto queue = [&](WindowID id) {
      manager.TryOpenPopDelay({.WindowId = id,
                               .OnOpen = [&](const PopRequest&) { told += "+"; },
                               .OnClose = [&](const PopRequest&) { told += "-"; },
                               .OnDropped = [&] { told += "x"; }});
    };
    manager.OpenUI(MainUIPanel);
    SpyPanel::take();
    for (const WindowID id : {SystemUnlockUIPanel, ChapterUnlockUIPanel, ExpLevelUpUIPanel}) queue(id);
    while (manager.HasPopRequest(UIScene::eMain)) {
      manager.LateUpdate(0);
      manager.LateUpdate(0);
      const WindowID open = manager.OpenWindowIds().back();
      told += nameOf(open).substr(0, 1);
      manager.CloseUI(open);
    }
    // Queued as S, C, E, they open as C, E, S. For each one OnOpen adds a plus, the loop the first
    // letter and OnClose a minus.
    EXPECT_EQ(told, "+C-+E-+S-");
    told.clear();

    queue(MailUIPanel);
    // Opened directly, this window holds up the request for the same window, but calls none of the
    // request's callbacks.
    manager.OpenUI(MailUIPanel);
    EXPECT_FALSE(manager.TryOpenFirstPop(UIScene::eMain)) << "waits until the other one has closed";
    manager.CloseUI(MailUIPanel);
    EXPECT_TRUE(manager.TryOpenFirstPop(UIScene::eMain));
    queue(ChooseChapter);
    queue(MailContentPanel);
    manager.CloseUI(MailUIPanel);
    EXPECT_FALSE(manager.TryOpenFirstPop(UIScene::eMain)) << "has no row";
    manager.CloseUI(MainUIPanel);
    EXPECT_FALSE(manager.TryOpenFirstPop(UIScene::eMain)) << "its scene has gone";
    queue(MailUIPanel);
    manager.RemovePopRequests(UIScene::eMain, MailUIPanel);
    queue(MailUIPanel);
    manager.ClearPopQueues();
    // The mail's request gives the plus and the minus. The four x are ChooseChapter without a row,
    // MailContentPanel whose scene has closed, the removed request and the one cleared with its
    // queue.
    EXPECT_EQ(told, "+-xxxx");
  });
}

// While the reward panel is open, a second set waits. Closing the panel shows it again for that
// set, without a new init.
TEST(Rewards, AreShownOneAfterTheOther) {
  withPanels([](UIManager& manager) {
    std::string closed;
    manager.ShowRewards({.Rewards = {{1, 10}}});
    manager.ShowRewards({.Rewards = {{2, 20}}});
    SpyPanel::take();
    manager.CloseUI(CommonRewardUIPanel);
    EXPECT_EQ(SpyPanel::take(), "CommonRewardUIPanel:close CommonRewardUIPanel:show ");
  });
}

}  // namespace windows
