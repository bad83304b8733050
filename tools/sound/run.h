// Other programs at work for this one.
#pragma once

#include <string>
#include <vector>

namespace sound {

// Starts a program and waits for it. Throws std::runtime_error with its name when it can't be started or fails.
void run(std::vector<std::string> words);

}  // namespace sound
