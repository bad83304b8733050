// The voices: which sounds play.
//
// The number of voices is limited. When all are in use, the least important sound ends: the one with the largest
// priority number, and among equals the oldest. The length of a sound is counted in frames, so a run without a sound
// card behaves the same. The game's time scale doesn't matter.
#pragma once

#include <cstdint>

#include "engine/audio/speaker.h"

namespace engine {

using Playing = uint64_t;  // identifies one playing of a sound, for ever; 0: none

// Returns 0 if the sound was dropped.
Playing beginVoice(std::shared_ptr<const Sound> sound, int priority, bool loop, Gain gain, float pitch = 1);
bool sounds(Playing voice);  // false while held
void setGain(Playing voice, Gain gain);
void holdVoice(Playing voice, bool held);
void endVoice(Playing voice);

}  // namespace engine
