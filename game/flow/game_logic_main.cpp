#include "game/flow/game_logic_main.h"

#include "engine/base/assets.h"
#include "engine/base/settings.h"
#include "game/flow/application_lifecycle.h"
#include "game/framework/glog.h"
#include "game/framework/vek_game.h"
#include "game/services/sound/sound_manager.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

namespace {

constexpr int HomeMusic = 1;

}  // namespace

void GameLogicMain::Enter() { GlogExtension::LogBlue("[VekFramework]GameLogicMain Enter"); }

void GameLogicMain::EnterAfter() {
  VekGame::Sound()->PlayMusicNormal(HomeMusic, MusicPlayLayer::Main, true);
  GLog::Log("GameLogicMain.EnterAfter");
  tips.Init();
}

void GameLogicMain::Exit() {
  VekGame::Sound()->MusicStop(MusicPlayLayer::Main);
  settings().flush();
  VekGame::UI().CloseAll();
  GLog::Log("GameLogicMain.Exit");
  tips.DeInit();
  unloadUnused();
}

void GameLogicMain::OnBackKey() {
  if (VekGame::UI().Back()) return;
  if (ApplicationLifecycle::Instance) ApplicationLifecycle::Instance->AndroidBackClickQuitCall();
}

}  // namespace game
