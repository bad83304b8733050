/*
 * Plays the opening animation, waits for it in real time and runs OnShown. Then it either hides at
 * once or stays until PlayHide is called; hiding runs its own callback and closes the panel.
 */
#include "game/ui/framework/transition_ui.h"

#include "engine/base/guard.h"

namespace game {

namespace {

constexpr float ShowTime = 0.85f, HideTime = 1;

const bool known = registerComponent<TransitionUICtrl>("TransitionUICtrl");

}  // namespace

void TransitionUICtrl::describe(Fields<TransitionUICtrl>& f) {
  f.also<UIBase>().need("Animator", &TransitionUICtrl::Animator);
}

void TransitionUICtrl::OnShow() {
  const TransitionData* data = Data<TransitionData>();
  start(Show(data ? *data : TransitionData{.AutoHide = false}));
}

void TransitionUICtrl::PlayHide(std::function<void()> onHidden) { start(Hide(std::move(onHidden))); }

// Takes the data by value, since the routine goes on after OnShow has returned.
Routine TransitionUICtrl::Show(TransitionData data) {
  Animator->play("Show");
  co_await realSeconds(ShowTime);
  if (data.OnShown) guarded(data.OnShown);
  if (data.AutoHide) PlayHide(std::move(data.OnHidden));
}

Routine TransitionUICtrl::Hide(std::function<void()> onHidden) {
  Animator->play("Hide");
  co_await realSeconds(HideTime);
  if (onHidden) guarded(onHidden);
  CloseSelf();
}

}  // namespace game
