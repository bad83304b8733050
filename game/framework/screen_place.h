// Places of the arena as places of the UI, whose origin is the middle of the screen.
#pragma once

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game::Utils {

vec3 World2Screen(vec3 worldpos);
vec2 World2ScreenPos(vec3 worldpos);  // from the lower left corner

// Moves a box sideways until it lies inside the design width, with a margin.
vec3 GetValidPositionWithInScreen(vec3 targetPos, vec2 targetSize, float border);

}  // namespace game::Utils
