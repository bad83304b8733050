/*
 * Converts the text of a cell into the member of a row. readCell picks the converter for the
 * cell's kind; the numeric ones rest on toNumber, which toNumbers and toGroups apply to split
 * text. Converters start from zero, false or an empty value and return an empty Fault on success.
 * A Fault that isn't lost leaves a usable default behind; a lost one can leave a partly filled
 * member.
 */
#include "game/tables/cells.h"

#include <charconv>
#include <cmath>

namespace game {

namespace {

constexpr std::string_view CommaSymbol = "▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌";

// The search goes on behind each match, so inserted text is never searched again. `what` must not
// be empty, since it would match forever.
std::string replaced(std::string_view text, std::string_view what, std::string_view with) {
  std::string result;
  for (size_t end; (end = text.find(what)) != std::string_view::npos; text.remove_prefix(end + what.size())) {
    result.append(text.substr(0, end)).append(with);
  }
  return result.append(text);
}

template <class Number>
bool toNumber(std::string_view text, Number& value) {
  text = trim(text);
  // from_chars takes no plus sign. "+5" gives 5, while "+-5" keeps its plus and fails.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text must be used up, so "12a" fails, and "3.5" fails for an int. from_chars reads
  // "inf" and "nan" as floats, so isfinite turns them away.
  if (failure == std::errc{} && end == text.data() + text.size() && std::isfinite(double(value))) return true;
  value = 0;
  return false;
}

template <class Number>
bool toNumbers(std::string_view text, char separator, std::vector<Number>& values) {
  for (std::string_view piece : split(text, separator)) {
    // The entry is added before it is read: "1|x|3" leaves 1 and 0 behind, and the caller must
    // clear them or report them lost.
    if (!toNumber(piece, values.emplace_back())) return false;
  }
  return true;
}

Fault unreadable(std::string_view cell, const char* reason, bool lost) {
  return {"Parse string error: " + std::string(cell) + " - Exception : " + reason, lost};
}

Fault ToInt(std::string_view cell, int& value) {
  value = 0;
  if (trim(cell).empty() || toNumber(cell, value)) return {};
  return unreadable(cell, "not a whole number", false);
}

Fault ToFloat(std::string_view cell, float& value) {
  value = 0;
  if (cell.empty() || toNumber(cell, value)) return {};
  return unreadable(cell, "not a number", false);
}

Fault ToBool(std::string_view cell, bool& value) {
  std::string word(trim(cell));
  // The cast keeps bytes above 127 from reaching tolower as negative values, which it doesn't
  // allow.
  for (char& letter : word) letter = char(std::tolower(uint8_t(letter)));
  int number = 0;
  value = word == "true";
  if (value || word == "false" || word.empty()) return {};
  if (!toNumber(word, number)) return {"Can't convert boolean type - " + std::string(cell) + ".", false};
  // "2" is true, "0" and "-1" are false.
  value = number > 0;
  return {};
}

Fault ToIntArray(std::string_view cell, std::vector<int>& values) {
  values.clear();
  if (cell.empty() || toNumbers(cell, '|', values)) return {};
  // One bad entry empties the list, which then serves as the default.
  values.clear();
  return unreadable(cell, "not whole numbers", false);
}

Fault ToFloatArray(std::string_view cell, std::vector<float>& values) {
  values.clear();
  if (cell.empty() || toNumbers(cell, '|', values)) return {};
  return unreadable(cell, "not numbers", true);
}

Fault ToStringArray(std::string_view cell, std::vector<std::string>& values) {
  values.clear();
  if (cell.empty()) return {};
  const auto pieces = split(cell, '|');
  values.assign(pieces.begin(), pieces.end());
  return {};
}

template <class Number>
Fault toGroups(std::string_view cell, std::vector<std::vector<Number>>& groups) {
  groups.clear();
  if (cell.empty()) return {};
  for (std::string_view group : split(cell, '|')) {
    if (!toNumbers(group, ',', groups.emplace_back())) return unreadable(cell, "not groups of numbers", true);
  }
  return {};
}

Fault ToVector3Array(std::string_view cell, std::vector<vec3>& points) {
  points.clear();
  FloatGroups groups;
  if (Fault fault = toGroups(cell, groups)) return fault;
  for (const auto& group : groups) {
    // "3,5" becomes (3, 0, 5); numbers after the second are ignored, but a lone "3" is a fault.
    if (group.size() < 2) return unreadable(cell, "not points \"x,z\"", true);
    points.push_back({group[0], 0, group[1]});
  }
  return {};
}

// Office programs tend to turn straight quotes into “ ones; they are turned back.
Fault ToJObject(std::string_view cell, JsonObject& object) {
  object = {};
  std::string reason;
  // The cell is tried unchanged first, so a “ inside a valid text survives.
  if (cell.empty() || object.parse(cell, reason)) return {};
  const std::string mended = replaced(cell, "“", "\"");
  if (object.parse(mended, reason)) return {};
  return unreadable(mended, reason.c_str(), true);
}

Fault ToJObjects(std::string_view cell, std::vector<JsonObject>& objects) {
  objects.clear();
  if (cell.empty()) return {};
  // The split comes before the parsing, so no object may contain a "|" itself, not even within a
  // quoted text.
  for (std::string_view piece : split(cell, '|')) {
    if (Fault fault = ToJObject(piece, objects.emplace_back())) return fault;
  }
  return {};
}

}  // namespace

Fault readCell(Cell cell, std::string_view text, void* member) {
  switch (cell) {
    case Cell::Int:
      return ToInt(text, *static_cast<int*>(member));
    case Cell::Float:
      return ToFloat(text, *static_cast<float*>(member));
    case Cell::Bool:
      return ToBool(text, *static_cast<bool*>(member));
    case Cell::Text:
      // Kept as it is, blanks included.
      static_cast<std::string*>(member)->assign(text);
      return {};
    case Cell::Ints:
      return ToIntArray(text, *static_cast<std::vector<int>*>(member));
    case Cell::Floats:
      return ToFloatArray(text, *static_cast<std::vector<float>*>(member));
    case Cell::Texts:
      return ToStringArray(text, *static_cast<std::vector<std::string>*>(member));
    case Cell::IntGroups:
      return toGroups(text, *static_cast<IntGroups*>(member));
    case Cell::FloatGroups:
      return toGroups(text, *static_cast<FloatGroups*>(member));
    case Cell::Points:
      return ToVector3Array(text, *static_cast<std::vector<vec3>*>(member));
    case Cell::Object:
      return ToJObject(text, *static_cast<JsonObject*>(member));
    case Cell::Objects:
      return ToJObjects(text, *static_cast<std::vector<JsonObject>*>(member));
  }
  return {};
}

std::string escapeCommas(std::string_view cell) { return replaced(cell, ",", CommaSymbol); }

// Trims before restoring, so " a,b " comes back from escapeCommas as "a,b".
std::string ConvertCommaSymbol(std::string_view cell) { return replaced(trim(cell), CommaSymbol, ","); }

}  // namespace game
