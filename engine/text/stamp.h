// The glyph cache: all glyphs that have been drawn so far, as distance fields on a few large textures.
#pragma once

#include "engine/render/texture.h"

namespace engine {

class Face;

struct Stamp {
  const Texture* page = nullptr;  // none: there is nothing to see
  vec4 on{0};                     // left, top, width and height in its pixels
  vec4 area{0};                   // left, bottom, width and height from the glyph's origin, in shares of the size
};
const Stamp& stampOf(const Face& face, uint32_t glyph);

}  // namespace engine
