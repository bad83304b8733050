// The glyph cache: distance fields of all glyphs drawn so far, on a few large textures.
#pragma once

#include "engine/render/texture.h"

namespace engine {

class Face;

struct Stamp {
  const Texture* page = nullptr;  // nullptr: invisible
  vec4 on{0};                     // left, top, width and height in the page's pixels
  vec4 area{0};                   // left, bottom, width and height from the glyph's origin, as fractions of the size
};
const Stamp& stampOf(const Face& face, uint32_t glyph);

}  // namespace engine
