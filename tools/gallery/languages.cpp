// The same dialog in all languages: ./play --gallery languages.
#include "engine/text/text.h"
#include "game/localisation/language_manager.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Each text keeps the font of the language in which it was set.
void say(const Object& in, std::string_view path, std::string_view key) {
  write(in, path, textOf(key));
  // The font is locked while the card's own language is still set, before the loop in open moves
  // on to the next one.
  at(in, path).get<Text>()->lockFont = true;
}

void open(std::string) {
  Object& screen = makeScreen(0);
  paintDusk(screen);
  Object& grid = create("Languages", &screen);
  grid.rect()->setSizeDelta({1040, 1860});
  int i = 0;
  for (const LanguageInfo& language : LanguageManager::SupportedLanguages()) {
    LanguageManager::Instance().SetLanguage(language.type);
    // Four cells to a row, in steps of 262 by 465, which leaves gaps of 8 and 10. Card 5 stands at
    // x = 262, y = 465. Sixteen cards end at 1040 by 1850, within the grid's 1040 by 1860.
    const vec4 cell(float(i % 4) * 262, float(i / 4) * 465, 254, 455);
    ++i;
    Object& card = create(language.code, &grid);
    card.rect()->setAnchors({0, 1}, {0, 1});
    card.rect()->setPivot({0, 1});
    card.rect()->setAnchored({cell.x, -cell.y});
    card.rect()->setSizeDelta({cell.z, cell.w});
    paint(card, {0, 0, cell.z, cell.w}, "uicommon", "Panel_Paper_Small");
    const Object& title = lay("UI/Common/Title", card, {12, -4, 230, 72});
    at(title, "Text").get<Text>()->fitLeast = 20;
    say(title, "Text", "Tips_TitleHome");
    // Starts empty so that wrapping and the limits of the font size are set before the words
    // arrive. note() names its object Note, which is how say finds it below.
    Object& words = note(card, {26, 80, 202, 206}, 30, "", "#3B3357", "top");
    Text& text = *words.get<Text>();
    text.wrap = text.body = true;
    text.fitLeast = 18, text.fitMost = 30;
    say(card, "Note", "Tips_ContentHome");
    const Object& ok = lay("UI/Common/Button/Small", card, {22, 294, 210, 92});
    say(ok, "Text", "PausePanelExitPopExit");
    // This makes a second Note in the card, after say has looked up the first.
    note(card, {26, 386, 202, 30}, 22, language.name, "#6A5238", "center").get<Text>()->lockFont = true;
  }
}

AT_START(addPage({"languages", "a dialog in all sixteen languages", open}));

}  // namespace
}  // namespace game
