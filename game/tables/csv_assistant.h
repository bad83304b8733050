// All tables together. One of them comes with the header of its rows: CsvAssistant::GetItemCsv() with item.h.
#pragma once

#include <string_view>
#include <vector>

namespace game {

class BasicCsv;

namespace CsvAssistant {

// Reads every table. Once, at start; a test may do it again, which ends the rows of before.
void Step();

const std::vector<BasicCsv*>& all();

}  // namespace CsvAssistant

namespace CsvFunctions {
BasicCsv* GetCsv(std::string_view name);  // "Item"; none of that name: none
}
}  // namespace game
