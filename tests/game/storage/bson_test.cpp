// The format of save files, byte by byte, and how much damage it takes.
#include "game/storage/bson.h"

#include <gtest/gtest.h>

#include "game/spare/record_text.h"
#include "game/storage/bson_text.h"
#include "game/storage/json_text.h"
#include "tests/game/log.h"

using namespace game;
using namespace std::string_literals;

namespace {

enum class Paint : int { Red = 3 };

struct Inner {
  int a = 0;
  static constexpr auto members = std::tuple(FIELDS(Inner, a));
};

struct Everything {
  bool flag = false;
  uint64_t large = 0;
  float real = 0;
  Paint colour{};
  std::string text = "new";
  std::vector<int> numbers;
  std::vector<Inner> parts;
  std::map<std::string, double> named;
  std::optional<Inner> perhaps;
  Bson::DateTime when;
  char16_t letter = 0;
  vec3 place{};

  static constexpr auto members = std::tuple(
      FIELDS(Everything, flag, large, real, colour, text, numbers, parts, named, perhaps, when, letter, place));
};

struct Empty {
  static constexpr std::tuple<> members{};
};

struct Newer {
  std::vector<Inner> unknown{{1}};
  double a = 7;  // was an int
  int b = 8;
  static constexpr auto members = std::tuple(FIELDS(Newer, unknown, a, b));
};
struct Older {
  int b = 0, a = 1;
  static constexpr auto members = std::tuple(FIELDS(Older, b, a));
};

struct Wrapped {
  std::map<int, std::string> places{{0, "a"}, {5, "b"}};
  int twice() const { return 2 * int(places.size()); }
  static constexpr auto members = std::tuple(FIELDS(Wrapped, places, twice));
};

Bson::DateTime at(int64_t milliseconds) { return Bson::DateTime(std::chrono::milliseconds(milliseconds)); }

}  // namespace

TEST(SaveFormat, IsTheOneThatFilesHave) {
  EXPECT_EQ(Bson::ToBson(Empty()), "\x1b\0\0\0\0"s);
  EXPECT_EQ(Bson::ToBson(Inner{5}),
            "\x1b\x07\0\0\0\x01"
            "a\x07\x05\0\0\0"s);
  EXPECT_EQ(Bson::ToBson(std::vector<std::string>{"", "ä"}), "\x11\x06\0\0\0\x10\0\x10\x02\xc3\xa4"s);
  EXPECT_EQ(Bson::ToBson(at(1900)), "\x0e\xe8\x03\0\0\0\0\0\0"s) << "whole seconds";
  EXPECT_EQ(Bson::ToBson(std::string(200, 'x')).substr(0, 3), "\x10\xc8\x01"s);
}

TEST(SaveFormat, BringsBackWhatWasWritten) {
  const Everything written{true,       UINT64_MAX,     0.1f,     Paint::Red, "grün", {1, -2},
                           {{3}, {4}}, {{"pi", 3.14}}, Inner{5}, at(2000),   u'€',   {1, 2, 3}};
  const std::string bytes = Bson::ToBson(written);
  Everything read;
  ASSERT_TRUE(Bson::ToObject(bytes, read));
  EXPECT_EQ(Bson::ToBson(read), bytes);
  EXPECT_EQ(read.letter, u'€');
  EXPECT_EQ(read.parts.at(1).a, 4);

  Everything untouched;
  ASSERT_TRUE(Bson::ToObject(Bson::ToBson(Empty()), untouched));
  EXPECT_EQ(untouched.text, "new") << "absent members keep what they were";
  EXPECT_FALSE(untouched.perhaps);
  EXPECT_FALSE(Bson::ToObject("", untouched));
}

TEST(SaveFormat, StepsOverWhatTheRecordHasNoPlaceFor) {
  const Heard heard;
  Older read;
  ASSERT_TRUE(Bson::ToObject(Bson::ToBson(Newer()), read));
  EXPECT_EQ(read.a, 1);
  EXPECT_EQ(read.b, 8);
  EXPECT_TRUE(heard.has("The type Older doesn't have the property 'unknown'"));
  EXPECT_TRUE(heard.has("Bson type is double, but expect int"));
}

TEST(SaveFormat, RefusesEveryFileThatWasCutShort) {
  const std::string whole = Bson::ToBson(Everything{.text = "ä", .numbers = {1, 2}, .parts = {{3}}});
  for (size_t size = 1; size < whole.size(); ++size) {
    Everything read;
    EXPECT_THROW(Bson::ToObject(whole.substr(0, size), read), Bson::Damaged) << size;
  }
  for (const std::string& bytes : {
           "\x1b\xff\xff\xff\xff"s,                    // a length below 0
           "\x1b\x08\0\0\0\x04text\x10\x7f"s,          // a text that reaches past its object
           "\x1b\x08\0\0\0\x04text\x10\x01\xff"s,      // no UTF-8
           "\x1b\x0b\0\0\0\xff\xff\xff\xff\xff\xff"s,  // a name without end
       }) {
    Everything read;
    EXPECT_THROW(Bson::ToObject(bytes, read), Bson::Damaged);
  }
}

TEST(SaveFormat, NoticesEachBitThatWasTurnedOver) {
  const std::string record = Bson::ToBson(Everything{.text = "ä", .numbers = {1, 2}, .parts = {{3}}});
  std::string file = Bson::withDigest(record);
  EXPECT_EQ(Bson::withoutDigest(file), record);
  EXPECT_EQ(Bson::withoutDigest(record), record) << "written by an earlier version";
  for (size_t bit = 0; bit < 8 * file.size(); ++bit) {
    file[bit / 8] ^= char(1 << bit % 8);
    EXPECT_THROW(Bson::withoutDigest(file), Bson::Damaged) << bit;
    file[bit / 8] ^= char(1 << bit % 8);
  }
}

TEST(RecordsAsJson, AreReadByName) {
  EXPECT_EQ(ToJson(Wrapped()), R"({"places":{"0":"a","5":"b"},"twice":4})");
  EXPECT_EQ(FromJson<Wrapped>(R"({"places":{"3":"c","x":"d"},"twice":9,"more":[]})").places,
            (std::map<int, std::string>{{3, "c"}}));
  for (const char* unreadable : {"", "null", "[1", "7", R"({"places":3})"}) {
    EXPECT_EQ(FromJson<Inner>(unreadable).a, 0) << unreadable;
  }
  for (const char* edited : {R"({"a":99999999999})", R"({"a":2147483647})", R"({"a":-2147483648})"}) {
    EXPECT_EQ(FromJson<Inner>(edited).a, 0) << "it doesn't fit";
  }
}

TEST(RecordsAsOneLine, ComeBackWhole) {
  const std::string line = FormatHelper::ObjectToString(Wrapped());
  EXPECT_EQ(line.find('\n'), line.npos);
  EXPECT_EQ(ToJson(FormatHelper::StringToObject<Wrapped>(line).value()), ToJson(Wrapped()));
  const Heard heard;
  for (const std::string& damaged : {std::string(), std::string("no base64 !"), line.substr(0, line.size() - 8)}) {
    EXPECT_FALSE(FormatHelper::StringToObject<Wrapped>(damaged)) << damaged;
  }
}

TEST(SaveFilesAsText, AreMadeFromItAgain) {
  const std::string bytes = Bson::ToBson(Everything{
      true, 1, 0.1f, Paint::Red, "a \"b\"\n", {1, -2}, {{3}}, {{"two words", NAN}}, {}, at(2000), u'€', {1, 2.5f, 3}});
  const std::string text = Bson::toText(bytes);
  EXPECT_EQ(
      text,
      "object\n  flag bool 1\n  large ulong 1\n  real float 0.1\n  colour Enum 3\n  text string \"a \\\"b\\\"\\n\"\n"
      "  numbers Array\n    int 1\n    int -2\n  parts Array\n    object\n      a int 3\n"
      "  named object\n    \"two words\" double nan\n  when DateTime 2000\n  letter char \"€\"\n"
      "  place vector3 1 2.5 3\n");
  EXPECT_EQ(Bson::fromText(text), bytes);
}

TEST(SaveFilesAsText, NameTheLineOfAMistake) {
  const struct {
    const char *text, *mistake;
  } cases[] = {
      {"object\n  a int 1.5", "line 2: \"1.5\" doesn't fit"}, {"object\n  a thing 1", "line 2: there is no kind thing"},
      {"object\n    a int 1", "line 2: too far in"},          {"object\n  a int 1 2", "line 2: more than int holds"},
      {"object\n  a", "line 2: something is missing"},        {"int 1\nint 2", "line 2: nothing belongs here"},
  };
  for (const auto& c : cases) {
    try {
      Bson::fromText(c.text);
      FAIL() << c.mistake;
    } catch (const std::runtime_error& mistake) {
      EXPECT_STREQ(mistake.what(), c.mistake);
    }
  }
}
