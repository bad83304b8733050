// Further types of table cells, which no table of the game needs. To use one for a column, add a line to Cell (cells.h)
// and to ColumnOf (columns.h).
#pragma once

#include "game/tables/cells.h"

namespace game {

Fault ToBoolArray(std::string_view cell, std::vector<bool>& values);  // "true|false"; numbers aren't allowed
Fault ToListStringArray(std::string_view cell, std::vector<std::vector<std::string>>& groups);

// "1_2_3|4_5": all rows get the length of the first. Missing or invalid numbers become 0, extra ones are dropped.
std::vector<std::vector<int>> ToInt2Array(std::string_view cell);

// Integers as a JSON text: "1,2,3". An invalid one is logged and becomes 0.
namespace IntArrayJsonConverter {
std::string WriteJson(const std::vector<int>& values);
std::vector<int> ReadJson(std::string_view text);
}  // namespace IntArrayJsonConverter

}  // namespace game
