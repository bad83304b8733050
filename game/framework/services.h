// What lower folders ask of subsystems that stand above them.
//
// Each owner fills in its functions with a constant of its own .cpp, before main():
//
//   AT_START(services().isPaused = GameDataHub::IsPaused);
//
// Until then the answers below hold, and so they do in tests of a folder alone.
#pragma once

#include <functional>

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"
#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

struct Services {
  Calls<> dataRead;  // all tables and the player's data are there

  // What the game is busy with.
  std::function<void()> goToBattle = [] {};
  std::function<void()> goHome = [] {};       // to the main screen
  std::function<void()> signInAgain = [] {};  // from the loading screen on, since the account has gone

  // Any time.
  std::function<bool()> isPaused = [] { return false; };
  std::function<vec2(vec3 world)> toView = [](vec3) { return vec2(0.5f); };  // 0 … 1
  std::function<vec2()> uiSize = [] { return vec2(1080, 1920); };            // of the real canvas
};

inline Services& services() {  // constants of other files fill it, so it has to exist before them
  static Services only;
  return only;
}

}  // namespace game
