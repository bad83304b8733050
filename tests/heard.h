// What the functions of a test have been told, one after another. Whoever looks at it empties it first.
#pragma once

#include <string>

inline std::string heard;
