/*
 * Parses numbers strictly and shortens large ones for display. The parsing functions all rest on
 * parse(), and differ only in what happens on failure: a result of false, a fallback, a logged and
 * skipped piece, or an exception. FormatNumber() and GetFormatNumberKey() choose from the same
 * table through formOf(), which keeps the key in step with the text.
 */
#include "game/framework/numbers.h"

#include <charconv>
#include <cmath>

#include "engine/base/strings.h"
#include "game/framework/format.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"

namespace game {

namespace {

template <class T>
bool parse(std::string_view text, T& value) {
  // After a failure the caller's variable holds 0, not its earlier value.
  value = 0;
  text = trim(text);
  const bool plus = text.starts_with('+');
  // std::from_chars doesn't accept a leading plus, so it is removed here.
  if (plus) text.remove_prefix(1);
  const size_t digit = !plus && text.starts_with('-') ? 1 : 0;
  if (digit >= text.size() || std::string_view("0123456789.").find(text[digit]) == std::string_view::npos)
    return false;  // rejects "inf" and "+-1"
  T read = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  // Fails for numbers that don't fit the type and for leftover text: as an integer, "1.5" stops at
  // the point and is refused.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = read;
  return true;
}

template <class T>
T parseOr(std::string_view text, T fallback) {
  T value;
  return parse(text, value) ? value : fallback;
}

// Truncates toward zero: -1.29 with factor 10 becomes -12 and then -1.2.
float cut(float value, float factor) { return std::trunc(value * factor) / factor; }

// How FormatNumber shows numbers of at least `from`: truncated to a multiple of `step`, divided, and with a suffix.
struct NumberForm {
  int64_t from, step, divisor;
  const char *look, *mark;
};
// Must stay sorted from the largest `from` down, since formOf() takes the first entry that fits.
// An empty `look` means that only the whole part is shown.
constexpr NumberForm forms[] = {
    {10'000'000'000, 100'000'000, 1'000'000'000, "0.#", "B"},
    {1'000'000'000, 100'000, 1'000'000, "", "M"},
    {10'000'000, 100'000, 1'000'000, "0.#", "M"},
    {1'000'000, 100, 1'000, "", "K"},
    {10'000, 100, 1'000, "0.#", "K"},
};

const NumberForm* formOf(int64_t num) {
  for (const NumberForm& form : forms) {
    if (num >= form.from) return &form;
  }
  // Small numbers have no form, and neither do negative ones, so -12345 is written in full.
  return nullptr;
}

}  // namespace

std::string Utils::FormatNumber(int64_t num) {
  const NumberForm* form = formOf(num);
  if (!form) return std::to_string(num);
  // For 12'345 the step 100 leaves 12'300, and the divisor 1'000 makes it 12.3, shown as "12.3K".
  const double shown = FormatNumberValue(num, form->step, form->divisor);
  std::string text;
  if (*form->look) {
    Arg(shown).appendTo(text, form->look);
  } else {
    // Drops the rest that the step left: 1'234'567 becomes 1234.5 and is shown as "1234K".
    Arg(int64_t(shown)).appendTo(text);
  }
  return text += form->mark;
}

double Utils::FormatNumberValue(int64_t num, int64_t valueA, int64_t valueB) {
  // The remainder is taken off as an integer, before the division, so nothing can round up. valueA
  // must not be 0.
  return double(num - num % valueA) / double(valueB);
}

int64_t Utils::GetFormatNumberKey(int64_t num) {
  const NumberForm* form = formOf(num);
  // 12'345 and 12'399 share the key 12'300. For whole forms the key is finer than the text:
  // 1'234'500 and 1'234'600 differ, but both read "1234K".
  return form ? num - num % form->step : num;
}

float Utils::GetFloat1(float f) { return cut(f, 10); }
float Utils::GetFloat2(float f) { return cut(f, 100); }
float Utils::GetFloat3(float f) { return cut(f, 1000); }
// Results beyond the range of int become its nearest limit, and not-a-number becomes 0.
int Utils::Ceil(float value) { return saturated<int>(std::ceil(value)); }
int Utils::Floor(float value) { return saturated<int>(std::floor(value)); }

bool Utils::TryParseInt(std::string_view str, int& value) { return parse(str, value); }
bool Utils::TryParseFloat(std::string_view str, float& value) { return parse(str, value); }
// The fallback's type decides what is parsed: 0 makes it an int, so "1.5" gives 0.
float Utils::ParseInt(std::string_view str) { return float(parseOr(str, 0)); }
float Utils::ParseFloat(std::string_view str) { return parseOr(str, 0.f); }

bool GameTools::TryParseToInt(std::string_view text, int& value) { return parse(text, value); }
bool GameTools::TryParseToLong(std::string_view text, int64_t& value) { return parse(text, value); }
bool GameTools::TryParseToFloat(std::string_view text, float& value) { return parse(text, value); }
bool GameTools::TryParseToDouble(std::string_view text, double& value) { return parse(text, value); }
int GameTools::ParseToInt(std::string_view text, int fallback) { return parseOr(text, fallback); }
int64_t GameTools::ParseToLong(std::string_view text, int64_t fallback) { return parseOr(text, fallback); }
float GameTools::ParseToFloat(std::string_view text, float fallback) { return parseOr(text, fallback); }
double GameTools::ParseToDouble(std::string_view text, double fallback) { return parseOr(text, fallback); }

std::vector<int> GameTools::GetListInt(std::string_view str, char splitChar) {
  std::vector<int> list;
  for (const std::string_view piece : split(str, splitChar)) {
    int value;
    if (parse(piece, value)) {
      list.push_back(value);
    } else {
      // Names the whole text, once for each bad piece; "1,x,3" logs one error and still returns 1
      // and 3.
      GLog::LogError("GameTools.GetListInt[{0}] try parse int error", str);
    }
  }
  return list;
}

std::vector<int> ConvertExtension::Convert_Str2IntArray(std::string_view str) {
  std::vector<int> list;
  for (const std::string_view piece : split(str, ',')) {
    int value;
    // Unlike GetListInt(), one bad piece discards the whole list.
    if (!parse(piece, value)) throw FormatError("no integer: \"" + std::string(piece) + "\"");
    list.push_back(value);
  }
  return list;
}

std::vector<std::vector<int>> ConvertExtension::Convert_StrArray2ListIntArray(const std::vector<std::string>& strs) {
  std::vector<std::vector<int>> lists;
  for (const std::string& str : strs) lists.push_back(Convert_Str2IntArray(str));
  return lists;
}

}  // namespace game
