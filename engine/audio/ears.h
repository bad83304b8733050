// Where in the arena one listens from, and how a sound from some place arrives there.
#pragma once

#include "engine/audio/speaker.h"
#include "engine/base/maths.h"

namespace engine {

// Where the camera looks, and half of what it sees from bottom to top; for whoever moves it.
void listenAt(vec3 point, float reach);

Gain heardFrom(vec3 point);

}  // namespace engine
