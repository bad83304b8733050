// All tables together. To use one, include the header of its rows: item.h for CsvAssistant::GetItemCsv().
#pragma once

#include <string_view>
#include <vector>

namespace game {

class BasicCsv;

namespace CsvAssistant {

// Reads every table. Called once, at the start. If a test calls it again, pointers to earlier rows become invalid.
void Step();

const std::vector<BasicCsv*>& all();

}  // namespace CsvAssistant

namespace CsvFunctions {
BasicCsv* GetCsv(std::string_view name);  // "Item"; null if there is no such table
}
}  // namespace game
