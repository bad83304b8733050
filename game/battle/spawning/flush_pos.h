// Where new monsters and pickups appear around the hero.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;

class FlushPosBase {
 public:
  virtual ~FlushPosBase() = default;
  virtual vec2 GetFlushPos(vec2 pos, bool wallArea) const = 0;
  // Returns `count` positions or a few more; none if there is no room at all.
  virtual std::vector<vec2> GetFlushPos(vec2 pos, int count, bool wallArea) const = 0;
};

// In a ring around the hero, as far as it lies inside the arena.
class FlushPosCircle : public FlushPosBase {
 public:
  FlushPosCircle(const Battle& battle, float min, float max) : battle_(battle), min_(min), max_(max) {}
  vec2 GetFlushPos(vec2 pos, bool wallArea) const override;
  std::vector<vec2> GetFlushPos(vec2 pos, int count, bool wallArea) const override;

 private:
  std::vector<vec2> around(vec2 pos, int count) const;

  const Battle& battle_;
  float min_, max_;
};

// Along a rectangular frame around the hero.
class FlushPosRectangle : public FlushPosBase {
 public:
  explicit FlushPosRectangle(const std::vector<float>& sizes);  // x from, to, z from, to
  vec2 GetFlushPos(vec2 pos, bool wallArea) const override;
  std::vector<vec2> GetFlushPos(vec2 pos, int count, bool wallArea) const override;

 private:
  vec2 min_, max_;
};

// Close together, at one of a few places beside the hero that lie inside the arena, if possible out of view.
class FlushPosPoint : public FlushPosBase {
 public:
  FlushPosPoint(const Battle& battle, const std::vector<vec3>& positions) : battle_(battle), positions_(positions) {}
  vec2 GetFlushPos(vec2 pos, bool wallArea) const override;
  std::vector<vec2> GetFlushPos(vec2 pos, int count, bool wallArea) const override;

 private:
  std::optional<vec2> choose(vec2 middle, vec2 pos, bool wallArea) const;

  const Battle& battle_;
  const std::vector<vec3>& positions_;
};

// The parts of a circle around pos that lie inside a box, in degrees; from is always the smaller end. A circle that
// leaves the box on all sides is shrunk until it doesn't.
struct Arc {
  float from, to;
};
std::vector<Arc> GetEdgeAngleRange(float radius, vec2 size, vec2 pos, vec2 center);

// The place itself, then rings around it: firstRing positions in the first, twice as many in each further one.
std::vector<vec2> GetPositionRings(vec2 pos, int count, int firstRing);

}  // namespace game
