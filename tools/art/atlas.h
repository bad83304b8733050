// Many sprites on one page.
//
// Empty margins of sprites are cut off, except for nine-slices, whose borders count from there. Sprites are four pixels
// apart, so that smoothing, or a copy of the page at half its size, never mixes neighbours. The outermost pixels of a
// nine-slice are repeated into the gap.
#pragma once

#include <string>
#include <vector>

#include "tools/art/pixels.h"

namespace art {

struct Sprite {
  std::string name;
  Picture picture;
  std::array<int, 4> border{};             // left, top, right, bottom; all 0: not a nine-slice
  std::array<float, 2> pivot{0.5f, 0.5f};  // fractions of the whole size, from the lower left
};

struct Atlas {
  Picture page;
  std::string list;  // one line for each sprite; docs/content.md gives the columns
};

Atlas pack(const std::vector<Sprite>& sprites);  // throws if they need more than 4096 x 4096

}  // namespace art
