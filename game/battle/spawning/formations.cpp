#include "game/battle/spawning/formations.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <span>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/game_assistant.h"
#include "game/battle/util/math_vek.h"

namespace game {

namespace {

constexpr float Apart = 1.25f;  // between neighbours
constexpr float Unseen = 1.5f;  // beyond the picture
constexpr float Overhang = 6;   // of a wall, to both sides of the picture
constexpr float Gap = 6;        // in a wall
constexpr float Opening = 70;   // degrees of a ring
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

bool isAtWall(const Battle& battle, vec2 direction) {
  constexpr float close = 3;
  const vec2 there = battle.player->Position + close * direction;
  return battle.map->CorrectValuablePosInMap(there, false) != there;
}

// Picks a way with room to form out of view, or else the one with the most room. If possible, it doesn't press the hero
// against a wall. In a corridor monsters only come along it: from its sides they would all turn round and stay.
Way chooseWay(const Battle& battle, bool fromBothEnds) {
  const auto room = [&](const Way& way) {
    return std::min(roomFor(battle, way), roomFor(battle, fromBothEnds ? way.back() : way));
  };
  const bool isCorridor = battle.map->LockLR && !battle.map->LockUD;
  const auto possible = std::span(ways).first(isCorridor ? 2 : 4);
  std::vector<Way> open;
  std::ranges::copy_if(possible, std::back_inserter(open), [&](const Way& way) { return room(way) > 2 * Apart; });
  const auto presses = [&](const Way& way) { return isAtWall(battle, way.ahead); };
  if (!std::ranges::all_of(open, presses)) std::erase_if(open, presses);
  return open.empty() ? *std::ranges::max_element(possible, {}, room) : GameAssistant::RandomOf(open);
}

vec2 asideOf(const Way& way) { return {way.ahead.y, -way.ahead.x}; }

// The side on which the hero stands at a wall: 1 or -1; 0: none.
float wallBeside(const Battle& battle, const Way& way) {
  const vec2 aside = asideOf(way);
  return float(isAtWall(battle, aside)) - float(isAtWall(battle, -aside));
}

// Places the gap where players see and soon reach it: `away` from the hero, on the side with fewer monsters there. A
// hero at a wall is cornered, so the gap is there.
float chooseGap(Battle& battle, const Way& way, float away) {
  if (wallBeside(battle, way) != 0) return 0;
  const vec2 hero = battle.player->Position, aside = asideOf(way);
  const auto fits = [&](float gap) {  // with room for monsters beyond it
    return battle.map->ContainValuablePosInMap(hero + aside * (gap + std::copysign(Gap, gap)), false);
  };
  int more = 0;  // above 0: there are more on the positive side
  battle.world.each<CEntityEnemy, Translation>(ecs::None<CDestroyDelay>{}, [&](Translation& place) {
    const float x = glm::dot(place.Value - hero, aside);
    if (std::abs(std::abs(x) - away) < Gap / 2) more += x > 0 ? 1 : -1;
  });
  const float gap = more > 0 ? -away : away;
  return fits(gap) || !fits(-gap) ? gap : -gap;
}

struct Span {  // beside the hero
  float from, to;
};

// Rows behind each other, as few as possible.
Squad march(const Battle& battle, const Way& way, std::initializer_list<Span> spans, int count) {
  constexpr int mostRows = 10;
  const vec2 aside = asideOf(way);
  const float middle = glm::dot(battle.player->Position, aside), first = firstRow(battle, way);
  Squad squad{{}, way.type};
  for (int row = 0; row < mostRows; ++row) {
    const float behind = std::max(first - Apart * float(row), lastPlace(battle, way));
    for (const Span& span : spans) {
      for (float x = span.from; x <= span.to && int(squad.positions.size()) < count; x += Apart) {
        const vec2 at = way.ahead * behind + aside * (middle + x);
        if (battle.map->ContainValuablePosInMap(at, false)) squad.positions.push_back(at);
      }
    }
  }
  return squad;
}

Squad surround(const Battle& battle, int count) {
  const float radius = glm::length(battle.camera->Boundary) + Unseen, from = VekMath::Random(0.f, 360.f);
  Squad squad{{}, EnemyStraightMoveToPlayer};
  for (int i = 0; i < count; ++i) {
    const float angle = from + (360 - Opening) * float(i) / float(count);
    const vec2 at = battle.player->Position + MathVek::GetDirection(angle) * radius;
    if (battle.map->ContainValuablePosInMap(at, false)) squad.positions.push_back(at);
  }
  return squad;
}

}  // namespace

std::vector<Squad> FormUp(Battle& battle, Formation formation, int count) {
  if (formation == Formation::Ring) return {surround(battle, count)};
  const Way way = chooseWay(battle, formation == Formation::Pincers);
  const float half = glm::dot(battle.camera->Boundary, vec2(1) - glm::abs(way.ahead));
  const float narrow = battle.camera->Boundary.x;
  switch (formation) {
    case Formation::Wall: {
      const float gap = chooseGap(battle, way, 0.55f * narrow);
      const float end = std::min(half + Overhang, (Apart * float(count) + Gap) / 2);
      return {march(battle, way, {{-end, gap - Gap / 2}, {gap + Gap / 2, end}}, count)};
    }
    case Formation::Pincers: {  // the other half sees the same span mirrored
      const float gap = chooseGap(battle, way, 0.3f * narrow);
      return {march(battle, way, {{-half, gap - Gap / 2}}, count / 2),
              march(battle, way.back(), {{-half, -gap - Gap / 2}}, count / 2)};
    }
    default: {
      const float middle = wallBeside(battle, way) * -(HerdWidth / 2 + Apart);  // past a hero at a wall
      return {march(battle, way, {{middle - HerdWidth / 2, middle + HerdWidth / 2}}, count)};
    }
  }
}

}  // namespace game
