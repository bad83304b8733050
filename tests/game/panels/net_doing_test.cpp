// The busy panel, as the player sees it.
#include "game/panels/net_doing.h"

#include <gtest/gtest.h>

#include "game/panels/ui_manager.h"
#include "tests/game/panels/played.h"

using namespace game;

TEST(TheBusyPanel, SpeaksToThosePlayersOnlyWhoWaitLong) {
  std::string seen;  // its opacity, every half a second
  const auto watch = [&]() -> Routine {
    const auto open = [] { return UIManager::Instance().TryGetUI(WindowID::NetDoing); };
    co_await until(open);
    const Group& shown = *open()->object().below<Group>();
    // The panel is looked up again before each reading, because shown refers into it and must not
    // be used after it has closed.
    for (; open(); co_await realSeconds(0.5f)) seen += std::to_string(int(shown.alpha * 10)) + " ";
  };
  EXPECT_EQ(played("wait 0.2\n"
                   "open NetDoing\n"
                   "wait 0.9\n"
                   "print Connect/Text\n"
                   "language de\n"
                   "wait 0.5\n"
                   "print Connect/Text\n"
                   "wait 2.6\n"
                   "close NetDoing\n",
                   [&] { start(watch()); }),
            "Loading.\nLädt..\n0");
  // Open for 0.9 + 0.5 + 2.6 = 4 seconds, the panel gives eight readings. It is still invisible
  // after 1.5 seconds, at 0.7 after 2 and full from then on, though its text could be printed all
  // along.
  EXPECT_EQ(seen, "0 0 0 0 7 10 10 10 ");
}
