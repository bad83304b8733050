// Where bodies may stand, and how they make room for each other: collisions on the ground, without physics.
//
// The ground is a rectangle with a few blocks on it, seen from above: vec2 holds x and z. Nobody looks for a path.
// Every move is a straight step that slides along the edges and around blocks; afterwards, once a frame, bodies that
// overlap are pushed apart. The arrays belong to the game, one row for each body. Blocks don't hold up bodies whose area
// has the bit 4.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/maths.h"

namespace engine::nav {

struct Ground {
  vec2 centre{0};                  // follows the hero where the ground has no end
  vec2 walkable{0}, withWalls{0};  // half sizes, for area 1 and for area 9: that of bodies that pass through walls
  struct Block {
    vec2 at, half;
    float radius;  // above 0: round, else a box
  };
  std::vector<Block> blocks;  // each step looks at them all, so only those that anybody can reach
};

struct Bodies {
  std::span<vec2> at;
  std::span<const float> radius;
  std::span<const uint8_t> priority;  // the smaller one stays where it is, equal ones share the way
  std::span<const uint8_t> area, on;  // a body that is off neither moves, nor pushes, nor is pushed
};

bool onGround(const Ground& ground, vec2 at, int area);  // inside the rectangle; its edge and the blocks don't count
vec2 clamp(const Ground& ground, vec2 at, int area);     // to the rectangle; what is not a number goes to its edge
vec2 step(const Ground& ground, vec2 at, vec2 by, float radius, int area);  // none at all leaves the body where it is

// Pushes overlapping bodies apart until they touch, never further. In a dense crowd that takes a few frames. With
// steps, one for each body, everybody takes his own first: all at once this is much faster than body by body.
void keepApart(const Ground& ground, Bodies& bodies, std::span<const vec2> steps = {});

}  // namespace engine::nav
