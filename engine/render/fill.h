// Pictures that fill areas: whole, in nine slices, in tiles, cut to a share, and as frames of a sheet.
#pragma once

#include "engine/render/brush.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Fill {
  Picture picture;  // none: plain colour
  vec4 area;
  Colour colour;
  Image::Mode mode = Image::Mode::Simple;
  Image::From from = Image::From::Left;
  float share = 1;  // for the filled modes
};

// Either may be none; a material's own picture goes before the other one.
void fill(Brush& brush, const Asset<Material>& material, Fill with);

// For quads by hand: what they are drawn from, and in which colour.
Sprite take(Brush& brush, const Asset<Material>& material, const Picture& picture, Colour& colour);

}  // namespace engine
