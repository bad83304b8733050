// Links that lead to a place in the game: kestrune://home/link/shopPanel. Only the path counts.
//
// The last one that came waits until the player is home and has read what awaits him there (main_entry_flow.h).
#pragma once

namespace game::AppLinkManager {

void Init();  // at the start of a run, which may have been given one
bool HasTarget();
void DispatchDeepLink();  // goes there, or says what opens it

}  // namespace game::AppLinkManager
