// What the framework and the start-up ask of subsystems that stand above the framework.
//
// Each owner fills in its functions with a constant of its own .cpp, before main():
//
//   AT_START(services().initScreen = [] { UIScreenUtil::Init(); });
//
// Until it has come, the answers below are those of a game without it.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"
#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

struct Services {
  // Start-up, in this order.
  std::function<void()> startQuality = [] {};  // render resolution to its highest level
  std::function<void()> initSdks = [] {};
  std::function<float()> timeScale = [] { return 1.f; };        // the game's own, as the player's data say
  std::function<bool()> isSetToFrame30 = [] { return false; };  // a weak device: every other frame is drawn
  std::function<void()> initScreen = [] {};                     // metrics of the screen

  Calls<> dataRead;                                                      // all tables and the player's data are there
  std::function<void(int step, int code)> trackStart = [](int, int) {};  // 1 … 100 on the way; −1: no login, and why

  // The application's life.
  std::function<void(bool paused)> trackPause = [](bool) {};
  std::function<void()> trackQuit = [] {};

  // What the game is busy with.
  std::function<void()> goToBattle = [] {};
  std::function<void()> goHome = [] {};       // to the main screen
  std::function<void()> signInAgain = [] {};  // from the loading screen on, since the account has gone

  // Any time.
  std::function<bool()> isPaused = [] { return false; };
  std::function<std::string(std::string_view key)> languageText = [](std::string_view key) { return std::string(key); };
  std::function<vec2(vec3 world)> toView = [](vec3) { return vec2(0.5f); };  // 0 … 1
  std::function<vec2()> uiSize = [] { return vec2(1080, 1920); };            // of the real canvas
};

inline Services& services() {  // constants of other files fill it, so it has to exist before them
  static Services only;
  return only;
}

}  // namespace game
