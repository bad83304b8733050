// The result of load<Sound>(): an Ogg Vorbis file. Short ones are decoded before they first play, long ones while they
// play.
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
  mutable std::shared_future<std::vector<float>> samples = {};  // of a short one: left and right alternate
  mutable std::shared_future<std::string> packed = {};          // of a long one: the encoded file
};

constexpr int SoundRate = 44100;  // of all files and of the sound card

// Decoded, a minute takes 20 MB.
inline bool isLong(const Sound& sound) { return sound.seconds > 10; }

// Returns whether it can play. The first call starts to read the file on a thread, since that takes longer than a
// frame.
bool isReady(const Sound& sound);

class Packed;

// Plays a long sound once. It reads from memory, so that the sound card never waits for a disk.
class Tape {
 public:
  Tape(const std::string& packed, bool loop);  // `packed` must outlive this
  ~Tape();
  void read(std::span<float> samples);  // the next samples; silence after the end
  bool ended() const { return ended_; }

 private:
  std::unique_ptr<Packed> packed_;
  bool loop_;
  std::atomic<bool> ended_ = false;
};

}  // namespace engine
