// Records as JSON texts, the form in which settings store them. record.h defines which members are stored.
//
//   auto boxes = FromJson<ShopChapterData>(text);    // a new record if the text is empty or invalid
//   text = ToJson(boxes);                            // "" if the record's empty() is true
#pragma once

#include <charconv>
#include <concepts>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <utility>

#include "game/storage/record.h"

namespace game {

class JsonWriter {
 public:
  std::string text;

  template <class T>
  void value(const T& plain) {
    separate();
    if constexpr (std::same_as<T, std::string>) {
      quote(plain);
    } else if constexpr (std::same_as<T, bool>) {
      text += plain ? "true" : "false";
    } else if constexpr (std::is_enum_v<T>) {
      text += std::to_string(int64_t(plain));
    } else {
      char digits[32];
      text.append(digits, std::to_chars(digits, std::end(digits), plain).ptr);
    }
  }
  void name(std::string_view name) {
    separate();
    quote(name);
    text += ':';
  }
  template <class F>
  void object(F inside) {
    enclose("{}", inside);
  }
  template <class F>
  void list(F inside) {
    enclose("[]", inside);
  }

 private:
  template <class F>
  void enclose(const char* brackets, F inside) {
    separate();
    text += brackets[0];
    inside();
    text += brackets[1];
  }
  void separate() {  // a quoted text ends with a quote, so its last character is never one of these
    if (!text.empty() && std::string_view("{[:").find(text.back()) == std::string_view::npos) text += ',';
  }
  void quote(std::string_view plain);
};

class JsonValue {
 public:
  explicit JsonValue(const nlohmann::ordered_json& json) : json_(json) {}

  bool read(bool& into) const;
  bool read(int64_t& into) const;
  bool read(uint64_t& into) const;
  bool read(double& into) const;
  bool read(std::string& into) const;
  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
  bool read(T& into) const {  // false if it doesn't fit; int is limited further, so that adding two can't overflow
    constexpr int64_t most = 1'000'000'000;
    std::conditional_t<std::floating_point<T>, double, int64_t> wide;
    if (!read(wide)) return false;
    if constexpr (std::same_as<T, int>) {
      if (wide < -most || wide > most) return false;
    }
    if constexpr (std::integral<T>) {
      if (!std::in_range<T>(wide)) return false;
    }
    into = T(wide);
    return true;
  }

  template <class F>
  bool members(F use) const {
    return each(true, use);
  }
  template <class F>
  bool elements(F use) const {
    return each(false, [&](std::string_view, const JsonValue& value) { use(value); });
  }
  template <class T>
  void unknown(std::string_view) const {}

 private:
  bool each(bool object, const std::function<void(std::string_view, const JsonValue&)>& use) const;
  const nlohmann::ordered_json& json_;
};

bool parseJsonText(std::string_view text, const std::function<void(const JsonValue&)>& use);  // false: not JSON

template <class T>
std::string ToJson(const T& record) {
  if constexpr (requires { record.empty(); }) {
    if (record.empty()) return "";
  }
  JsonWriter out;
  writeStored(out, record);
  return std::move(out.text);
}

std::string ToJson(const nlohmann::ordered_json& json);  // for data without a record type

template <class T>
void MergeFromJson(T& target, std::string_view text) {  // members that the text doesn't contain keep their values
  parseJsonText(text, [&](const JsonValue& value) { readStored(value, target); });
}

template <class T>
T FromJson(std::string_view text) {
  T record;
  MergeFromJson(record, text);
  return record;
}

}  // namespace game
