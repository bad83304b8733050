// Converts positions in the arena and on the screen to UI positions, whose origin is the centre of the screen. The game
// draws what belongs to the arena on a WorldCanvas instead (game/arena/world_canvas.h).
#pragma once

#include <functional>

#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"

namespace game::Utils {

// What the conversions start from; tests replace it.
inline std::function<vec2(vec3 world)> toView = [](vec3 world) {  // 0 … 1
  return camera() ? camera()->toView(world) : vec2(0.5f);
};
inline std::function<vec2()> uiSize = canvasSize;

vec3 World2Screen(vec3 worldpos);
vec2 World2ScreenPos(vec3 worldpos);  // from the lower left corner
vec2 ScreenPosToUIPos(vec2 pos);      // from pixels

vec2 WorldPositionToRectTransformPosition(const Rect& parent, vec3 worldpos);  // in the parent's own units

vec4 GetWorldRect(const Rect& rect);  // in world units: left, bottom, width, height
vec2 GetWindowSize();                 // as wide as the design, and at least as high on any screen
bool IsScreenLong();                  // taller than 16:9

// Moves a box sideways until it is inside the design width, with a margin.
vec3 GetValidPositionWithInScreen(vec3 targetPos, vec2 targetSize, float border);

}  // namespace game::Utils
