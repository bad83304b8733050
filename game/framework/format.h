// Texts with numbered placeholders: "{0}", "{1:D2}", and "{{" for a brace.
//
// The part after the colon formats a number: D3 (at least three digits), X2 (hexadecimal), or a pattern such as 00, 0.0
// or 0.# (# omits a digit that is 0). Decimals are rounded, halves away from zero.
#pragma once

#include <concepts>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

// One value for a placeholder. It refers to the original value and only becomes text when it is written out, so a
// message that isn't logged costs nothing. It must not outlive the call in which it is created.
class Arg {
 public:
  template <std::integral T>
  Arg(T value) {
    if constexpr (std::same_as<T, bool>) {
      *this = Arg(std::string_view(value ? "True" : "False"));
    } else if constexpr (std::same_as<T, char>) {
      kind_ = Kind::Char;
      char_ = value;
    } else {
      kind_ = Kind::Integer;
      integer_ = {value < 0, value < 0 ? 0 - uint64_t(value) : uint64_t(value)};
    }
  }
  Arg(float value) : kind_(Kind::Float), float_(value) {}
  Arg(double value) : kind_(Kind::Double), double_(value) {}
  Arg(std::string_view value) : kind_(Kind::Text), text_(value) {}
  Arg(const std::string& value) : Arg(std::string_view(value)) {}
  Arg(const char* value) : Arg(std::string_view(value ? value : "")) {}
  Arg(const vec2& value) : kind_(Kind::Vector), vector_(&value.x, 2) {}
  Arg(const vec3& value) : kind_(Kind::Vector), vector_(&value.x, 3) {}
  template <class T>
  requires requires(const T& value) {
    { value.ToString() } -> std::same_as<std::string>;
  }
  Arg(const T& value)
      : kind_(Kind::Other), other_{&value, [](const void* it) { return static_cast<const T*>(it)->ToString(); }} {}

  bool isText() const { return kind_ == Kind::Text; }
  std::string_view text() const { return text_; }
  void appendTo(std::string& out, std::string_view look = {}) const;  // throws FormatError for an unknown format

 private:
  enum class Kind { Char, Integer, Float, Double, Text, Vector, Other };
  struct Integer {
    bool negative;
    uint64_t size;
  };
  struct Other {
    const void* value;
    std::string (*toText)(const void*);
  };
  Kind kind_;
  union {
    char char_;
    Integer integer_;
    float float_;
    double double_;
    std::string_view text_;
    std::span<const float> vector_;
    Other other_;
  };
};

struct FormatError : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

// Appends the filled text to `out`. Throws FormatError if a placeholder is malformed or has no value.
void AppendFormat(std::string& out, std::string_view format, std::span<const Arg> args);

namespace Utils {

std::string FormatList(std::string_view format, std::span<const Arg> args);

// Returns the filled text; any thread may call it. A format that can't be filled is logged and returned as it is.
template <class... A>
std::string FormatString(std::string_view format, const A&... args) {
  return FormatList(format, std::array<Arg, sizeof...(A)>{Arg(args)...});
}

// All values as text, joined.
template <class... A>
std::string GetString(const A&... args) {
  std::string joined;
  (Arg(args).appendTo(joined), ...);
  return joined;
}

}  // namespace Utils
}  // namespace game
