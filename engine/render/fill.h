// Pictures that fill areas: whole, in nine slices, in tiles, cut to a share, and as frames of a sheet.
#pragma once

#include "engine/render/brush.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Fill {
  Picture picture;  // none: the material's own, or plain colour
  vec4 area;
  Colour colour;
  Image::Mode mode = Image::Mode::Simple;
  Image::From from = Image::From::Left;
  float share = 1;  // for the filled modes
};

// Draws one as the material says, if there is one.
void fill(Brush& brush, const Asset<Material>& material, Fill with);

}  // namespace engine
