/*
 * Evaluates a curve from the two keys around a time, weighting their values and slopes with the
 * Hermite polynomials.
 */
#include "engine/base/curve.h"

#include <algorithm>

namespace engine {

float Curve::at(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // The returns above leave a time between the first and last key, so both neighbours exist and
  // a.time <= time < b.time: length can't be zero, even if keys share a time.
  const auto to =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  const Key &a = *(to - 1), &b = *to;
  const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  // Slopes are per unit of time while t runs from 0 to 1, hence the factor length.
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * length * b.in;
}

}  // namespace engine
