// Shows the letters: every role of the type at its size, and one text in all languages.
//
//   tools/type/draw type.png
#include <cstdio>
#include <fstream>

#include "engine/app/options.h"
#include "engine/app/routine.h"
#include "engine/base/files.h"
#include "engine/render/picture.h"
#include "engine/scene/object.h"
#include "engine/text/font.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"

using namespace engine;

namespace {

std::string language = "en", file;
struct { const char* code; const char* name; const char* start; } const languages[] = {
 {"en","English","Start"},{"es","Spanish","Empezar"},{"zh-CN","Simplified Chinese","开始"},{"zh-TW","Traditional Chinese","開始"},
 {"ja","Japanese","ゲーム開始"},{"fr","French","Commencer"},{"de","German","Loslegen"},{"it","Italian","Inizia"},
 {"ru","Russian","Начать"},{"ar","Arabic","ابدأ اللعب"},{"ko","Korean","시작하기"},{"vi","Vietnamese","Bắt đầu"},
 {"id","Indonesian","Mulai"},{"pt","Portuguese","Começar"},{"th","Thai","เริ่มเกม"},{"tr","Turkish","Başla"}};

Rect& box(Object& parent, vec4 area) {
  Object& made = create("box", &parent);
  Rect& rect = made.add<Rect>();
  rect.setAnchors({0, 1}, {0, 1});
  rect.setPivot({0, 1});
  rect.setAnchored({area.x, -area.y});
  rect.setSizeDelta({area.z, area.w});
  return rect;
}
Text& text(Object& parent, vec4 area, float size, const char* what, const char* colour = "#FFF6E0", const char* align = "left", const char* look = nullptr) {
  Text& made = box(parent, area).object().add<Text>();
  made.size = size;
  made.colour = *parseColour(colour);
  Anchors a; readValue(align, a); made.align = a;
  TextLook l; if (look && readValue(look, l)) made.look = l;
  made.set(what);
  return made;
}

Routine draw() {
  Object& canvas = create("Canvas");
  canvas.add<Canvas>();
  Image& back = box(canvas, {0, 0, 1080, 1920}).object().add<Image>();
  back.colour = *parseColour("#262D5E");
  const struct { const char* name; float y, size; const char* text; const char* look; bool body; } rows[] = {
    {"Banner 136", 254, 136, "VICTORY", "Banner", false}, {"Headline 104", 384, 104, "Level up!", "Banner", false},
    {"Call 82", 488, 82, "Start", nullptr, false}, {"Title 58", 566, 58, "3.Marrow Hollow", "Title", false},
    {"Button 54", 640, 54, "To the shop", nullptr, false}, {"Number 42", 698, 42, "18.4K 24/30 06:42", nullptr, false},
    {"Name 38", 754, 38, "Watering Can", nullptr, false}, {"Body 40", 810, 40, "Visit the shop to get some?", nullptr, true},
    {"Card text 32", 858, 32, "Three bees circle you and sting.", nullptr, true}, {"Label 30", 904, 30, "Month card", "Label", false}};
  text(canvas, {40, 20, 600, 60}, 46, "Sizes", "#FFE27A");
  for (const auto& row : rows) {
    text(canvas, {40, row.y - 20, 250, 40}, 28, row.name, "#AEB7E6").body = true;
    text(canvas, {290, row.y - row.size, 780, row.size * 1.28f}, row.size, row.text, row.size > 100 ? "white" : "#FFF6E0", "left", row.look).body = row.body;
  }
  text(canvas, {40, 964, 900, 60}, 46, "One voice in sixteen languages", "#FFE27A");
  int i = 0;
  for (const auto& l : languages) {
    const float x = 40 + float(i % 4) * 254, y = 1040 + float(i / 4) * 146;
    box(canvas, {x, y, 234, 92}).object().add<Image>().colour = *parseColour("#FFC233");
    language = l.code;
    text(canvas, {x, y, 234, 92}, 44, l.start, "#1B1836", "center");
    language = "en";
    text(canvas, {x-10, y + 96, 254, 36}, 28, l.name, "#AEB7E6", "center").body = true;
    ++i;
  }
  co_await realSeconds(0.1f);
  savePicture(file);
  quit();
}


Routine second() {
  Object& canvas = create("Canvas");
  canvas.add<Canvas>();
  Image& back = box(canvas, {0, 0, 1080, 1920}).object().add<Image>();
  back.colour = *parseColour("#262D5E");
  std::ifstream in("/tmp/t/long.txt");
  std::string line;
  for (int i = 0; std::getline(in, line); ++i) {
    std::vector<std::string> t; size_t at = 0;
    while (at != std::string::npos) { size_t e = line.find('\t', at); t.push_back(line.substr(at, e == std::string::npos ? e : e - at)); at = e == std::string::npos ? e : e + 1; }
    const float x = 20 + float(i % 3) * 350, y = 10 + float(i / 3) * 316;
    language = languages[i].code;
    box(canvas, {x, y, 340, 308}).object().add<Image>().colour = *parseColour("#FFF6E0");
    Text& title = text(canvas, {x + 10, y + 4, 320, 50}, 40, t[4].c_str(), "#1B1836", "center");
    title.fitLeast = 20; title.fitMost = 40;
    text(canvas, {x + 10, y + 56, 320, 110}, 26, t[0].c_str(), "#3B3357", "top-left").body = true;
    text(canvas, {x + 10, y + 184, 320, 70}, 26, t[1].c_str(), "#3B3357", "top-left").body = true;
    Text& last = text(canvas, {x + 10, y + 260, 320, 44}, 30, t[2].c_str(), "#3B3357", "center");
    last.fitLeast = 16; last.fitMost = 32;
  }
  co_await realSeconds(0.1f);
  savePicture(file);
  quit();
}
void begin() { start(std::getenv("SECOND") ? second() : draw()); }

}  // namespace

int main(int count, char** given) {
  std::vector<std::string> words(given + 1, given + count);
  Start start = takeOptions(words);
  start.headless = true;
  file = words.at(0);
  setTextSource({[](std::string_view key) { return std::string(key); },
                 [] { return load<Font>(language == "ja" ? "Fonts/MochiyPopOne-Regular" : language == "ko" ? "Fonts/Jua-Regular" : "Fonts/Alibaba-PuHuiTi-Heavy"); },
                 [] { return language; }});
  return run(start, Delegate<>::to<&begin>());
}
