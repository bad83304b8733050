// Choices: menus that open, and tabs.
#include "game/panels/widgets/common_widgets.h"
#include "game/panels/widgets/drop_down_list_ctrl.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

TEST(Menus, OpenBelowTheirHeadUntilSomethingIsChosen) {
  withFinger([](Object& canvas, Finger& finger) {
    auto& menu = show<DropDownListCtrl>("UI/Common/DropDown", canvas);
    Object& frame = *menu.object().find("Frame");
    std::vector<Ref<ButtonCtrl>> entries;
    for (int i = 0; i < 3; ++i) {
      Object& entry = copy(*frame.find("Item"), &frame);
      entry.setActive(true);
      entries.push_back(entry.get<ButtonCtrl>());
    }
    // No entry has index -1, so a tap that never reaches the callback can't pass for a tap on
    // entry 0.
    int chosen = -1;
    menu.OnItemClick = Delegate<int>::with({}, [&](int i) { chosen = i; });
    menu.Init(entries);
    pass(1);
    const float closed = frame.rect()->area().w;
    finger.tap(*frame.find("Head"));
    pass(30);
    // The open frame has room for the head and three entries, each as large as the closed frame,
    // plus 2 for each entry: a closed size of 50 would give 206.
    EXPECT_FLOAT_EQ(frame.rect()->area().w, 4 * closed + 3 * 2);
    finger.tap(entries[1]->object());
    EXPECT_EQ(chosen, 1);
    EXPECT_FLOAT_EQ(frame.rect()->area().w, closed);
  });
}

TEST(Tabs, TurnOnByATapAndNotOff) {
  withFinger([](Object& canvas, Finger& finger) {
    auto& tab = show<ToggleCtrl>("UI/Common/Toggle", canvas);
    int turned = 0;
    tab.Init(false, "Tips_OK", "Tips_Cancel", [&] { ++turned; });
    // The second tap falls on a tab that is already on; a count of 1 shows that it neither turns
    // the tab off nor calls back. Turning it off takes TriInActive below.
    for (int i = 0; i < 2; ++i) finger.tap(tab.object());
    EXPECT_EQ(turned, 1);
    EXPECT_TRUE(tab.object().find("On")->active());
    tab.TriInActive();
    EXPECT_FALSE(tab.object().find("On")->active());
  });
}
