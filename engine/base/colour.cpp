// Reads colours as HTML writes them: "#ffc061", "orange".
#include <array>
#include <cstdint>

#include "engine/base/maths.h"

namespace engine {

namespace {

struct Named {
  std::string_view name;
  uint32_t rgba;
};
// Red is in the top byte and alpha in the lowest, as parseColour() builds them from digits. The
// comparison is exact, so "Red" finds nothing.
constexpr std::array names{
    Named{"white", 0xFFFFFFFF},  Named{"black", 0x000000FF}, Named{"red", 0xFF0000FF},     Named{"green", 0x008000FF},
    Named{"lime", 0x00FF00FF},   Named{"blue", 0x0000FFFF},  Named{"yellow", 0xFFFF00FF},  Named{"orange", 0xFFA500FF},
    Named{"purple", 0x800080FF}, Named{"cyan", 0x00FFFFFF},  Named{"magenta", 0xFF00FFFF}, Named{"grey", 0x808080FF},
    Named{"gray", 0x808080FF},   Named{"clear", 0x00000000},
};

int digit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

// Division by 255, not 256, makes 0xFF exactly 1.
Colour fromBytes(uint32_t rgba) {
  return {float(rgba >> 24) / 255, float(rgba >> 16 & 255) / 255, float(rgba >> 8 & 255) / 255,
          float(rgba & 255) / 255};
}

}  // namespace

std::optional<Colour> parseColour(std::string_view html) {
  if (!html.starts_with('#')) {
    for (const Named& known : names) {
      if (known.name == html) return fromBytes(known.rgba);
    }
    return std::nullopt;
  }
  html.remove_prefix(1);
  const bool brief = html.size() == 3 || html.size() == 4;
  // At most eight digits pass, which just fill the 32 bits of rgba.
  if (!brief && html.size() != 6 && html.size() != 8) return std::nullopt;
  uint32_t rgba = 0;
  for (const char c : html) {
    const int value = digit(c);
    if (value < 0) return std::nullopt;
    // A brief digit stands for two equal ones, and times 17 doubles it: "f" is 15, and 15 * 17 =
    // 255 = 0xFF. So "#fc0" gives 0xFFCC00.
    rgba = brief ? rgba << 8 | uint32_t(value * 17) : rgba << 4 | uint32_t(value);
  }
  // Without alpha digits the colour is opaque: 0xFFCC00 becomes 0xFFCC00FF.
  if (html.size() == 3 || html.size() == 6) rgba = rgba << 8 | 255;
  return fromBytes(rgba);
}

}  // namespace engine
