// A list of modifiers that fades in. It shrinks to fit, or scrolls above a certain height. The game's trials list their
// rules in challenge_info.cpp instead.
#pragma once

#include "engine/text/text.h"
#include "engine/ui/scroll.h"
#include "game/engine.h"

namespace game {

class ModifierItemCtrl : public Component {
 public:
  static void describe(Fields<ModifierItemCtrl>& f);
  void UpdateByScale(float scale);  // scale of the whole list; the text gets wider in return, to keep its line breaks

 protected:
  void created() override { size_ = Desc ? Desc->object().rect()->sizeDelta() : vec2(0); }

 private:
  Ref<Text> Desc;
  Ref<Image> Icon;
  vec2 size_{0};
};

class AutoScaleModifierCtrl : public Component {
 public:
  static void describe(Fields<AutoScaleModifierCtrl>& f);
  bool SetModifiers(const std::vector<int>& ids);  // false: there are none, and the list is hidden
  bool IfValid() const { return Root->object().childCount() > 0; }

 private:
  Routine Fit();

  Ref<Rect> Root;
  Ref<ModifierItemCtrl> Templete;
  Ref<Scroll> ScrollCtrl;
  Ref<LayoutGroup> Content;
  Ref<Group> AlphaCanvas;
  std::vector<Ref<ModifierItemCtrl>> itemList_;
  bool IfAutoScale = false;
  float MaxSizeY = 0;  // maximum height of the content before it scrolls; 0: it never scrolls
  float FadeTime = 0.5f;
  Run fit_;
};

}  // namespace game
