/*
 * Finds places for new arrivals in three ways: at random in a ring, along a frame, or clustered at
 * one of several fixed offsets. For a ring, GetEdgeAngleRange first tells which directions stay
 * inside the arena. Offsets are tested against the map and the picture, and GetPositionRings
 * spreads a cluster from the chosen one. No call changes these objects; hero, camera and map are
 * read afresh where they matter.
 */
#include "game/battle/spawning/flush_pos.h"

#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/game_assistant.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/framework/vek_math.h"

namespace game {

using VekMath::Random, VekMath::RandomBool, VekMath::RandomSymbol;

vec2 FlushPosCircle::GetFlushPos(vec2 pos, bool) const { return around(pos, 1).front(); }

std::vector<vec2> FlushPosCircle::GetFlushPos(vec2 pos, int count, bool) const {
  const bool corridor = battle_.map->LockLR && !battle_.map->LockUD;
  return around(corridor ? vec2(battle_.player->BornPosition.x, pos.y) : pos, count);
}

// Only the inner radius decides which directions have room. Positions beyond the arena are moved to its edge.
std::vector<vec2> FlushPosCircle::around(vec2 pos, int count) const {
  const vec2 born = battle_.player->BornPosition, half = battle_.map->ground.walkable;
  const vec2 center = battle_.map->LockUD ? born : battle_.map->LockLR ? vec2(born.x, pos.y) : pos;
  const std::vector<Arc> arcs = GetEdgeAngleRange(min_, 2.f * half, pos, center);
  const InGameCameraCtrl& camera = *battle_.camera;
  const bool comesUnseen = min_ > camera.Boundary.x;  // a smaller ring is for things that the hero should find
  std::vector<vec2> positions;
  for (int i = 0; i < count; ++i) {
    vec2 at;
    int tries = 10;
    // Ten tries to land out of view; the tenth is taken even if it is in the picture, so the count
    // is always reached.
    do {
      const Arc arc = GameAssistant::RandomOf(arcs);
      const vec2 direction = MathVek::GetDirection(Random(arc.from, arc.to)) * camera.Stretch();
      at = glm::clamp(pos + direction * Random(min_, max_), center - half, center + half);
    } while (comesUnseen && --tries > 0 && camera.ContainInScreen(at));
    positions.push_back(at);
  }
  return positions;
}

// Sizes {8, 10, 12, 14} make min_ (8, 12) and max_ (10, 14).
FlushPosRectangle::FlushPosRectangle(const std::vector<float>& sizes)
    : min_(sizes[0], sizes[2]), max_(sizes[1], sizes[3]) {}

vec2 FlushPosRectangle::GetFlushPos(vec2 pos, bool) const {
  // Chooses between the bands above and below and those at the sides. Both reach out to max_, so
  // they share the corners.
  if (RandomBool()) {
    const float z = float(RandomSymbol()) * Random(min_.y, max_.y);
    return pos + vec2(Random(-max_.x, max_.x), z);
  }
  const float x = float(RandomSymbol()) * Random(min_.x, max_.x);
  return pos + vec2(x, Random(-max_.y, max_.y));
}

std::vector<vec2> FlushPosRectangle::GetFlushPos(vec2 pos, int count, bool) const {
  // The frame runs halfway between min_ and max_. A count of 10 makes aSide 2.5, so three rounds
  // of four give 12 positions.
  const vec2 half = (min_ + max_) / 2.f;
  const float aSide = float(count) / 4;
  std::vector<vec2> positions;
  for (int i = 0; float(i) < aSide; ++i) {
    const vec2 along = -half + 2.f * half * (float(i) / aSide);
    positions.push_back(pos + vec2(along.x, half.y));
    positions.push_back(pos + vec2(along.x, -half.y));
    positions.push_back(pos + vec2(-half.x, along.y));
    positions.push_back(pos + vec2(half.x, along.y));
  }
  return positions;
}

// Places out of view come first, then those merely inside the arena. positions_ is a reference, so
// the caller's vector must outlive this object.
std::optional<vec2> FlushPosPoint::choose(vec2 middle, vec2 pos, bool wallArea) const {
  std::vector<vec2> inside, unseen;
  for (const vec3 offset : positions_) {
    const vec2 at = middle + vec2(offset.x, offset.z) * battle_.camera->Stretch();
    if (!battle_.map->ContainValuablePosInMap(at, wallArea)) continue;
    inside.push_back(at);
    if (!battle_.camera->ContainInScreen(at)) unseen.push_back(at);
  }
  if (!unseen.empty()) return GameAssistant::RandomOf(unseen);
  if (!inside.empty()) return GameAssistant::RandomOf(inside);
  GLog::LogWarning("Flush position calculate error. param pos - {0}. param wallArea - {1}.", pos, wallArea);
  return std::nullopt;
}

vec2 FlushPosPoint::GetFlushPos(vec2 pos, bool wallArea) const {
  const vec2 born = battle_.player->BornPosition;
  vec2 middle = battle_.player->Position;
  if (!wallArea && battle_.map->LockUD) middle = born;
  if (!wallArea && battle_.map->LockLR) middle.y = born.y;
  return choose(middle, pos, wallArea).value_or(vec2(0));
}

std::vector<vec2> FlushPosPoint::GetFlushPos(vec2 pos, int count, bool wallArea) const {
  vec2 middle = battle_.player->Position;
  if (battle_.map->LockLR && !battle_.map->LockUD) middle.x = battle_.player->BornPosition.x;
  const auto first = choose(middle, pos, wallArea);
  return first ? GetPositionRings(*first, count, 5) : std::vector<vec2>();
}

std::vector<Arc> GetEdgeAngleRange(float radius, vec2 size, vec2 pos, vec2 center) {
  if (!(radius > 0)) {
    GLog::LogError("No circle of monsters has the radius {0}.", radius);
    return {{0, 360}};
  }
  // The edges, clockwise from the top one. Each faces a quarter of the circle and cuts off the same angle on both sides
  // of it.
  const vec2 above = size / 2.f - (pos - center), below = size / 2.f + (pos - center);
  const float distances[] = {above.y, above.x, below.y, below.x};
  const auto crossed = [&](int edge) { return distances[edge % 4] < radius; };
  // An edge 5 away cuts acos(0.5), or 60 degrees, off a circle of radius 10 on both sides. The
  // clamp keeps acos defined when pos lies outside the box by more than the radius.
  const auto cut = [&](int edge) {
    return glm::degrees(std::acos(VekMath::Clamp(distances[edge % 4] / radius, -1.f, 1.f)));
  };
  std::vector<Arc> arcs;
  // An arc runs clockwise from a crossed edge to the next crossed one, provided that the edge
  // right after it is free. If only the top cuts off 60 degrees, the arc is 60 to 300. The search
  // ends at edge + 4 at the latest, which is the same edge again, so angles may exceed 360.
  for (int edge = 0; edge < 4; ++edge) {
    if (!crossed(edge) || crossed(edge + 1)) continue;
    int next = edge + 2;
    while (!crossed(next)) ++next;
    arcs.push_back({90 * float(edge) + cut(edge), 90 * float(next) - cut(next)});
  }
  if (!arcs.empty()) return arcs;
  // Without arcs, either no edge is crossed or all four are, since any mixture has a crossed edge
  // followed by a free one. So one edge tells which.
  if (!crossed(0)) return {{0, 360}};
  GLog::Log(
      "A circle of monsters does not fit, so its radius becomes {0} instead of {1}: "
      "width {2}, height {3}, place {4}, centre {5}",
      radius - 2, radius, size.x, size.y, pos, center);
  return GetEdgeAngleRange(radius - 2, size, pos, center);
}

// For a count above 1, firstRing must be positive, or the rings stay empty and the loop never
// ends. Count 12 with firstRing 5 gives 1, 5 and 6 positions: the last ring spreads what is left
// evenly, here 60 degrees apart at distance 4.
std::vector<vec2> GetPositionRings(vec2 pos, int count, int firstRing) {
  constexpr float between = 2;
  std::vector<vec2> positions = {pos};
  for (int ring = 1, room = firstRing; int(positions.size()) < count; ++ring, room *= 2) {
    const int here = std::min(room, count - int(positions.size()));
    for (int i = 0; i < here; ++i) {
      const vec2 direction = MathVek::GetDirection(90 + 360 / float(here) * float(i));
      positions.push_back(pos + direction * (between * float(ring)));
    }
  }
  return positions;
}

}  // namespace game
