/*
 * Turns two random numbers into an angle and a radius for a point in the unit disc.
 */
#include "engine/base/random.h"

#include <cmath>

namespace engine {

vec2 Random::inDisc() {
  // A quarter of the area lies within half the radius, and sqrt(0.25) = 0.5. The angle is drawn
  // first; swapping the draws would change repeatable results.
  const float angle = range(0, 6.2831853f), radius = std::sqrt(range(0, 1));
  return {std::cos(angle) * radius, std::sin(angle) * radius};
}

}  // namespace engine
