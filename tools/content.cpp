// The program that turns content/ into what the game loads, and checks it.
//
//   content pack SOURCES FOLDER   writes what has changed; fails when a table can't be read
//   content check                 lists the tables of this project and all that is wrong with the content
#include <cstdio>
#include <string_view>

#include "engine/base/files.h"
#include "game/files/file_utils.h"
#include "game/tables/csv_assistant.h"
#include "tools/content/check.h"

namespace {

int answer(const std::vector<content::Complaint>& complaints) {
  for (const content::Complaint& complaint : complaints) std::fprintf(stderr, "%s\n", print(complaint).c_str());
  return complaints.empty() ? 0 : 1;
}

int pack(const std::filesystem::path& sources, const std::filesystem::path& folder) {
  std::vector<content::Complaint> complaints;
  for (game::BasicCsv* table : game::CsvAssistant::all()) {
    const std::string csv = engine::readFile(sources / (table->name() + ".csv")).value_or("");
    const std::string bytes = game::FileUtils::Encrypt(readSource(csv, *table, complaints).text);
    const auto file = folder / "CsvData/DynamicCsv" / (table->name() + ".bytes");
    if (engine::readFile(file) != bytes) engine::writeFile(file, bytes);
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
  if (!check.due().empty()) std::printf("\nStill to be made:\n");
  for (const std::string& path : check.due()) std::printf("  %s\n", path.c_str());
  std::printf("\n%zu tables, %zu rows, %zu mistakes\n", game::CsvAssistant::all().size(), rows, complaints.size());
  std::fflush(stdout);
  return answer(complaints);
}

}  // namespace

int main(int count, char** words) {
  const std::string_view verb = count > 1 ? words[1] : "";
  if (verb == "pack" && count == 4) return pack(words[2], words[3]);
  if (verb == "check" && count == 2) return check();
  std::fputs("content pack SOURCES FOLDER | content check\n", stderr);
  return 2;
}
