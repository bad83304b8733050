// Functions that the scripts of tools/evening share, besides their words.
#pragma once

#include <span>
#include <string>

#include "engine/app/routine.h"
#include "engine/base/random.h"
#include "game/engine.h"
#include "game/tables/window_id.h"

namespace game {

[[noreturn]] void fail(const std::string& why);  // ends the script
Random& dice();                                  // separate from the game's; the same seed repeats it

// Runs a routine and waits for its end: co_await finish(take, window, "Get");
template <class... P, class... A>
auto finish(Routine (*work)(P...), const A&... with) {
  return done(start(work(with...)));
}

Routine home();                                // waits for the main screen, and closes what covers it
bool tapOn(std::span<const WindowID> panels);  // taps the next button of the newest one; false if none is open
Object* startButton();                         // starts the next battle; nullptr if its page isn't open
void pressStart();
Routine answers();  // waits until all requests are answered
Routine belongings();

}  // namespace game
