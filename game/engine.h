// Makes all names of the engine available to the game.
#pragma once

namespace engine {}

namespace game {
using namespace engine;
}
