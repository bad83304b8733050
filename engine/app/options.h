// The engine's options on the command line; all others belong to the program.
#pragma once

#include <string>
#include <vector>

#include "engine/app/run.h"

namespace engine {

// Takes them out of the list. Throws a text that names the one that is wrong.
Start takeOptions(std::vector<std::string>& options);

}  // namespace engine
