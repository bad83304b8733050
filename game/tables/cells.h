// From the text of a table's cell to its value.
//
// "|" parts the entries of a list, "," the numbers of a group. An empty cell gives 0, false or an empty list.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/base/strings.h"
#include "game/engine.h"
#include "game/tables/json_object.h"

namespace game {

using IntGroups = std::vector<std::vector<int>>;
using FloatGroups = std::vector<std::vector<float>>;

enum class Cell : uint8_t {
  Int,
  Float,
  Bool,
  Text,
  Ints,
  Floats,
  Texts,
  IntGroups,
  FloatGroups,
  Points,  // "x,z" each, with y = 0
  Object,
  Objects,
};

// Why a cell could not be read; empty when it could.
struct Fault {
  std::string text;
  bool lost = false;  // no default stands in for the value
  explicit operator bool() const { return !text.empty(); }
};

// member is of the type that belongs to cell: int, float, bool, std::string, std::vector<int> …
Fault readCell(Cell cell, std::string_view text, void* member);

// The text of a cell as it stands in a table's file, where a comma would end the cell; and back.
std::string escapeCommas(std::string_view cell);
std::string ConvertCommaSymbol(std::string_view cell);

}  // namespace game
