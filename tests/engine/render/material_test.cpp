// Materials: how they change a picture, and that objects don't share their values.
#include "engine/ui/material.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/render/renderer.h"
#include "tests/engine/render/drawn.h"

using namespace engine;

TEST(Materials, ShowWhatTheirPropertiesSay) {
  setContentFolder("tests/engine/render/content");
  const struct {
    const char *material, *sprite, *property;
    // The literal decides the kind of the value: a colour, a vector, a fraction or a whole number.
    Property value;
    // The mask {0.25, 0, 0.5, 0.5} reaches from a quarter to half of the width and from the bottom
    // to half of the height, which cuts column 1 out of the two lower rows. Without its colours
    // the flag's blue becomes 1 and its yellow 9, after their brightness.
    const char* expected;
  } cases[] = {
      {"grey", "", "_Color", Colour{}, "7777\n7777\n7777\n7777\n"},
      {"guide-mask", "", "_AreaMask", vec4(0.25f, 0, 0.5f, 0.5f), "WWWW\nWWWW\nW.WW\nW.WW\n"},
      {"tiles", "", "_Radius", 0.5f, "WWWW\nWWWW\nWWWW\nWWWW\n"},
      {"tiles", "", "_Radius", 1.f, "....\n....\n....\n....\n"},
      {"Fog", "", "_Radius", 0.f, "RRRR\nRRRR\nRRRR\nRRRR\n"},
      {"Fog", "", "_Radius", 1.5f, "....\n....\n....\n....\n"},
      {"skill-icon", "Flag", "_RangeGray", 1.f, "....\n....\nBBYY\nBBYY\n"},
      {"skill-icon", "Flag", "_RangeGray", 0.f, "....\n....\n1199\n1199\n"},
      {"Striped", "", "_MainTex_ST", vec4(1, 1, 0.5f, 0), "GGRR\nGGRR\nWWBB\nWWBB\n"},
      {"Lamp", "", "_CurrentIndex", 1.f, "RRRR\nRRRR\nRRRR\nRRRR\n"},
      {"Lamp", "", "_CurrentIndex", 0.f, "WWWW\nWWWW\nWWWW\nWWWW\n"},
      {"Lamp", "", "_StartIndex", 2, "BBBB\nBBBB\nBBBB\nBBBB\n"},
      {"Cell", "", "_CurrentIndex", 1.1f, "GGGG\nGGGG\nGGGG\nGGGG\n"},
  };
  for (const auto& c : cases) {
    onScreen(smallScreen, [&] {
      // With four letters to a side, a quarter of the rectangle is exactly one letter.
      Image& one = image(put(makeCanvas(), {0, 0}, {4, 4}), c.sprite);
      // The material comes first, because a property is looked up in the material that is in use.
      one.setMaterial(c.material);
      one.set(c.property, c.value);
      EXPECT_EQ(drawn({4, 4}), c.expected) << c.material << " " << c.property;
    });
  }
}

TEST(Materials, KeepWhatIsSetForOneThingFromAllOthers) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    Object& canvas = makeCanvas();
    Image &first = image(put(canvas, {0, 0}, {1, 1})), &second = image(put(canvas, {1, 0}, {1, 1}));
    first.setMaterial("tiles"), second.setMaterial("tiles");
    first.set("_Radius", 1);  // a whole number will do
    EXPECT_EQ(first.get("_Radius"), Property(1.f));
    // Both use the same material, yet the second still has the value the material came with.
    EXPECT_EQ(second.get("_Radius"), Property(0.f));
    // A copy takes along what was set for its original.
    EXPECT_EQ(copy(first.object()).get<Image>()->get("_Radius"), Property(1.f));
  });
}

TEST(Materials, AreMissedOnceByName) {
  setContentFolder("tests/engine/render/content");
  onScreen(smallScreen, [] {
    std::vector<std::string> heard;
    onLog += Delegate<Severity, std::string>::with({}, [&](Severity, std::string text) { heard.push_back(text); });
    Object& canvas = makeCanvas();
    // The second round repeats each mistake, and none of them may be reported again.
    for (int i = 0; i < 2; ++i) {
      Image& one = image(put(canvas, {float(i), 0}, {1, 1}), "Nothing");
      one.setMaterial("Nowhere");
      // A missing material does no lasting harm: the next one that exists is used, as the two grey
      // letters show in the end.
      one.setMaterial("grey");
      one.set("_Gray", 1.f);
      // The property exists but holds a colour, so a number is refused and the colour stays.
      one.set("_Color", 1.f);
    }
    // Another kind of component shares the memory of what was missed.
    put(canvas, {2, 0}, {1, 1}).add<MeshRenderer>().setMaterial("Nowhere");
    EXPECT_THAT(heard, testing::ElementsAre("there is no sprite marks/Nothing", "there is no material Nowhere",
                                            "the material grey has no property _Gray",
                                            "the property _Color is of another kind"));
    EXPECT_EQ(drawn({4, 1}), "77..\n");
    // The delegate writes into a local list, so it must not outlive this test.
    onLog.clear();
  });
}
