// Keeps the sum of all voices below full scale, so that twenty equal sounds at once sound dense instead of distorted.
//
// It looks a little ahead: the level is already down when a peak arrives, and recovers slowly after it. Sound below the
// ceiling passes unchanged, 1.5 ms late.
#pragma once

#include <array>
#include <span>

namespace engine {

class Limiter {
 public:
  Limiter() { allowed_.fill(1), least_.fill(1); }
  void run(std::span<float> stereo);  // left and right samples alternate

 private:
  static constexpr int Ahead = 64;
  std::array<std::array<float, 2>, Ahead> coming_{};
  std::array<float, Ahead> allowed_;  // the level that each sample allows
  std::array<float, Ahead> least_;    // the minimum of allowed_ when each sample arrived
  double sum_ = Ahead;                // sum of least_
  float level_ = 1;
  int at_ = 0;
};

}  // namespace engine
