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

const bool known = registerComponent<PausePanel>("PausePanel") && registerComponent<ButtonCtrl>("ButtonCtrl");

}  // namespace
}  // namespace example
