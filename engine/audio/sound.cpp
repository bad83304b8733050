/*
 * Turns Ogg Vorbis files into samples. Packed wraps the decoder, over a file or over bytes in
 * memory. Loading a sound opens its file just for the length. The first isReady() then starts a
 * thread that decodes a short sound completely, or reads the encoded bytes of a long one, which a
 * Tape decodes piece by piece while it plays.
 */
#include "engine/audio/sound.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <stdexcept>

#include "engine/audio/source.h"
#include "engine/base/files.h"
#include "engine/base/guard.h"

namespace engine {

class Packed {
 public:
  explicit Packed(const std::filesystem::path& path) { check(ov_fopen(path.c_str(), &file_)); }
  explicit Packed(std::string_view bytes) : all_(bytes) {
    // The decoder keeps `this` for its callbacks, so a Packed must stay where it is. There is no
    // callback to close, since the bytes belong to the caller.
    check(ov_open_callbacks(this, &file_, nullptr, 0, {read, seek, nullptr, tell}));
  }
  ~Packed() { ov_clear(&file_); }
  Packed(const Packed&) = delete;
  Packed& operator=(const Packed&) = delete;

  size_t length() { return size_t(ov_pcm_total(&file_, -1)); }

  size_t unpack(std::span<float> into) {  // returns how many samples it has filled; 0 at the end
    float** sides = nullptr;
    // The decoder counts a left and right pair as one, hence the half. It may return fewer than
    // asked, so callers loop. Its errors are negative and become 0, the same as the end.
    const long count = std::max(ov_read_float(&file_, &sides, int(into.size() / 2), nullptr), 0L);
    for (long i = 0; i < count; ++i) {
      into[size_t(2 * i)] = sides[0][i];
      // For mono this is sides[0] again, so both ears hear the one channel.
      into[size_t(2 * i + 1)] = sides[channels_ - 1][i];
    }
    return size_t(2 * count);
  }

  bool rewind() { return ov_pcm_seek(&file_, 0) == 0; }

 private:
  void check(int failure) {
    if (failure != 0) throw std::runtime_error("is no Ogg Vorbis file");
    const vorbis_info& info = *ov_info(&file_, -1);
    channels_ = info.channels;
    if (info.rate == SoundRate && channels_ <= 2) return;
    // Throwing from a constructor skips ~Packed(), so the file has to be released here.
    ov_clear(&file_);
    throw std::runtime_error("is neither mono nor stereo with 44100 samples a second");
  }

  // Callbacks to read a file in memory.
  static size_t read(void* into, size_t size, size_t count, void* self) {
    Packed& packed = *static_cast<Packed*>(self);
    const size_t bytes = packed.all_.substr(packed.at_).copy(static_cast<char*>(into), size * count);
    packed.at_ += bytes;
    return bytes / size;
  }
  static int seek(void* self, ogg_int64_t by, int whence) {
    Packed& packed = *static_cast<Packed*>(self);
    const size_t from = whence == SEEK_SET ? 0 : whence == SEEK_END ? packed.all_.size() : packed.at_;
    const ogg_int64_t to = ogg_int64_t(from) + by;
    // The end itself is allowed, but nothing past it: substr() in read() would throw there.
    if (to < 0 || to > ogg_int64_t(packed.all_.size())) return -1;
    packed.at_ = size_t(to);
    return 0;
  }
  static long tell(void* self) { return long(static_cast<Packed*>(self)->at_); }

  OggVorbis_File file_;
  int channels_ = 0;
  std::string_view all_;
  size_t at_ = 0;
};

namespace {

Asset<Sound> readSound(const std::filesystem::path& file) {
  return std::make_shared<Sound>(Sound{float(Packed(file).length()) / SoundRate, file});
}

AT_START(readsAssets<Sound>("", ".ogg", readSound));

std::string pack(const std::filesystem::path& file) { return readFile(file).value_or(""); }

std::vector<float> unpack(const std::filesystem::path& file) {
  std::vector<float> samples;
  guarded([&] {
    const std::string bytes = pack(file);
    Packed packed{std::string_view(bytes)};
    samples.resize(2 * packed.length());
    std::span<float> rest = samples;
    while (const size_t got = rest.empty() ? 0 : packed.unpack(rest)) rest = rest.subspan(got);
  });
  return samples;
}

// Starts `make` once, then only polls. The thread gets its own copy of the path. `made` changes
// without a lock, so ask about a sound from one thread only.
template <class T>
bool isThere(std::shared_future<T>& made, T (*make)(const std::filesystem::path&), const Sound& sound) {
  if (!made.valid()) made = std::async(std::launch::async, make, sound.file).share();
  return made.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace

float length(const Sound& sound) { return sound.seconds; }

bool isReady(const Sound& sound) {
  return isLong(sound) ? isThere(sound.packed, pack, sound) : isThere(sound.samples, unpack, sound);
}

Tape::Tape(const std::string& packed, bool loop) : packed_(new Packed(std::string_view(packed))), loop_(loop) {}
Tape::~Tape() = default;

void Tape::read(std::span<float> samples) {
  // `again` means that the pass before found nothing and rewound. One empty pass at the end of a
  // loop is normal; a second in a row ends the tape.
  for (bool again = false; !samples.empty() && !ended_;) {
    const size_t got = packed_->unpack(samples);
    samples = samples.subspan(got);
    if (got == 0) ended_ = again || !loop_ || !packed_->rewind();  // a file without samples would loop for ever
    again = got == 0;
  }
  std::ranges::fill(samples, 0.f);
}

}  // namespace engine
