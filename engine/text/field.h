// A glyph as a distance field: each pixel holds the distance to the outline, so one small picture serves all sizes,
// outlines and growths.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/maths.h"

namespace engine {

class Face;

constexpr int FieldSize = 64;   // pixels for each em
constexpr int FieldReach = 12;  // pixels around the glyph; the value falls from 1/2 on the outline to 0 there

struct DistanceField {
  ivec2 from{0}, size{0};       // lower left corner from the glyph's origin, in pixels; size 0: invisible
  std::vector<uint8_t> values;  // rows from the top
};
DistanceField fieldOf(const Face& face, uint32_t glyph);

}  // namespace engine
