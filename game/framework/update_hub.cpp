/*
 * Calls registered functions in every frame through two hubs, which hang themselves on the Update
 * and Late phases when they are created and unhang when they are destroyed. Updater is used
 * through static functions that fill the private lists of its instance; it asks for pauses and
 * skips its scaled lists during one. UpdateManager offers its lists as public fields and runs them
 * without asking.
 */
#include "game/framework/update_hub.h"

#include "game/framework/services.h"

namespace game {

namespace {

// Both hubs run in the frame's phases for game functions, in the order of their first use.
template <class Hub, auto Update, auto Late>
void hangHub(Hub* hub) {
  hang(Phase::Update, Delegate<float>::to<Update>(hub));
  hang(Phase::Late, Delegate<float>::to<Late>(hub));
}
template <class Hub, auto Update, auto Late>
void unhangHub(Hub* hub) {
  // Must name the same functions and object as hangHub, so that these delegates match the hung
  // ones.
  unhang(Phase::Update, Delegate<float>::to<Update>(hub));
  unhang(Phase::Late, Delegate<float>::to<Late>(hub));
}

}  // namespace

void Updater::AddUpdate(const UpdateCall& func, bool IgnoreTimeScale) {
  (IgnoreTimeScale ? Instance().onUpdateIgnoreTime_ : Instance().onUpdate_) += func;
}
void Updater::AddLateUpdate(const Delegate<>& func) { Instance().onLateUpdate_ += func; }
void Updater::AddFixedUpdate(const Delegate<>& func) { Instance().onFixedUpdate_ += func; }
void Updater::AddUpdateUI(const UpdateCall& func, bool IgnoreTimeScale) {
  (IgnoreTimeScale ? Instance().onUpdateUIIgnoreTime_ : Instance().onUpdateUI_) += func;
}

void Updater::RemoveUpdate(const UpdateCall& func) {
  // The caller doesn't say which list holds the function, so it is taken out of both. Existing()
  // is used instead of Instance() so that a removal doesn't create the hub.
  if (Updater* hub = Existing()) hub->onUpdate_ -= func, hub->onUpdateIgnoreTime_ -= func;
}
void Updater::RemoveLateUpdate(const Delegate<>& func) {
  if (Updater* hub = Existing()) hub->onLateUpdate_ -= func;
}
void Updater::RemoveFixedUpdate(const Delegate<>& func) {
  if (Updater* hub = Existing()) hub->onFixedUpdate_ -= func;
}
void Updater::RemoveUpdateUI(const UpdateCall& func) {
  if (Updater* hub = Existing()) hub->onUpdateUI_ -= func, hub->onUpdateUIIgnoreTime_ -= func;
}

void Updater::UpdaterDeinit() {
  // The lists are members of the hub, so all functions go with it.
  if (Updater* hub = Existing()) destroy(hub->object());
}

void Updater::OnInstanceCreate() { hangHub<Updater, &Updater::OnUpdate, &Updater::OnLateUpdate>(this); }
void Updater::OnInstanceDestroy() { unhangHub<Updater, &Updater::OnUpdate, &Updater::OnLateUpdate>(this); }

void Updater::OnUpdate(float dt) {
  if (Existing() != this) return;             // destroyed in this frame
  const bool paused = services().isPaused();  // read once: a pause that begins below takes effect in the next frame
  onUpdateIgnoreTime_(now().realDt);
  onUpdateUIIgnoreTime_(now().realDt);
  if (paused) return;
  onUpdate_(dt);
  onUpdateUI_(dt);
  // Runs at most once per frame, without catching up after a long one, and not at all while scaled
  // time stands still.
  if (dt > 0) onFixedUpdate_();
}

void Updater::OnLateUpdate(float) {
  // The pause is asked for again, so one that begins during OnUpdate already holds back the late
  // functions of the same frame.
  if (Existing() == this && !services().isPaused()) onLateUpdate_();
}

void UpdateManager::OnInstanceCreate() {
  hangHub<UpdateManager, &UpdateManager::OnUpdate, &UpdateManager::OnLateUpdate>(this);
}
void UpdateManager::OnInstanceDestroy() {
  unhangHub<UpdateManager, &UpdateManager::OnUpdate, &UpdateManager::OnLateUpdate>(this);
}

void UpdateManager::OnUpdate(float dt) {
  PreUpdateEvent(dt);
  UpdateEvent(dt);
  IgnoreUpdateEvent(now().realDt);
  // Scaled time decides whether these run, but they receive the unscaled time: at half speed, a
  // frame with dt 0.01 passes 0.02.
  if (dt > 0) FixedUpdateEvent(now().realDt);
}

void UpdateManager::OnLateUpdate(float dt) { LateUpdateEvent(dt); }

}  // namespace game
