// Short messages above everything.
#include "game/panels/tips.h"

#include <gtest/gtest.h>

#include "game/panels/show_tips.h"
#include "tests/game/data/player.h"
#include "tests/game/panels/played.h"

using namespace game;

TEST(Tips, GoByThemselves) {
  std::string shown;  // how many there are, every second
  const auto watch = [&]() -> Routine {
    co_await realSeconds(0.5f);
    GameUtils::Tips::Show(ETips::Tips_GoldNotEnough);
    for (int i = 0; i < 6; ++i) {
      int count = 0;
      for (const Object* root : roots()) count += int(root->allBelow<TipsUICtrl>(false).size());
      shown += std::to_string(count);
      co_await realSeconds(1);
      // Follows the first reading, so the second tip comes one second after the first.
      if (i == 0) GameUtils::NetError::HandleError(10101, 9999);
    }
  };
  EXPECT_EQ(played("wait 0.9\nprint Tips_UI_Normal\nwait 1\nprint Tips_UI_Normal\nwait 5", [&] { start(watch()); }),
            "Not enough gold\nSomething went wrong (10101, 9999)\n0");
  // Readings are taken one second apart. Each tip is still there 3 seconds after it came and gone
  // after 4, so the first is missing from the fifth reading and the second from the sixth.
  EXPECT_EQ(shown, "122210");
}

TEST(Tips, SayWhyTheServerRefuses) {
  Events events{EventType::Tips_ShowEnum, EventType::Tips_ShowNetError};
  for (const int code : {108, 106, -14, 113, 119}) GameUtils::NetError::HandleError(10405, code);
  // Five codes give three events: 113 and 119 send none, and 106 passes on the request's number
  // and not the code.
  EXPECT_EQ(events.take(), "100005:108 100007:10405 100005:-14 ") << "a ban and lost transfers have notices";
}
