// Places of the arena as places of the UI, whose origin is the middle of the screen.
#pragma once

#include "engine/base/maths.h"

namespace game::Utils {

engine::vec3 World2Screen(engine::vec3 worldpos);
engine::vec2 World2ScreenPos(engine::vec3 worldpos);  // from the lower left corner

// Moves a box sideways until it lies inside the design width, with a margin.
engine::vec3 GetValidPositionWithInScreen(engine::vec3 targetPos, engine::vec2 targetSize, float border);

}  // namespace game::Utils
