// Measures sounds, so that you can check them without listening.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "tools/sound/synth.h"

namespace sound {

// Loudness in dB below full scale, weighted for the human ear (ITU-R BS.1770).
float loudest(const Samples& sound);               // of the loudest eighth of a second
float overall(std::span<const Samples> channels);  // of a whole piece, without its pauses

float peak(std::span<const float> sound);

struct Measures {
  float milliseconds, peak, loudness, attack;  // attack: ms until the peak
  float begin, end;                            // the first sample; the largest one in the last millisecond
  float pitch, pitchEarly, pitchLate;          // centre of the spectrum in Hz: of all, of the first and the last part
};
Measures measure(const Samples& sound);

// Whether a sound matches a word: short, long, low, bright, rises, falls. Throws for unknown words.
bool is(std::string_view word, const Measures& m);

}  // namespace sound
