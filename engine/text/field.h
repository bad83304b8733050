// A glyph as a distance field: each pixel says how far the outline is, so that one small picture serves all sizes,
// outlines and growths.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/maths.h"

namespace engine {

class Face;

constexpr int FieldSize = 64;   // pixels to the em
constexpr int FieldReach = 12;  // how far it goes beyond the glyph; there its value is 0, on the outline 1/2

struct DistanceField {
  ivec2 from{0}, size{0};  // its lower left corner from the glyph's origin, in pixels; size 0: there is nothing to see
  std::vector<uint8_t> values;  // rows from the top
};
DistanceField fieldOf(const Face& face, uint32_t glyph);

}  // namespace engine
