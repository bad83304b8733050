// Milestones of a player, such as the first purchase or the second day. They are derived from the other events
// (tga_manager.h). Each becomes a line "milestone" in the same log, and is sent through the channel (mmp_channel.h).
#pragma once

#include <string>
#include <string_view>

#include "game/services/analytics/properties.h"

namespace game::MMPManager {

void Init();
void OnEvent(std::string_view event, const Json& told);

// For a service that reports where players come from; there is none yet. Its reports are logged, and the link in
// {"link": "…"} is treated like any other link.
void onConversionDataSuccess(const std::string& text);
void onConversionDataFail(const std::string& text);
void onAppOpenAttribution(const std::string& text);
void onAppOpenAttributionFailure(const std::string& text);

}  // namespace game::MMPManager
