// Turns a recipe into pixels, with librsvg for everything that is plain SVG.
//
// A drawing is a stack of layers. Each layer is painted alone, at twice the size, gets its colour grade, edges and
// light, and is put on the layers below. So an edge follows the whole silhouette, whatever it consists of.
#pragma once

#include <pugixml.hpp>

#include "tools/art/pixels.h"

namespace art {

// Thread-safe.
Picture paint(pugi::xml_node drawing, int width, int height);

}  // namespace art
