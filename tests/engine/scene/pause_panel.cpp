/*
 * Sorts the fields of PausePanel into needed ones, optional ones and plain values, and registers
 * both component classes at start under their layout names.
 */
#include "tests/engine/scene/pause_panel.h"

namespace example {

void PausePanel::describe(Fields<PausePanel>& f) {
  f.need(FIELDS(PausePanel, TextTitle, ButtonResume, ButtonQuit, Weapons))
      .maybe(FIELDS(PausePanel, Hint))
      .value(FIELDS(PausePanel, FadeTime, RowTemplate, PopCurve));
}

namespace {

AT_START(registerComponent<PausePanel>("PausePanel") && registerComponent<ButtonCtrl>("ButtonCtrl"));

}  // namespace
}  // namespace example
