// Game code sees all of the engine.
#pragma once

namespace engine {}

namespace game {
using namespace engine;
}
