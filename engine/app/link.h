// Links into the game: an address passed to this start, or to a later start while the game runs.
//
//   ./play --link kestrune://home/link/shopPanel
#pragma once

#include <string>

#include "engine/base/delegate.h"

namespace engine {

std::string& givenLink();                 // passed to this start; may be empty
extern Calls<const std::string&> onLink;  // passed to a later start; cleared at the end of a run

}  // namespace engine
