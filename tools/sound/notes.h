// Names of notes, as recipes and scores write them: "c4" is the middle c, "f#3" a half tone above f3, "bb5" one below
// b5.
#pragma once

#include <string_view>

namespace sound {

// Takes a name without octave off the front, capital or small: 0 for c to 11 for b; -1 when there is none.
int takeName(std::string_view& text);

int keyOf(std::string_view note);  // 60 is c4; throws std::runtime_error at anything else

}  // namespace sound
