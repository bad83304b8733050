// What of the ground is in view. It is always as wide as the wave asks for, and higher on higher screens; it follows
// the hero and stops where the arena ends, unless he would leave the middle of the picture. While a boss keeps him in,
// it looks at as much of that arena as fits. The rules ask what is in sight of it; what is shown may lie a little
// aside, so that no boss and no part of him is cut off.
#pragma once

#include <limits>
#include <optional>

#include "game/engine.h"
#include "game/events/event_value.h"

namespace game {

class Battle;

class InGameCameraCtrl {
 public:
  explicit InGameCameraCtrl(Battle& battle);

  vec2 Position{0};
  vec2 Eye{0};       // the middle of what is shown; no rule may ask for it
  vec2 Boundary{0};  // half of what is visible
  float OrthographicSize() const { return Boundary.y; }
  bool ContainInScreen(vec2 pos) const;
  // Where an arrow belongs that points to something out of sight: where the way to it from the middle leaves the part
  // of the picture that is clear. The upper bars take that share of the height. None when it can be seen.
  std::optional<vec2> ArrowTo(vec2 place, float bars) const;
  vec2 Stretch() const;  // times the picture of a screen of 9 to 16; never less than that

  void StartFollow() { isFollowing_ = true; }
  void FinishFollow() { isFollowing_ = false; }

  // Sizes are half heights on a screen of 9 to 16.
  void SetSizeImmediately(float size);
  void SetSize(float size);  // gets there at an even pace
  void ResetCameraSize();
  void SetMapWidth(float value) { maxHalfWidth_ = value; }  // it never sees further to a side; as of the next size

  // Dark around the hero: 0 is none, 1 all but himself.
  void SetMask(float value, float smooth, float duration = 0);
  float mask() const { return mask_; }
  float maskSmooth() const { return maskSmooth_; }

  void OnLateUpdate(float dt);
  void LookAtBosses(float dt);  // the eye goes on to them also while time stands still

 private:
  void OnCameraSizeEvent(const EventArgs& args);
  void ApplyOrthographicSize(float size);
  void LookAtArena(float dt);

  Battle& battle_;
  bool isFollowing_ = false;
  vec2 aside_{0}, drift_{0};  // of Position, to the eye; how fast that changes
  float atArena_ = 0;         // 0: only at the hero; 1: at the arena around a boss
  float maxHalfWidth_ = std::numeric_limits<float>::max();
  float startSize_ = 0, targetSize_ = 0;  // the one that the last change ended with, and the one aimed at
  float sizeTime_ = 0, sizeDuration_ = 0;
  float mask_ = 0, maskSmooth_ = 0.2f;
  float maskStart_ = 0, maskTarget_ = 0, maskTime_ = 0, maskDuration_ = 0;
};

}  // namespace game
