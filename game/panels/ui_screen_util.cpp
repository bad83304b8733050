/*
 * Wraps the transition window and the positions of the main screen's pages, so that callers
 * needn't deal with the panel manager. The callbacks travel as TransitionData through OpenUI;
 * HideTransitionUI looks the open window up again to end a transition that doesn't hide itself.
 */
#include "game/panels/ui_screen_util.h"

#include "game/panels/transition_ui.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/sound/music.h"

namespace game {

namespace {

vec3 whileMainIsOpen(const std::function<vec3()>& position) {
  return UIManager::Instance().TryGetUI(UIScreenUtil::MainWindowId) ? position() : vec3(0);
}

}  // namespace

vec3 UIScreenUtil::GetMainTopPosition() { return whileMainIsOpen(uiNeighbours().mainTop); }
vec3 UIScreenUtil::GetMainBottomPosition() { return whileMainIsOpen(uiNeighbours().mainBottom); }

void UIScreenUtil::PlayTransition(std::function<void()> onShown) {
  UIManager::Instance().OpenUI(WindowID::TransitionUI,
                               TransitionData{.AutoHide = false, .OnShown = std::move(onShown)});
}

void UIScreenUtil::PlayTransition(std::function<void()> onShown, std::function<void()> onHidden) {
  UIManager::Instance().OpenUI(WindowID::TransitionUI,
                               TransitionData{.OnShown = std::move(onShown), .OnHidden = std::move(onHidden)});
}

void UIScreenUtil::PlayBattleTransition(std::function<void()> onShown) {
  constexpr int nowhere = 0;  // until the chapter's music starts
  Music::Place(nowhere);
  PlayTransition(std::move(onShown));
}

// An open transition takes over the callback; otherwise it runs before this function returns. The
// default argument is an empty function, and calling that would throw, hence the check.
void UIScreenUtil::HideTransitionUI(std::function<void()> onHidden) {
  if (auto* transition = UIManager::Instance().TryGetUI<TransitionUICtrl>(WindowID::TransitionUI)) {
    transition->PlayHide(std::move(onHidden));
  } else if (onHidden) {
    onHidden();
  }
}

}  // namespace game
