/*
 * Switches between strategies and forwards frames and the back key to the current one. The
 * strategies live in a map until Destroy, and current_ only points into it. Both kinds of change
 * end in finishChange; they differ in whether frames pass between the steps.
 */
#include "game/flow/game_logic_manager.h"

#include "engine/app/input.h"
#include "game/flow/game_battle_strategy.h"
#include "game/flow/game_logic_main.h"
#include "game/flow/game_logic_start_loading.h"
#include "game/flow/main_object.h"
#include "game/framework/class_name.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/ui/loading/loading_panel.h"

namespace game {

AT_START(
    services().goToBattle = [] { GameLogicManager::Instance().ChangeStrategy(GameLogicState::InGame); },
    services().goHome = [] { GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside); },
    services().signInAgain =
        [] {
          // The panel is shown with an empty bar before the change, because the loading strategy
          // writes to it but doesn't show it itself.
          ApplicationLifecycleLoadingPanel::Instance->Show();
          ApplicationLifecycleLoadingPanel::Instance->SetLoadingPercent(0, true);
          GameLogicManager::Instance().ChangeStrategy(GameLogicState::StartLoading);
        });

namespace {

// For a separate sign-in screen. There is none: the loading screen signs the player in.
class GameLogicLogin : public IGameLogicStrategy {
  GameLogicState GetState() const override { return GameLogicState::Login; }
  void BeforeEnterNextStrategy() override { GLog::Log("GameLogicLogin.BeforeEnterNextStrategy"); }
  void OnBackKey() override { UIManager::Instance().Back(); }
};

}  // namespace

std::unique_ptr<IGameLogicStrategy> GameLogicManager::CreateStrategy(GameLogicState state) {
  std::unique_ptr<IGameLogicStrategy> made;
  if (state == GameLogicState::StartLoading) made = std::make_unique<GameLogicStartLoading>();
  if (state == GameLogicState::Login) made = std::make_unique<GameLogicLogin>();
  if (state == GameLogicState::Outside) made = std::make_unique<GameLogicMain>();
  if (state == GameLogicState::InGame) made = std::make_unique<GameBattleStrategy>();
  if (made) made->OnCreate();
  return made;
}

void GameLogicManager::ChangeStrategy(GameLogicState state, bool immediate) {
  // A reference into a std::map stays valid while other states are added, so next still holds if a
  // call below asks for another state. For None nothing is created: an empty entry stays, and a
  // later request tries again.
  auto& next = strategies_[state];
  if (!next) next = CreateStrategy(state);
  if (!next) return GLog::Log("ChangeStrategy id : {0} strategy == null return.", int(state));
  next->Init();
  if (!immediate) {
    Main::mainObject->start(changeSlowly(*next));
    return;
  }
  if (current_) current_->BeforeEnterNextStrategy();
  next->Enter();
  finishChange(*next);
  GLog::Log("GameLogicManager.ChangeStrategy curStrategy : {0} type : {1}", int(state), className(typeid(*next)));
}

// With a current strategy the steps are spread over two frame ends, without one there is a single
// wait. Until finishChange the old strategy stays current and keeps getting OnUpdate and
// OnBackKey.
Routine GameLogicManager::changeSlowly(IGameLogicStrategy& next) {
  if (current_) {
    current_->BeforeEnterNextStrategy();
    co_await endOfFrame();
  }
  next.Enter();
  co_await endOfFrame();
  finishChange(next);
}

void GameLogicManager::finishChange(IGameLogicStrategy& next) {
  if (current_) current_->Exit();
  // Moved between the two calls: during Exit, GetCurrentState still gives the old state, and
  // during EnterAfter the new one.
  current_ = &next;
  next.EnterAfter();
}

void GameLogicManager::OnUpdate(float) {
  if (current_) current_->OnUpdate();
  // Read again, since OnUpdate may have changed the state; the key then goes to the new strategy.
  if (current_ && (keyDown(keys::Back) || keyDown(keys::PadB))) current_->OnBackKey();
}

void GameLogicManager::Pause(bool paused) {
  if (!paused && GetCurrentState() == GameLogicState::Outside) NetworkManager::TryLogin();
}

void GameLogicManager::Destroy() {
  ModuleBase::Destroy();
  current_ = nullptr;
  strategies_.clear();
}

}  // namespace game
