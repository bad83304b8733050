// How the value of a stat reads on the screen.
#pragma once

#include <string>

#include "game/tables/json_object.h"

namespace game {

// By the `Type` and `ShowPercent` of the stat's Attribute row: 0.15 is "15%" as a real share and "0%" as a whole one.
std::string ToObjectString(int type, bool showPercent, const JsonObject::Member& value);

}  // namespace game
