/*
 * Sets the height of a fill inside a bar, at once or over time. PlayProgressUp starts the routine
 * Rise, which calls SetProgress each frame, beginning at the value shown now. A new rise or
 * InitProgress stops the one under way, whose onFinish is then not called.
 */
#include "game/ui/features/talent/talent_progress_ctrl.h"

#include "engine/app/frame.h"

namespace game {

namespace {

AT_START(registerComponent<TalentProgressCtrl>("TalentProgressCtrl"));

}  // namespace

void TalentProgressCtrl::describe(Fields<TalentProgressCtrl>& f) {
  f.need(FIELDS(TalentProgressCtrl, ProgressBg, ProgressFg))
      .maybe(FIELDS(TalentProgressCtrl, BottomBg, BottomFg))
      .value(FIELDS(TalentProgressCtrl, ProgressUpCurve, ProgressLength));
}

void TalentProgressCtrl::InitProgress(float length, float progress) {
  rising_.stop();
  // The length comes first because SetProgress multiplies by it; SetProgressLength alone does not
  // resize the fill.
  SetProgressLength(length);
  SetProgress(progress);
}

void TalentProgressCtrl::SetProgressLength(float length) {
  ProgressLength = length;
  ProgressBg->setHeight(length);
}

void TalentProgressCtrl::SetProgress(float progress) {
  currentProgress_ = std::max(progress, 0.f);
  ProgressFg->setHeight(ProgressLength * currentProgress_);
  ProgressFg->object().setActive(IfShowBottom());
  if (BottomFg) BottomFg->setActive(IfShowBottom());
}

void TalentProgressCtrl::PlayProgressUp(float progress, float duration, std::function<void()> onFinish) {
  rising_.stop();
  rising_ = start(Rise(progress, duration, std::move(onFinish)));
}

Routine TalentProgressCtrl::Rise(float to, float duration, std::function<void()> onFinish) {
  const float from = currentProgress_;
  // From 0.5 to 1 in 0.2 s, 0.1 s shows 0.75 without a curve. The loop ends before share reaches
  // 1, so the target is set after it; a duration of 0 goes straight there.
  for (float time = 0; time < duration; time += now().dt) {
    const float share = time / duration;
    SetProgress(from + (to - from) * (ProgressUpCurve.keys.empty() ? share : ProgressUpCurve.at(share)));
    co_await nextFrame();
  }
  SetProgress(to);
  if (onFinish) onFinish();
}

}  // namespace game
