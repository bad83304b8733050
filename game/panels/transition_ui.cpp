/*
 * Plays the two halves of the transition as routines. OnShow starts Show, which reports that the
 * screen is covered and, with AutoHide, goes on to PlayHide. Hide then plays the second clip,
 * calls the collected callbacks and closes the panel.
 */
#include "game/panels/transition_ui.h"

#include "engine/base/guard.h"

namespace game {

namespace {

constexpr float ShowTime = 0.85f, HideTime = 1;

AT_START(registerComponent<TransitionUICtrl>("TransitionUICtrl"));

}  // namespace

void TransitionUICtrl::describe(Fields<TransitionUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(TransitionUICtrl, Animator));
}

void TransitionUICtrl::OnShow() {
  const TransitionData* data = Data<TransitionData>();
  hide_.stop();  // if it was just opening again
  // Without data the screen stays covered until someone calls PlayHide.
  start(Show(data ? *data : TransitionData{.AutoHide = false}));
}

void TransitionUICtrl::PlayHide(std::function<void()> onHidden) {
  if (onHidden) onHidden_.push_back(std::move(onHidden));
  // A second call while the leaves move apart just adds its callback to the running Hide.
  if (!hide_.running()) hide_ = start(Hide());
}

Routine TransitionUICtrl::Show(TransitionData data) {
  Animator->play("Show");
  co_await realSeconds(ShowTime);
  if (data.OnShown) guarded(data.OnShown);
  if (data.AutoHide) PlayHide(std::move(data.OnHidden));
}

Routine TransitionUICtrl::Hide() {
  Animator->play("Hide");
  co_await realSeconds(HideTime);
  // A callback may call PlayHide and add another one. Each round takes the whole list first, so it
  // doesn't change during the loop, and repeats until none are left.
  while (!onHidden_.empty()) {
    for (const auto& tell : std::exchange(onHidden_, {})) guarded(tell);
  }
  if (hide_.running()) CloseSelf();  // unless a callback has covered the screen again
}

}  // namespace game
