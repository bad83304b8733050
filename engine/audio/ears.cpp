#include "engine/audio/ears.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {
vec3 ears{0};
float reach = 10;
}  // namespace

void listenAt(vec3 point, float howFar) {
  ears = point;
  reach = howFar;
}

// Half as loud at the upper edge of the picture, a fifth at twice that distance; never silent on one side.
Gain heardFrom(vec3 point) {
  const vec2 way = vec2(point.x - ears.x, point.z - ears.z) / reach;  // y is only the drawing layer
  const float level = std::numbers::sqrt2_v<float> / (1 + glm::dot(way, way));
  const float angle = (1 + 0.75f * std::clamp(way.x, -1.f, 1.f)) * std::numbers::pi_v<float> / 4;
  return {level * std::cos(angle), level * std::sin(angle)};
}

}  // namespace engine
