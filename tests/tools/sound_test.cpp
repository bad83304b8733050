// The synthesiser, the measurements of its sounds, and the reader of scores. Playing a score needs FluidSynth and isn't
// tested here.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numbers>

#include "tools/sound/measure.h"
#include "tools/sound/score.h"
#include "tools/sound/synth.h"

using namespace sound;

// Each recipe must measure as the words beside it say, and every sound must have the same
// loudness, whatever its recipe.
TEST(Recipes, SoundAsTheySay) {
  const struct {
    const char *recipe, *words;
  } cases[] = {{"noise 3000 60 + wood 1800 40", "short bright"},
               {"drum 150>60 360 drive3 + noise 420>180 240", "low falls"},
               {"sine 720>1150 50 in6", "short rises"},
               {"bell c5,e5,g5/80 600 + room 300 v.5", "long rises"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.recipe);
    const Measures m = measure(synthesise(c.recipe));
    std::istringstream words(c.words);
    // Reads one word at a time, and each must hold by itself.
    for (std::string word; words >> word;) EXPECT_TRUE(is(word, m)) << word;
    EXPECT_NEAR(m.loudness, -18, 1);
    // Full scale is 1, so this leaves a little room at the loudest sample.
    EXPECT_LT(m.peak, 0.96f);
    EXPECT_LT(std::max(m.begin, m.end), 0.01f) << "clicks at an end";
  }
}

TEST(Recipes, KeepToTheirTimes) {
  // A tone of 100 ms starts at 50 ms and again 300 ms later. It sounds from 50 to 150 and from 350
  // to 450 ms, which makes 0.45 seconds in all.
  const Samples twice = synthesise("sine 500 100 x2/300 @50");
  EXPECT_EQ(twice.size(), size_t(0.45 * Rate));
  // Looks at the 20 ms from this second on. The four times below lie before the first tone, in it,
  // between the two, and in the second.
  const auto loud = [&](double second) {
    return loudest({&twice[size_t(second * Rate)], &twice[size_t((second + 0.02) * Rate)]}) > -60;
  };
  EXPECT_FALSE(loud(0.02));
  EXPECT_TRUE(loud(0.06));
  EXPECT_FALSE(loud(0.25));
  EXPECT_TRUE(loud(0.36));
}

// Each recipe has one wrong word, and the message must contain it, whether it is the name of a
// sound, a pitch, a number or an option.
TEST(Recipes, NameTheWordThatIsWrong) {
  const struct {
    const char *recipe, *word;
  } cases[] = {{"flute 500 80", "flute"}, {"sine h5 80", "h5"},           {"sine 0 80", "0"},
               {"sine 99x 80", "99x"},    {"sine 500 80 wide3", "wide3"}, {"sine 500 80 x3", "x3"}};
  for (const auto& c : cases)
    EXPECT_THAT([&] { synthesise(c.recipe); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(c.word)));
}

TEST(Loudness, AgreesWithTheStandard) {
  // A full-scale sine of 997 Hz is the reference of ITU-R BS.1770: in one channel it measures
  // -3.01.
  Samples tone(Rate * 2);
  for (size_t i = 0; i < tone.size(); ++i) tone[i] = float(std::sin(2 * std::numbers::pi * 997 * double(i) / Rate));
  EXPECT_NEAR(overall({&tone, 1}), -3.01f, 0.05f);
  const Samples both[] = {tone, tone};
  // The same tone in a second channel doubles the power, which adds 10 * log10(2) = 3.01 and gives
  // 0.
  EXPECT_NEAR(overall(both), 0, 0.05f);
}

TEST(Scores, GiveEachWordItsTimeAndTone) {
  // Two bars of four beats. The first has two chords of two beats each, the second has one.
  const Score score = readScore(
      "as Music/Test\n"
      "part tune 10\n"
      "part bass 32 low e1\n"
      "part taps drums\n"
      "section A\n"
      "  chords C Am | F/A\n"
      "  tune   c4 d4 e4 . | - f#4+bb4 - -\n"
      "  bass   R F 1 23\n"
      "  taps   k\n"
      "form A\n");
  using Heard = std::vector<std::tuple<double, double, int>>;
  // Start and length are in beats, the key is a MIDI number: c4 is 60.
  const auto heard = [&](int part) {
    Heard notes;
    for (const Note& note : score.parts[part].notes) notes.push_back({note.start, note.length, note.key});
    return notes;
  };
  EXPECT_EQ(score.length, 8);
  // A dot is silence, and a dash continues what was before. So the dash at beat 4 continues the
  // silence, and the two after f#4+bb4 stretch both notes to three beats.
  EXPECT_EQ(heard(0), (Heard{{0, 1, 60}, {1, 1, 62}, {2, 1, 64}, {5, 3, 66}, {5, 3, 70}}));
  // The bass has one bar, which is repeated over the chords of the second. R is the chord's bass,
  // so a1 for F/A, and F its fifth. Digits count the chord's notes upwards from e1, the lowest
  // allowed: for Am 1 is e1, and 23 is a1 and c2 together.
  EXPECT_EQ(heard(1), (Heard{{0, 1, 36},
                             {1, 1, 31},
                             {2, 1, 28},
                             {3, 1, 33},
                             {3, 1, 36},  // c2 g1, e1 a1+c2
                             {4, 1, 33},
                             {5, 1, 36},
                             {6, 1, 29},
                             {7, 1, 33},
                             {7, 1, 36}}));  // a1 c2, f1 a1+c2
  // A single hit fills its bar, and the bar repeats too.
  EXPECT_EQ(heard(2), (Heard{{0, 4, 36}, {4, 4, 36}}));
}

TEST(Scores, VaryWhatTheyHave) {
  const Score score = readScore(
      "part tune 10\npart horn 60\npart taps drums\n"
      "section A\n chords C\n tune c5 e5\n taps k\n"
      "section B from A\n horn like tune lower\n tune .\n"
      "form A+3 B\n");
  const auto keys = [&](size_t part) {
    std::vector<int> found;
    for (const Note& note : score.parts[part].notes) found.push_back(note.key);
    return found;
  };
  // A+3 raises c5 and e5, 72 and 76, by three. Section B adds nothing, since its own line silences
  // the tune.
  EXPECT_EQ(keys(0), (std::vector{75, 79}));
  // The horn copies the tune as section A has it, an octave lower: 72 and 76 become 60 and 64. The
  // +3 applies to A alone.
  EXPECT_EQ(keys(1), (std::vector{60, 64}));
  // B takes its drums from A, and drums aren't transposed: 36 is an instrument there, not a pitch.
  EXPECT_EQ(keys(2), (std::vector{36, 36}));
}

TEST(Scores, NameTheLineThatIsWrong) {
  const struct {
    const char *line, *complaint;
  } cases[] = {{"tune c4 | d4 | e4", "3 bars"}, {"flute c4", "flute"}, {"tune c4 x", "no note"}};
  // The chords fill two bars, so a part with three doesn't fit. The other two lines name an
  // unknown part and an unknown note.
  for (const auto& c : cases)
    EXPECT_THAT([&] { readScore(std::string("part tune 10\nform A\nsection A\nchords C | G\n") + c.line); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(c.complaint)));
}
