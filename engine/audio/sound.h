// What load<Sound>() gives: an Ogg Vorbis file. A short one is unpacked when it is first heard, a long one as it plays.
#pragma once

#include <atomic>
#include <filesystem>
#include <future>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {

struct Sound {
  float seconds = 0;
  std::filesystem::path file = {};
  mutable std::shared_future<std::vector<float>> samples = {};  // of a short one: left and right in turn
  mutable std::shared_future<std::string> packed = {};          // of a long one: the file
};

constexpr int SoundRate = 44100;  // of all files and of the sound card

// Unpacked, a minute takes 20 MB.
inline bool isLong(const Sound& sound) { return sound.seconds > 10; }

// Answers whether it can be heard. The first question begins to read it, on a thread of its own: no frame has time for
// that.
bool isReady(const Sound& sound);

class Packed;

// One playing of a long sound. It touches no file, so that the sound card never waits for a disk.
class Tape {
 public:
  Tape(const std::string& packed, bool loop);  // which has to stay
  ~Tape();
  void read(std::span<float> samples);  // the next ones; after the end silence
  bool ended() const { return ended_; }

 private:
  std::unique_ptr<Packed> packed_;
  bool loop_;
  std::atomic<bool> ended_ = false;
};

}  // namespace engine
