// How a value changes from one to another: maps a fraction of the time to a fraction of the way.
#pragma once

#include <cmath>

#include "engine/base/maths.h"

namespace engine {

enum class Ease {
  Linear,
  OutQuad,
  InOutQuad,
  InQuart,
  OutQuart,
  InQuint,
  OutQuint,
  InBack,   // first goes back a little
  OutBack,  // overshoots a little and returns
  OutElastic
};
constexpr Ease UsualEase = Ease::OutQuad;

float eased(Ease ease, float time);  // 0 at 0, 1 at 1

// Between two values; `share` may be slightly outside 0 … 1.
inline float between(float a, float b, float share) { return a * (1 - share) + b * share; }
inline int between(int a, int b, float share) { return int(std::lround(a * (1.0 - share) + b * double(share))); }
template <int N>
glm::vec<N, float> between(const glm::vec<N, float>& a, const glm::vec<N, float>& b, float share) {
  return a * (1 - share) + b * share;
}
inline Colour between(const Colour& a, const Colour& b, float share) {
  return {between(a.r, b.r, share), between(a.g, b.g, share), between(a.b, b.b, share), between(a.a, b.a, share)};
}

}  // namespace engine
