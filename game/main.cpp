// The program: reads the options and starts the game.
#include <cstdio>
#include <exception>

#include "engine/app/options.h"
#include "engine/app/script.h"
#include "engine/base/files.h"
#include "engine/render/picture.h"
#include "engine/scene/object.h"
#include "game/battle/core/chapter_plan.h"
#include "game/files/file_utils.h"
#include "game/flow/main_object.h"
#include "game/framework/app_build_config.h"

namespace {

// The build puts programs into build/release, and the content beside that folder.
std::filesystem::path builtContent() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

// Without these, the game couldn't even show an error on the screen.
void needContent() {
  for (const char* part : {"CsvData", "layout"}) {
    if (std::filesystem::exists(engine::contentFolder() / part)) continue;
    throw std::runtime_error("There is no " + (engine::contentFolder() / part).string() + ": ./play makes it.");
  }
}

int chapter = 0;  // start its battle at once; 0: none

// "--battle 12", for developers.
void takeChapter(std::vector<std::string>& options) {
  if (!game::AppBuildConfig::IsDebugBuild() || options.empty() || options[0] != "--battle") return;
  const std::string number = options.size() > 1 ? options[1] : "nothing";
  for (int i = 1; i <= game::PlannedChapters; ++i) {
    if (number == std::to_string(i)) chapter = i;
  }
  if (chapter == 0) {
    throw std::invalid_argument("--battle wants a chapter, 1 to " + std::to_string(game::PlannedChapters) + ", not " +
                                number);
  }
  options.erase(options.begin(), options.begin() + 2);
}

void begin() {
  engine::wearIcon("portraitui", "1_5100001");  // Wick
  engine::create("Main").add<game::Main>();
  if (chapter > 0) engine::start(engine::readLine("battle " + std::to_string(chapter) + " grown")());
}

}  // namespace

int main(int count, char** words) try {
  std::vector<std::string> options(words + 1, words + count);
  engine::Start start = engine::takeOptions(options);
  takeChapter(options);
  if (!options.empty()) {
    std::fprintf(stderr, "There is no option %s; ./play --help lists them.\n", options.front().c_str());
    return 2;
  }
  start.title = "Kestrune";
  engine::setContentFolder(builtContent());
  needContent();
  const bool isAtHome = !start.headless && chapter == 0;  // otherwise the player's own saves must stay untouched
  if (start.data.empty() && isAtHome) start.data = game::FileUtils::PlayersFolder();
  if (start.data.empty() && isAtHome) {
    throw std::runtime_error("You have no home folder: name a folder for saves with --data.");
  }
  return engine::run(start, engine::Delegate<>::to<&begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
