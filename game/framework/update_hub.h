// Frame updates for code that isn't a component: functions that are called every frame until they are removed.
//
// A function that is added during an update first runs in the next one; one that is removed still runs this time. An
// exception ends the pass for this frame.
#pragma once

#include "engine/app/frame.h"
#include "game/engine.h"
#include "game/framework/scene_singleton.h"

namespace game {

using UpdateCall = Delegate<float>;

// While the game is paused, only functions that ignore the time scale are called. The first Add creates the hub.
class Updater : public CMonoInstance<Updater> {
 public:
  static void AddUpdate(const UpdateCall& func, bool IgnoreTimeScale);
  static void RemoveUpdate(const UpdateCall& func);
  static void AddLateUpdate(const Delegate<>& func);
  static void RemoveLateUpdate(const Delegate<>& func);
  static void AddFixedUpdate(const Delegate<>& func);
  static void RemoveFixedUpdate(const Delegate<>& func);
  static void AddUpdateUI(const UpdateCall& func, bool IgnoreTimeScale);
  static void RemoveUpdateUI(const UpdateCall& func);
  static void UpdaterDeinit();  // removes all functions

  static float delta() { return now().dt; }
  static float deltaIgnoreTime() { return now().realDt; }
  static double AliveTime() { return now().time; }
  static double unscaleAliveTime() { return now().realTime; }

  static std::string ObjectName() { return "updater"; }

 protected:
  void OnInstanceCreate() override;
  void OnInstanceDestroy() override;

 private:
  void OnUpdate(float dt);
  void OnLateUpdate(float);

  Calls<float> onUpdate_, onUpdateIgnoreTime_, onUpdateUI_, onUpdateUIIgnoreTime_;
  Calls<> onLateUpdate_, onFixedUpdate_;
};

// Ignores pauses: while the game is paused, its functions are called with a time of 0. Remove your functions yourself.
class UpdateManager : public MonoGlobalSingleton<UpdateManager> {
 public:
  Calls<float> PreUpdateEvent, UpdateEvent, LateUpdateEvent, FixedUpdateEvent;
  Calls<float> IgnoreUpdateEvent;  // unscaled time

 protected:
  void OnInstanceCreate() override;
  void OnInstanceDestroy() override;

 private:
  void OnUpdate(float dt);
  void OnLateUpdate(float dt);
};

}  // namespace game
