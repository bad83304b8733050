// The whole game, played by a script from the moment when the main screen stands.
#pragma once

#include <functional>
#include <string>

// What the script has printed, line by line, then the exit code.
std::string played(const std::string& script, const std::function<void()>& atStart = {});
