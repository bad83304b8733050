#include "engine/audio/limiter.h"

#include <algorithm>
#include <cmath>

namespace engine {

// The level is the mean of the last entries of least_. Each entry is at most what the peaks before it allow, so all
// entries already respect a peak when it leaves the delay line.
void Limiter::run(std::span<float> stereo) {
  constexpr float Ceiling = 0.91f, Back = 1 / 4410.f;  // the level recovers within a tenth of a second
  for (size_t i = 0; i + 1 < stereo.size(); i += 2) {
    const float peak = std::max(std::abs(stereo[i]), std::abs(stereo[i + 1]));
    level_ += (1 - level_) * Back;
    if (peak * level_ > Ceiling) level_ = Ceiling / peak;
    allowed_[at_] = level_;
    sum_ -= least_[at_];
    least_[at_] = *std::min_element(allowed_.begin(), allowed_.end());
    sum_ += least_[at_];

    coming_[at_] = {stereo[i], stereo[i + 1]};
    at_ = (at_ + 1) % Ahead;
    for (int side : {0, 1}) stereo[i + side] = coming_[at_][side] * float(sum_ / Ahead);
  }
}

}  // namespace engine
