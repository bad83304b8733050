// Milestones of a player's way, such as his first purchase or his second day. They are read off the events that are
// told anyway (tga_manager.h); each becomes a line "milestone" in the same log, and goes to the channel
// (mmp_channel.h).
#pragma once

#include <string>
#include <string_view>

#include "game/services/analytics/properties.h"

namespace game::MMPManager {

void Init();
void Forget();  // another player signs in: he hasn't bought anything yet
void OnEvent(std::string_view event, const Json& told);

// For a service that tells where players come from; there is none yet. What it tells is logged, and the link in
// {"link": "…"} goes the way of all links.
void onConversionDataSuccess(const std::string& text);
void onConversionDataFail(const std::string& text);
void onAppOpenAttribution(const std::string& text);
void onAppOpenAttributionFailure(const std::string& text);

}  // namespace game::MMPManager
