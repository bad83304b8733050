// The text of a table, out of the file that the build packed.
#pragma once

#include <string>

namespace game::CsvReader {

std::string shipped(const std::string& table);

}  // namespace game::CsvReader
