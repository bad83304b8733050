// Nothing asks for this at present: pages open in the system's browser, which is told nothing of the player.
#pragma once

#include <string>

namespace game::GameUtils::User {

std::string GetPlayerInfo();  // who plays, and on what, as JSON for the game's own pages

}  // namespace game::GameUtils::User
