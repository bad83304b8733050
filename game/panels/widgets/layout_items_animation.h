// No layout has this yet: single icons hop by a clip. It lets the items of a row hop, one after the other, to draw the
// eye to them. An item hops as its child "AnimationRoot", so that the row keeps its order.
#pragma once

#include "engine/anim/sequence.h"
#include "game/engine.h"

namespace game {

class LayoutItemsAnimation : public Component {
 public:
  static void describe(Fields<LayoutItemsAnimation>& f);
  Calls<> OnAnimationFinishAction;  // after each round

  void Play() { Start(false); }
  void PlayGameOver() { Start(true); }          // as a quick wave
  void AddAnimationData(const Object& parent);  // its children hop, too

 protected:
  void created() override;
  void firstFrame() override;

 private:
  struct AnimationData {
    Ref<Rect> RectTransform;
    float rest;  // where it stands
  };
  void Start(bool asWave);

  std::vector<Ref<Object>> AnimationParents;  // none: its own object
  bool IgnoreTimeScale = true, PlayOnStart = true;
  float JumpY = 20, JumpUpTime = 0.16f, JumpDownTime = 0.08f;
  float JumpFinishInterval = 0.5f;  // seconds from round to round
  float JumpInterval = 0.08f;       // in a wave, from item to item
  std::vector<AnimationData> _datas;
};

}  // namespace game
