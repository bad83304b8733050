// Decides which part of the ground is in view. The view is as wide as the wave asks for, and higher on higher screens.
// It follows the hero and stops at the edge of the arena, unless displays or the thumb would hide the hero.
#pragma once

#include <limits>

#include "game/engine.h"
#include "game/events/event_value.h"

namespace game {

class Battle;

class InGameCameraCtrl {
 public:
  explicit InGameCameraCtrl(Battle& battle);

  vec2 Position{0};
  vec2 Boundary{0};  // half the size of the view
  float OrthographicSize() const { return Boundary.y; }
  bool ContainInScreen(vec2 pos) const;
  vec2 Stretch() const;  // relative to the view on a 9:16 screen; at least 1

  void StartFollow() { isFollowing_ = true; }
  void FinishFollow() { isFollowing_ = false; }

  // Sizes are half the height of the view on a 9:16 screen.
  void SetSizeImmediately(float size);
  void SetSize(float size);  // changes at a steady pace
  void ResetCameraSize();
  void SetMapWidth(float value) { maxHalfWidth_ = value; }  // limits half the width, from the next change of size on

  // Darkness around the hero: 0 is none, 1 covers all but the hero.
  void SetMask(float value, float smooth, float duration = 0);
  float mask() const { return mask_; }
  float maskSmooth() const { return maskSmooth_; }

  void OnLateUpdate(float dt);

 private:
  void OnCameraSizeEvent(const EventArgs& args);
  void ApplyOrthographicSize(float size);

  Battle& battle_;
  bool isFollowing_ = false;
  float maxHalfWidth_ = std::numeric_limits<float>::max();
  float startSize_ = 0, targetSize_ = 0;  // size after the last change; size aimed at
  float sizeTime_ = 0, sizeDuration_ = 0;
  float mask_ = 0, maskSmooth_ = 0.2f;
  float maskStart_ = 0, maskTarget_ = 0, maskTime_ = 0, maskDuration_ = 0;
};

}  // namespace game
