/*
 * Prepares logging, resolution, SDKs, time scale and frame rate when the component is created, and
 * only then subscribes to pause and quit. From there it passes changes on to the analytics and the
 * event dispatcher, apart from a return that a static flag suppresses. The back key reaches it
 * through GameLogicMain, once nothing on the main screen has used the key.
 */
#include "game/flow/application_lifecycle.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/log.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/debug_mgr.h"
#include "game/framework/glog.h"
#include "game/framework/platform_helper.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/services/analytics/battle_events.h"
#include "game/services/analytics/tga_manager.h"
#include "game/services/device/quality_manager.h"
#include "game/services/device/sdk_manager.h"

namespace game {

Ref<ApplicationLifecycle> ApplicationLifecycle::Instance;
bool ApplicationLifecycle::IsQuit = false;
bool ApplicationLifecycle::DoNotExecuteFrontEvent = false;

void ApplicationLifecycle::created() {
  Instance = this;
  // Both flags are static, so they would otherwise keep their values from an earlier instance.
  IsQuit = DoNotExecuteFrontEvent = false;
  OnApplicationInit();
  onPause += Delegate<bool>::to<&ApplicationLifecycle::OnApplicationPause>(this);
  onQuit += Delegate<>::to<&ApplicationLifecycle::OnApplicationQuit>(this);
}

void ApplicationLifecycle::OnApplicationInit() {
  logFrom(Severity::Warning);
  if (!AppBuildConfig::IsDebugBuild()) logOff();
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== ApplicationInit");
  QualityManager::ResetMaxResolution();
  InitPlugins();
  InitSystem();
  DebugMgr::SetInfo("ApplicaitonLifecycle.OnApplicationInit finish");
}

void ApplicationLifecycle::InitPlugins() {
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== InitPlugins");
  SdkManager::Instance().Init();
}

void ApplicationLifecycle::InitSystem() {
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== InitSystem");
  now().scale = GameDataHub::TimeScale();
  // With the 30 setting only every second frame is drawn.
  drawEvery(PlatformHelper::IsSetToFrame30() ? 2 : 1);
}

void ApplicationLifecycle::OnApplicationPause(bool paused) {
  // The first return uses up the flag, while going to the background leaves it set. Main listens
  // separately, so the modules still get their Pause.
  if (!paused && std::exchange(DoNotExecuteFrontEvent, false)) return;
  TGAManager::OnAppPause(paused);
  EventManager::Dispatcher().PushEvent(EventType::ApplicationPause, paused);
}

void ApplicationLifecycle::OnApplicationQuit() {
  giveUpBattle();
  TGAManager::OnAppQuit();
  IsQuit = true;
}

void ApplicationLifecycle::AndroidBackClickQuitCall() {
  if (isAndroidBackQuit_) return quit();
  start(DoAndroidBackClick());
}

Routine ApplicationLifecycle::DoAndroidBackClick() {
  isAndroidBackQuit_ = true;
  GameUtils::Tips::ShowTipsInfo(say("AndroidBackClickTips"));
  co_await realSeconds(1.5f);
  isAndroidBackQuit_ = false;
}

}  // namespace game
