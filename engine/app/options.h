// The engine's options on the command line. The program handles the others.
#pragma once

#include <string>
#include <vector>

#include "engine/app/run.h"

namespace engine {

// Removes the engine's options from the list. Throws a text that names a wrong one.
Start takeOptions(std::vector<std::string>& options);

}  // namespace engine
