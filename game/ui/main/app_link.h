// Links to places in the game: kestrune://home/link/shopPanel. Only the path matters.
//
// The latest link waits until the player is on the main screen and has closed all pop-ups there (main_entry_flow.h).
#pragma once

#include <string_view>

namespace game::AppLinkManager {

void Init();                                // at the start of a run, which may have been started by a link
void SetLinkTarget(std::string_view path);  // such as "/link/shopPanel"; unknown paths are ignored
std::string_view GetLinkTarget();           // empty: no link is waiting
void ClearLinkTarget();
void DispatchDeepLink();  // goes there, or tells the player how to unlock it

}  // namespace game::AppLinkManager
