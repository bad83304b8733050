/*
 * Keeps the JSON library's full header out of the templates that use it. JsonWriter borrows only
 * the quoting of texts; JsonValue checks a value's type before it converts, and leaves the target
 * unchanged on a mismatch. It refers to the parsed document, which exists only during the callback
 * of parseJsonText.
 */
#include "game/storage/json_text.h"

#include <nlohmann/json.hpp>

namespace game {

using json = nlohmann::ordered_json;

// Invalid UTF-8 is replaced, where the default would throw.
std::string ToJson(const json& json) { return json.dump(-1, ' ', false, json::error_handler_t::replace); }

void JsonWriter::quote(std::string_view plain) { text += ToJson(json(plain)); }

bool JsonValue::read(bool& into) const { return json_.is_boolean() && (into = json_.get<bool>(), true); }
bool JsonValue::read(int64_t& into) const {
  // Larger unsigned numbers would turn negative: 9223372036854775808 is one above the limit and is
  // refused.
  if (!json_.is_number_integer() || (json_.is_number_unsigned() && !std::in_range<int64_t>(json_.get<uint64_t>()))) {
    return false;
  }
  into = json_.get<int64_t>();
  return true;
}
bool JsonValue::read(uint64_t& into) const {
  return json_.is_number_unsigned() && (into = json_.get<uint64_t>(), true);
}
bool JsonValue::read(double& into) const { return json_.is_number() && (into = json_.get<double>(), true); }
bool JsonValue::read(std::string& into) const { return json_.is_string() && (into = json_.get<std::string>(), true); }

bool JsonValue::each(bool object, const std::function<void(std::string_view, const JsonValue&)>& use) const {
  if (object ? !json_.is_object() : !json_.is_array()) return false;
  for (const auto& [name, value] : json_.items()) use(name, JsonValue(value));
  return true;
}

bool parseJsonText(std::string_view text, const std::function<void(const JsonValue&)>& use) {
  const json parsed = json::parse(text, nullptr, false);
  if (parsed.is_discarded()) return false;
  use(JsonValue(parsed));
  return true;
}

}  // namespace game
