// Draws materials and glyphs: one program for each way of drawing that needs it.
#pragma once

#include "engine/render/brush.h"
#include "engine/render/program.h"

namespace engine {

void buildPrograms();                               // builds all of them, so that none is built during a battle
void takeUp(const Strip& strip, const Lens& lens);  // for the next quads
void wipe(ivec2 at, ivec2 size, vec3 colour);       // fills a part of the framebuffer, from its lower left corner

}  // namespace engine
