// Short messages above everything.
#include "game/panels/tips.h"

#include <gtest/gtest.h>

#include "engine/ui/rect.h"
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
      if (i == 0) GameUtils::NetError::HandleError(10101, 9999);
    }
  };
  EXPECT_EQ(played("wait 0.9\nprint Tips_UI_Normal\nwait 1\nprint Tips_UI_Normal\nwait 5", [&] { start(watch()); }),
            "Not enough gold\nSomething went wrong (10101, 9999)\n0");
  EXPECT_EQ(shown, "122210");
}

TEST(Tips, AreGoneOnceTheyDontHoldAnyLonger) {
  const auto tell = []() -> Routine {
    co_await realSeconds(0.5f);
    GameUtils::Tips::ShowFor(1.5f, "Once more");
  };
  const auto tipsAfter = [&](const std::string& seconds) {
    return played("wait " + seconds + "\nprint Tips_UI_Normal\n", [&] { start(tell()); });
  };
  EXPECT_EQ(tipsAfter("1.8"), "Once more\n0");
  EXPECT_NE(tipsAfter("2.2"), "Once more\n0");
}

TEST(Tips, RiseOutOfTheWayOfTheNextOneAndSayNothingTwice) {
  std::string lowestFirst;
  const auto watch = [&]() -> Routine {
    co_await realSeconds(0.5f);
    for (const auto tip : {ETips::Tips_GoldNotEnough, ETips::Tips_NeedNet, ETips::Tips_NeedNet}) {
      GameUtils::Tips::Show(tip);
      co_await realSeconds(0.3f);
    }
    co_await realSeconds(0.6f);
    std::map<float, const TipsUICtrl*> tips;
    for (const Object* root : roots()) {
      for (const TipsUICtrl* tip : root->allBelow<TipsUICtrl>(false)) tips[tip->object().rect()->anchored().y] = tip;
    }
    float top = 0;
    for (const auto& [y, tip] : tips) {
      const float half = tip->object().find("Ground")->rect()->area().w / 2;
      EXPECT_GT(y - half, top);
      top = y + half;
      lowestFirst += tip->object().find("Text")->get<Text>()->get() + ";";
    }
  };
  played("wait 3", [&] { start(watch()); });
  EXPECT_EQ(lowestFirst, "You need a connection for this;Not enough gold;");
}

TEST(Tips, SayWhyTheServerRefuses) {
  Events events{EventType::Tips_ShowEnum, EventType::Tips_ShowNetError};
  for (const int code : {108, 106, -14, 113, 119}) GameUtils::NetError::HandleError(10405, code);
  EXPECT_EQ(events.take(), "100005:108 100007:10405 100005:-14 ") << "a ban and lost transfers have notices";
}
