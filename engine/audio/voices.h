// Who sounds.
//
// There is a limited number of voices; when all are taken, the least important sound gives way: the one with the
// largest priority number, among equals the oldest. How long a sound lasts is counted in frames, with or without a
// sound card, so a run without one goes the same way. The game's time scale doesn't matter.
#pragma once

#include <cstdint>

#include "engine/audio/speaker.h"

namespace engine {

using Playing = uint64_t;  // names one playing of a sound, for ever; 0: none

Playing beginVoice(std::shared_ptr<const Sound> sound, int priority, bool loop, Gain gain);  // 0: it had to give way
bool sounds(Playing voice);                                                                  // held ones don't
void setGain(Playing voice, Gain gain);
void holdVoice(Playing voice, bool held);
void endVoice(Playing voice);

}  // namespace engine
