// Plays a score through FluidSynth with a General MIDI sound font.
//
// Each part is played alone and then set to the level that the score asks for, so a balance holds whatever the font's
// instruments give. What still rings after the end of a looping piece is laid over its beginning: it begins again
// without a seam.
#pragma once

#include <array>
#include <filesystem>

#include "tools/sound/score.h"
#include "tools/sound/synth.h"

namespace sound {

using Stereo = std::array<Samples, 2>;  // left, right

// `scratch` begins the names of the files on the way.
Stereo play(const Score& score, const std::filesystem::path& scratch);

}  // namespace sound
