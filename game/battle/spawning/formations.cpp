#include "game/battle/spawning/formations.h"

#include <algorithm>
#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/game_assistant.h"
#include "game/battle/util/math_vek.h"

namespace game {

namespace {

constexpr float Apart = 1.25f;  // from one to the next
constexpr float Unseen = 1.5f;  // beyond the picture
constexpr float Overhang = 6;   // of a wall, to both sides of the picture
constexpr float Gap = 5;        // in a wall
constexpr float HerdWidth = 6.5f;

using enum EntityBehaviourType;
struct Way {
  vec2 ahead;
  EntityBehaviourType type;
  Way back() const;
};
const Way ways[] = {{{0, 1}, EnemyStraightMoveUp},
                    {{0, -1}, EnemyStraightMoveDown},
                    {{-1, 0}, EnemyStraightMoveLeft},
                    {{1, 0}, EnemyStraightMoveRight}};
Way Way::back() const { return *std::ranges::find(ways, -ahead, &Way::ahead); }

// Along a way: where the first row stands, and where the arena ends behind it.
float firstRow(const Battle& battle, const Way& way) {
  return glm::dot(battle.camera->Position, way.ahead) - glm::dot(battle.camera->Boundary, glm::abs(way.ahead)) - Unseen;
}
float lastPlace(const Battle& battle, const Way& way) {
  const nav::Ground& ground = battle.map->ground;
  return glm::dot(ground.centre, way.ahead) - glm::dot(ground.walkable, glm::abs(way.ahead)) + 1;
}
float roomFor(const Battle& battle, const Way& way) { return firstRow(battle, way) - lastPlace(battle, way); }

// One on which they can form unseen; if there is none, the one with the most room.
Way chooseWay(const Battle& battle) {
  const auto room = [&battle](const Way& way) { return roomFor(battle, way); };
  std::vector<Way> open;
  std::ranges::copy_if(ways, std::back_inserter(open), [&](const Way& way) { return room(way) > 2 * Apart; });
  return open.empty() ? *std::ranges::max_element(ways, {}, room) : GameAssistant::RandomOf(open);
}

// Rows behind each other, centred on the hero. Few make a shorter one.
Squad march(const Battle& battle, const Way& way, float width, int count, bool hasGap) {
  constexpr int mostRows = 10;
  width = std::min(width, Apart * float(count - 1) + (hasGap ? Gap : 0));
  const vec2 aside(way.ahead.y, -way.ahead.x);
  const float middle = glm::dot(battle.player->Position, aside), first = firstRow(battle, way);
  const float gap = width / 4 * VekMath::Random(-1.f, 1.f);
  Squad squad{{}, way.type};
  for (int row = 0; row < mostRows; ++row) {
    const float behind = std::max(first - Apart * float(row), lastPlace(battle, way));
    for (float x = -width / 2; x <= width / 2 && int(squad.positions.size()) < count; x += Apart) {
      if (hasGap && std::abs(x - gap) < Gap / 2) continue;
      const vec2 at = way.ahead * behind + aside * (middle + x);
      if (battle.map->ContainValuablePosInMap(at, false)) squad.positions.push_back(at);
    }
  }
  return squad;
}

Squad surround(const Battle& battle, int count) {
  const float radius = glm::length(battle.camera->Boundary) + Unseen;
  Squad squad{{}, EnemyStraightMoveToPlayer};
  for (int i = 0; i < count; ++i) {
    const vec2 at = battle.player->Position + MathVek::GetDirection(360 * float(i) / float(count)) * radius;
    if (battle.map->ContainValuablePosInMap(at, false)) squad.positions.push_back(at);
  }
  return squad;
}

}  // namespace

std::vector<Squad> FormUp(const Battle& battle, Formation formation, int count) {
  if (formation == Formation::Ring) return {surround(battle, count)};
  const Way way = chooseWay(battle);
  const float across = 2 * glm::dot(battle.camera->Boundary, vec2(1) - glm::abs(way.ahead));
  switch (formation) {
    case Formation::Wall:
      return {march(battle, way, across + 2 * Overhang, count, true)};
    case Formation::Pincers:
      return {march(battle, way, across, count / 2, false), march(battle, way.back(), across, count / 2, false)};
    default:
      return {march(battle, way, HerdWidth, count, false)};
  }
}

}  // namespace game
