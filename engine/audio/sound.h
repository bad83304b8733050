// What load<Sound>() gives: an Ogg Vorbis file, unpacked when it is first heard.
#pragma once

#include <filesystem>
#include <future>
#include <vector>

namespace engine {

struct Sound {
  float seconds = 0;
  std::filesystem::path file = {};
  mutable std::shared_future<std::vector<float>> samples = {};  // left and right in turn
};

constexpr int SoundRate = 44100;  // of all files and of the sound card

// Answers whether its samples are there. The first question begins to unpack them, on a thread of its own: a piece of
// music takes a fifth of a second, which no frame has to spare.
bool isUnpacked(const Sound& sound);

}  // namespace engine
