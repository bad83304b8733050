// Runs the whole game and plays a script, from the moment when the main screen is there.
#pragma once

#include <functional>
#include <string>

// Returns what the script has printed, line by line, then the exit code.
std::string played(const std::string& script, const std::function<void()>& atStart = {});
