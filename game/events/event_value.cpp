#include "game/events/event_value.h"

#include "game/framework/saturate.h"

namespace game {

int64_t EventValue::ToLong() const {
  return std::visit(
      [](const auto& value) -> int64_t {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::same_as<T, void*>) {
          return int64_t(reinterpret_cast<intptr_t>(value));
        } else if constexpr (std::integral<T>) {
          return int64_t(value);
        } else if constexpr (std::floating_point<T>) {
          return saturated<int64_t>(value);
        } else {
          return 0;
        }
      },
      value_);
}

double EventValue::ToDouble() const {
  return std::visit(
      [this](const auto& value) -> double {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::is_arithmetic_v<T>) {
          return double(value);
        } else {
          return double(ToLong());
        }
      },
      value_);
}

}  // namespace game
