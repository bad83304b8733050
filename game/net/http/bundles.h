// Newer pictures from the content server, fetched while the game is played and used from its next start on.
//
// The server has a folder for each version of the game, with atlases and their list, which tools/bundles writes. All
// files count or none: a set is used once each of them has its length and digest, and is looked at again at each start.
// Whatever is wrong, the game goes on with what it had.
#pragma once

#include <string>

#include "engine/app/routine.h"
#include "game/engine.h"

namespace game::Bundles {

void Use();                         // what was fetched; before the first picture is loaded
Run Download(std::string address);  // of the server, with "/" at the end

}  // namespace game::Bundles
