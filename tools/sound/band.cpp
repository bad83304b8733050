#include "tools/sound/band.h"

#include <fstream>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "tools/sound/measure.h"
#include "tools/sound/run.h"

namespace sound {
namespace {

constexpr float MusicLoudness = -20, HighestPeak = 0.95f;
constexpr int Ring = 4;  // seconds for the last notes to fade
constexpr const char* Font = "/usr/share/sounds/sf3/MuseScore_General.sf3";

void append(std::string& bytes, uint32_t value, int size) {  // big-endian
  while (size-- > 0) bytes += char(value >> (8 * size));
}

// Seven bits in each byte; all bytes but the last have the top bit set.
void appendTime(std::string& bytes, uint32_t value) {
  for (int shift = 21; shift > 0; shift -= 7)
    if (value >> shift) bytes += char(0x80 | (value >> shift & 0x7f));
  bytes += char(value & 0x7f);
}

struct Event {
  long at;  // ms
  std::string bytes;
};

void addPart(std::vector<Event>& events, const Part& part, int place, long start, float tempo) {
  const int channel = part.program == Drums ? 9 : place < 9 ? place : place + 1;
  const auto add = [&](double at, int kind, int first, int second) {
    events.push_back({start + long(at), {char(kind | channel), char(first), char(second)}});
  };
  add(0, 0xB0, 10, std::clamp(int(64 + 63 * part.pan), 0, 127));
  add(0, 0xB0, 91, std::clamp(int(127 * part.room), 0, 127));
  events.push_back({start, {char(0xC0 | channel), char(std::max(part.program, 0))}});
  engine::Random hand(7);  // small random shifts, as with real players
  for (const Note& note : part.notes) {
    const double from = note.start * 60000 / tempo + hand.range(1, 9);
    add(from, 0x90, note.key, std::clamp(int(127 * (note.force + hand.range(-0.04f, 0.04f))), 1, 127));
    add(from + std::max(note.length * part.hold * 60000 / tempo, 20.), 0x80, note.key, 0);
  }
}

// A MIDI file with ticks of one millisecond.
std::string midi(std::vector<Event> events, long end) {
  // Note ends come before note starts, so that a repeated note is struck again; settings come before both.
  const auto rank = [](const Event& event) {
    const int kind = event.bytes[0] & 0xF0;
    return kind == 0x80 ? 1 : kind == 0x90 ? 2 : 0;
  };
  std::stable_sort(events.begin(), events.end(), [rank](const Event& a, const Event& b) {
    return std::pair(a.at, rank(a)) < std::pair(b.at, rank(b));
  });
  events.push_back({end, std::string("\xFF\x2F\0", 3)});
  std::string track;
  long now = 0;
  for (const Event& event : events) {
    appendTime(track, uint32_t(event.at - now));
    track += event.bytes;
    now = event.at;
  }
  std::string file("MThd\0\0\0\6\0\0\0\1\1\xF4MTrk", 18);  // 500 ticks for each beat of half a second
  append(file, uint32_t(track.size()), 4);
  return file + track;
}

// Plays all parts one after the other in a single run, since loading the sound font takes longer than playing. Writes a
// file of floats, with left and right alternating.
void playAlone(const Score& score, size_t length, const std::string& scratch) {
  std::vector<Event> events;
  const double milliseconds = double(length) * 1000 / Rate;
  for (size_t i = 0; i < score.parts.size(); ++i)
    addPart(events, score.parts[i], int(i), long(double(i) * milliseconds), score.tempo);
  engine::writeFile(scratch + ".mid", midi(std::move(events), long(double(score.parts.size()) * milliseconds)));
  run({"fluidsynth", "-niq", "-g", "0.5", "-C", "0", "-r", std::to_string(Rate), "-o", "synth.dynamic-sample-loading=1",
       "-O", "float", "-T", "raw", "-F", scratch + ".raw", Font, scratch + ".mid"});
}

Stereo readPart(std::istream& heard, size_t length) {
  Samples pairs(2 * length);
  heard.read(reinterpret_cast<char*>(pairs.data()), std::streamsize(pairs.size() * sizeof(float)));
  Stereo part{Samples(length), Samples(length)};
  for (size_t i = 0; i < pairs.size(); ++i) part[i % 2][i / 2] = pairs[i];
  return part;
}

void finish(Samples& channel, size_t length, bool loops, float level) {
  const Samples ring(channel.begin() + long(length), channel.end());
  if (loops) {
    channel.resize(length);
    for (size_t i = 0; i < ring.size(); ++i) channel[i % length] += ring[i];
  } else {
    for (size_t i = 0; i < Rate; ++i) channel[channel.size() - 1 - i] *= float(i) / Rate;
  }
  // Above the knee, peaks are compressed instead of cut.
  constexpr float Knee = 0.7f;
  for (float& value : channel) {
    value *= level;
    if (const float over = std::abs(value) - Knee; over > 0)
      value = std::copysign(Knee + (HighestPeak - Knee) * std::tanh(over / (HighestPeak - Knee)), value);
  }
}

}  // namespace

Stereo play(const Score& score, const std::filesystem::path& scratch) {
  const size_t length = size_t(score.length * 60 / score.tempo * Rate), whole = length + size_t(Ring) * Rate;
  playAlone(score, whole, scratch);
  Stereo mix{Samples(whole), Samples(whole)};
  std::ifstream heard(scratch.string() + ".raw", std::ios::binary);
  for (const Part& part : score.parts) {
    const Stereo alone = readPart(heard, whole);
    const float level = std::pow(10.f, (part.level - overall(alone) - 24) / 20);
    for (int side : {0, 1})
      for (size_t i = 0; i < whole; ++i) mix[side][i] += level * alone[side][i];
  }
  for (const char* left : {".mid", ".raw"}) std::filesystem::remove(scratch.string() + left);

  const float level = std::pow(10.f, (MusicLoudness - overall(mix)) / 20);
  for (Samples& side : mix) finish(side, length, score.loops, level);
  return mix;
}

}  // namespace sound
