#include "engine/nav/nav.h"

#include <algorithm>
#include <cmath>

#include "engine/bulk/grid.h"

namespace engine::nav {

using namespace bulk;
namespace {

constexpr int wallArea = 8;

vec2 halfSize(const Ground& ground, int area) { return area & wallArea ? ground.withWalls : ground.walkable; }

// The way out of a block for a body that stands in it or too near to it, nothing for all others.
vec2 wayOut(const Ground::Block& block, vec2 at, float radius) {
  const vec2 half = block.radius > 0 ? vec2(0) : block.half;
  const float border = radius + std::max(block.radius, 0.0f);
  const vec2 from = at - block.at, beyond = from - glm::clamp(from, -half, half);
  const float squared = glm::dot(beyond, beyond);
  if (squared >= border * border) return vec2(0);
  if (squared > 0) return beyond * (border / std::sqrt(squared) - 1);
  const vec2 left = half + border - glm::abs(from);  // it stands right inside and leaves by the nearest side
  return left.x < left.y ? vec2(std::copysign(left.x, from.x), 0) : vec2(0, std::copysign(left.y, from.y));
}

vec2 settled(const Ground& ground, vec2 at, float radius, int area) {
  for (const Ground::Block& block : ground.blocks) at += wayOut(block, at, radius);
  return clamp(ground, at, area);
}

}  // namespace

bool onGround(const Ground& ground, vec2 at, int area) {
  const vec2 from = glm::abs(at - ground.centre), half = halfSize(ground, area);
  return from.x < half.x && from.y < half.y;
}

vec2 clamp(const Ground& ground, vec2 at, int area) {
  const vec2 half = halfSize(ground, area), low = ground.centre - half, high = ground.centre + half;
  return {std::min(std::max(low.x, at.x), high.x), std::min(std::max(low.y, at.y), high.y)};
}

vec2 step(const Ground& ground, vec2 at, vec2 by, float radius, int area) {
  return by == vec2(0) ? at : settled(ground, at + by, radius, area);
}

// Each pass takes all overlapping pairs as they stand and then moves every body by the sum of its pushes. Pushes go only a
// part of the way, since in a crowd they add up: with these numbers it comes to rest, with larger ones it boils.
void keepApart(const Ground& ground, Bodies& bodies) {
  constexpr int passes = 4;
  constexpr float part = 0.4f;
  static Grid grid(0.6f, 0.6f);  // these are kept, so that a frame allocates nothing
  static std::vector<int> rows;
  static std::vector<vec2> at, pushes;
  static std::vector<float> radius, shares;

  rows.clear(), at.clear(), radius.clear();
  for (size_t row = 0; row < bodies.at.size(); ++row) {
    if (!bodies.on[row]) continue;
    rows.push_back(int(row));
    at.push_back(bodies.at[row]);
    radius.push_back(bodies.radius[row]);
  }
  grid.fill(at, radius, ground.centre);
  const Grid::Overlaps pairs = grid.overlaps();
  const int *a = pairs.a, *b = pairs.b;

  shares.resize(pairs.count + lanes);
  for (size_t i = 0; i < pairs.count; ++i) {
    const int rankA = bodies.priority[rows[a[i]]], rankB = bodies.priority[rows[b[i]]];
    shares[i] = part * (0.5f + 0.5f * float((rankA > rankB) - (rankA < rankB)));
  }
  for (int pass = 0; pass < passes; ++pass) {
    pushes.assign(at.size(), {});
    for (size_t first = 0; first < pairs.count; first += lanes) {
      const size_t end = std::min(first + lanes, pairs.count);
      vec2 ways[lanes] = {}, pushesA[lanes], pushesB[lanes];
      for (size_t i = first; i < end; ++i) ways[i - first] = at[a[i]] - at[b[i]];
      const auto [x, z] = load(ways);
      const Floats distance = sqrt(x * x + z * z), share = load(&shares[first]);
      const Floats overlap = max(load(pairs.radii + first) - distance, all(0.0f)) / distance;
      const Floats partA = overlap * share, partB = overlap * (part - share);
      store(pushesA, {x * partA, z * partA});
      store(pushesB, {x * partB, z * partB});
      for (size_t i = first; i < end; ++i) {
        pushes[a[i]] += pushesA[i - first];
        pushes[b[i]] -= pushesB[i - first];
      }
    }
    for (size_t i = 0; i < at.size(); ++i) at[i] += pushes[i];
  }
  for (size_t i = 0; i < at.size(); ++i) {
    vec2& place = bodies.at[rows[i]];
    if (at[i] != place) place = settled(ground, at[i], radius[i], bodies.area[rows[i]]);
  }
}

}  // namespace engine::nav
