#include "tests/engine/scene/pause_panel.h"

namespace example {

void PausePanel::describe(Fields<PausePanel>& f) {
  f.need("TextTitle", &PausePanel::TextTitle)
      .need("ButtonResume", &PausePanel::ButtonResume)
      .need("ButtonQuit", &PausePanel::ButtonQuit)
      .need("Weapons", &PausePanel::Weapons)
      .maybe("Hint", &PausePanel::Hint)
      .value("FadeTime", &PausePanel::FadeTime)
      .value("RowTemplate", &PausePanel::RowTemplate)
      .value("PopCurve", &PausePanel::PopCurve);
}

namespace {

struct Clips : Component {
  std::string graph, time;
  static void describe(Fields<Clips>& f) { f.value("graph", &Clips::graph).value("time", &Clips::time); }
};
struct Group : Component {
  float alpha = 1;
  static void describe(Fields<Group>& f) { f.value("alpha", &Group::alpha); }
};
struct Image : Component {
  std::string sprite, mode;
  bool touch = false;
  static void describe(Fields<Image>& f) {
    f.value("sprite", &Image::sprite).value("mode", &Image::mode).value("touch", &Image::touch);
  }
};
struct Grid : Component {
  vec2 cell{0}, spacing{0};
  vec4 padding{0};
  int columns = 0;
  std::string align;
  static void describe(Fields<Grid>& f) {
    f.value("cell", &Grid::cell).value("spacing", &Grid::spacing).value("padding", &Grid::padding);
    f.value("columns", &Grid::columns).value("align", &Grid::align);
  }
};
struct Line : Component {
  float spacing = 0;
  std::string align;
  static void describe(Fields<Line>& f) { f.value("spacing", &Line::spacing).value("align", &Line::align); }
};

const bool known = registerComponent<PausePanel>("PausePanel") && registerComponent<ButtonCtrl>("ButtonCtrl") &&
                   registerComponent<Text>("text") && registerComponent<Clips>("clips") &&
                   registerComponent<Group>("group") && registerComponent<Image>("image") &&
                   registerComponent<Grid>("grid") && registerComponent<Line>("column");

}  // namespace
}  // namespace example
