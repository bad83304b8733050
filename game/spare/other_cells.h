// Kinds of cells that no table has yet. A column that needs one gets it by a line in Cell (cells.h) and in ColumnOf
// (columns.h).
#pragma once

#include "game/tables/cells.h"

namespace game {

Fault ToBoolArray(std::string_view cell, std::vector<bool>& values);  // "true|false"; numbers won't do here
Fault ToListStringArray(std::string_view cell, std::vector<std::vector<std::string>>& groups);

// "1_2_3|4_5": rows as long as the first one. What is missing or no number is 0, what is too much is left out.
std::vector<std::vector<int>> ToInt2Array(std::string_view cell);

// Whole numbers as a JSON text has them: "1,2,3". One that can't be read is logged and 0.
namespace IntArrayJsonConverter {
std::string WriteJson(const std::vector<int>& values);
std::vector<int> ReadJson(std::string_view text);
}  // namespace IntArrayJsonConverter

}  // namespace game
