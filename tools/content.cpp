// Turns the tables into files for the game, and checks the content. Run it in the project's folder.
//
//   content pack    writes changed tables into build/content; fails if a table or a layout can't be read
//   content check   lists the tables and all mistakes in the content
#include <cstdio>
#include <string_view>

#include "engine/base/files.h"
#include "game/files/file_utils.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/csv_reader.h"
#include "tools/content/check.h"

namespace {

int answer(const std::vector<content::Complaint>& complaints) {
  for (const content::Complaint& complaint : complaints) std::fprintf(stderr, "%s\n", print(complaint).c_str());
  return complaints.empty() ? 0 : 1;
}

int pack() {
  std::vector<content::Complaint> complaints = content::readLayouts("content");
  for (game::BasicCsv* table : game::CsvAssistant::all()) {
    const size_t before = complaints.size();
    const std::string csv = game::CsvReader::ReadCsvWithPath(content::sourceOf(table->name()));
    const std::string bytes = game::FileUtils::Encrypt(readSource(csv, *table, complaints).text);
    const std::string file = "build/content/" + table->Path();
    if (complaints.size() == before && engine::readFile(file) != bytes) engine::writeFile(file, bytes);
  }
  return answer(complaints);
}

int check() {
  content::Check check(".");
  size_t rows = 0;
  for (const game::BasicCsv* table : game::CsvAssistant::all()) {
    std::printf("%6zu %s\n", table->size(), table->name().c_str());
    rows += table->size();
  }
  const auto& complaints = check.run();
  std::printf("\n%zu tables, %zu rows, %zu mistakes\n", game::CsvAssistant::all().size(), rows, complaints.size());
  std::fflush(stdout);
  return answer(complaints);
}

}  // namespace

int main(int count, char** words) {
  const std::string_view verb = count == 2 ? words[1] : "";
  if (verb == "pack") return pack();
  if (verb == "check") return check();
  std::fputs("content pack | content check\n", stderr);
  return 2;
}
