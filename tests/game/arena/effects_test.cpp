// What the battle shows for a moment: effects, warnings, numbers.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/render/particles.h"
#include "game/arena/floating_text_manager.h"
#include "game/arena/fx_manager.h"
#include "game/arena/hp_slider.h"
#include "game/arena/warning_indicators.h"
#include "game/resources/pool_manager.h"
#include "game/spare/fx_sheet_base.h"
#include "game/spare/screen_place.h"
#include "game/spare/screen_texts.h"
#include "game/tables/csv_assistant.h"

using namespace game;

namespace {

// Each test leaves an empty scene behind, but the manager is a shared instance that outlives them.
// play is static because lastPlaceOf calls it from outside the fixture.
struct Effects : testing::Test {
  Effects() { setContentFolder("build/content"); }
  ~Effects() { destroyAll(); }
  FxManager& all = FxManager::Instance();
  static void play(float seconds) {
    // Rounded, since a product such as 0.35f * 60 may come out just below a whole number and would
    // lose a frame if it were cut off.
    for (int i = 0; i < int(std::lround(seconds * 60)); ++i) gameFrame();
  }
};

// The place of a text just before it ends, relative to its start. It has to end after that many seconds.
template <class Label, class... Look>
vec2 lastPlaceOf(float seconds, Look... look) {
  const Ref<Object> text = &create("7");
  const Rect& rect = text->add<Rect>();
  text->add<Text>();
  text->add<Label>().Init({1, 0, 0.5f}, "Ouch", look...);
  // Stops three frames before the end, where the place can still be read. The next six frames pass
  // the end, and the Ref has to be empty by then.
  Effects::play(seconds - 0.05f);
  // The start {1, 0, 0.5} is seen at (1, 0.5) in a view 1000 wide: half a width right of the
  // middle and level with it, hence (500, 0).
  const vec2 place = rect.anchored() - vec2(500, 0);
  Effects::play(0.1f);
  EXPECT_FALSE(text);
  return place;
}

constexpr int Dust = 1064, Snip = 3041, Shield = 2002, WarnBox = 1033, WarnCircle = 1034;

}  // namespace

TEST_F(Effects, LastAsLongAsTheirRowOrCallerSays) {
  const struct {
    int id;
    // An asked time of 0 leaves the length to the row: Dust then lasts about 1.2 s, but 0.5 s when
    // that is asked for. An after of 0 marks an effect that doesn't end by itself and has to be
    // recycled by hand.
    float asked, before, after;
  } cases[] = {{Dust, 0, 1.15f, 1.25f}, {Dust, 0.5f, 0.45f, 0.55f}, {Shield, 0, 20, 0}, {Snip, 0, 0.2f, 0.3f}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.id);
    const FxHandle fx = all.Get(c.id, {3, 4}, 2, c.asked);
    play(c.before);
    ASSERT_TRUE(all.find(fx));
    // The two coordinates of the place become x and z on the ground. The size goes to the child
    // "Fx", not to the object itself.
    EXPECT_EQ(all.find(fx)->object().worldPosition(), vec3(3, 0, 4));
    EXPECT_EQ(all.find(fx)->object().find("Fx")->scale(), vec3(2));
    if (c.after == 0) {
      all.find(fx)->Recycle();
    } else {
      play(c.after - c.before);
    }
    EXPECT_FALSE(all.find(fx));
  }
}

TEST_F(Effects, PlayTheirSheetAsLongAsTheyAreTold) {
  FxPool pool(all, *CsvAssistant::GetFxCsv().GetRowByKey(Snip));
  Object& root = create("Sheet");
  auto& effect = root.add<FxSheetBase>();
  effect.MeshRenderer = &root.add<MeshRenderer>();
  effect.MeshRenderer->setMaterial("Game/Fx/F1077");
  effect.IndexCount = 8;
  effect.Init(pool, 0);
  effect.SetTime(-1);
  play(1);
  EXPECT_FALSE(effect.IsRecycle) << "nobody has begun it";
  // Eight pictures in 0.5 s: after 0.25 s the sheet is half through, at index 4.
  effect.Play(0.5f);
  play(0.25f);
  EXPECT_NEAR(std::get<float>(effect.MeshRenderer->get("_CurrentIndex")), 4, 0.2f);
  play(0.3f);
  EXPECT_TRUE(effect.IsRecycle);
  root.setActive(true);
  effect.SetTime(-1);
  // Here 0 is a real length that is over at once, whereas FxManager::Get takes it to mean the time
  // in the row. A Snip from there is still to be seen after 0.2 s.
  effect.Play(0);
  play(0.1f);
  EXPECT_TRUE(effect.IsRecycle) << "it ends at once";
}

TEST_F(Effects, BobWhileNobodyCarriesThem) {
  constexpr int Owl = 3122;
  const FxBase& owl = *all.find(all.Get(Owl, {0, 0}, 1));
  const Object& picture = *owl.object().find("Fx");
  // Measures how far the picture moves up and down within its owner during 300 frames, while the
  // owner is carried along by speed units a frame. The range starts inside out, so the first frame
  // sets both of its ends.
  const auto swing = [&](float speed) {
    std::pair range(1.f, -1.f);
    for (int i = 0; i < 300; ++i) {
      owl.object().setPosition({speed * float(i), 0, 0});
      gameFrame();
      range = {std::min(range.first, picture.position().z), std::max(range.second, picture.position().z)};
    }
    return range.second - range.first;
  };
  EXPECT_NEAR(swing(0), 0.27f, 0.02f);
  EXPECT_LT(swing(0.1f), 0.01f);
}

TEST_F(Effects, MayBeTextsAboveAPlaceOfTheArena) {
  // These functions are global. They are put back at the end, or later tests would see through
  // this made-up view.
  const auto before = std::pair(Utils::toView, Utils::uiSize);
  Utils::toView = [](vec3 world) { return vec2(world.x, world.z); };
  Utils::uiSize = [] { return vec2(1000, 2000); };
  PoolManager::Instance().RegisterLRUObjectPool(
      PoolId::Effect, [](int) { return nullptr; }, 0, 50);
  const vec2 hit = lastPlaceOf<SpecialHittedTextCtrl>(0.4f, Colour{1, 0, 0, 1}, 40.f);
  EXPECT_TRUE(std::abs(hit.x) <= 70 && hit.y >= 30 && hit.y <= 50) << hit.x << " " << hit.y;
  EXPECT_EQ(lastPlaceOf<AttackersEffectCtrl>(1).y, 14 * 8);
  std::tie(Utils::toView, Utils::uiSize) = before;
}

TEST_F(Effects, AreUsedAgainAndAHandleNamesOneUse) {
  const FxHandle first = all.Get(WarnCircle, {0, 0}, 1);
  const FxBase* object = all.find(first);
  ASSERT_TRUE(object);
  all.find(first)->Recycle();
  FxHandle again = 0;
  // The pool may hand out other objects first, so it is asked until the old one comes round.
  // Handle 0 names nothing, which lets the loop begin.
  for (int i = 0; i < 100 && all.find(again) != object; ++i) again = all.Get(WarnCircle, {0, 0}, 1);
  EXPECT_EQ(all.find(again), object);
  // The object is in use again, yet the handle of its first use must not reach it.
  EXPECT_FALSE(all.find(first));
  EXPECT_EQ(all.Get(987654, {0, 0}, 1), 0u) << "there is no such row";

  const FxHandle passing = all.Get(Snip, {0, 0}, 1);
  all.Clear(false);
  EXPECT_FALSE(all.find(passing));
  EXPECT_TRUE(all.find(again)) << "kept between battles";
}

TEST_F(Effects, WaitWhileTheGameIsPaused) {
  const FxHandle warning = all.Get(WarnCircle, {0, 0}, 1, 1);
  play(0.5f);
  // Only scaled time counts: of the 1 s asked for, 0.5 s pass before the pause and none during it,
  // so the 0.6 s afterwards go beyond the end. The scale has to return to 1, since the clock is
  // shared with other tests.
  now().scale = 0;
  play(2);
  now().scale = 1;
  EXPECT_TRUE(all.find(warning)) << "the blow is still to come";
  play(0.6f);
  EXPECT_FALSE(all.find(warning));
}

TEST_F(Effects, BoxesGrowAndThenFlashAway) {
  const FxHandle fx = all.Get(WarnBox, {0, 0}, 1);
  auto& box = *all.find(fx)->object().get<MonoWarningIndicatorBox>();
  SpriteRenderer& sprite = *box.SpriteRenderers[0].get();
  const auto alpha = [&] { return sprite.colour->a; };
  // The height is to grow from 1 to 9. It is half way, at 5, after 0.35 s and complete by 0.75 s,
  // which leaves the last part of the second for the flash.
  box.PlayChargeAnimation({2, 1}, {2, 9}, 1, true);
  play(0.35f);
  EXPECT_NEAR(sprite.drawn->y, 5, 0.1f);
  play(0.4f);
  EXPECT_EQ(sprite.drawn->y, 9);
  EXPECT_EQ(alpha(), 1);
  play(0.3f);
  EXPECT_EQ(alpha(), 0);
  // The same box once more, now invisible from its flash: a new charge has to bring the colour
  // back at once, before any frame runs.
  box.PlayChargeAnimation({2, 1}, {2, 9}, 1, false);
  EXPECT_EQ(alpha(), 1) << "as new";
  play(1.5f);
  EXPECT_EQ(alpha(), 1) << "stays until someone takes it away";
}

TEST_F(Effects, NumbersAreShortAndTellHowFarAboveAUsualHitTheyWere) {
  const struct {
    int number;
    const char* shown;
  } cases[] = {{7, "7"}, {0, ""}, {9999, "9999"}, {12345, "12k"}, {2000000, "999k"}};
  for (const auto& c : cases) {
    // Glyphs are stored from the last digit to the first, so they are read backwards; index 10 is
    // the "k". Thousands are cut, not rounded, and stop at 999k, while 0 has no glyphs at all.
    const FloatingTextManager::Glyphs glyphs = FloatingTextManager::GlyphsOf(c.number);
    std::string shown;
    for (int i = glyphs.count - 1; i >= 0; --i) shown += "0123456789k"[glyphs.all[size_t(i)]];
    EXPECT_EQ(shown, c.shown);
  }
  FloatingTextManager numbers;
  // The ranks are measured against this number: a hit of exactly 100 still has the usual colour,
  // and 101 already has the next.
  numbers.SetDefaultDamageNumber(100);
  const auto colour = [&](int damage) { return numbers.GetDamageRankColor(damage); };
  EXPECT_EQ(colour(100), parseColour("#E8E6F0"));
  EXPECT_EQ(colour(101), parseColour("#F2EBD0"));
  EXPECT_EQ(colour(800), parseColour("#FFDB8C"));
  EXPECT_EQ(colour(999999), parseColour("#FF9A3D"));
  EXPECT_EQ(numbers.GetFloatingTextColor(200), Colour{});
  EXPECT_GT(numbers.GetFloatingTextColor(201).g, numbers.GetFloatingTextColor(501).g);
}

TEST(HeroBar, ChangesItsColourWithHisHealth) {
  const Colour danger = *parseColour("#FF3B6B"), lamp = *parseColour("#FFC233"), leaf = *parseColour("#63D471");
  EXPECT_EQ(MonoHpSlider::GetPercentColor(0), danger);
  EXPECT_EQ(MonoHpSlider::GetPercentColor(0.15f), danger);
  EXPECT_EQ(MonoHpSlider::GetPercentColor(0.35f), lamp);
  EXPECT_EQ(MonoHpSlider::GetPercentColor(1), leaf);
  // 0.25 lies midway between 0.15, where the danger colour ends, and 0.35, where the lamp colour
  // is reached, so the two are mixed half and half.
  EXPECT_FLOAT_EQ(MonoHpSlider::GetPercentColor(0.25f).g, (danger.g + lamp.g) / 2);
}
