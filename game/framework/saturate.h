// From wide numbers to narrow ones without surprises: what does not fit becomes the nearest value that does.
#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace game {

// Toward zero; 0 for what is not a number.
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
