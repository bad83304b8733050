/*
 * Shows a blinking prompt and passes the click of its button on to OnClose. Show() starts or ends
 * the blinking, and disabling the component ends it too.
 */
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

#include "game/panels/ui_assistant.h"

namespace game {

namespace {

AT_START(registerComponent<TapToCloseCtrl>("TapToCloseCtrl"));

}  // namespace

void TapToCloseCtrl::describe(Fields<TapToCloseCtrl>& f) {
  f.need(FIELDS(TapToCloseCtrl, child, Button_Close, Text_Content)).value(FIELDS(TapToCloseCtrl, languageKey));
}

void TapToCloseCtrl::created() {
  Button_Close->onClick = Delegate<>::with(this, [this] { OnClose(); });
  SetLanguage(languageKey);
}

// Starts the blinking again, which disabled() has stopped.
void TapToCloseCtrl::enabled() { Show(child->activeSelf()); }
void TapToCloseCtrl::disabled() { killTweens(this); }

void TapToCloseCtrl::Show(bool show) {
  child->setActive(show);
  // Before the return, so that hiding also ends the endless loop.
  killTweens(this);
  if (!show) return;
  UIAssistant::SetAlpha(*Text_Content, 0);
  sequence().append(fade(Text_Content, 1, 1).ease(Ease::InOutQuad)).loop(-1, true).real().target(this);
}

}  // namespace game
