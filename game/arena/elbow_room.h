// Thins out small marks that appear in heaps: next to a recent one, the next is left out.
#pragma once

#include <array>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class ElbowRoom {
 public:
  ElbowRoom(vec2 apart, float seconds) : apart_(apart), seconds_(seconds) { taken_.fill({vec2(0), -seconds}); }

  bool take(vec2 at) {
    const ivec2 in = glm::floor(at / apart_);
    for (int x = -1; x <= 1; ++x) {
      for (int y = -1; y <= 1; ++y) {
        const Mark& other = markIn(in + ivec2(x, y));
        const vec2 from = glm::abs(other.at - at);
        if (now_ - other.since < seconds_ && from.x < apart_.x && from.y < apart_.y) return false;
      }
    }
    markIn(in) = {at, now_};
    return true;
  }
  void step(float dt) { now_ += dt; }

 private:
  struct Mark {
    vec2 at;
    float since;
  };
  Mark& markIn(ivec2 cell) { return taken_[size_t(cell.x & 31) * 32 + size_t(cell.y & 31)]; }

  vec2 apart_;
  float seconds_, now_ = 0;
  std::array<Mark, 32 * 32> taken_;  // the latest mark in each cell; cells are as large as apart_
};

}  // namespace game
