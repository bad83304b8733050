// Rich text: what is a tag, and what is shown as it stands.
#include "engine/text/markup.h"

#include <gtest/gtest.h>
#include <unicode/unistr.h>

using namespace engine;

namespace {

std::string hex(const Colour& colour) {
  std::string all = "#";
  for (const float part : {colour.r, colour.g, colour.b, colour.a}) {
    const char* digits = "0123456789ABCDEF";
    // Rounded, since cutting off could lose a step: hex 80 is 128 / 255 as a float and must give
    // 128 again.
    const int byte = int(std::lround(part * 255));
    all += {digits[byte / 16], digits[byte % 16]};
  }
  return all;
}

std::string describe(const Marked& marked) {  // "plain{#FF0000FF}red{}plain"
  std::string all;
  size_t from = 0;
  // Appends the text up to an offset and goes on from there. Offsets count UTF-16 units, so each
  // piece is cut before it becomes UTF-8.
  const auto add = [&](size_t to) {
    icu::UnicodeString(marked.text.data() + from, int32_t(to - from)).toUTF8String(all);
    from = to;
  };
  // A tint lasts until the next one, and one without colour ends it: with only the b coloured in
  // "a b c", they start at 2 and 3.
  for (const Marked::Tint& tint : marked.tints) {
    add(tint.from);
    all += "{" + (tint.colour ? hex(*tint.colour) : "") + "}";
  }
  add(marked.text.size());
  return all;
}

}  // namespace

TEST(RichText, KnowsItsTagsAndShowsAllElse) {
  // A closing tag pairs with the nearest open one, so with two opened and one closed the outer tag
  // stays as text.
  const struct {
    const char *text, *expected;
  } cases[] = {
      {"3 < 4 > 2", "3 < 4 > 2"},
      {"a <color=#96FF08>b</color> c", "a {#96FF08FF}b{} c"},
      {"<color=red>a<color=#00FF0080>b</color>c</color>", "{#FF0000FF}a{#00FF0080}b{#FF0000FF}c{}"},
      {"<color=red>unclosed", "<color=red>unclosed"},
      {"<color=red>a<color=lime>b</color>", "<color=red>a{#00FF00FF}b{}"},
      {"unopened</color>", "unopened</color>"},
      {"<color=nothing>a</color>", "<color=nothing>a</color>"},
      {"<b>bold</b> <q=missing> <color=", "<b>bold</b> <q=missing> <color="},
      {"<color=red>混ざる</color>ไทย", "{#FF0000FF}混ざる{}ไทย"},
      {"broken \xC3", "broken \uFFFD"},
  };
  for (const auto& c : cases) EXPECT_EQ(describe(readMarkup(c.text)), c.expected);
}
