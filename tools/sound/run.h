// Runs other programs.
#pragma once

#include <string>
#include <vector>

namespace sound {

// Starts a program and waits for it. Throws std::runtime_error with its name if it can't be started or fails.
void run(std::vector<std::string> words);

}  // namespace sound
