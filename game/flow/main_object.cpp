/*
 * Connects the engine's callbacks to ModuleCenter, which passes frames, pause, focus and the end
 * on to the modules. The set-up is split: created registers and wakes them, and the first frame
 * initialises them in two passes before the loading state is entered.
 */
#include "game/flow/main_object.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/scene/object.h"
#include "game/flow/application_lifecycle.h"
#include "game/flow/game_logic_manager.h"
#include "game/flow/module_center.h"
#include "game/net/http/bundles.h"
#include "game/ui/loading/loading_panel.h"
#include "game/ui/main/app_link.h"

namespace game {

Ref<Main> Main::mainObject;

void Main::created() {
  mainObject = this;
  Bundles::Use();
  object().add<ApplicationLifecycle>();
  ModuleCenter::Instance().Awake();
  AppLinkManager::Init();
  // Must exist before the loading state starts, which uses the panel without checking for null.
  ApplicationLifecycleLoadingPanel::Create();
  onPause += Delegate<bool>::to<&Main::OnApplicationPause>(this);
  onFocus += Delegate<bool>::to<&Main::OnApplicationFocus>(this);
  hang(Phase::End, Delegate<float>::to<&Main::lateFrame>(this));
}

void Main::firstFrame() {
  ModuleCenter::Instance().Init(1);
  ModuleCenter::Instance().Init(2);
  GameLogicManager::Instance().ChangeStrategy(GameLogicState::StartLoading);
}

void Main::frame(float dt) {
  ModuleCenter::Instance().OnUpdate(dt);
  // At dt 0 the modules still get OnUpdate but no FixedUpdate; otherwise there is one a frame,
  // however long the frame was.
  if (dt > 0) ModuleCenter::Instance().FixedUpdate();
}
void Main::lateFrame(float dt) { ModuleCenter::Instance().LateUpdate(dt); }
void Main::OnApplicationPause(bool paused) { ModuleCenter::Instance().Pause(paused); }
void Main::OnApplicationFocus(bool focused) { ModuleCenter::Instance().Focus(focused); }
void Main::destroyed() { ModuleCenter::Instance().Destroy(); }

}  // namespace game
