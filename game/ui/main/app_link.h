// Links that lead to a place in the game: kestrune://home/link/shopPanel. Only the path counts.
//
// The last one that came waits until the player is home and has read what awaits him there (main_entry_flow.h).
#pragma once

#include <string_view>

namespace game::AppLinkManager {

void Init();                                // at the start of a run, which may have been given one
void SetLinkTarget(std::string_view path);  // such as "/link/shopPanel"; one that leads nowhere changes nothing
std::string_view GetLinkTarget();           // empty: none waits
void ClearLinkTarget();
void DispatchDeepLink();  // goes there, or says what opens it

}  // namespace game::AppLinkManager
