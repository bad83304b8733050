#include "game/flow/game_logic_main.h"

#include "engine/base/assets.h"
#include "engine/base/settings.h"
#include "game/flow/application_lifecycle.h"
#include "game/framework/glog.h"

namespace game {

void GameLogicMain::Enter() { GlogExtension::LogBlue("[VekFramework]GameLogicMain Enter"); }
void GameLogicMain::EnterAfter() { GLog::Log("GameLogicMain.EnterAfter"); }

void GameLogicMain::Exit() {
  settings().flush();
  GLog::Log("GameLogicMain.Exit");
  unloadUnused();
}

void GameLogicMain::OnBackKey() {
  if (ApplicationLifecycle::Instance) ApplicationLifecycle::Instance->AndroidBackClickQuitCall();
}

}  // namespace game
