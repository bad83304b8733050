// Reports milestones to a server that a deployment names (network_global_define.h); without one nothing is kept or
// sent.
//
// An event is stored before it is sent, and stays until the server has accepted it. Only one is under way at a time;
// what failed is tried again a minute later. Of more than 500 the oldest go.
#pragma once

#include <string>

#include "game/services/analytics/properties.h"

namespace game::MMPChannelAPI {

void Init(std::string address);  // at the start of a run; sends what is left of the last one
void TrackEvent(const std::string& name, const Json& args = Json::array());

}  // namespace game::MMPChannelAPI
