// A vertical bar that fills from below; the animation can follow a curve.
#pragma once

#include "engine/base/curve.h"
#include "engine/ui/rect.h"
#include "game/engine.h"

namespace game {

class TalentProgressCtrl : public Component {
 public:
  static void describe(Fields<TalentProgressCtrl>& f);
  void InitProgress(float length, float progress);
  void SetProgressLength(float length);
  void SetProgress(float progress);  // 0 … 1
  void PlayProgressUp(float progress, float duration, std::function<void()> onFinish = {});

  float GetProgressLength() const { return ProgressLength; }
  float GetCurrentProgress() const { return currentProgress_; }
  bool IfShowBottom() const { return currentProgress_ > 0; }

 private:
  Routine Rise(float to, float duration, std::function<void()> onFinish);

  Ref<Rect> ProgressBg, ProgressFg;
  Ref<Object> BottomBg, BottomFg;  // its lower end, and the fill there, visible as soon as there is progress
  Curve ProgressUpCurve;           // linear if it has no keys
  float ProgressLength = 1280, currentProgress_ = 0;
  Run rising_;
};

}  // namespace game
