// Fills areas with pictures: whole, in nine slices, tiled, partly, or with frames of a sheet.
#pragma once

#include "engine/render/brush.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Fill {
  Picture picture;  // empty: plain colour
  vec4 area;
  Colour colour;
  Image::Mode mode = Image::Mode::Simple;
  float share = 1;  // for FilledSliced
};

// Material and picture may both be empty. The material's own picture takes precedence.
void fill(Brush& brush, const Asset<Material>& material, Fill with);

// For drawing quads yourself: returns the sprite and adjusts the colour.
Sprite take(Brush& brush, const Asset<Material>& material, const Picture& picture, Colour& colour);

}  // namespace engine
