// Where newcomers appear around the hero.
#pragma once

#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class FlushPosBase {
 public:
  virtual ~FlushPosBase() = default;
  virtual vec2 GetFlushPos(vec2 pos, bool wallArea) const = 0;
  virtual std::vector<vec2> GetFlushPos(vec2 pos, int count, bool wallArea) const = 0;  // so many at least
};

// Along a frame around him.
class FlushPosRectangle : public FlushPosBase {
 public:
  explicit FlushPosRectangle(const std::vector<float>& sizes);  // x from, to, z from, to
  vec2 GetFlushPos(vec2 pos, bool wallArea) const override;
  std::vector<vec2> GetFlushPos(vec2 pos, int count, bool wallArea) const override;

 private:
  vec2 _min, _max;
};

}  // namespace game
