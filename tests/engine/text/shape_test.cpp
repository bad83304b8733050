// Texts as glyphs: where lines end, in which order they are read and drawn, and which face draws what.
#include "engine/text/shape.h"

#include <gtest/gtest.h>
#include <unicode/unistr.h>

#include "engine/base/files.h"

using namespace engine;

namespace {

// These are fonts, not faces: shaping picks a face by script, so the last one may give Dosis or
// NotoSansCJK.
const char* fontOf(const std::string& language) {
  if (language == "ja") return "Fonts/MochiyPopOne-Regular";
  return language == "ko" ? "Fonts/Jua-Regular" : "Fonts/Alibaba-PuHuiTi-Heavy";
}

struct Sample {
  Marked text;
  Shaped shaped;
  Sample(const char* language, const char* words, bool counts = false) : text(readMarkup(words)) {
    setContentFolder("build/content");
    // Done in the body, since load needs the content folder to be set first.
    shaped = shape(text, voiceOf(*load<Font>(fontOf(language)), language, false), counts);
  }
  // Turns glyph numbers back into text offsets. The line's last is one past its end, and a number
  // past all glyphs means the end of the text. The space or line break that ends a line is trimmed
  // off.
  std::string line(const TextLine& line) const {
    const auto& glyphs = shaped.glyphs;
    const size_t from = line.first < glyphs.size() ? glyphs[line.first].at : text.text.size();
    const size_t to = line.last < glyphs.size() ? glyphs[line.last].at : text.text.size();
    return utf8(icu::UnicodeString(text.text.data() + from, int32_t(to - from)).trim());
  }
  std::string drawn() const {  // the letters of the first line, from left to right
    icu::UnicodeString all;
    // A room of 99 keeps the sample on one line. Each glyph gives one UTF-16 unit, so this suits
    // only samples where each letter has its own glyph.
    for (const Glyph& glyph : placed(shaped, linesOf(shaped, 99).front())) all += text.text[glyph.at];
    return utf8(all);
  }
  static std::string utf8(const icu::UnicodeString& text) {
    std::string all;
    return text.toUTF8String(all);
  }
};

}  // namespace

TEST(Lines, EndWhereReadersExpectIt) {
  // In the Chinese sample four letters would fill the room of 4, but the comma mustn't begin a
  // line, so 戏 moves down with it. An empty line in the middle is kept, while a break at the very
  // end, as in the first Thai sample, adds none.
  const struct {
    const char *language, *text;
    float room;  // in font sizes
    const char* expected;
  } cases[] = {
      {"en", "Dew makes you stronger. Pick it up!", 7, "Dew makes you|stronger. Pick it|up!"},
      {"en", "one\ntwo\n\nthree", 99, "one|two||three"},
      {"en", "Gewitterwolke", 3, "Gewitt|erwolk|e"},
      {"fr", "Ramasse-la !", 4.5f, "Ramasse-|la !"},
      {"tr", "daha uzun (+%10)", 6.5f, "daha uzun|(+%10)"},
      {"zh-CN", "开始游戏，即表示同意。", 4, "开始游|戏，即表|示同意。"},
      {"ja", "露を集めると強くなる。", 6, "露を集めると|強くなる。"},
      {"ko", "이슬을 모으면 강해져요", 5, "이슬을|모으면|강해져요"},
      {"th", "อย่างไร\nโปรดอ่านว่า\n", 9, "อย่างไร|โปรดอ่านว่า"},
      {"th", "โปรดอ่านว่าเราดูแลข้อมูล", 6, "โปรดอ่านว่า|เราดูแลข้อมูล"},
      {"th", "ความเสียหาย +10%, จำนวนนัด +2", 12, "ความเสียหาย +10%,|จำนวนนัด +2"},  // words, but one phrase
      {"ar", "اقرأ من فضلك كيف نتعامل", 7, "اقرأ من فضلك|كيف نتعامل"},
  };
  for (const auto& c : cases) {
    const Sample sample(c.language, c.text);
    std::string lines;
    for (const TextLine& line : linesOf(sample.shaped, c.room)) {
      EXPECT_LE(line.width, c.room + 0.01f) << c.text;
      lines += sample.line(line) + "|";
    }
    EXPECT_EQ(lines, std::string(c.expected) + "|");
  }
}

TEST(Lines, LeaveNoWordAloneWhenTheyAreEven) {
  const Sample sample("en", "You are short of diamonds. Visit the shop?");
  const auto last = [&](const std::vector<TextLine>& lines) { return sample.line(lines.back()); };
  // Filled one after the other, the lines leave a single word over. Evened out, there are two, and
  // the break comes after "You are short of".
  EXPECT_EQ(last(linesOf(sample.shaped, 17)), "shop?");
  const std::vector<TextLine> even = evenLinesOf(sample.shaped, 17);
  EXPECT_EQ(even.size(), 2);
  EXPECT_EQ(last(even), "diamonds. Visit the shop?");
}

TEST(Lines, AreDrawnFromLeftToRight) {
  // The language sets the direction of mixed text: the same words put Wick at the right in Arabic
  // and at the left in English. Without an Arabic letter, as in 24/30 HP, the line runs left to
  // right even in Arabic.
  const struct {
    const char *language, *text, *expected;
  } cases[] = {
      {"en", "Wick wins", "Wick wins"},
      {"ar", "الهجوم", "موجهلا"},
      {"ar", "الهجوم +15%", "+15% موجهلا"},  // numbers keep their order
      {"ar", "من 2024-01-05", "2024-01-05 نم"},
      {"ar", "Wick يلعب", "بعلي Wick"},  // the sentence is Arabic, though it begins with a name
      {"ar", "24/30 HP", "24/30 HP"},
      {"en", "Wick يلعب", "Wick بعلي"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Sample(c.language, c.text).drawn(), c.expected);
  }
}

TEST(Letters, OfOneScriptShareAFace) {
  // The number after the colon is a face within the collection and depends on the language: 勝利
  // takes 0 in Japanese and 1 in Korean.
  const struct {
    const char *language, *text, *face;
  } cases[] = {
      {"en", "Level up!", "Dosis-ExtraBold.otf"},
      {"en", "Nguyễn", "NotoSans-Bold.ttf"},  // one letter that Dosis lacks changes the face of the whole name
      {"en", "简体", "NotoSansCJK-Bold.ttc:2"},
      {"ja", "勝利", "NotoSansCJK-Bold.ttc:0"},
      {"ko", "한국어", "BMJUA_ttf.ttf"},
      {"ko", "勝利", "NotoSansCJK-Bold.ttc:1"},  // the Korean face has only empty glyphs for these
      {"ko", "ไทย", "NotoSansThai-Bold.ttf"},
      {"ru", "24/30", "Dosis-ExtraBold.otf"},
      {"vi", "+18.4K", "Dosis-ExtraBold.otf"},
      {"vi", "Monster", "NotoSans-Bold.ttf"},
  };
  for (const auto& c : cases) {
    for (const Glyph& glyph : Sample(c.language, c.text).shaped.glyphs) {
      EXPECT_EQ(glyph.face, findFace(c.face)) << c.text;
      // Glyph 0 is what a face draws for letters it lacks.
      EXPECT_NE(glyph.index, 0u) << c.text;
    }
  }
}

TEST(Figures, TakeTheSameRoomWhereTheyCount) {
  const auto width = [](const char* text, bool counts) { return Sample("en", text, counts).shaped.words[0].width; };
  // Left alone, the figures differ in width; when they count, they share one, so that a running
  // clock keeps its place.
  EXPECT_LT(width("11:11", false), width("08:08", false));
  EXPECT_FLOAT_EQ(width("11:11", true), width("08:08", true));
}
