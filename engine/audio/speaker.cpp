// Every voice has two channels of the mixer in turn, so that one can fade out while the next sound begins: a wave that
// is cut clicks. Levels follow what is asked for within a few milliseconds, for the same reason.
#include "engine/audio/speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <atomic>
#include <span>

#include "engine/app/run.h"
#include "engine/audio/limiter.h"
#include "engine/audio/sound.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"

namespace engine::speaker {
namespace {

constexpr int FadeOut = 40;          // ms
constexpr float Follow = 1 / 350.f;  // of the way to the wanted level, each sample: 8 ms

struct Channel {
  std::shared_ptr<const Sound> sound;  // held while the mixer reads its samples …
  Mix_Chunk chunk;                     // … through this
  std::unique_ptr<Tape> tape;          // of a long one, which plays over a chunk of silence
  bool loop = false, held = false, waiting = false;
  std::atomic<float> wanted[2];
  float level[2];  // the mixer's thread owns these while the channel plays
};
std::array<Channel, 2 * Voices> channels;
std::array<int, Voices> current{};  // which of its two a voice has now
std::atomic<float> listening = 1;
std::atomic<bool> asleep = false;  // in the background
Limiter limiter;
enum class State { Unknown, Open, None } state = State::Unknown;

int channelOf(int voice) { return 2 * voice + current[voice]; }

std::span<float> floats(void* stream, int bytes) {
  return {static_cast<float*>(stream), size_t(bytes) / sizeof(float)};
}

// Both run on the mixer's thread.
void level(int, void* stream, int bytes, void* data) {
  Channel& channel = *static_cast<Channel*>(data);
  const float wanted[2] = {channel.wanted[0], channel.wanted[1]};
  const std::span<float> samples = floats(stream, bytes);
  if (channel.tape) channel.tape->read(samples);
  for (size_t i = 0; i < samples.size(); ++i) {
    float& now = channel.level[i % 2];
    now += (wanted[i % 2] - now) * Follow;
    samples[i] *= now;
  }
}

void finish(void*, Uint8* stream, int bytes) {
  if (asleep) return;  // there is nothing to hear, and no work to do for it
  static float heard = 1;
  const std::span<float> samples = floats(stream, bytes);
  for (size_t i = 0; i < samples.size(); i += 2) {
    heard += (listening - heard) * Follow;
    samples[i] *= heard, samples[i + 1] *= heard;
  }
  limiter.run(samples);
}

void begin(int number) {
  Channel& channel = channels[number];
  channel.waiting = false;
  static const std::vector<float> silence(2 * SoundRate / 10);
  const bool isTape = isLong(*channel.sound);
  if (isTape && !guarded([&] { channel.tape = std::make_unique<Tape>(channel.sound->packed.get(), channel.loop); }))
    return;
  const std::vector<float>& samples = isTape ? silence : channel.sound->samples.get();
  channel.chunk = {0, reinterpret_cast<Uint8*>(const_cast<float*>(samples.data())),
                   Uint32(samples.size() * sizeof(float)), MIX_MAX_VOLUME};
  for (int side : {0, 1}) channel.level[side] = channel.wanted[side];
  Mix_RegisterEffect(number, level, nullptr, &channel);
  Mix_PlayChannel(number, &channel.chunk, channel.loop || isTape ? -1 : 0);
  if (channel.held) Mix_Pause(number);
}

void sleep(bool hidden) {
  if (state != State::Open) return;
  asleep = hidden;
  Mix_Pause(-1);
  for (int i = 0; i < int(channels.size()) && !hidden; ++i)
    if (!channels[i].held) Mix_Resume(i);
}

}  // namespace

bool open() {
  if (state != State::Unknown) return state == State::Open;
  state = State::None;
  // 23 ms, which nobody hears. With half of it the processor would wake twice as often.
  constexpr int atOnce = 1024;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 ||
      Mix_OpenAudioDevice(SoundRate, AUDIO_F32SYS, 2, atOnce, nullptr, 0) != 0) {
    report(Severity::Warning, std::string("There is no sound: ") + SDL_GetError());
    return false;
  }
  Mix_AllocateChannels(int(channels.size()));
  Mix_SetPostMix(finish, nullptr);
  onPause += Delegate<bool>::to<sleep>();
  state = State::Open;
  asleep = false;
  return true;
}

void close() {
  if (state == State::Open) Mix_CloseAudio();
  for (Channel& channel : channels) channel.tape = nullptr, channel.sound = nullptr, channel.waiting = false;
  state = State::Unknown;
}

void play(int voice, std::shared_ptr<const Sound> sound, bool loop, Gain gain) {
  if (!open()) return;
  stop(voice);
  current[voice] ^= 1;
  Channel& channel = channels[channelOf(voice)];
  Mix_HaltChannel(channelOf(voice));
  channel.tape = nullptr;
  channel.sound = std::move(sound);
  channel.loop = loop, channel.held = false, channel.waiting = true;
  set(voice, gain);
  if (isReady(*channel.sound)) begin(channelOf(voice));
}

void set(int voice, Gain gain) {
  Channel& channel = channels[channelOf(voice)];
  channel.wanted[0] = gain.left, channel.wanted[1] = gain.right;
}

void hold(int voice, bool held) {
  if (state != State::Open) return;
  channels[channelOf(voice)].held = held;
  held ? Mix_Pause(channelOf(voice)) : Mix_Resume(channelOf(voice));
}

void stop(int voice) {
  if (state != State::Open) return;
  Channel& channel = channels[channelOf(voice)];
  channel.waiting = false;
  set(voice, {0, 0});
  channel.held ? Mix_HaltChannel(channelOf(voice)) : Mix_ExpireChannel(channelOf(voice), FadeOut);
}

void setListening(bool on) { listening = on ? 1 : 0; }
bool isListening() { return listening > 0; }

void step() {
  if (state != State::Open) return;
  for (int i = 0; i < int(channels.size()); ++i) {
    if (channels[i].waiting && isReady(*channels[i].sound)) begin(i);
    if (channels[i].tape && channels[i].tape->ended()) Mix_HaltChannel(i);
    if (!channels[i].waiting && !Mix_Playing(i)) channels[i].tape = nullptr, channels[i].sound = nullptr;
  }
}

}  // namespace engine::speaker
