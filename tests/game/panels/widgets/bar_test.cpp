// Bars, counts, badges and times.
#include "game/data/server_clock.h"
#include "game/panels/widgets/currency_level_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/resources/sprite_manager.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

TEST(Bars, CountUpInStepsThatCanBeFollowed) {
  withFinger([](Object& canvas, Finger&) {
    auto& bar = show<ProgressTextCtrl>("UI/Common/BarText", canvas);
    const Object &slider = *bar.object().find("Slider"), &fill = *slider.find("Fill");
    const auto shows = [&] {
      return slider.below<Text>()->get() + " " +
             std::to_string(std::lround(fill.rect()->area().z / slider.rect()->area().z * 100));
    };
    bar.SetMax(0);  // stays 10
    bar.SetCurrent(15);
    // The text tells the real 15, while the bar stops at its full width, 100 percent.
    EXPECT_EQ(shows(), "15/10 100");
    bar.SetCurrent(0);
    bool done = false;
    // 5 counts in 3 s would take 0.6 s each, but a step is held to 0.15 s, so the end comes after
    // 0.75 s. At 60 frames a second that is 45 frames: not yet at 34, but by 50.
    bar.PlayCount(5, 3, [&] { done = true; });
    pass(34);
    EXPECT_FALSE(done);
    pass(16);
    EXPECT_TRUE(done) << "no step takes longer than 0.15 s";
    bar.SetFillX(800);
    bar.SetCurrentCount(7);
    EXPECT_EQ(shows(), "7/10 50") << "the number alone has changed";
  });
}

// Two levels up mean that the bar fills twice. Both times the full bar is told before the new
// level, and the end is told once after both.
TEST(Levels, FillTheirBarAndRollOver) {
  withFinger([](Object& canvas, Finger&) {
    const Object& bar = *UIResourceCreator::Instantiate("UI/Panel/Currency", &canvas);
    auto& level = *bar.below<CurrencyLevelCtrl>();
    level.SetLevel(3, 0.5f);
    std::string heard;
    level.UpdateToLevel(
        5, 0.25f, [&] { heard += "full "; }, [&](int now) { heard += std::to_string(now) + " "; },
        [&] { heard += "done"; });
    pass(120);
    EXPECT_EQ(heard, "full 4 full 5 done");
    EXPECT_EQ(bar.find("Bar/Level/Badge/Text")->get<Text>()->get(), "5");
    EXPECT_FLOAT_EQ(bar.find("Bar/Level/Trough/Fill")->get<Image>()->fill, 0.25f);
  });
}

TEST(Badges, SayWhatWaits) {
  // No sprite means that nothing is to be seen, no text that the badge shows its picture without
  // the number. One badge goes through all cases, so a changed type has to replace what the one
  // before left.
  const struct {
    RedNodeType type;
    int count;
    const char *sprite, *text;
  } cases[] = {{RedNodeType::eRedCount, 12, "UICommon_RedNode", "12"},
               {RedNodeType::eWarning, 12, "UICommon_RedNode_Combine", nullptr},
               {RedNodeType::eGreenUp, 1, "UICommon_GreenNode_Up", nullptr},
               {RedNodeType::eRedCount, 0, nullptr, nullptr}};
  withFinger([&](Object& canvas, Finger&) {
    auto& badge = show<RedNodeCtrl>("UI/Common/RedNode", canvas);
    for (const auto& c : cases) {
      badge.SetType(c.type);
      badge.SetValue(c.count);
      const Image* image = badge.object().below<Image>(false);
      EXPECT_EQ(bool(image), bool(c.sprite)) << c.count;
      // There is no image for a count of 0, so the checks below would follow a null pointer.
      if (!c.sprite) continue;
      EXPECT_EQ(image->picture().sprite, SpriteManager::GetUICommon(c.sprite).sprite) << c.sprite;
      const Text& text = *badge.object().below<Text>();
      EXPECT_EQ(text.isEnabled() ? text.get() : "", c.text ? c.text : "") << c.sprite;
      // Setting a text must not switch on the label of a kind that shows none.
      badge.object().below<RedNodeOneCtrl>()->SetText("!");
      EXPECT_EQ(text.isEnabled() && text.get() == "!", bool(c.text)) << c.sprite;
    }
    badge.SetValue(3);
    badge.DestroyChild();
    EXPECT_FALSE(badge.object().below<RedNodeOneCtrl>());
    badge.SetValue(4);
    EXPECT_EQ(badge.object().below<Text>()->get(), "4") << "made anew";
  });
}

TEST(Countdowns, EndByTheServersClock) {
  using namespace GameUtils::TimeMgr;
  withFinger([](Object& canvas, Finger&) {
    auto& count = show<TimeCountDownCtrl>("UI/Common/CountDown", canvas);
    bool over = false;
    // 3700 s are 1 h, 1 min and 40 s, and the label leaves out the seconds, so a second later it
    // still reads 01h 01m.
    count.ShowTimeCountDown(FakeServeUTC() + 3700, [&] { over = true; });
    pass(70);
    EXPECT_EQ(count.object().get<Text>()->get(), "01h 01m");
    // The server's clock jumps 4000 s ahead, past the end at 3700, so the countdown is over at its
    // next look at the clock.
    SynTimestamp(LocalUTC() + 4000);
    pass(70);
    EXPECT_FALSE(count.IfShowTimeCountDown());
    EXPECT_TRUE(over);
    // The clock is shared with other tests and has to be put back.
    SynTimestamp(LocalUTC());
  });
}
