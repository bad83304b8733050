// Draws layout files as they look after half a second. Each has its own canvas, the first at the back. A layout with a
// camera is drawn as the arena.
//
//   tools/layout/draw out.png UI/Panel/InGamePause …     with the engine's options, such as --screen 1080x2400
//   tools/layout/draw --content FOLDER out.png …         from another content folder
//   tools/layout/draw --language ko out.png …            in Korean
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
    if (layout->pattern().below<Camera>()) {  // draws it as the arena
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
