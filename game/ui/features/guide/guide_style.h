// A mark that points at the target of a step: an arrow, a hand, a ring or a speech bubble. It keeps its distance from
// the target and moves with it. Marks for battles have a fixed position.
#pragma once

#include "game/features/guide/guide_data.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class GuideTipsUI : public Component {  // a speech bubble that adjusts to its text
 public:
  using Needs = Rect;
  static void describe(Fields<GuideTipsUI>& f);
  void SetTips(int textId) { TextTips->setKey(std::to_string(textId)); }
  void PlaceAt(vec2 place, vec2 target);  // moves it if necessary, to be fully visible

 private:
  Ref<Text> TextTips;
  Ref<Rect> Tip;
};

class GuideStyle {
 public:
  GuideStyle(const GuideStyleData& data, Object& object);
  void ApplyLayout(const vec4& area);  // area of the target: left, bottom, width, height

 private:
  void ReadOffset(const GuideStyleData& data, size_t first);

  Ref<Rect> styleRect_;
  Ref<GuideTipsUI> tips_;
  vec2 offset_{0};
  std::optional<vec2> place_;  // a fixed position
};

}  // namespace game
