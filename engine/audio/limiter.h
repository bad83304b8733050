// Keeps the sum of all voices below full scale, so that twenty equal sounds at once grow dense instead of breaking up.
//
// Looks a little ahead: the level is already down when a peak arrives, and comes back slowly behind it. What stays
// below the ceiling passes unchanged, 1.5 ms late.
#pragma once

#include <array>
#include <span>

namespace engine {

class Limiter {
 public:
  Limiter() { allowed_.fill(1), least_.fill(1); }
  void run(std::span<float> stereo);  // left and right in turn

 private:
  static constexpr int Ahead = 64;
  std::array<std::array<float, 2>, Ahead> coming_{};
  std::array<float, Ahead> allowed_;  // the level that each of them may have
  std::array<float, Ahead> least_;    // the least of those, as it stood when each arrived
  double sum_ = Ahead;                // of least_
  float level_ = 1;
  int at_ = 0;
};

}  // namespace engine
