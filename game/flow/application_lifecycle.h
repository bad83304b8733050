// Sets up the application once, sends an event when it goes to the background and comes back, and asks before the back
// key ends the game.
#pragma once

#include "engine/scene/component.h"
#include "game/engine.h"

namespace game {

class ApplicationLifecycle : public Component {
 public:
  static Ref<ApplicationLifecycle> Instance;
  static bool IsQuit;
  static bool DoNotExecuteFrontEvent;  // skips the next event for a return from the background (after an advert)

  void AndroidBackClickQuitCall();  // quits if it is called twice within 1.5 s

 protected:
  void created() override;

 private:
  void OnApplicationInit();
  void InitPlugins();
  void InitSystem();
  void OnApplicationPause(bool paused);
  void OnApplicationQuit();
  Routine DoAndroidBackClick();

  bool isAndroidBackQuit_ = false;  // the first press was less than 1.5 s ago
};

}  // namespace game
