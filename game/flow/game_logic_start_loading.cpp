#include "game/flow/game_logic_start_loading.h"

#include "game/flow/application_lifecycle.h"
#include "game/framework/glog.h"
#include "game/tables/csv_assistant.h"

namespace game {

void GameLogicStartLoading::Enter() {
  GlogExtension::LogBlue("[VekFramework]GameLogicStartLoading.Enter");
  ApplicationLifecycle::Instance->start(StartLoadingInit());  // which outlives this state
}

void GameLogicStartLoading::EnterAfter() { GLog::Log("GameLogicLogin.EnterAfter"); }

// Whatever takes time while the game starts becomes a step here: tables, the player's data, login, preloading.
Routine GameLogicStartLoading::StartLoadingInit() {
  co_await nextFrame();
  CsvAssistant::Step();
  GlogExtension::LogBlue("StartLoadingInit===========Finish");
  GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside);
}

}  // namespace game
