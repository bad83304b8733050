// Collects what the functions of a test are told, one after another. Empty it before you use it.
#pragma once

#include <string>

inline std::string heard;
