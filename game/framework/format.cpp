/*
 * Fills numbered places in a text. AppendFormat copies the plain parts and passes the content of
 * each pair of braces to appendPlace, which picks the value and lets Arg::appendTo write it
 * according to its kind. Numbers end in one of three writers: shortest form, padded integer, or
 * pattern. Mistakes in the format are thrown as FormatError, and FormatList is where they turn
 * into a log entry.
 */
#include "game/framework/format.h"

#include <charconv>
#include <cmath>

#include "engine/base/log.h"

namespace game {

namespace {

constexpr double PlainFrom = 1e-5, PlainBelow = 1e15;  // numbers outside this range get an exponent

std::string unknown(std::string_view look) { return "unknown number format " + std::string(look); }

template <class Number, class... Form>
void appendChars(std::string& out, Number value, Form... form) {
  // Holds the longest results needed here: the 20 digits of a 64-bit integer, or a shortest
  // decimal.
  char buffer[64];
  const auto end = std::to_chars(buffer, buffer + sizeof buffer, value, form...).ptr;
  out.append(buffer, end);
}

template <class Float>
void appendShortest(std::string& out, Float value) {
  if (value == 0) {
    out += '0';  // also for negative zero
  } else if (std::abs(value) >= Float(PlainFrom) && std::abs(value) < Float(PlainBelow)) {
    appendChars(out, value, std::chars_format::fixed);
  } else {
    // NaN and infinity end here too, since they fail the range test.
    appendChars(out, value);
  }
}

void appendPadded(std::string& out, bool negative, uint64_t size, size_t digits, int base) {
  char buffer[64];
  const auto end = std::to_chars(buffer, buffer + sizeof buffer, size, base).ptr;
  // The sign doesn't count as a digit: -7 with three digits becomes -007.
  if (negative) out += '-';
  const size_t count = size_t(end - buffer);
  if (count < digits) out.append(digits - count, '0');
  for (const char* c = buffer; c != end; ++c) out += char(base == 16 ? std::toupper(*c) : *c);
}

// The look must not be empty, since its first character is read.
bool isInteger(std::string_view look) { return std::string_view("DdXx").find(look[0]) != std::string_view::npos; }

void appendInteger(std::string& out, bool negative, uint64_t size, std::string_view look) {
  // Stays 1 for an empty look or a bare "D", which means no padding.
  size_t digits = 1;
  if (look.size() > 1) {
    const char* end = look.data() + look.size();
    if (std::from_chars(look.data() + 1, end, digits).ptr != end) throw FormatError(unknown(look));
  }
  const bool hex = !look.empty() && std::toupper(look[0]) == 'X';
  if (hex && negative) throw FormatError("a negative number has no hexadecimal form");
  appendPadded(out, negative, size, digits, hex ? 16 : 10);
}

// Patterns such as 0.0#. Float keeps the precision of the original number, so that 0.35f rounds to 0.4.
template <class Float>
void appendPattern(std::string& out, Float value, std::string_view look) {
  if (look.find_first_not_of("0#.") != std::string_view::npos) throw FormatError(unknown(look));
  const size_t point = std::min(look.find('.'), look.size());
  const std::string_view decimals = look.substr(std::min(point + 1, look.size()));
  const Float scale = std::pow(Float(10), Float(decimals.size()));
  // 0.35f * 10 is 3.5 as a float and rounds to 4. Converted to double first, it would be slightly
  // below 3.5 and round to 3.
  const Float rounded = std::round(value * scale);
  // Written as a negation so that NaN is caught as well. Below the limit, the conversion to
  // uint64_t further down can't overflow.
  if (!(std::abs(rounded) < Float(PlainBelow))) return appendShortest(out, value);

  std::string digits;  // digits of the scaled number, with at least as many zeros as the pattern needs
  const size_t whole = size_t(std::count(look.begin(), look.begin() + std::ptrdiff_t(point), '0'));
  appendPadded(digits, false, uint64_t(std::abs(rounded)), whole + decimals.size(), 10);
  // 1.5 with "0.0#" is scaled to 150. The last digit is 0 and its place a "#", so one decimal is
  // left out; the next place is a "0" and stops the loop. The result is 1.5.
  size_t shown = decimals.size();
  while (shown > 0 && decimals[shown - 1] == '#' && digits[digits.size() - decimals.size() + shown - 1] == '0') --shown;

  // The sign follows the rounded number, so -0.01 with "0.0" becomes 0.0 and not -0.0.
  if (rounded < 0) out += '-';
  out.append(digits, 0, digits.size() - decimals.size());
  if (shown > 0) out.append(".").append(digits, digits.size() - decimals.size(), shown);
}

// The content of a pair of braces: an index and an optional format.
void appendPlace(std::string& out, std::string_view place, std::span<const Arg> args) {
  const size_t colon = std::min(place.find(':'), place.size());
  size_t index = 0;
  const char* end = place.data() + colon;
  // An index is required and must fill everything before the colon: "{}", "{:D2}" and "{a}" all
  // throw.
  if (colon == 0 || std::from_chars(place.data(), end, index).ptr != end) throw FormatError("a place without a number");
  if (index >= args.size()) throw FormatError("place {" + std::to_string(index) + "} has no value");
  args[index].appendTo(out, place.substr(std::min(colon + 1, place.size())));
}

}  // namespace

// Characters, texts, vectors and objects ignore the look; it only matters for numbers.
void Arg::appendTo(std::string& out, std::string_view look) const {
  switch (kind_) {
    case Kind::Char:
      out += char_;
      break;
    case Kind::Integer:
      if (look.empty() || isInteger(look)) {
        appendInteger(out, integer_.negative, integer_.size, look);
      } else {
        // Patterns work on doubles, so integers above 2^53 may lose their last digits here, but
        // not with D or X.
        appendPattern(out, integer_.negative ? -double(integer_.size) : double(integer_.size), look);
      }
      break;
    case Kind::Float:
      // D and X are for integers only: "D2" is no pattern, so a decimal with it throws.
      look.empty() ? appendShortest(out, float_) : appendPattern(out, float_, look);
      break;
    case Kind::Double:
      look.empty() ? appendShortest(out, double_) : appendPattern(out, double_, look);
      break;
    case Kind::Text:
      out += text_;
      break;
    case Kind::Vector:
      for (size_t i = 0; i < vector_.size(); ++i) {
        out += i == 0 ? "(" : ", ";
        appendShortest(out, vector_[i]);
      }
      out += ')';
      break;
    case Kind::Other:
      out += other_.toText(other_.value);
      break;
  }
}

void AppendFormat(std::string& out, std::string_view format, std::span<const Arg> args) {
  while (true) {
    const size_t brace = format.find_first_of("{}");
    out += format.substr(0, brace);
    if (brace == std::string_view::npos) return;
    format.remove_prefix(brace);
    // Tested before anything else, so "{{0}}" becomes "{0}" and takes no value.
    if (format.size() > 1 && format[1] == format[0]) {  // a double brace stands for the brace itself
      out += format[0];
      format.remove_prefix(2);
    } else {
      const size_t close = format.find('}');
      // 0 means that the text goes on with a single closing brace, which no opening one precedes.
      if (close == 0 || close == std::string_view::npos) throw FormatError("a brace without its other half");
      appendPlace(out, format.substr(1, close - 1), args);
      format.remove_prefix(close + 1);
    }
  }
}

std::string Utils::FormatList(std::string_view format, std::span<const Arg> args) {
  // AppendFormat may throw after it has written a part. That part is lost with this text, and
  // callers get the whole format instead.
  std::string filled;
  try {
    AppendFormat(filled, format, args);
  } catch (const std::exception& failure) {
    log(Severity::Error, std::string("Utils.FormatString error : ") + failure.what());
    return std::string(format);
  }
  return filled;
}

}  // namespace game
