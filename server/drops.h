// Random draws from the groups of the `Drop` table.
#pragma once

#include "engine/base/random.h"
#include "server/player.h"

namespace server {

// Draws one entry by weight. Its count is 0 if nothing was drawn.
Count draw(Random& dice, int group);

}  // namespace server
