// content pack SOURCES FOLDER: turns the readable content into what the game loads.
#include <cstdio>
#include <cstring>

#include "engine/base/files.h"
#include "game/files/file_utils.h"
#include "game/tables/csv_assistant.h"
#include "tools/content/table_source.h"

int main(int count, char** words) {
  if (count != 4 || std::strcmp(words[1], "pack") != 0) {
    std::fputs("content pack SOURCES FOLDER\n", stderr);
    return 2;
  }
  const std::filesystem::path sources = words[2], folder = words[3];
  std::vector<content::Complaint> complaints;
  for (game::BasicCsv* table : game::CsvAssistant::all()) {
    const content::Source source = content::readSource(sources / "tables", *table, complaints);
    const auto file = folder / "CsvData/DynamicCsv" / (table->name() + ".bytes");
    const std::string bytes = game::FileUtils::Encrypt(source.text);
    if (engine::readFile(file) != bytes) engine::writeFile(file, bytes);
  }
  for (const content::Complaint& complaint : complaints) std::fprintf(stderr, "%s\n", print(complaint).c_str());
  return complaints.empty() ? 0 : 1;
}
