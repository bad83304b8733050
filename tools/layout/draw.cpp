// Draws layout files as they look after half a second: each on a canvas of its own, the first lowest, or as the arena
// where there is a camera in it.
//
//   tools/layout/draw out.png UI/Panel/InGamePause …     with the engine's options, such as --screen 1080x2400
//   tools/layout/draw --content FOLDER out.png …         of another content folder
//   tools/layout/draw --language ko out.png …            as Koreans see them
#include "engine/base/files.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "game/localisation/language_manager.h"
#include "game/tables/csv_assistant.h"
#include "tools/one_picture.h"

using namespace engine;

namespace {

std::string language = "en";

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
  takePicture();
}

void takeOwn() {
  while (words.size() > 1 && words[0].starts_with("--")) {
    if (words[0] == "--content") setContentFolder(words[1]);
    if (words[0] == "--language") language = words[1];
    words.erase(words.begin(), words.begin() + 2);
  }
}

}  // namespace

int main(int count, char** given) {
  return drawPicture(count, given, 2, "which picture, of which layouts?", draw, takeOwn);
}
