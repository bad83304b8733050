// Names of notes in recipes and scores: "c4" is middle C, "f#3" a semitone above f3, "bb5" a semitone below b5.
#pragma once

#include <string_view>

namespace sound {

// Removes a name without octave from the front, in capitals or not: 0 for c to 11 for b; -1 if there is none.
int takeName(std::string_view& text);

int keyOf(std::string_view note);  // c4 is 60; throws std::runtime_error for anything else

}  // namespace sound
