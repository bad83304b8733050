// Frames for code that is no component: functions that are called every frame until they are taken back.
//
// Lists are frozen while they run: what is added then runs the next time, what is removed still runs this time. A
// function that throws ends the pass for this frame.
#pragma once

#include "engine/app/frame.h"
#include "game/engine.h"
#include "game/framework/scene_singleton.h"

namespace game {

using UpdateCall = Delegate<float>;

// Knows the pause: only what ignores the time scale is called while the game is paused. Made by the first Add.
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
  static void UpdaterDeinit();  // drops all lists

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

  Calls<float> onUpdate, onUpdateIgnoreTime, onUpdateUI, onUpdateUIIgnoreTime;
  Calls<> onLateUpdate, onFixedUpdate;
};

// Does not look at the pause: while the game is paused its functions are called with a time of 0. Users add to the
// lists and take themselves out.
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
