#include "engine/nav/nav.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/bulk/grid.h"

namespace engine::nav {

using namespace bulk;

namespace {

constexpr int blockArea = 4, wallArea = 8;

vec2 halfSize(const Ground& ground, int area) { return area & wallArea ? ground.withWalls : ground.walkable; }

// The shortest way out for a body that is in a block or too near to it; zero for all others.
vec2 wayOut(const Ground::Block& block, vec2 at, float radius) {
  const vec2 half = block.radius > 0 ? vec2(0) : block.half;
  const float border = radius + std::max(block.radius, 0.0f);
  const vec2 from = at - block.at, beyond = from - glm::clamp(from, -half, half);
  const float squared = glm::dot(beyond, beyond);
  if (!(squared < border * border)) return vec2(0);
  if (squared > 0) return beyond * (border / std::sqrt(squared) - 1);
  const vec2 left = half + border - glm::abs(from);  // its centre is inside: it leaves by the nearest side
  return left.x < left.y ? vec2(std::copysign(left.x, from.x), 0) : vec2(0, std::copysign(left.y, from.y));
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
  const vec2 from = clamp(ground, at, area);
  if (by == vec2(0)) return from;
  at = from + by;
  if ((area & blockArea) == 0) {
    for (const Ground::Block& block : ground.blocks) {
      const vec2 out = wayOut(block, at, radius);
      at += out;
      if (out == vec2(0) || !(block.radius > 0)) continue;
      // A round block turns the lost part of the step sideways, so that a body never gets stuck, even right in front of
      // it.
      const vec2 away = glm::normalize(at - block.at), beside(-away.y, away.x);
      const float rest = std::max(glm::length(by) - glm::distance(at, from), 0.0f);
      at += beside * (glm::dot(by, beside) < 0 ? -rest : rest);
    }
  }
  return clamp(ground, at, area);
}

namespace {

// The bodies that take part, without gaps. The arrays are padded, so that eight can be loaded from any position.
struct Crowd {
  size_t size = 0;
  std::vector<int> row;
  std::vector<vec2> at;
  std::vector<float> radius;
  std::vector<vec4> record;  // position, radius and rank side by side, for looking up pairs

  void gather(const Bodies& bodies, std::span<const vec2> steps) {
    const size_t all = bodies.at.size();
    row.resize(all + lanes), at.resize(all + lanes), radius.resize(all + lanes), record.resize(all + lanes);
    size_t next = 0;
    for (size_t i = 0; i < all; ++i) {
      const vec2 place = bodies.at[i] + (steps.empty() ? vec2(0) : steps[i]);
      row[next] = int(i), at[next] = place, radius[next] = bodies.radius[i];
      record[next] = {place, bodies.radius[i], bodies.priority[i]};
      next += bodies.on[i] != 0;
    }
    size = next;
  }

  // Compares blocks with eight bodies at a time, since most bodies aren't near any.
  void leaveBlocks(const Ground& ground, const Bodies& bodies) {
    for (size_t i = 0; i < size; i += lanes) {
      for (const Ground::Block& block : ground.blocks) {
        const vec2 half = block.radius > 0 ? vec2(0) : block.half;
        const auto [x, z] = load(&at[i]);
        const Floats beyondX = max(abs(x - block.at.x) - half.x, all(0.0f));
        const Floats beyondZ = max(abs(z - block.at.y) - half.y, all(0.0f));
        const Floats border = load(&radius[i]) + std::max(block.radius, 0.0f);
        const Ints near = beyondX * beyondX + beyondZ * beyondZ < border * border;
        if (!any(near)) [[likely]]
          continue;
        for (size_t k = i; k < std::min(i + lanes, size); ++k) {
          const auto body = size_t(row[k]);
          if (at[k] != bodies.at[body] && !(bodies.area[body] & blockArea)) at[k] += wayOut(block, at[k], radius[k]);
        }
      }
    }
  }

  // The same for the edge. A body that was beyond it and hasn't moved stays there.
  void stayOnGround(const Ground& ground, const Bodies& bodies) {
    const vec2 half = glm::min(ground.walkable, ground.withWalls);
    const vec2 low = ground.centre - half, high = ground.centre + half;
    for (size_t i = 0; i < size; i += lanes) {
      const auto [x, z] = load(&at[i]);
      const Ints inside = (x >= low.x) & (x <= high.x) & (z >= low.y) & (z <= high.y);
      if (!any(~inside)) [[likely]]
        continue;
      for (size_t k = i; k < std::min(i + lanes, size); ++k) {
        const auto body = size_t(row[k]);
        if (at[k] != bodies.at[body]) at[k] = clamp(ground, at[k], bodies.area[body]);
      }
    }
  }
};

}  // namespace

// Each pass computes the pushes of all overlapping pairs and moves each body by the sum of its pushes. In a crowd the
// pushes add up, so the second pass uses only a small part of them, which lets the crowd come to rest. With larger
// parts it trembles, and more passes gain little.
void keepApart(const Ground& ground, Bodies& bodies, std::span<const vec2> steps) {
  static Grid grid(0.85f, 0.35f);  // only bosses are larger. Static, so that a frame allocates nothing
  static Crowd crowd;
  static std::vector<vec2> pushesA, pushesB, sums;

  if (!steps.empty() && steps.size() != bodies.at.size()) throw std::length_error("each body needs a step of its own");
  crowd.gather(bodies, steps);
  const std::span at(crowd.at.data(), crowd.size);
  grid.fill(at, std::span(crowd.radius).first(crowd.size), ground.centre);
  const Grid::Overlaps pairs = grid.overlaps();

  for (auto* list : {&pushesA, &pushesB}) list->resize(pairs.count + lanes);
  for (const float part : {0.9f, 0.3f}) {
    for (size_t i = 0; i < pairs.count; i += lanes) {
      const auto [xA, zA, radiusA, rankA] = gather(crowd.record.data(), pairs.a + i);
      const auto [xB, zB, radiusB, rankB] = gather(crowd.record.data(), pairs.b + i);
      Floats x = xA - xB, z = zA - zB;
      if (const Ints same = x * x + z * z == 0; any(same)) [[unlikely]] {  // these separate in all directions
        const Ints number = laneNumbers + int(i);
        x = same ? (toFloats(number & 7) - 3.5f) * 1e-4f : x;
        z = same ? (toFloats(number >> 3 & 7) - 3.5f) * 1e-4f : z;
      }
      const Floats distance = sqrt(x * x + z * z);
      const Floats overlap = part * max(radiusA + radiusB - distance, all(0.0f)) / distance;
      const Floats share = rankA == rankB ? all(0.5f) : rankA > rankB ? all(1.0f) : all(0.0f);
      const Floats partA = overlap * share, partB = overlap - partA;
      store(&pushesA[i], {x * partA, z * partA});
      store(&pushesB[i], {x * partB, z * partB});
    }
    // Neighbouring pairs share a body, so each sum would wait for the one before. Taking the four quarters in turn
    // avoids that.
    sums.assign(at.size(), vec2(0));
    const size_t quarter = (pairs.count + 3) / 4;
    for (size_t first = 0; first < quarter; ++first) {
      for (size_t i = first; i < pairs.count; i += quarter) {
        sums[size_t(pairs.a[i])] += pushesA[i];
        sums[size_t(pairs.b[i])] -= pushesB[i];
      }
    }
    for (size_t i = 0; i < at.size(); ++i) {
      at[i] += sums[i];
      crowd.record[i].x = at[i].x, crowd.record[i].y = at[i].y;
    }
  }

  crowd.leaveBlocks(ground, bodies);
  crowd.stayOnGround(ground, bodies);
  for (size_t i = 0; i < at.size(); ++i) bodies.at[size_t(crowd.row[i])] = at[i];
}

}  // namespace engine::nav
