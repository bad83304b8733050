// The screen transition: leaves cover the screen, the scene changes behind them, and they move apart again. It runs in
// real time, and CloseAll() doesn't close it. Open it with UIScreenUtil::PlayTransition().
#pragma once

#include <functional>

#include "game/panels/ui_base.h"

namespace game {

struct TransitionData {
  bool AutoHide = true;  // false: the screen stays covered until PlayHide
  std::function<void()> OnShown, OnHidden;
};

class TransitionUICtrl : public UIBase {
 public:
  static void describe(Fields<TransitionUICtrl>& f);
  void OnShow() override;
  void PlayHide(std::function<void()> onHidden);  // then closes the panel
  bool IsHiding() const { return hide_.running(); }

 private:
  Routine Show(TransitionData data);
  Routine Hide();

  Ref<Clips> Animator;
  Run hide_;
  std::vector<std::function<void()>> onHidden_;  // called when the screen is uncovered, whichever call caused it
};

}  // namespace game
