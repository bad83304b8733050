// Nothing calls this yet: whoever walks uses GoManager::DoNavAgentMove. It tells what somebody would meet on his way
// over the ground of an arena (InGameMapCtrl::ground), and where he would end up.
//
// Nothing has a height, so a capsule that stands upright is as good as a sphere. Boxes stand straight. What one stands
// in already doesn't count.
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
  vec2 point, normal;  // on the obstacle; away from it
  float distance;
};

// The value, unless it is endless or no number.
float check(float value, float infinityvalue, float nanvalue);
vec2 check(vec2 place, float infinityvalue, float nanvalue);
vec2 CheckValid(vec2 place);  // with 99,999 and 0

// The nearest first. What is endless is cut to 99,999, and what is no number is 0.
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

// Slides along what it meets, a few times at most, or stops there. All that it met goes into hits.
vec2 CapsuleMove(const nav::Ground& ground, vec2 position, vec2 target, float radius, bool hitStop,
                 std::vector<RaycastHit>* hits = nullptr);

}  // namespace game::VekPhysics
