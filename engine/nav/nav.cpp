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
  if (!(squared < border * border)) return vec2(0);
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

// All overlapping pairs are taken as they stand, and every body moves by the sum of its pushes; then once more. A push
// goes only a part of the way, since in a crowd they add up: with these numbers it comes to rest, with larger ones it
// boils.
void keepApart(const Ground& ground, Bodies& bodies) {
  constexpr int passes = 4;
  constexpr float part = 0.4f;
  static Grid grid(0.85f, 0.35f);  // only bosses are larger; kept, like all here, so that a frame allocates nothing
  static std::vector<int> rows;
  static std::vector<float> radius, rank, shares;
  static std::vector<vec2> at, pushesA, pushesB, sums;

  rows.clear(), at.clear(), radius.clear(), rank.clear();
  for (size_t row = 0; row < bodies.at.size(); ++row) {
    if (!bodies.on[row]) continue;
    rows.push_back(int(row));
    at.push_back(bodies.at[row]);
    radius.push_back(bodies.radius[row]);
    rank.push_back(bodies.priority[row]);
  }
  grid.fill(at, radius, ground.centre);
  const Grid::Overlaps pairs = grid.overlaps();

  for (auto* list : {&pushesA, &pushesB}) list->resize(pairs.count + lanes);
  shares.resize(pairs.count + lanes);  // the part of each push that goes to a; b gets the rest
  for (size_t i = 0; i < pairs.count; ++i) {
    const float rankA = rank[size_t(pairs.a[i])], rankB = rank[size_t(pairs.b[i])];
    shares[i] = part / 2 * float(1 + (rankA > rankB) - (rankA < rankB));
  }
  for (int pass = 0; pass < passes; ++pass) {
    for (size_t i = 0; i < pairs.count; ++i) pushesA[i] = at[size_t(pairs.a[i])] - at[size_t(pairs.b[i])];
    for (size_t i = 0; i < pairs.count; i += lanes) {
      auto [x, z] = load(&pushesA[i]);
      const Ints same = (x == 0) & (z == 0), number = laneNumbers + int(i);  // these part in all directions
      x = same ? (toFloats(number & 7) - 3.5f) * 1e-4f : x;
      z = same ? (toFloats(number >> 3 & 7) - 3.5f) * 1e-4f : z;
      const Floats distance = sqrt(x * x + z * z), share = load(&shares[i]);
      const Floats overlap = max(load(pairs.radii + i) - distance, all(0.0f)) / distance;
      const Floats partA = overlap * share, partB = overlap * (part - share);
      store(&pushesA[i], {x * partA, z * partA});
      store(&pushesB[i], {x * partB, z * partB});
    }
    sums.assign(at.size(), vec2(0));
    for (size_t i = 0; i < pairs.count; ++i) {
      sums[pairs.a[i]] += pushesA[i];
      sums[pairs.b[i]] -= pushesB[i];
    }
    for (size_t i = 0; i < at.size(); ++i) at[i] += sums[i];
  }
  for (size_t i = 0; i < at.size(); ++i) {
    vec2& place = bodies.at[rows[i]];
    if (at[i] != place) place = settled(ground, at[i], radius[i], bodies.area[rows[i]]);
  }
}

}  // namespace engine::nav
