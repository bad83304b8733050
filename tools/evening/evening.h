// What the scripts of tools/evening can do beside words.
#pragma once

#include <span>
#include <string>

#include "engine/app/routine.h"
#include "engine/base/random.h"
#include "game/engine.h"
#include "game/tables/window_id.h"

namespace game {

[[noreturn]] void fail(const std::string& why);  // ends the script
Random& dice();                                  // not the game's chance; the same with the same seed

// Waits until all of it has been done: co_await finish(take, window, "Get");
template <class... P, class... A>
auto finish(Routine (*work)(P...), const A&... with) {
  return done(start(work(with...)));
}

Routine home();                                // waits for the main screen, and taps away what lies on it
bool tapOn(std::span<const WindowID> panels);  // one button after the other of the newest; false when none is open
Object* startButton();                         // of the next battle; none when that page isn't there
void pressStart();
Routine answers();  // until all requests have theirs
Routine belongings();

}  // namespace game
