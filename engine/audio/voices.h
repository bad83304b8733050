// Who sounds.
//
// There is a limited number of voices; when all are taken, the least important sound gives way: the one with the
// largest priority number, among equals the oldest. How long a sound lasts is counted in frames, with or without a
// sound card, so a run without one goes the same way. The game's time scale doesn't matter.
#pragma once

#include <cstdint>

#include "engine/audio/speaker.h"

namespace engine {

using Voice = uint64_t;  // names one playing of a sound, for ever; 0: none

Voice beginVoice(std::shared_ptr<const Sound> sound, int priority, bool loop, Gain gain);  // 0: it had to give way
bool sounds(Voice voice);                                                                  // held ones don't
void setGain(Voice voice, Gain gain);
void holdVoice(Voice voice, bool held);
void endVoice(Voice voice);

}  // namespace engine
