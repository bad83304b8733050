// Draws layout files as they look after half a second: each on a canvas of its own, the first lowest, or as the arena
// where there is a camera in it.
//
//   tools/layout/draw out.png UI/Panel/InGamePause …     with the engine's options, such as --screen 1080x2400
//   tools/layout/draw --content FOLDER out.png …         of another content folder
//   tools/layout/draw --language ko out.png …            as Koreans see them
#include <cstdio>

#include "engine/app/options.h"
#include "engine/app/routine.h"
#include "engine/base/files.h"
#include "engine/render/camera.h"
#include "engine/render/picture.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "game/localisation/language_manager.h"
#include "game/tables/csv_assistant.h"

using namespace engine;

namespace {

std::vector<std::string> words;
std::string language = "en";
bool fine = true;

Routine draw() {
  game::CsvAssistant::Step();
  for (const game::LanguageInfo& one : game::LanguageManager::SupportedLanguages()) {
    if (one.code == language) game::LanguageManager::Instance().SetLanguage(one.type);
  }
  for (size_t i = 1; i < words.size(); ++i) {
    const Asset<Template> layout = load<Template>(words[i]);
    fine = fine && layout && layout->faults().empty();
    if (!layout) continue;
    if (layout->pattern().below<Camera>()) {  // an arena
      instantiate(*layout);
      continue;
    }
    Object& canvas = create("Canvas");
    canvas.add<Canvas>().order = int(i);
    instantiate(*layout, &canvas);
  }
  co_await realSeconds(0.5f);
  fine = savePicture(words[0]) && fine;
  quit();
}

void begin() { start(draw()); }

}  // namespace

int main(int count, char** given) try {
  words.assign(given + 1, given + count);
  Start start = takeOptions(words);
  start.headless = true;
  while (words.size() > 1 && words[0].starts_with("--")) {
    if (words[0] == "--content") setContentFolder(words[1]);
    if (words[0] == "--language") language = words[1];
    words.erase(words.begin(), words.begin() + 2);
  }
  if (words.size() < 2) throw std::invalid_argument("which picture, of which layouts?");
  return run(start, Delegate<>::to<&begin>()) == 0 && fine ? 0 : 1;
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 1;
}
