// The classes that the example layout UI/InGameUI/InGamePause names.
#pragma once

#include "engine/scene/template.h"
#include "engine/ui/controls.h"
#include "engine/ui/graphic.h"

namespace example {

using namespace engine;

// What the engine still lacks: whoever brings its texts takes this one out.
struct Text : Graphic, Label {
  std::string key, text, align;
  vec2 fit{0};
  float size = 30;
  void set(std::string_view words) override { text = words; }
  const std::string& get() const override { return text.empty() ? key : text; }
  static void describe(Fields<Text>& f) {
    f.also<Graphic>().value("key", &Text::key).value("align", &Text::align).value("fit", &Text::fit);
    f.value("size", &Text::size).value("value", &Text::text);
  }
};

struct ButtonCtrl : Component, Presses, Clicks {
  int sound = 0;
  Calls<> onClick;
  void click(Pointer&) override { onClick(); }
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
