// What a step can do in place of being shown by the guide panel; the guide table names it.
#pragma once

#include <string>

#include "game/engine.h"

namespace game {

void DoGuideAction(const std::string& name);

}  // namespace game
