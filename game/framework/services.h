// Functions that lower folders need from subsystems above them.
//
// Each owner fills in its functions with a constant in its own .cpp, before main():
//
//   AT_START(services().isPaused = GameDataHub::IsPaused);
//
// Until then the defaults below apply, as they do when a folder is tested on its own.
#pragma once

#include <functional>

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"
#include "game/engine.h"

namespace game {

struct Services {
  Calls<> dataRead;  // all tables and the player's data have been read

  // Changes of the game's state.
  std::function<void()> goToBattle = [] {};
  std::function<void()> goHome = [] {};       // to the main screen
  std::function<void()> signInAgain = [] {};  // on the loading screen, after the account was deleted

  std::function<bool()> isPaused = [] { return false; };
};

inline Services& services() {  // constants of other files fill it, so it must exist before them
  static Services only;
  return only;
}

}  // namespace game
