// Finds the obstacles on a path across the ground of an arena (InGameMapCtrl::ground), and the end of the path. The
// game's characters walk with GoManager::DoNavAgentMove instead.
//
// There are no heights, so an upright capsule equals a sphere. Boxes aren't rotated. Obstacles at the start are
// ignored.
#pragma once

#include <vector>

#include "engine/nav/nav.h"
#include "game/engine.h"

namespace game::VekPhysics {

struct Body {  // a ray has neither
  vec2 half{0};
  float radius = 0;
};
struct RaycastHit {
  vec2 point, normal;  // point: on the obstacle; normal: pointing away from it
  float distance;
};

// Returns the value, or a replacement if it is infinite or not a number.
float Check(float value, float infinityvalue, float nanvalue);
vec2 Check(vec2 place, float infinityvalue, float nanvalue);
vec2 CheckValid(vec2 place);  // with 99,999 and 0 as replacements

// Nearest first. Infinite values become 99,999, and invalid ones 0.
std::vector<RaycastHit> CastAll(const nav::Ground& ground, const Body& body, vec2 origin, vec2 direction,
                                float maxDistance);

inline std::vector<RaycastHit> RaycastAll(const nav::Ground& ground, vec2 origin, vec2 direction, float maxDistance) {
  return CastAll(ground, {}, origin, direction, maxDistance);
}
inline std::vector<RaycastHit> SphereCastAll(const nav::Ground& ground, vec2 origin, float radius, vec2 direction,
                                             float maxDistance) {
  return CastAll(ground, {.radius = radius}, origin, direction, maxDistance);
}
inline std::vector<RaycastHit> BoxCastAll(const nav::Ground& ground, vec2 center, vec2 halfExtents, vec2 direction,
                                          float maxDistance) {
  return CastAll(ground, {.half = halfExtents}, center, direction, maxDistance);
}

// Slides along obstacles, a few times at most, or stops at the first one. `hits` receives all of them.
vec2 CapsuleMove(const nav::Ground& ground, vec2 position, vec2 target, float radius, bool hitStop,
                 std::vector<RaycastHit>* hits = nullptr);

}  // namespace game::VekPhysics
