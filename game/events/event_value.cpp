#include "game/events/event_value.h"

#include <charconv>

#include "game/framework/saturate.h"

namespace game {

EventValue EventValue::SetAny(std::string_view written) {
  const auto reads = [&](auto& number) {
    const auto [end, error] = std::from_chars(written.data(), written.data() + written.size(), number);
    return error == std::errc() && end == written.data() + written.size();
  };
  if (written == "true" || written == "false") return written == "true";
  // The whole text must fit the type: "2.5" stops at the point and goes on to float, and so does
  // 3000000000, which is too large for an int.
  if (int whole = 0; reads(whole)) return whole;
  if (float decimal = 0; reads(decimal)) return decimal;
  return written;
}

int64_t EventValue::ToLong() const {
  return std::visit(
      [](const auto& value) -> int64_t {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::same_as<T, void*>) {
          return int64_t(reinterpret_cast<intptr_t>(value));
        } else if constexpr (std::integral<T>) {
          return int64_t(value);
        } else if constexpr (std::floating_point<T>) {
          // A plain cast would be undefined for decimals beyond the range of int64_t.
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
          // Pointers convert through their address; objects, vectors and empty values give 0.
          return double(ToLong());
        }
      },
      value_);
}

}  // namespace game
