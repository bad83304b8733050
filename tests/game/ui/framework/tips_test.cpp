// Short messages above everything.
#include "game/ui/framework/tips.h"

#include <gtest/gtest.h>

#include "game/events/event_type.h"
#include "tests/game/ui/framework/played.h"

using namespace game;

TEST(Tips, OverlapAndGoByThemselves) {
  std::string shown;  // how many there are, every second
  // A coroutine lambda reads its captures from the lambda object, so this one must live until
  // played has returned.
  const auto watch = [&]() -> Routine {
    co_await realSeconds(0.5f);
    EventManager::Dispatcher().PushEvent(EventType::Tips_ShowString, "Not enough gold");
    for (int i = 0; i < 6; ++i) {
      int count = 0;
      for (const Object* root : roots()) count += int(root->allBelow<TipsUICtrl>(false).size());
      shown += std::to_string(count);
      co_await realSeconds(1);
      if (i == 0) EventManager::Dispatcher().PushEvent(EventType::Tips_ShowNetError, 10101, 9999);
    }
  };
  EXPECT_EQ(played("wait 0.9\nprint Tips_UI_Normal\nwait 1\nprint Tips_UI_Normal\nwait 5", [&] { start(watch()); }),
            "Not enough gold\nSomething went wrong (10101, 9999)\n0");
  // One tip at 0.5 s, two at 1.5, 2.5 and 3.5 s, one at 4.5 s, none at 5.5 s: each still stands
  // after three seconds and is gone after four.
  EXPECT_EQ(shown, "122210");
}
