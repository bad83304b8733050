// The home page, also as what lies behind pop-ups.
#pragma once

#include "tools/gallery/menu.h"

namespace game {

void showHome(bool other);  // for another player

}  // namespace game
