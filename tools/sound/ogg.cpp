/*
 * Builds a 16-bit WAV in memory, writes it beside the target and lets oggenc turn it into the
 * final file.
 */
#include "tools/sound/ogg.h"

#include "engine/base/files.h"
#include "tools/sound/run.h"

namespace sound {
namespace {

std::string wave(std::span<const Samples> channels) {
  const uint32_t count = uint32_t(channels.size()), size = uint32_t(channels[0].size()) * count * 2;
  std::string bytes;
  const auto add = [&bytes](uint32_t value, int length) {  // little-endian
    for (; length > 0; --length, value >>= 8) bytes += char(value);
  };
  bytes += "RIFF", add(36 + size, 4), bytes += "WAVEfmt ", add(16, 4), add(1, 2), add(count, 2), add(Rate, 4);
  add(Rate * count * 2, 4), add(count * 2, 2), add(16, 2), bytes += "data", add(size, 4);
  // Samples of the channels alternate, so the channels must be equally long; 32767 maps 1.0 to the
  // largest 16-bit value.
  for (size_t i = 0; i < channels[0].size(); ++i)
    for (const Samples& channel : channels) add(uint32_t(std::lround(channel[i] * 32767)), 2);
  return bytes;
}

}  // namespace

void writeOgg(const std::filesystem::path& file, std::span<const Samples> channels, int quality) {
  // Encoding goes to a name of its own, so that the target is replaced only after oggenc has
  // succeeded.
  const std::string plain = file.string() + ".wav", packed = file.string() + ".part";
  engine::writeFile(plain, wave(channels));
  run({"oggenc", "-Q", "-q", std::to_string(quality), "-o", packed, plain});
  std::filesystem::remove(plain);
  std::filesystem::rename(packed, file);
}

}  // namespace sound
