// Where bodies may stand, and how they make room for each other: collisions on the ground, without physics.
//
// The ground is a rectangle with a few blocks on it, seen from above: vec2 holds x and z. There is no path finding.
// Every move is a straight step that slides along edges and around blocks; then, once a frame, overlapping bodies are
// pushed apart. The game owns the arrays, with one row for each body. Bodies whose area has bit 4 pass through blocks.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/maths.h"

namespace engine::nav {

struct Ground {
  vec2 centre{0};                  // follows the hero if the ground is endless
  vec2 walkable{0}, withWalls{0};  // half sizes, for area 1, and for area 9: bodies that pass through walls
  struct Block {
    vec2 at, half;
    float radius;  // above 0: round, else a box
  };
  std::vector<Block> blocks;  // each step checks them all, so list only those within reach
};

struct Bodies {
  std::span<vec2> at;
  std::span<const float> radius;
  std::span<const uint8_t> priority;  // the body with the smaller one stays; equal ones share the push
  std::span<const uint8_t> area, on;  // bodies that are off neither move nor push, and aren't pushed
};

bool onGround(const Ground& ground, vec2 at, int area);  // inside the rectangle, edge excluded; ignores blocks
vec2 clamp(const Ground& ground, vec2 at, int area);     // to the rectangle; what is not a number goes to the edge
// A body that is beyond the edge is brought back to it before it steps, also by a step of zero.
vec2 step(const Ground& ground, vec2 at, vec2 by, float radius, int area);

// Pushes overlapping bodies apart until they touch, never further. In a dense crowd that takes a few frames. If you
// pass steps, one for each body, all bodies move by them first, which is much faster than calling step() for each.
void keepApart(const Ground& ground, Bodies& bodies, std::span<const vec2> steps = {});

}  // namespace engine::nav
