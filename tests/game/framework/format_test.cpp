/*
 * Checks how values become text and text becomes values. Tables of inputs go through the
 * formatter, the shortener of large numbers and the parsers, and the results must match exactly.
 * Failures are part of the contract: a broken format comes back unchanged with one line in the
 * log, and an unreadable number gives the fallback.
 */
#include "game/framework/format.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "game/framework/numbers.h"

using namespace game;

namespace {

struct Worded {
  std::string ToString() const { return "thing"; }
};

}  // namespace

TEST(Formats, FillTheirPlaces) {
  using Utils::FormatString;
  // Halves round away from zero, so 7.25 gives 7.3. Rounding starts from the short decimal text of
  // a number: 0.35f is stored slightly below 0.35 and still gives 0.4. A negative number that
  // rounds to zero loses its sign, and doubled braces stand for one.
  const struct {
    std::string text;
    const char* expected;
  } cases[] = {
      {FormatString("{1} of {0}", 3, "two"), "two of 3"},
      {FormatString("{{{0}}}", 1), "{1}"},
      {FormatString("{0:D3} {0:D1} {1:D3} {2:X2}", 7, -7, uint8_t(10)), "007 7 -007 0A"},
      {FormatString("{0:00} {0:0.0} {0:0.}", 7.25), "07 7.3 7"},
      {FormatString("{0:0.##} {1:0.##} {2:0.##}", 1.5, 2.0, 0.125f), "1.5 2 0.13"},
      {FormatString("{0:0.#} {1:0.0}", 0.35f, -0.04), "0.4 0.0"},
      {FormatString("{0} {1} {2} {3}", 0.1f, 1e20, true, INT64_MIN), "0.1 1e+20 True -9223372036854775808"},
      {FormatString("{0} {1} {2}", vec3(1, 2.5f, -3), 'x', Worded()), "(1, 2.5, -3) x thing"},
      {Utils::GetString(12.5, "K", 3), "12.5K3"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Formats, ThatCannotBeFilledAreReturnedAndLogged) {
  std::vector<std::string> logged;
  onLog = Delegate<Severity, std::string>::with({}, [&](Severity, const std::string& line) { logged.push_back(line); });
  for (const char* broken : {"{1}", "{", "}", "{}", "{x}", "{0", "{0:Q}", "{-1}"}) {
    EXPECT_EQ(Utils::FormatString(broken, 5), broken);
    // This has to stop the test on failure, because the next line reads the first entry.
    ASSERT_EQ(logged.size(), 1u) << broken;
    EXPECT_TRUE(logged[0].starts_with("Utils.FormatString error : ")) << logged[0];
    logged.clear();
  }
  onLog.clear();
}

// The unit changes at ten of the next one, so 9999999 is still counted in K. The key cuts to a
// tenth of the unit: 12050 becomes 12000. The text drops that tenth from 1000 units on, so the key
// 9999900 reads 9999K.
TEST(Numbers, AreShortenedByCutting) {
  const struct {
    int64_t number, key;
    const char* text;
  } cases[] = {
      {-25000, -25000, "-25000"},
      {9999, 9999, "9999"},
      {10000, 10000, "10K"},
      {12050, 12000, "12K"},
      {12345, 12300, "12.3K"},
      {999999, 999900, "999.9K"},
      {1000000, 1000000, "1000K"},
      {9999999, 9999900, "9999K"},
      {10000000, 10000000, "10M"},
      {999999999, 999900000, "999.9M"},
      {1234567890, 1234500000, "1234M"},
      {10000000000, 10000000000, "10B"},
      {12345678901, 12300000000, "12.3B"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Utils::FormatNumber(c.number), c.text);
    EXPECT_EQ(Utils::GetFormatNumberKey(c.number), c.key);
  }
  EXPECT_EQ(Utils::GetFloat2(-1.239f), -1.23f);
}

// Blanks around a number and one leading plus are accepted. 3000000000 does not fit an int, so it
// is read only as a double.
TEST(Numbers, AreReadOnlyFromWholeTexts) {
  const struct {
    const char* text;
    int asInt;
    double asDouble;
  } cases[] = {
      {"12", 12, 12},          {" +7\t", 7, 7},   {"-3", -3, -3},  {"1.5", -1, 1.5},
      {"1.5e3", -1, 1500},     {"1,000", -1, -1}, {"12a", -1, -1}, {"", -1, -1},
      {"+-1", -1, -1},         {"nan", -1, -1},   {"inf", -1, -1}, {"-", -1, -1},
      {"3000000000", -1, 3e9}, {".5", -1, 0.5},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(GameTools::ParseToInt(c.text, -1), c.asInt) << c.text;
    EXPECT_EQ(GameTools::ParseToDouble(c.text, -1), c.asDouble) << c.text;
  }
  int value = 5;
  EXPECT_FALSE(Utils::TryParseInt("12a", value));
  // A failed try overwrites the old value with 0.
  EXPECT_EQ(value, 0);
  EXPECT_EQ(GameTools::GetListInt("1;x; 3", ';'), (std::vector{1, 3}));
  EXPECT_EQ(ConvertExtension::Convert_Str2IntArray("1,2,3"), (std::vector{1, 2, 3}));
  // This conversion throws on an empty piece, while GetListInt above skips what it cannot read.
  EXPECT_THROW(ConvertExtension::Convert_Str2IntArray("1,,3"), std::invalid_argument);
}
