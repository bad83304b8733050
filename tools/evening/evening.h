// What the scripts of tools/evening can do beside words.
#pragma once

#include <span>

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/ui/framework/window_id.h"

namespace game {

Routine home();                                // waits for the main screen, and taps away what lies on it
bool tapOn(std::span<const WindowID> panels);  // one button after the other of the newest; false when none is open
void pressStart();
Routine answers();  // until all requests have theirs
Routine belongings();

}  // namespace game
