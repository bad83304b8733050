// The listener's position in the arena, and how loud a sound from another position arrives there.
#pragma once

#include "engine/audio/speaker.h"
#include "engine/base/maths.h"

namespace engine {

// For code that moves the camera. `point`: the centre of its view; `reach`: half the height of its view.
void listenAt(vec3 point, float reach);

Gain heardFrom(vec3 point);

}  // namespace engine
