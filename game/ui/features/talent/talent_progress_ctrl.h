// An upright bar that fills from below, also along a curve.
#pragma once

#include "engine/base/curve.h"
#include "engine/ui/rect.h"
#include "game/engine.h"

namespace game {

class TalentProgressCtrl : public Component {
 public:
  static void describe(Fields<TalentProgressCtrl>& f);
  void InitProgress(float length, float progress);
  void SetProgress(float progress);  // a share of the length
  void PlayProgressUp(float progress, float duration, std::function<void()> onFinish = {});

 private:
  Routine Rise(float to, float duration, std::function<void()> onFinish);

  Ref<Rect> ProgressBg, ProgressFg;
  Curve ProgressUpCurve;  // without keys it rises evenly
  float ProgressLength = 1280, CurrentProgress = 0;
  Run rising;
};

}  // namespace game
