// Draws samples of the fonts: every kind of text at its size, and texts in all languages.
//
//   tools/type/draw type.png                  the kinds of text, and one word in sixteen languages
//   tools/type/draw type.png KEY KEY …        texts of the language table: the first as a title, the others below it
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/localisation/language_manager.h"
#include "game/tables/csv_assistant.h"
#include "tools/one_picture.h"

using namespace game;

namespace {

constexpr const char* Button = "UICommon_Button_Yellow_Small";  // a plain rectangle until the pictures are made
constexpr const char *Dusk = "#262D5E", *Lamp = "#FFC233", *Paper = "#FFF6E0", *Ink = "#1B1836", *Mist = "#AEB7E6";

// Fills the rect from an area given as x, y, width and height, with y growing downwards from the
// canvas's top left. Anchors and pivot all sit on that corner, where up is positive, so y is
// negated: an area at 40, 128 is anchored at 40, -128. The colour must be one parseColour can
// read, as its result is dereferenced unchecked.
template <class T>
T& place(Object& canvas, vec4 area, const char* colour) {  // from the top left
  T& made = create("piece", &canvas).add<T>();
  Rect& rect = *made.object().rect();
  rect.setAnchors({0, 1}, {0, 1});
  rect.setPivot({0, 1});
  rect.setAnchored({area.x, -area.y});
  rect.setSizeDelta({area.z, area.w});
  made.colour = *parseColour(colour);
  return made;
}

Text& write(Object& canvas, vec4 area, float size, std::string_view words, const char* colour, const char* align) {
  Text& text = place<Text>(canvas, area, colour);
  text.size = size;
  readValue(align, text.align);
  text.set(words);
  text.lockFont = true;  // changing the language mustn't change its font
  return text;
}

void showRoles(Object& canvas) {
  const struct {
    const char* name;
    float baseline, size;
    const char *words, *look;
    bool body;
  } roles[] = {
      {"Banner 136", 264, 136, "VICTORY", "Banner", false},
      {"Headline 104", 394, 104, "Level up!", "Banner", false},
      {"Call 82", 498, 82, "Start", "", false},
      {"Title 58", 576, 58, "3.Marrow Hollow", "Title", false},
      {"Button 54", 650, 54, "To the shop", "", false},
      {"Number 42", 708, 42, "18.4K 24/30 06:42", "", false},
      {"Name 38", 764, 38, "Watering Can", "", false},
      {"Body 40", 820, 40, "Visit the shop to get some?", "", true},
      {"Card text 32", 868, 32, "Three bees circle you and sting.", "", true},
      {"Label 30", 914, 30, "Month card", "Label", false},
  };
  for (const auto& role : roles) {
    write(canvas, {40, role.baseline - 26, 250, 33}, 26, role.name, Mist, "left").body = true;
    // The box starts one font size above the baseline and is 1.28 sizes high, so Banner 136 runs
    // from 264 - 136 = 128 down to about 302. The caption's box starts 26, its own size, above the
    // same baseline, which keeps the two in line.
    const vec4 area(290, role.baseline - role.size, 780, role.size * 1.28f);
    Text& text = write(canvas, area, role.size, role.words, role.size > 100 ? "white" : Paper, "left");
    text.body = role.body;
    readValue(role.look, text.look);
  }
}

// Draws the texts in one language, inside the cell.
void showText(Object& canvas, vec4 cell, const LanguageInfo& language) {
  LanguageManager& manager = LanguageManager::Instance();
  // This switches the language for the whole program, while the cells filled earlier are still
  // waiting to be drawn. Their texts rely on lockFont to keep the right font.
  manager.SetLanguage(language.type);
  const auto textOf = [&](std::string_view key) { return manager.GetLanguageByTID(key, language.type); };
  const auto title = [&](std::string_view key) {
    Image& button = place<Image>(canvas, {cell.x, cell.y, cell.z, 100}, hasSprite("uicommon", Button) ? "white" : Lamp);
    if (hasSprite("uicommon", Button)) button.setSprite("uicommon", Button);
    button.mode = Image::Mode::Sliced;
    const vec4 inside(cell.x + 20, cell.y, cell.z - 40, 92);
    Text& text = write(canvas, inside, 44, textOf(key), Ink, "center");
    // Long translations shrink to fit the button, down to size 20 at the least.
    text.fitLeast = 20, text.fitMost = 44;
  };
  // The picture's name is words[0], so a size of one means no keys were given.
  if (words.size() == 1) {
    title("UIMainStart_Game");
    // The caption ends 138 below the cell's top, just short of the next row at 146.
    write(canvas, {cell.x, cell.y + 102, cell.z, 36}, 26, language.name, Mist, "center").body = true;
    return;
  }
  title(words[1]);
  std::string running;
  for (size_t i = 2; i < words.size(); ++i) running += textOf(words[i]) + "\n";
  Text& text = write(canvas, {cell.x, cell.y + 108, cell.z, cell.w - 108}, 28, running, Paper, "top-left");
  text.body = true;
  text.fitLeast = 12, text.fitMost = 28;
}

// Builds the whole canvas first, then waits a frame before taking the picture, so that one picture
// holds all the languages.
Routine draw() {
  CsvAssistant::Step();
  Object& canvas = create("Canvas");
  canvas.add<Canvas>();
  place<Image>(canvas, {0, 0, 1080, 1920}, Dusk);
  const bool roles = words.size() == 1;
  if (roles) showRoles(canvas);
  const float top = roles ? 1000 : 40, height = roles ? 146 : 465;
  int count = 0;
  for (const LanguageInfo& language : LanguageManager::SupportedLanguages()) {
    // Cells fill four to a row, using integer division: count 5 gives column 1, row 1. The last
    // column ends at 40 + 3 * 254 + 234 = 1036, inside the 1080 width. With keys, four rows of 465
    // reach 1900 of 1920, so a seventeenth language would need a smaller height.
    const vec2 at(count % 4, count / 4);
    showText(canvas, {40 + at.x * 254, top + at.y * height, 234, height - 20}, language);
    ++count;
  }
  co_await nextFrame();
  takePicture();
}

}  // namespace

int main(int count, char** given) { return drawPicture(count, given, 1, "which picture?", draw); }
