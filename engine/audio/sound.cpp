#include "engine/audio/sound.h"

#include <cstring>
#include <stdexcept>

#include "engine/audio/source.h"
#include "engine/base/files.h"

namespace engine {
namespace {

// The last page of the file says how many samples lie before its end, the first one how many make a second.
Asset<Sound> readSound(const std::filesystem::path& file) {
  auto sound = std::make_shared<Sound>();
  sound->bytes = readFile(file).value_or("");
  const std::string& bytes = sound->bytes;
  const size_t head = bytes.find("\1vorbis"), last = bytes.rfind("OggS");
  if (!bytes.starts_with("OggS") || head == bytes.npos || head + 16 > bytes.size() || last + 14 > bytes.size())
    throw std::runtime_error("is no Ogg Vorbis file");
  uint32_t rate = 0;
  int64_t samples = 0;
  std::memcpy(&rate, &bytes[head + 12], sizeof rate);
  std::memcpy(&samples, &bytes[last + 6], sizeof samples);
  if (rate == 0 || samples <= 0) throw std::runtime_error("holds no sound");
  sound->seconds = float(double(samples) / rate);
  return sound;
}

const bool known = readsAssets<Sound>("", ".ogg", readSound);

}  // namespace

float length(const Sound& sound) { return sound.seconds; }

}  // namespace engine
