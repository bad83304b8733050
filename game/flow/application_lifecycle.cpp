#include "game/flow/application_lifecycle.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/log.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/debug_mgr.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"

namespace game {

Ref<ApplicationLifecycle> ApplicationLifecycle::Instance;
bool ApplicationLifecycle::IsQuit = false;
bool ApplicationLifecycle::DoNotExcuteFrontEvent = false;

void ApplicationLifecycle::created() {
  Instance = this;
  IsQuit = DoNotExcuteFrontEvent = false;
  OnApplicationInit();
  onPause += Delegate<bool>::to<&ApplicationLifecycle::OnApplicationPause>(this);
  onQuit += Delegate<>::to<&ApplicationLifecycle::OnApplicationQuit>(this);
}

void ApplicationLifecycle::OnApplicationInit() {
  logFrom(Severity::Warning);
  if (!AppBuildConfig::IsDebugBuild()) logOff();
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== ApplicationInit");
  services().startQuality();
  InitPlugins();
  InitSystem();
  DebugMgr::SetInfo("ApplicaitonLifecycle.OnApplicationInit finish");
}

void ApplicationLifecycle::InitPlugins() {
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== InitPlugins");
  services().initSdks();
}

void ApplicationLifecycle::InitSystem() {
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== InitSystem");
  now().scale = services().timeScale();
  drawEvery(services().isSetToFrame30() ? 2 : 1);
  services().initScreen();
}

void ApplicationLifecycle::OnApplicationPause(bool paused) {
  if (!paused && std::exchange(DoNotExcuteFrontEvent, false)) return;
  services().trackPause(paused);
  EventManager::Dispatcher().PushEvent(EventType::ApplicationPause, paused);
}

void ApplicationLifecycle::OnApplicationQuit() {
  services().trackQuit();
  IsQuit = true;
}

void ApplicationLifecycle::AndroidBackClickQuitCall() {
  if (_isAndroidBackQuit) return quit();
  start(DoAndroidBackClick());
}

Routine ApplicationLifecycle::DoAndroidBackClick() {
  _isAndroidBackQuit = true;
  EventManager::Dispatcher().PushEvent(EventType::Tips_ShowString, services().languageText("AndroidBackClickTips"));
  co_await realSeconds(1.5f);
  _isAndroidBackQuit = false;
}

}  // namespace game
