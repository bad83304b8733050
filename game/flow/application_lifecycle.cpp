#include "game/flow/application_lifecycle.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/log.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"

namespace game {

using engine::Delegate;

engine::Ref<ApplicationLifecycle> ApplicationLifecycle::Instance;
bool ApplicationLifecycle::IsQuit = false;
bool ApplicationLifecycle::DoNotExcuteFrontEvent = false;

void ApplicationLifecycle::created() {
  Instance = this;
  IsQuit = DoNotExcuteFrontEvent = false;
  OnApplicationInit();
  engine::onPause += Delegate<bool>::to<&ApplicationLifecycle::OnApplicationPause>(this);
  engine::onQuit += Delegate<>::to<&ApplicationLifecycle::OnApplicationQuit>(this);
}

void ApplicationLifecycle::OnApplicationInit() {
  engine::logFrom(engine::Severity::Warning);
  if (!AppBuildConfig::IsDebugBuild()) engine::logOff();
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== ApplicationInit");
  services().startQuality();
  InitPlugins();
  InitSystem();
}

void ApplicationLifecycle::InitPlugins() {
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== InitPlugins");
  services().initSdks();
}

void ApplicationLifecycle::InitSystem() {
  GlogExtension::LogBlue("[VekFramework]AppLifecycle ====== InitSystem");
  engine::now().scale = services().timeScale();
  engine::drawEvery(services().isSetToFrame30() ? 2 : 1);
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
  if (_isAndroidBackQuit) return engine::quit();
  start(DoAndroidBackClick());
}

engine::Routine ApplicationLifecycle::DoAndroidBackClick() {
  _isAndroidBackQuit = true;
  EventManager::Dispatcher().PushEvent(EventType::Tips_ShowString, services().languageText("AndroidBackClickTips"));
  co_await engine::realSeconds(1.5f);
  _isAndroidBackQuit = false;
}

}  // namespace game
