// The whole game, played by a script.
#pragma once

#include <functional>
#include <string>

// What the script has printed, line by line, then the exit code.
std::string played(const std::string& script, const std::function<void()>& atStart = {});
