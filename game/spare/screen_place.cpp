/*
 * Converts between world, view, pixel and UI positions, starting from the replaceable toView and
 * uiSize. View positions run from 0 to 1, so subtracting 0.5 moves the origin to the centre: on a
 * UI of 1080 × 1920, a view x of 0.75 becomes 270.
 */
#include "game/spare/screen_place.h"

#include <cmath>

namespace game {

namespace {
constexpr float DesignWidth = 1080, DesignHeight = 1920;
}

vec3 Utils::World2Screen(vec3 worldpos) {
  const vec2 at = (toView(worldpos) - 0.5f) * uiSize();
  return {at.x, at.y, 0};
}

vec2 Utils::World2ScreenPos(vec3 worldpos) { return toView(worldpos) * uiSize(); }

vec2 Utils::ScreenPosToUIPos(vec2 pos) { return (pos / screenSize() - 0.5f) * uiSize(); }

vec2 Utils::WorldPositionToRectTransformPosition(const Rect& parent, vec3 worldpos) {
  return vec2(parent.object().toLocal(vec3(toUi(toView(worldpos) * screenSize()), 0)));
}

vec4 Utils::GetWorldRect(const Rect& rect) {
  // Corners 0 and 2 are opposite: lower left and upper right.
  const auto corners = rect.corners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

vec2 Utils::GetWindowSize() {
  // 720 × 1600 pixels give a height of 2400; 1536 × 2048 would give 1440 and is raised to 1920.
  return {DesignWidth, std::max(screenSize().y / screenSize().x * DesignWidth, DesignHeight)};
}

bool Utils::IsScreenLong() { return screenSize().y / screenSize().x > DesignHeight / DesignWidth; }

vec3 Utils::GetValidPositionWithInScreen(vec3 targetPos, vec2 targetSize, float border) {
  // A box 200 wide with a border of 20 may have its centre at most 420 from the middle.
  const float most = DesignWidth / 2 - targetSize.x / 2 - border;
  if (std::abs(targetPos.x) > most) targetPos.x = targetPos.x < 0 ? -most : most;
  return targetPos;
}

}  // namespace game
