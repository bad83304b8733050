// Plays a score through FluidSynth with a General MIDI sound font.
//
// Each part is played alone and then set to the level in the score, so the balance doesn't depend on the font's
// instruments. The sound after the end of a looping piece is mixed into its beginning, so that it loops without a seam.
#pragma once

#include <array>
#include <filesystem>

#include "tools/sound/score.h"
#include "tools/sound/synth.h"

namespace sound {

using Stereo = std::array<Samples, 2>;  // left, right

// `scratch`: prefix for the names of temporary files.
Stereo play(const Score& score, const std::filesystem::path& scratch);

}  // namespace sound
