// The screen transition: leaves cover the screen, the scene changes behind them, and they part again. It goes on in
// real time, and CloseAll() leaves it open. Opened through UIScreenUtil::PlayTransition().
#pragma once

#include <functional>

#include "game/panels/ui_base.h"

namespace game {

struct TransitionData {
  bool AutoHide = true;  // false: the screen stays covered until somebody hides the panel
  std::function<void()> OnShown, OnHidden;
};

class TransitionUICtrl : public UIBase {
 public:
  static void describe(Fields<TransitionUICtrl>& f);
  void OnShow() override;
  void PlayHide(std::function<void()> onHidden);  // and closes

 private:
  Routine Show(TransitionData data);
  Routine Hide();

  Ref<Clips> Animator;
  Run m_hide;
  std::vector<std::function<void()>> m_onHidden;  // told when the screen is free, whichever hide does it
};

}  // namespace game
