/*
 * Keeps the registry of component classes by name and turns texts into values. enlist() fills the
 * registry, findKind() looks classes up in it, and Kind::fields() builds a class's list of fields
 * when it is first asked for. Longer values are read through shorter ones: a curve is split into
 * keys, a key into words, and each word is read as a float.
 */
#include "engine/scene/fields.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>

namespace engine {

namespace {

std::map<std::string, const Kind*, std::less<>>& kinds() {  // filled before main(), see at_start.h
  // Made on first use, so it exists whichever file's registration runs first.
  static std::map<std::string, const Kind*, std::less<>> all;
  return all;
}

}  // namespace

std::string_view takeWord(std::string_view& text) {
  // From "  a b" this returns "a" and leaves " b"; a text of spaces only becomes empty.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  const std::string_view taken = text.substr(0, text.find(' '));
  text.remove_prefix(taken.size());
  return taken;
}

bool enlist(Kind& kind, const char* name) {
  kind.name = name;
  if (!kinds().emplace(name, &kind).second) {
    std::fprintf(stderr, "two classes of components are called %s\n", name);
    std::abort();
  }
  return true;
}

std::string classNameOf(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> whole(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                     std::free);
  const std::string name = whole ? whole.get() : type.name();
  // engine::Trail becomes Trail; without a colon, rfind() gives npos, and npos + 1 is 0, so the
  // whole name stays.
  return name.substr(name.rfind(':') + 1);
}

const Kind* findKind(std::string_view name) {
  const auto found = kinds().find(name);
  return found == kinds().end() ? nullptr : found->second;
}

const std::vector<Field>& Kind::fields() const {
  if (!fields_) {
    fields_.emplace();
    if (describe) describe(*fields_);
  }
  return *fields_;
}

const Field* Kind::field(std::string_view name) const {
  const auto found = std::find_if(fields().begin(), fields().end(), [&](const Field& one) { return one.name == name; });
  return found == fields().end() ? nullptr : &*found;
}

bool readNumbers(std::string_view text, std::span<float> values) {
  // Has room for 16 numbers, the most that values may hold; it is filled first so that a bad last
  // word changes nothing.
  std::array<float, 16> read{};
  for (float& value : std::span(read).first(values.size())) {
    if (!readValue(takeWord(text), value)) return false;
  }
  if (!takeWord(text).empty()) return false;
  std::copy_n(read.begin(), values.size(), values.begin());
  return true;
}

bool readValue(std::string_view text, bool& value) {
  if (text != "yes" && text != "no") return false;
  value = text == "yes";
  return true;
}

bool readValue(std::string_view text, float& value) {
  float read = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  // from_chars also takes "inf" and "nan", and stops without an error at the x of "1.5x".
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(read)) return false;
  value = read;
  return true;
}

bool readValue(std::string_view text, std::string& value) {
  value = text;
  return true;
}

bool readValue(std::string_view text, Colour& value) {
  const auto colour = parseColour(text);
  value = colour.value_or(value);
  return colour.has_value();
}

bool readValue(std::string_view text, Curve& value) {
  Curve read;
  while (!text.empty()) {
    const std::string_view key = text.substr(0, text.find(';'));
    // Removes the ";" too; the last key may lack one.
    text.remove_prefix(std::min(key.size() + 1, text.size()));
    vec4 numbers;
    if (!readValue(key, numbers)) return false;
    // Times may repeat but not go back.
    if (!read.keys.empty() && numbers.x < read.keys.back().time) return false;
    read.keys.push_back({numbers.x, numbers.y, numbers.z, numbers.w});
  }
  value = std::move(read);
  return true;
}

}  // namespace engine
