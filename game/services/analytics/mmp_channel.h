// Reports milestones to a server that a deployment can name (network_global_define.h); without one, nothing is stored
// or sent.
//
// An event is stored before it is sent, and removed once the server has accepted it. Events are sent one at a time; a
// failed one is repeated a minute later. If there are more than 500, the oldest are dropped.
#pragma once

#include <string>

#include "game/services/analytics/properties.h"

namespace game::MMPChannelAPI {

void Init(std::string address);  // at the start of a run; sends events that are left from earlier runs
void TrackEvent(const std::string& name, const Json& args = Json::array());

}  // namespace game::MMPChannelAPI
