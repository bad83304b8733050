// The classes that the example layout UI/InGameUI/InGamePause names.
#pragma once

#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "engine/ui/controls.h"

namespace example {

using namespace engine;

// Passes a click on through onClick, without the pointer.
struct ButtonCtrl : Component, Presses, Clicks {
  int sound = 0;
  Calls<> onClick;
  void click(Pointer&) override { onClick(); }
  // Named by hand, because the layout's Button_Sound differs from the member; FIELDS would take
  // the member's own name.
  static void describe(Fields<ButtonCtrl>& f) { f.value("Button_Sound", &ButtonCtrl::sound); }
};

struct PausePanel : Component {
  Ref<Text> TextTitle;
  Ref<ButtonCtrl> ButtonResume, ButtonQuit;
  Ref<Object> Weapons, Hint;
  Asset<Template> RowTemplate;
  Curve PopCurve;
  float FadeTime = 0.2f;
  static void describe(Fields<PausePanel>& f);
};

}  // namespace example
