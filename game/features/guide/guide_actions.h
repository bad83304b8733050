// What a step can do instead of being shown by the guide panel. The guide table names the action.
#pragma once

#include <string>

#include "game/engine.h"

namespace game {

void DoGuideAction(const std::string& name);

}  // namespace game
