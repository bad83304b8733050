// Draws from the groups of the `Drop` table.
#pragma once

#include "engine/base/random.h"
#include "server/player.h"

namespace server {

// One entry, by weight; its count is 0 when nothing was drawn.
Count draw(Random& dice, int group);

}  // namespace server
