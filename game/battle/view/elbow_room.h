// Keeps small marks that come in heaps apart: where one has just appeared, the next is left out.
#pragma once

#include <array>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class ElbowRoom {
 public:
  ElbowRoom(vec2 cell, float seconds) : cell_(cell), seconds_(seconds) { taken_.fill(-seconds); }

  bool take(vec2 at) {
    const ivec2 in = glm::floor(at / cell_);
    float& taken = taken_[size_t(in.x & 31) * 32 + size_t(in.y & 31)];
    if (now_ - taken < seconds_) return false;
    taken = now_;
    return true;
  }
  void step(float dt) { now_ += dt; }

 private:
  vec2 cell_;
  float seconds_, now_ = 0;
  std::array<float, 32 * 32> taken_;
};

}  // namespace game
