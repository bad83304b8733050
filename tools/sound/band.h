// Plays a score through FluidSynth with a General MIDI sound font.
//
// Each part is played alone and then set to the level that the score asks for, so a balance holds whatever the font's
// instruments give. What still rings after the end of a looping piece is laid over its beginning: it begins again
// without a seam.
#pragma once

#include <filesystem>

#include "tools/sound/score.h"
#include "tools/sound/synth.h"

namespace sound {

struct Stereo {
  Samples left, right;
};

// `scratch` is a path that the parts' files may begin with; nothing is left there.
Stereo play(const Score& score, const std::filesystem::path& scratch);

// Starts a program and waits for it. Throws std::runtime_error with its name when it can't be started or fails.
void run(std::vector<std::string> words);

}  // namespace sound
