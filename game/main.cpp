// The program: reads the options and starts the game.
#include <cstdio>
#include <exception>

#include "engine/app/options.h"
#include "engine/base/files.h"
#include "engine/render/picture.h"
#include "engine/scene/object.h"
#include "game/files/file_utils.h"
#include "game/flow/main_object.h"

namespace {

// The build puts programs into build/release and what they load beside it.
std::filesystem::path builtContent() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

// Without it there is no picture that could say what is wrong.
void needContent() {
  for (const char* part : {"CsvData", "layout"}) {
    if (std::filesystem::exists(engine::contentFolder() / part)) continue;
    throw std::runtime_error("There is no " + (engine::contentFolder() / part).string() + ": ./play makes it.");
  }
}

void begin() {
  engine::wearIcon("portraitui", "1_5100001");  // Wick
  engine::create("Main").add<game::Main>();
}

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
  if (start.data.empty() && !start.headless) {
    throw std::runtime_error("Nobody is at home here: name a folder with --data.");
  }
  return engine::run(start, engine::Delegate<>::to<&begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
