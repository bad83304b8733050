// Clock texts, prices, bytes and other small things done to texts.
#include "game/framework/text.h"

#include <gtest/gtest.h>

#include <set>

#include "game/framework/bytes.h"
#include "game/framework/price.h"
#include "game/framework/times.h"

using namespace game;

// The hours are padded to two digits but not capped: 360000 seconds are 100 hours and show three
// digits, not a day count and a rest.
TEST(Clocks, ShowHoursAndMinutesWithoutWrapping) {
  EXPECT_EQ(Utils::GetSecond3String(0), "00:00:00");
  EXPECT_EQ(Utils::GetSecond3String(3725), "01:02:05");
  EXPECT_EQ(Utils::GetSecond3String(360000), "100:00:00");
  EXPECT_EQ(Utils::GetSecond2String(125), "02:05");
}

TEST(Dates, ComeFromUnixTimesAndGoBack) {
  using namespace std::chrono;
  // January and February 1970 have 31 + 28 = 59 days, so day 59 counted from zero is the first of
  // March. The five seconds left over do not show in a date.
  EXPECT_EQ(Utils::NormalizeTimestamp0(86400 * 59 + 5), "1970-03-01");
  // With true the 60 counts as seconds and the 8 as hours added on top, giving 8h + 1min. With
  // false, on the next line, the same 60 counts as milliseconds.
  EXPECT_EQ(Utils::TimeStamp2DateTime(60, 8, true).time_since_epoch(), 8h + 1min);
  EXPECT_EQ(Utils::TimeStamp2DateTime(60, 0, false).time_since_epoch(), 60ms);
  const sys_time<milliseconds> date(2500ms);
  EXPECT_EQ(Utils::DateTimeToUnixTimestamp(date), 2) << "halves go to the even second";
  EXPECT_EQ(Utils::DateTimeToUnixTimestamp(date, true), 2500);
  // The date passed in adds nothing here: the result is seven seconds after the epoch, not after
  // the date.
  EXPECT_EQ(Utils::UnixTimestampToDateTime(date, 7), sys_seconds(7s));
  // 36 hours are a day and a half, of which the whole day counts. Swapping the two times gives the
  // same 1, not -1.
  EXPECT_EQ(Utils::GetPassDay(0, 36 * 3600), 1);
  EXPECT_EQ(Utils::GetPassDay(36 * 3600, 0), 1);
}

TEST(Prices, KeepTheStyleOfTheStore) {
  // Sign, spacing and decimal mark stay as they were, and a price without decimals gets none: 99
  // times 1.5 is 148.5 and shows as 149. A price with both a thousands mark and decimals, or with
  // no number in it, gives an empty text.
  const struct {
    const char* price;
    float times;
    const char* before;
  } cases[] = {
      {"$4.99", 2, "$9.99"},   {"$5.00", 2, "$10.00"},    {"$5", 2, "$10"},           {"¥99", 1.5f, "¥149"},
      {"4,99 €", 2, "9,99 €"}, {"R$ 2,25", 2, "R$ 4,50"}, {"R$ 5,50", 2, "R$ 11,00"}, {"5,00 €", 2, "10,00 €"},
      {"US$ 1,234.56", 2, ""}, {"free", 2, ""},
  };
  for (const auto& c : cases) EXPECT_EQ(Utils::GetMultiPrice(c.price, c.times), c.before) << c.price;
}

TEST(Texts, AreCutBetweenCharacters) {
  // The limit includes the three dots, so 8 leaves room for five letters.
  EXPECT_EQ(Utils::CutString("abcdefghij", 8), "abcde...");
  EXPECT_EQ(Utils::CutString("abcdefghij", 10), "abcdefghij");
  // Characters are counted, not bytes: two umlauts and three dots make 5, though each umlaut takes
  // two bytes in UTF-8.
  EXPECT_EQ(Utils::CutString("äöüäöü", 5), "äö...");
}

TEST(Ids, AreNeverTheSame) {
  std::set<std::string> ids;
  for (int i = 0; i < 100; ++i) ids.insert(Utils::GenerateUUID());
  EXPECT_EQ(ids.size(), 100u);
  EXPECT_EQ(ids.begin()->size(), 37u);
  EXPECT_EQ(ids.begin()->find_first_not_of("0123456789abcdef"), std::string::npos);
}

TEST(Bytes, TravelAsHexAndAsBits) {
  const std::vector<uint8_t> bytes{0, 255, 65, 66};
  EXPECT_EQ(Utils::ToHexString(bytes), "00FF4142");
  // Reading accepts small and capital digits alike, while writing gives capitals.
  EXPECT_EQ(Utils::StringToByteArray("00fF4142"), bytes);
  EXPECT_EQ(Utils::String2ByteArray(Utils::ByteArray2String(bytes)), bytes);
  // The first eight digits after the y, 01000001, give 65. The 101 before them is too short for a
  // byte, and what follows the 65 adds nothing, not even the eight digits after the space.
  EXPECT_EQ(Utils::String2ByteArray("x101 y0100000110 01000010"), (std::vector<uint8_t>{65}));
  EXPECT_EQ(Utils::String2ByteArray("0101"), std::vector<uint8_t>{});
}
