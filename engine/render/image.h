// How an image fills its rectangle: whole, in nine slices, in tiles, or cut to a share.
#pragma once

#include "engine/render/brush.h"
#include "engine/ui/graphic.h"

namespace engine {

void drawImage(const Image& image, Brush& brush);

}  // namespace engine
