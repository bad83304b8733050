#include "engine/audio/sound.h"

#include <vorbis/vorbisfile.h>

#include <stdexcept>

#include "engine/audio/source.h"
#include "engine/base/guard.h"

namespace engine {
namespace {

class Packed {
 public:
  explicit Packed(const std::filesystem::path& path) {
    if (ov_fopen(path.c_str(), &file_) != 0) throw std::runtime_error("is no Ogg Vorbis file");
    const vorbis_info& info = *ov_info(&file_, -1);
    channels_ = info.channels;
    if (info.rate == SoundRate && channels_ <= 2) return;
    ov_clear(&file_);
    throw std::runtime_error("is neither mono nor stereo with 44100 samples a second");
  }
  ~Packed() { ov_clear(&file_); }
  Packed(const Packed&) = delete;
  Packed& operator=(const Packed&) = delete;

  size_t length() { return size_t(ov_pcm_total(&file_, -1)); }

  std::vector<float> unpack() {
    std::vector<float> samples;
    samples.reserve(2 * length());
    float** channels = nullptr;
    for (long count; (count = ov_read_float(&file_, &channels, 4096, nullptr)) > 0;)
      for (long i = 0; i < count; ++i) samples.insert(samples.end(), {channels[0][i], channels[channels_ - 1][i]});
    return samples;
  }

 private:
  OggVorbis_File file_;
  int channels_;
};

Asset<Sound> readSound(const std::filesystem::path& file) {
  return std::make_shared<Sound>(Sound{float(Packed(file).length()) / SoundRate, file});
}

AT_START(readsAssets<Sound>("", ".ogg", readSound));

}  // namespace

float length(const Sound& sound) { return sound.seconds; }

bool isUnpacked(const Sound& sound) {
  const auto unpack = [file = sound.file] {
    std::vector<float> samples;
    guarded([&] { samples = Packed(file).unpack(); });
    return samples;
  };
  if (!sound.samples.valid()) sound.samples = std::async(std::launch::async, unpack).share();
  return sound.samples.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace engine
