// Lets the items of a row jump one after the other, to draw attention to them. The game's icons jump one by one
// instead, with a clip. Only an item's child "AnimationRoot" moves, so the row stays in order.
#pragma once

#include "engine/anim/sequence.h"
#include "game/engine.h"

namespace game {

class LayoutItemsAnimation : public Component {
 public:
  static void describe(Fields<LayoutItemsAnimation>& f);
  Calls<> OnAnimationFinishAction;  // after each cycle

  void Play() { Start(false); }
  void PlayGameOver() { Start(true); }          // as a fast wave
  void AddAnimationData(const Object& parent);  // adds the object's children

 protected:
  void created() override;
  void firstFrame() override;

 private:
  struct AnimationData {
    Ref<Rect> RectTransform;
    float rest;  // its resting position
  };
  void Start(bool asWave);

  std::vector<Ref<Object>> AnimationParents;  // empty: its own object
  bool IgnoreTimeScale = true, PlayOnStart = true;
  float JumpY = 20, JumpUpTime = 0.16f, JumpDownTime = 0.08f;
  float JumpFinishInterval = 0.5f;  // seconds between cycles
  float JumpInterval = 0.08f;       // seconds between items in a wave
  std::vector<AnimationData> data_;
};

}  // namespace game
