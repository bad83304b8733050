/*
 * Scales fractions of the view by the UI size to place arena points on the UI, and keeps boxes
 * within the design width.
 */
#include "game/framework/screen_place.h"

#include <cmath>

#include "game/framework/services.h"

namespace game {

namespace {
constexpr float DesignWidth = 1080;
}

vec3 Utils::World2Screen(vec3 worldpos) {
  const vec2 at = (services().toView(worldpos) - 0.5f) * services().uiSize();
  return {at.x, at.y, 0};
}

vec2 Utils::World2ScreenPos(vec3 worldpos) { return services().toView(worldpos) * services().uiSize(); }

vec3 Utils::GetValidPositionWithInScreen(vec3 targetPos, vec2 targetSize, float border) {
  // A box 200 wide with a border of 20 may have its middle at most 540 - 100 - 20 = 420 from the
  // centre.
  const float most = DesignWidth / 2 - targetSize.x / 2 - border;
  if (std::abs(targetPos.x) > most) targetPos.x = targetPos.x < 0 ? -most : most;
  return targetPos;
}

}  // namespace game
