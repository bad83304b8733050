// Random numbers, curves, colours and files.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/curve.h"
#include "engine/base/files.h"
#include "engine/base/maths.h"
#include "engine/base/random.h"

using namespace engine;

TEST(Chance, StaysInItsBoundsAndRepeats) {
  Random one(7), two(7);
  bool low = false, high = false;
  for (int i = 0; i < 1000; ++i) {
    // The upper bound is excluded and the order of the bounds doesn't matter, so both calls draw
    // from 2, 3 and 4.
    const int value = one.pick(5, 2);  // reversed
    EXPECT_EQ(value, two.pick(2, 5));
    EXPECT_GE(value, 2);
    EXPECT_LT(value, 5);
    low |= value == 2;
    high |= value == 4;
    EXPECT_LE(glm::length(one.inDisc()), 1.0001f);
    // Draws as much as the other generator did, or the two would be out of step in the next round.
    two.inDisc();
  }
  EXPECT_TRUE(low && high);
  EXPECT_EQ(one.pick(3, 3), 3);
  // The width of this range is 4294967294, which doesn't fit into an int.
  EXPECT_LT(one.pick(-2147483647, 2147483647), 2147483647);
}

TEST(Curves, PassThroughTheirKeysAndHoldTheEnds) {
  const Curve pop{{{0, 0, 0, 3}, {0.6f, 1.1f, 0, 0}, {1, 1, 0, 0}}};
  // 0.8 lies halfway between the last two keys, whose slopes are 0, so the value is the mean of
  // 1.1 and 1. Times before the first and after the last key get the values of those keys.
  const struct { float time, value; } cases[] = {{-1, 0}, {0, 0}, {0.6f, 1.1f}, {0.8f, 1.05f}, {1, 1}, {9, 1}};
  for (const auto& c : cases) EXPECT_NEAR(pop.at(c.time), c.value, 1e-5f) << c.time;
  EXPECT_GT(pop.at(0.1f), 0.25f) << "starts with its slope";
}

TEST(Colours, ComeInFourFormsOrByName) {
  EXPECT_EQ(parseColour("#fff"), (Colour{1, 1, 1, 1}));
  EXPECT_EQ(parseColour("#FF000000"), (Colour{1, 0, 0, 0}));
  EXPECT_EQ(parseColour("red"), (Colour{1, 0, 0, 1}));
  for (const char* wrong : {"", "#", "#12345", "#gggggg", "reddish"}) EXPECT_FALSE(parseColour(wrong)) << wrong;
}

TEST(Files, AreReplacedAsAWhole) {
  const auto folder = std::filesystem::temp_directory_path() / ("files-" + std::to_string(::getpid()));
  ASSERT_TRUE(writeFile(folder / "a/b", "first"));
  // The length is given because a plain literal would end at the zero byte, after "se".
  ASSERT_TRUE(writeFile(folder / "a/b", std::string("se\0cond", 7)));
  EXPECT_EQ(readFile(folder / "a/b"), std::string("se\0cond", 7));
  EXPECT_FALSE(writeFile(folder / "a", "a folder stands there"));
  // The two entries are the folder a and the file b in it; a temporary file left behind would make
  // three.
  EXPECT_EQ(std::distance(std::filesystem::recursive_directory_iterator(folder), {}), 2) << "nothing is left beside it";
  EXPECT_FALSE(readFile(folder / "missing"));
  std::filesystem::remove_all(folder);
}
