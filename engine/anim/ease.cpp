#include "engine/anim/ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

float power(float t, int n) {
  float product = t;
  while (--n > 0) product *= t;
  return product;
}

float back(float t) {
  constexpr float Swing = 1.70158f;  // overshoots by a tenth of the way
  return t * t * ((Swing + 1) * t - Swing);
}

float elastic(float t) {  // each swing takes three tenths of the time and is much smaller than the last
  constexpr float Turn = 2 * std::numbers::pi_v<float> / 0.3f;
  return std::exp2(-10 * t) * std::sin((t - 0.075f) * Turn) + 1;
}

}  // namespace

float eased(Ease ease, float time) {
  if (time <= 0) return 0;
  if (time >= 1) return 1;
  const float left = 1 - time;
  switch (ease) {
    case Ease::Linear:
      return time;
    case Ease::OutQuad:
      return 1 - power(left, 2);
    case Ease::InOutQuad:
      return time < 0.5f ? 2 * power(time, 2) : 1 - 2 * power(left, 2);
    case Ease::InQuart:
      return power(time, 4);
    case Ease::OutQuart:
      return 1 - power(left, 4);
    case Ease::InQuint:
      return power(time, 5);
    case Ease::OutQuint:
      return 1 - power(left, 5);
    case Ease::InBack:
      return back(time);
    case Ease::OutBack:
      return 1 - back(left);
    case Ease::OutElastic:
      return elastic(time);
  }
  return time;
}

}  // namespace engine
