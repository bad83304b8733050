// Formats the value of a stat for the screen.
#pragma once

#include <string>

#include "game/tables/json_object.h"

namespace game {

// `type` and `showPercent` come from the stat's Attribute row: 0.15 is "15%" as a fraction, "0%" as a whole number.
std::string ToObjectString(int type, bool showPercent, const JsonObject::Member& value);

}  // namespace game
