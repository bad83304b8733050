// What the game is asked to open: an address that its start is given, or a later start while it runs.
//
//   ./play --link kestrune://home/link/shopPanel
#pragma once

#include <string>

#include "engine/base/delegate.h"

namespace engine {

std::string& givenLink();                 // to this start; empty: none
extern Calls<const std::string&> onLink;  // from a later one; emptied at the end of a run

}  // namespace engine
