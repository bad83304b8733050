#include "game/tables/csv_reader.h"

#include "engine/base/files.h"
#include "game/files/file_utils.h"

namespace game::CsvReader {

std::string shipped(const std::string& table) {
  const auto bytes = engine::readFile(engine::contentFolder() / "CsvData/DynamicCsv" / (table + ".bytes"));
  return bytes ? FileUtils::DesDecrypt(*bytes) : "";
}

}  // namespace game::CsvReader
