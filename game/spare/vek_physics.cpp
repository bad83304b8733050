/*
 * Traces a body along a straight path past the blocks of an arena. CastAll replaces infinite and
 * NaN input, asks meet() for at most one hit per block and sorts the hits by distance. CapsuleMove
 * relies on that order: it takes the first hit, turns the rest of its path along the surface and
 * casts again.
 */
#include "game/spare/vek_physics.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "game/battle/util/math_vek.h"

namespace game::VekPhysics {

namespace {

constexpr float endless = 99999;

float valid(float value) { return Check(value, endless, 0); }

// Moves as far as there is certainly nothing in the way, checks again, and repeats this until it nearly touches.
std::optional<RaycastHit> meet(const nav::Ground::Block& block, const Body& body, vec2 origin, vec2 way, float most) {
  constexpr float touching = 1e-3f;
  // The body shrinks to a point and the block grows by the body's size, so one distance test
  // serves boxes and circles. A block with a positive radius is a circle, and its half is ignored.
  const vec2 half = body.half + (block.radius > 0 ? vec2(0) : block.half);
  const float border = body.radius + std::max(block.radius, 0.f);
  for (float gone = 0; gone <= most;) {
    const vec2 at = origin + way * gone, from = at - block.at, beyond = from - glm::clamp(from, -half, half);
    const float length = glm::length(beyond), left = length - border;
    if (left <= 0 || glm::dot(beyond, way) >= 0) return std::nullopt;  // it starts inside, or moves away
    if (left < touching) return RaycastHit{at - beyond * (body.radius / length), beyond / length, gone};
    // With radius 0.5, heading from 5 away straight at the centre of a circle of radius 1, left is
    // 3.5 and gone becomes 3.4995; the next round has 0.0005 left and reports the hit.
    gone += left - touching / 2;
  }
  return std::nullopt;
}

}  // namespace

float Check(float value, float infinityvalue, float nanvalue) {
  return std::isinf(value) ? infinityvalue : std::isnan(value) ? nanvalue : value;
}
vec2 Check(vec2 place, float infinityvalue, float nanvalue) {
  return {Check(place.x, infinityvalue, nanvalue), Check(place.y, infinityvalue, nanvalue)};
}
vec2 CheckValid(vec2 place) { return Check(place, endless, 0); }

std::vector<RaycastHit> CastAll(const nav::Ground& ground, const Body& body, vec2 origin, vec2 direction,
                                float maxDistance) {
  const Body checked{CheckValid(body.half), valid(body.radius)};
  const vec2 way = MathVek::normalised(CheckValid(direction));
  std::vector<RaycastHit> hits;
  for (const nav::Ground::Block& block : ground.blocks) {
    if (const auto hit = meet(block, checked, CheckValid(origin), way, valid(maxDistance))) hits.push_back(*hit);
  }
  std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
  return hits;
}

vec2 CapsuleMove(const nav::Ground& ground, vec2 position, vec2 target, float radius, bool hitStop,
                 std::vector<RaycastHit>* hits) {
  constexpr float behind = 0.01f, apart = 0.005f;
  constexpr int mostSlides = 4;
  for (int slides = 0;; ++slides) {
    const vec2 move = target - position, way = MathVek::normalised(move);
    // Starting slightly behind lets a wall that the body already touches be found, since meet()
    // ignores obstacles it starts in.
    const auto met = SphereCastAll(ground, position - way * behind, radius, way, glm::length(move) + behind);
    if (met.empty()) return target;
    const RaycastHit& first = met.front();
    if (hits) hits->push_back(first);
    position = first.point + first.normal * radius - way * apart;
    if (hitStop || slides == mostSlides) return position;
    // A move of (3, 4) against a normal of (0, -1) leaves (3, 0), so the body goes on towards (1,
    // 0).
    const vec2 along = MathVek::normalised(move - glm::dot(move, first.normal) * first.normal);
    target = position + along * glm::dot(target - position, along);
  }
}

}  // namespace game::VekPhysics
