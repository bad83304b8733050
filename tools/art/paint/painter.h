// Turns a recipe into pixels, with librsvg for everything that is plain SVG.
//
// A drawing is a stack of layers. Each is painted alone, at twice the size, gets its colour grade, its edges and its
// light, and goes onto the ones below. So an edge follows the whole silhouette, whatever it is made of.
#pragma once

#include <pugixml.hpp>

#include "tools/art/pixels.h"

namespace art {

// Safe to call from several threads.
Picture paint(pugi::xml_node drawing, int width, int height);

}  // namespace art
