// The classes that the example layout UI/InGameUI/InGamePause names.
#pragma once

#include "engine/scene/template.h"

namespace example {

using namespace engine;

// Elements that the engine still lacks: whoever brings one takes it out here.
struct Text : Component {
  std::string key, align, fit;
  float size = 30;
  Colour colour;
  static void describe(Fields<Text>& f) {
    f.value("key", &Text::key).value("align", &Text::align).value("fit", &Text::fit);
    f.value("size", &Text::size).value("colour", &Text::colour);
  }
};

struct ButtonCtrl : Component {
  int sound = 0;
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
