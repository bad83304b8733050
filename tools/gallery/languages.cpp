// The same dialog in all languages: ./play --gallery languages.
#include "engine/text/text.h"
#include "game/localisation/language_manager.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Each text keeps the letters of the language in which it was set.
void say(const Object& in, std::string_view path, std::string_view key) {
  write(in, path, textOf(key));
  at(in, path).get<Text>()->lockFont = true;
}

void open(std::string) {
  Object& screen = makeScreen(0);
  Image& back = create("Dusk", &screen).add<Image>();
  back.object().rect()->setSizeDelta({1440, 2400});
  back.colour = *parseColour("#262D5E");
  Object& grid = create("Languages", &screen);
  grid.rect()->setSizeDelta({1040, 1860});
  int i = 0;
  for (const LanguageInfo& language : LanguageManager::SupportedLanguages()) {
    LanguageManager::Instance().SetLanguage(language.type);
    const vec4 cell(float(i % 4) * 262, float(i / 4) * 465, 254, 455);
    ++i;
    Object& card = create(language.code, &grid);
    card.rect()->setAnchors({0, 1}, {0, 1});
    card.rect()->setPivot({0, 1});
    card.rect()->setAnchored({cell.x, -cell.y});
    card.rect()->setSizeDelta({cell.z, cell.w});
    Image& paper = card.add<Image>();
    paper.setSprite("uicommon", "Panel_Paper_Small");
    paper.mode = Image::Mode::Sliced;
    say(lay("UI/Common/Title", card, {12, -4, 230, 72}), "Text", "Tips_TitleHome");
    Object& words = note(card, {26, 84, 202, 210}, 30, "", "#3B3357", "top-left");
    Text& text = *words.get<Text>();
    text.wrap = text.body = true;
    text.fitLeast = 18, text.fitMost = 30;
    say(card, "Note", "Tips_ContentHome");
    const Object& ok = lay("UI/Common/Button/Small", card, {22, 308, 210, 94});
    say(ok, "Text", "PausePanelExitPopExit");
    note(card, {26, 402, 202, 30}, 22, language.name, "#6A5238", "center").get<Text>()->lockFont = true;
  }
}

const bool known = addPage({"languages", "a dialog in all sixteen of them", open});

}  // namespace
}  // namespace game
