// The program: reads the options and starts the game.
#include <cstdio>
#include <exception>
#include <stdexcept>

#include "engine/app/options.h"
#include "engine/base/files.h"
#include "engine/scene/object.h"
#include "game/files/file_utils.h"
#include "game/flow/main_object.h"
#include "game/tables/csv_assistant.h"

namespace {

// The build puts programs into build/release and what they load beside it.
std::filesystem::path builtContent() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

// There is no game without it, and no picture to say so in.
void needContent() {
  std::vector<std::string> needed{"layout", "Atlas", "Texture", "Game"};
  for (const auto* table : game::CsvAssistant::all())
    needed.push_back("CsvData/DynamicCsv/" + table->name() + ".bytes");
  for (const std::string& part : needed) {
    const auto path = engine::contentFolder() / part;
    if (!exists(path)) throw std::runtime_error(path.string() + " is missing. ./play makes the content.");
  }
}

void begin() { engine::create("Main").add<game::Main>(); }

}  // namespace

int main(int count, char** words) try {
  std::vector<std::string> options(words + 1, words + count);
  engine::Start start = engine::takeOptions(options);
  if (!options.empty()) {
    std::fprintf(stderr, "There is no option %s; ./play --help lists them.\n", options.front().c_str());
    return 2;
  }
  start.title = "Kestrune";
  engine::setContentFolder(builtContent());
  needContent();
  if (start.data.empty() && !start.headless) start.data = game::FileUtils::PlayersFolder();
  if (start.data.empty() && !start.headless)
    throw std::runtime_error("Nobody is at home here: name a folder with --data.");
  return engine::run(start, engine::Delegate<>::to<&begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
