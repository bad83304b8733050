// Converts wide numbers to narrow ones safely: a value that doesn't fit becomes the nearest one that does.
#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace game {

// Rounds toward zero. Not-a-number becomes 0.
template <std::integral To>
To saturated(std::floating_point auto value) {
  using Limits = std::numeric_limits<To>;
  if (std::isnan(value)) return 0;
  if (value <= decltype(value)(Limits::min())) return Limits::min();
  if (value >= decltype(value)(Limits::max())) return Limits::max();
  return To(value);
}

template <std::integral To>
To saturated(std::integral auto value) {
  using Limits = std::numeric_limits<To>;
  if (std::cmp_less(value, Limits::min())) return Limits::min();
  if (std::cmp_greater(value, Limits::max())) return Limits::max();
  return To(value);
}

}  // namespace game
