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

struct Clips : Component {  // what the engine still lacks: whoever brings its clips takes this one out
  std::string graph, time;
  static void describe(Fields<Clips>& f) { f.value("graph", &Clips::graph).value("time", &Clips::time); }
};

const bool known = registerComponent<PausePanel>("PausePanel") && registerComponent<ButtonCtrl>("ButtonCtrl") &&
                   registerComponent<Clips>("clips");

}  // namespace
}  // namespace example
