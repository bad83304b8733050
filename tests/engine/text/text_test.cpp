// The text component: its measures, the player's language, and how its copies are painted.
#include "engine/text/text.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/render/brush.h"
#include "engine/text/font.h"
#include "tests/engine/ui/screen.h"

using namespace engine;

namespace {

// Read by the text source whenever it is asked. Setting it tells no text that is there already;
// that takes languageChanged.
std::string language = "en";

std::string translate(std::string_view key) { return std::string(key) + " in " + language; }
Asset<Font> font() {
  if (language == "ja") return load<Font>("Fonts/MochiyPopOne-Regular");
  return load<Font>(language == "ko" ? "Fonts/Jua-Regular" : "Fonts/Alibaba-PuHuiTi-Heavy");
}

void withTexts(const std::function<void(Object& canvas)>& happens) {
  setContentFolder("build/content");
  setTextSource({translate, font, [] { return language; }});
  // An earlier test may have left another language behind.
  language = "en";
  onScreen({1080, 1920}, [&] { happens(makeCanvas()); });
  // Takes the source away again, so that later tests don't get these translations.
  setTextSource({});
}

Text& makeText(Object& parent, vec2 size) {
  Object& object = create("text", &parent);
  Text& text = object.add<Text>();
  object.rect()->setSizeDelta(size);
  return text;
}

std::string rounded(vec2 size) {
  return std::to_string(std::lround(size.x)) + " " + std::to_string(std::lround(size.y));
}

}  // namespace

TEST(Texts, KnowTheirSizeAtOnce) {
  // For the Dew sample a line is about 1.28 font sizes high: 40 gives 51, and three lines give 154
  // rather than 153, since only the sum is rounded.
  const struct {
    const char *language, *text;
    float size, width;
    const char *whole, *within;  // width and height; the same and the lines within that width
    int lines;
  } cases[] = {
      {"en", "Start", 82, 300, "175 105", "175 105", 1},
      {"en", "18.4K 24/30 06:42", 42, 300, "319 54", "209 108", 2},
      {"en", "Dew makes you stronger. Pick it up!", 40, 300, "586 51", "260 154", 3},
      {"de", "Tau macht dich stärker. Sammle ihn ein!", 40, 300, "660 51", "273 154", 3},
      {"zh-CN", "露珠会让你变强，快捡起来！", 40, 300, "520 51", "280 102", 2},
      {"ja", "露を集めると強くなる。拾おう！", 40, 300, "600 51", "240 154", 3},
      {"ko", "이슬을 모으면 강해져요. 얼른 주워요!", 40, 300, "545 51", "215 154", 3},
      {"ar", "الندى يقوّيك. اجمعه!", 40, 200, "353 51", "121 154", 3},
      {"th", "น้ำค้างทำให้แข็งแกร่งขึ้น", 40, 200, "406 51", "191 154", 3},
      {"ar", "نصر!", 100, 300, "177 110", "177 110", 1},  // its letters reach far up and down
      {"ar", "06:42", 100, 300, "241 128", "241 128", 1},
      {"vi", "Sương giúp bạn mạnh lên. Nhặt đi nào!", 40, 300, "784 51", "286 154", 3},
  };
  withTexts([&](Object& canvas) {
    for (const auto& c : cases) {
      // Set before the text is made, which then asks for the right font without a call of
      // languageChanged.
      language = c.language;
      Text& text = makeText(canvas, {c.width, 100});
      text.size = c.size;
      text.set(c.text);
      text.wrap = false;
      EXPECT_EQ(rounded(text.preferred()), c.whole) << c.text;
      text.wrap = true;
      EXPECT_EQ(rounded(text.preferredFor(c.width)), c.within) << c.text;
      EXPECT_EQ(text.lines(), c.lines) << c.text;
    }
  });
}

TEST(Texts, HoldPictures) {
  setContentFolder("tests/engine/scene/content");
  // The atlas lies in another content folder than the fonts, and withTexts changes the folder. So
  // it is loaded first and held until the end, for the tag to find it by name.
  const Asset<Atlas> kept = loadAtlas("uicommon");
  withTexts([](Object& canvas) {
    const auto width = [&](const char* words) {
      Text& text = makeText(canvas, {900, 50});
      text.set(words);
      return text.preferred().x;
    };
    // The text keeps its default size of 30, and the picture adds just that to the width.
    EXPECT_NEAR(width("a<q=uicommon/Cell_01>b"), width("a") + 30 + width("b"), 0.01f) << "as high as the letters";
  });
}

TEST(Texts, ShrinkUntilAllCanBeSeen) {
  // In a room of 200 by 50, two lines of the least size, 20, would be about 51 high, so the words
  // stay on one line and shrink to 21. At 230 by 105, two lines of 40 take about 103 and fit.
  const struct {
    const char* text;
    vec2 room;
    float size;
    int lines;
  } cases[] = {
      {"Start", {400, 60}, 40, 1},
      {"Start the next chapter", {230, 105}, 40, 2},  // breaks come before smaller letters
      {"Start the next chapter", {200, 50}, 21, 1},   // no room for a second line
      {"Siegerhandschuhe", {200, 100}, 25, 1},        // words aren't split
      {"Siegerhandschuhe", {60, 100}, 20, 3},         // unless the smallest letters are too large
  };
  withTexts([&](Object& canvas) {
    for (const auto& c : cases) {
      Text& text = makeText(canvas, c.room);
      text.fitLeast = 20, text.fitMost = 40;
      text.set(c.text);
      EXPECT_EQ(text.fittedSize(), c.size) << c.text;
      EXPECT_EQ(text.lines(), c.lines) << c.text;
    }
  });
}

TEST(Texts, SpeakTheLanguageOfThePlayer) {
  withTexts([](Object& canvas) {
    Text& keyed = makeText(canvas, {900, 50});
    Text& plain = makeText(canvas, {900, 50});
    keyed.setKey("Start");
    plain.set("Wick");
    const vec2 inEnglish = plain.preferred();
    // A copy takes the key along and so follows the language. Calling set puts plain text in the
    // key's place, which is why replaced keeps its 12.
    Text& twin = *copy(keyed.object(), &canvas).get<Text>();
    Text& replaced = *copy(keyed.object(), &canvas).get<Text>();
    replaced.set("12");
    // Inactive texts must hear of the change as well, or they would show the old language once
    // they are switched on.
    keyed.object().setActive(false);
    language = "ko";
    languageChanged();
    EXPECT_EQ(keyed.get(), "Start in ko");
    EXPECT_EQ(twin.get(), "Start in ko");
    EXPECT_EQ(replaced.get(), "12");
    EXPECT_EQ(plain.get(), "Wick");
    EXPECT_NE(plain.preferred(), inEnglish) << "set in the Korean face";
  });
}

TEST(Texts, CostNothingWhenTheyStayAsTheyAre) {
  withTexts([](Object& canvas) {
    Text& text = makeText(canvas, {900, 50});
    text.set("24/30");
    // The counter stands still only if setting the same text again counts as no change.
    const uint64_t before = changes.last;
    text.set("24/30");
    EXPECT_EQ(changes.last, before);
    text.set("25/30");
    EXPECT_GT(changes.last, before);
  });
}

TEST(Texts, PaintAllOfOneCopyBelowTheNext) {
  withTexts([](Object& canvas) {
    Text& text = makeText(canvas, {900, 100});
    // Copies are painted in this order, the black one first. Colours are multiplied: white and
    // yellow by the text's magenta give magenta and red.
    text.look = TextLook{{{.top = {0, 0, 0}, .bottom = {0, 0, 0}, .at = {0, -0.1f}, .grow = 0.1f},
                          {.top = {1, 1, 1}, .bottom = {1, 1, 0}}}};
    text.colour = Colour{1, 0, 1};
    text.set("A<color=#00FF00>c</color>");
    Sketch sketch;
    Brush brush(sketch, {});
    text.draw(brush);
    // Two letters in two copies with four corners each. All of the lower copy comes first, so
    // vertices 0 to 7 are black and 8 to 15 coloured.
    ASSERT_EQ(sketch.vertices.size(), 16u);
    // Packed with red in the lowest byte and alpha in the highest.
    const uint32_t black = 0xFF000000, red = 0xFF0000FF, magenta = 0xFFFF00FF, green = 0xFF00FF00;
    // A tint takes the place of the text's colour, and green times white or yellow is green at
    // both ends.
    const uint32_t tops[] = {black, black, magenta, green}, bottoms[] = {black, black, red, green};
    for (size_t i = 0; i < 4; ++i) {
      const Vertex& corner = sketch.vertices[i * 4];
      EXPECT_EQ(corner.colour, tops[i]);
      EXPECT_EQ(corner.second, bottoms[i]);
    }
    EXPECT_LT(sketch.vertices[0].more.y, sketch.vertices[8].more.y);           // the grown copy ends further out
    EXPECT_NEAR(sketch.vertices[8].at.y - sketch.vertices[0].at.y, 3, 0.01f);  // and lies lower
    // Sets the gradient value against the corner's height. Both letters give the same result only
    // when the gradient runs over the line rather than over each letter.
    const auto heightAt = [&](size_t i) { return sketch.vertices[i].more.x * 0.44f * 30 - sketch.vertices[i].at.y; };
    EXPECT_NEAR(heightAt(8), heightAt(12), 0.01f);  // one gradient for letters of any height
  });
}
