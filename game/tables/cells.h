// Reads values from the cells of tables.
//
// "|" separates the entries of a list, "," the numbers of a group. An empty cell gives 0, false or an empty list.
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
  Points,  // "x,z" each; y is 0
  Object,
  Objects,
};

// Why a cell couldn't be read; empty if it could.
struct Fault {
  std::string text;
  bool lost = false;  // there is no default to use instead
  explicit operator bool() const { return !text.empty(); }
};

// The type of `member` must match `cell`: int, float, bool, std::string, std::vector<int> …
Fault readCell(Cell cell, std::string_view text, void* member);

// Escapes commas, which would end a cell in a table's file, and restores them.
std::string escapeCommas(std::string_view cell);
std::string ConvertCommaSymbol(std::string_view cell);

}  // namespace game
