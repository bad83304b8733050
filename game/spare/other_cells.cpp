/*
 * Turns table cells into lists of booleans, strings and integers, and integer lists back into
 * text. Each reader splits the cell at its separators and takes an empty cell for an empty list.
 * Only ToBoolArray reports a fault; the integer readers go on after a bad number.
 */
#include "game/spare/other_cells.h"

#include <algorithm>

#include "engine/base/log.h"
#include "game/framework/numbers.h"

namespace game {

Fault ToBoolArray(std::string_view cell, std::vector<bool>& values) {
  values.clear();
  if (cell.empty()) return {};
  for (std::string_view word : split(cell, '|')) {
    bool value = false;
    // The letter is required first, so "1" is refused whatever readCell accepts. uint8_t keeps
    // bytes above 127 from reaching isalpha as negative numbers.
    const bool isWord = std::ranges::any_of(word, [](uint8_t letter) { return std::isalpha(letter); });
    if (!isWord || readCell(Cell::Bool, word, &value)) {
      return {"Can't convert boolean type - " + std::string(cell) + ".", true};
    }
    values.push_back(value);
  }
  return {};
}

Fault ToListStringArray(std::string_view cell, std::vector<std::vector<std::string>>& groups) {
  groups.clear();
  if (cell.empty()) return {};
  for (std::string_view group : split(cell, '|')) {
    const auto pieces = split(group, ',');
    groups.emplace_back(pieces.begin(), pieces.end());
  }
  return {};
}

std::vector<std::vector<int>> ToInt2Array(std::string_view cell) {
  if (cell.empty()) return {};
  const auto rows = split(cell, '|');
  const size_t columns = split(rows[0], '_').size();
  // All cells start at 0, and the loop stops at the shorter length: "7|8_9" has one column and
  // gives {{7}, {8}}.
  std::vector<std::vector<int>> grid(rows.size(), std::vector<int>(columns));
  for (size_t row = 0; row < rows.size(); ++row) {
    const auto numbers = split(rows[row], '_');
    for (size_t i = 0; i < std::min(numbers.size(), columns); ++i) readCell(Cell::Int, numbers[i], &grid[row][i]);
  }
  return grid;
}

std::string IntArrayJsonConverter::WriteJson(const std::vector<int>& values) {
  std::string text;
  for (const int value : values) text += (text.empty() ? "" : ",") + std::to_string(value);
  return text;
}

std::vector<int> IntArrayJsonConverter::ReadJson(std::string_view text) {
  std::vector<int> values;
  if (text.empty()) return values;
  for (std::string_view piece : split(text, ',')) {
    // The new element is added before parsing, so an invalid piece keeps its place: "1,x,3" still
    // gives three values.
    if (!Utils::TryParseInt(piece, values.emplace_back())) log(Severity::Error, "PauseError:" + std::string(text));
  }
  return values;
}

}  // namespace game
