// Helpers of panels: those that layouts use by name, and those that code calls.
#include <gtest/gtest.h>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_screen_util.h"
#include "game/spare/main_camera_ctrl.h"
#include "game/spare/modifier_list.h"
#include "game/spare/vek_game_setting.h"
#include "tests/engine/ui/screen.h"

using namespace game;

namespace {

// Wraps the nodes in a root that fills a new canvas. A template is read from a file, so one is
// written under a name with the process id, which keeps parallel runs apart, and removed once it
// is read. Faults in the layout fail the test here and not in some later check.
Object& lay(const std::string& nodes) {
  const auto file = std::filesystem::temp_directory_path() / ("parts-" + std::to_string(::getpid()) + ".xml");
  writeFile(file, R"(<layout><node name="All" at="fill" size="0 0">)" + nodes + "</node></layout>");
  const Template layout(file);
  EXPECT_EQ(layout.faults(), std::vector<std::string>());
  std::filesystem::remove(file);
  return instantiate(layout, &makeCanvas());
}

}  // namespace

TEST(Layouts, KeepClearOfANotch) {
  const char* both = R"(<UGUITopWindowHelper/><node name="Top" at="top" pos="0 -20" size="100 100" bind="list"/>)";
  for (const float inset : {0.f, 90.f}) {
    onScreen({1080, 2400}, [&] {
      Facts phone = facts();
      phone.insetTop = inset;
      setFacts(phone);
      // An inset of 90 moves the node down by 80, from -20 to -100. Without an inset it stays
      // where the layout put it.
      EXPECT_EQ(lay(both).find("Top")->rect()->anchored().y, inset > 0 ? -100 : -20);
    });
  }
}

TEST(Layouts, FollowOtherRectanglesAndCanvases) {
  onScreen({1080, 2400}, [] {
    Object& all = lay(R"(
        <RectTransformFollower FitSize="yes"/>
        <node name="Shade" bind="Follower"/>
        <node name="Goal" pos="100 50" size="300 40" bind="Target"/>
        <node name="Tall"><UIWidthScaler/></node>
        <node name="Sparks"><UISortOrder orderOffset="2"/><node name="Inner" bind="canvas"><canvas/></node></node>)");
    gameFrame();
    // Shade has no place or size of its own in the layout; after a frame it has both from Goal.
    EXPECT_EQ(place(all.find("Shade")), place(all.find("Goal")));
    // The screen's height over that of the design: 2400 / 1920.
    EXPECT_FLOAT_EQ(all.find("Tall")->scale().x, 1.25f);
    // Changed after the first frame, so the order must be followed and not just taken once: 30
    // plus the offset of 2 gives 32.
    all.parent()->get<Canvas>()->order = 30;
    gameFrame();
    EXPECT_EQ(int(all.find("Sparks/Inner")->get<Canvas>()->order), 32);
  });
}

TEST(Layouts, DarkenAGroundThatMayNotBeBlurred) {
  for (const bool useBlur : {true, false}) {
    VekGameSetting::UseBlur = useBlur;
    onScreen({1080, 1920}, [&] {
      Object& all = lay(R"(<BlurCtrl/><node name="Ground" bind="Image_Blur"><image material="grey"/></node>)");
      gameFrame();
      const Image& ground = *all.find("Ground")->get<Image>();
      // With blur the image keeps its material and its plain colour. Without it, the material goes
      // and another colour takes its place.
      EXPECT_EQ(bool(ground.material()), useBlur);
      EXPECT_EQ(Colour(ground.colour) == Colour(), useBlur);
    });
  }
  // The setting is shared by the whole program and the loop leaves it at false.
  VekGameSetting::UseBlur = true;
}

TEST(ModifierLists, ShrinkUntilTheyFitOrScroll) {
  struct {
    const char* most;
    float scale;
    bool scrolls;
  } cases[] = {{"0", 0.5f, false}, {"800", 0.75f, true}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.most);
    onScreen({1080, 1920}, [&] {
      Object& all = lay(R"(
          <AutoScaleModifierCtrl IfAutoScale="yes" MaxSizeY=")" +
                        std::string(c.most) + R"("/>
          <node name="View" size="600 600" bind="ScrollCtrl AlphaCanvas">
            <scroll content="Content"/>
            <group/>
            <node name="Content" size="600 1200" bind="Content Root"><column/></node>
          </node>
          <node name="One" active="no" size="600 300" bind="Templete">
            <ModifierItemCtrl/>
            <node name="Desc" size="500 100" bind="Desc"><text/></node>
          </node>)");
      auto& list = *all.get<AutoScaleModifierCtrl>();
      EXPECT_TRUE(list.SetModifiers({1, 2, 3, 4}));
      gameFrame();
      gameFrame();
      const Object& content = *all.find("View/Content");
      EXPECT_FLOAT_EQ(content.scale().x, c.scale);
      EXPECT_EQ(all.find("View")->get<Scroll>()->elastic, c.scrolls);
      // The text is widened by as much as the list shrinks, to 1000 units at a scale of 0.5, so on
      // the screen it keeps its width of 500.
      EXPECT_FLOAT_EQ(content.child(0).find("Desc")->rect()->area().z, 500 / c.scale);
      // An empty list is refused, and the control no longer counts as valid.
      EXPECT_FALSE(list.SetModifiers({}));
      EXPECT_FALSE(list.IfValid());
    });
  }
}

TEST(TheScreen, IsMeasuredInDesignUnits) {
  struct {
    ivec2 screen;
    int height;
    float fit;
  } cases[] = {{{1080, 2340}, 2340, 1920 / 2340.f}, {{1536, 2048}, 1440, 1}, {{540, 960}, 1920, 1}};
  for (const auto& c : cases) {
    onScreen(c.screen, [&] {
      EXPECT_EQ(UIScreenUtil::ScaledScreenHeight(), c.height);
      EXPECT_FLOAT_EQ(UIScreenUtil::FitScale(), c.fit);
    });
  }
}

TEST(TheCamera, StepsBackForABattleAndFurtherOnTallScreens) {
  for (const auto& [screen, height] : {std::pair(ivec2(1080, 1920), 7.6f), std::pair(ivec2(1080, 2400), 8.f)}) {
    onScreen(screen, [height = height] {
      MainCameraCtrl& main = *MainCameraCtrl::Instance();
      const auto now = [] { return camera()->halfHeight; };
      EXPECT_FLOAT_EQ(now(), 5.6f);
      bool there = false;
      // Set before the move begins, so that its end can't be missed.
      main.onCameraFinish = Delegate<>::with({}, [&] { there = true; });
      main.DOCameraHeight();
      // The move has to be over, and its end told, within these 32 frames.
      for (int i = 0; i < 32; ++i) gameFrame();
      EXPECT_FLOAT_EQ(now(), height);
      EXPECT_TRUE(there);
      // Unlike the move, the way back takes effect at once, without a frame in between.
      main.ResetCameraHeight();
      EXPECT_FLOAT_EQ(now(), 5.6f);
    });
  }
}

TEST(Times, AreAbbreviated) {
  EXPECT_EQ(UIAssistant::GetAbbrTime(0), "0s");
  // Parts that are zero are left out, so there is no "1m0s"; only a time of zero itself still
  // gives "0s".
  EXPECT_EQ(UIAssistant::GetAbbrTime(60), "1m");
  EXPECT_EQ(UIAssistant::GetAbbrTime(90'061), "1h1m1s");
}
