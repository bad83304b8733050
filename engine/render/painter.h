// How the card draws materials and glyphs: a program for each way that needs one.
#pragma once

#include "engine/render/brush.h"
#include "engine/render/program.h"

namespace engine {

void buildPrograms();                               // all of them, so that none is built in the middle of a battle
void takeUp(const Strip& strip, const Lens& lens);  // for the quads that are drawn next

}  // namespace engine
