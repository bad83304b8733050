// Milestones of a player's way, such as his first purchase or his second day. They are read off the events that are
// told anyway (tga_manager.h); each becomes a line "milestone" in the same log, and goes to the channel
// (mmp_channel.h).
#pragma once

#include <string_view>

#include "game/services/analytics/properties.h"

namespace game::MMPManager {

void Init();
void Forget();  // another player signs in: he hasn't bought anything yet
void OnEvent(std::string_view event, const Json& told);

}  // namespace game::MMPManager
