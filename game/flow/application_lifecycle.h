// Sets the application up once, tells everybody when it goes to the background and comes back, and asks before the back
// key ends it.
#pragma once

#include "engine/scene/component.h"
#include "game/engine.h"

namespace game {

class ApplicationLifecycle : public Component {
 public:
  static Ref<ApplicationLifecycle> Instance;
  static bool IsQuit;
  static bool DoNotExcuteFrontEvent;  // the next return from the background is not told; it was ours, such as an ad

  void AndroidBackClickQuitCall();  // quits at the second call within 1.5 s

 protected:
  void created() override;

 private:
  void OnApplicationInit();
  void InitPlugins();
  void InitSystem();
  void OnApplicationPause(bool paused);
  void OnApplicationQuit();
  Routine DoAndroidBackClick();

  bool _isAndroidBackQuit = false;  // the first press has come
};

}  // namespace game
