// Writes samples as a sound file for the game.
#pragma once

#include <filesystem>
#include <span>

#include "tools/sound/synth.h"

namespace sound {

// One or two channels of the same length, encoded by oggenc; quality 0 to 10.
void writeOgg(const std::filesystem::path& file, std::span<const Samples> channels, int quality);

}  // namespace sound
