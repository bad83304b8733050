// Each voice alternates between two channels of the mixer, so that one can fade out while the next sound begins: a
// sound that stops abruptly clicks. For the same reason, levels follow their targets over a few milliseconds.
#include "engine/audio/speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <cmath>
#include <csignal>
#include <future>
#include <span>
#include <thread>

#include "engine/app/run.h"
#include "engine/audio/limiter.h"
#include "engine/audio/sound.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/base/settings.h"

namespace engine::speaker {
namespace {

constexpr int FadeOut = 40;          // ms
constexpr float Follow = 1 / 350.f;  // step towards the wanted level at each sample: 8 ms in all

struct Channel {
  std::shared_ptr<const Sound> sound;  // kept while the mixer reads its samples …
  Mix_Chunk chunk;                     // … through this chunk
  std::unique_ptr<Tape> tape;          // of a long one, which plays over a silent chunk
  float pitch = 1;
  double at = 0;  // position in the samples, if the pitch isn't 1
  bool loop = false, held = false, waiting = false;
  bool stopped = true;  // true: silent, or fading out
  std::atomic<float> wanted[2];
  float level[2];  // only the mixer's thread uses these while the channel plays
};
std::array<Channel, 2 * Voices> channels;
std::array<int, Voices> current{};  // which of its two channels each voice uses
std::atomic<float> listening = 1;
float heard = 1;  // the current level; only the mixer's thread uses it while the card is open
Limiter limiter;
enum class State { Unknown, Open, Asleep, None } state = State::Unknown;
std::future<void> closing;  // while asleep: ready once the card is closed, never if the sound system hangs
bool isHidden = false;      // the window

int channelOf(int voice) { return 2 * voice + current[voice]; }

std::span<float> floats(void* stream, int bytes) {
  return {static_cast<float*>(stream), size_t(bytes) / sizeof(float)};
}

void readHigher(Channel& channel, std::span<float> into) {
  const std::vector<float>& all = channel.sound->samples.get();
  for (size_t i = 0; i < into.size(); i += 2, channel.at += channel.pitch) {
    const size_t from = 2 * size_t(channel.at);
    const float part = float(channel.at - std::floor(channel.at));
    for (size_t side : {0, 1})
      into[i + side] = from + 3 < all.size() ? std::lerp(all[from + side], all[from + side + 2], part) : 0;
  }
}

// level() and finish() run on the mixer's thread.
void level(int, void* stream, int bytes, void* data) {
  Channel& channel = *static_cast<Channel*>(data);
  const float wanted[2] = {channel.wanted[0], channel.wanted[1]};
  const std::span<float> samples = floats(stream, bytes);
  if (channel.tape)
    channel.tape->read(samples);
  else if (channel.pitch != 1)
    readHigher(channel, samples);
  for (size_t i = 0; i < samples.size(); ++i) {
    float& now = channel.level[i % 2];
    now += (wanted[i % 2] - now) * Follow;
    samples[i] *= now;
  }
}

void finish(void*, Uint8* stream, int bytes) {
  const std::span<float> samples = floats(stream, bytes);
  for (size_t i = 0; i < samples.size(); i += 2) {
    heard += (listening - heard) * Follow;
    samples[i] *= heard, samples[i + 1] *= heard;
  }
  limiter.run(samples);
}

void run(int number) {
  Channel& channel = channels[number];
  channel.stopped = false;
  static const std::vector<float> silence(2 * SoundRate / 10);
  const std::vector<float>& samples = channel.tape ? silence : channel.sound->samples.get();
  channel.chunk = {0, reinterpret_cast<Uint8*>(const_cast<float*>(samples.data())),
                   Uint32(samples.size() * sizeof(float)), MIX_MAX_VOLUME};
  for (int side : {0, 1}) channel.level[side] = channel.wanted[side];
  Mix_RegisterEffect(number, level, nullptr, &channel);
  Mix_PlayChannel(number, &channel.chunk, channel.loop || channel.tape ? -1 : 0);
  if (channel.held) Mix_Pause(number);
}

void begin(int number) {
  Channel& channel = channels[number];
  channel.waiting = false;
  const auto rollTape = [&] { channel.tape = std::make_unique<Tape>(channel.sound->packed.get(), channel.loop); };
  if (!isLong(*channel.sound) || guarded(rollTape)) run(number);
}

bool openCard() {
  // Samples in each buffer: a delay of 23 ms, which is inaudible. With half of it the processor would wake twice as
  // often.
  constexpr int atOnce = 1024;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 ||
      Mix_OpenAudioDevice(SoundRate, AUDIO_F32SYS, 2, atOnce, nullptr, 0) != 0) {
    report(Severity::Warning, std::string("There is no sound: ") + SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);  // otherwise SDL looks for new sound cards many times a second
    return false;
  }
  Mix_AllocateChannels(int(channels.size()));
  Mix_SetPostMix(finish, nullptr);
  return true;
}

// The sound system may hang, so this waits for a second at most.
void closeCard() {
  std::packaged_task<void()> close([] {
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  });
  closing = close.get_future();
  std::thread(std::move(close)).detach();
  closing.wait_for(std::chrono::seconds(1));
}

// Even a silent card keeps waking the processor, so it is closed while the window is hidden. Afterwards music continues
// where it was, and everything fades in.
void sleep(bool hidden) {
  isHidden = hidden;
  if (hidden && state == State::Open) {
    closeCard();
    state = State::Asleep;
  } else if (!hidden && state == State::Asleep &&
             closing.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    heard = 0;
    limiter = {};  // it still holds samples from before the pause
    state = openCard() ? State::Open : State::None;
    for (int i = 0; i < int(channels.size()) && state == State::Open; ++i) {
      if (!channels[i].stopped && (channels[i].loop || channels[i].tape)) run(i);
    }
  }
}

}  // namespace

bool open() {
  if (state != State::Unknown) return state != State::None;
  state = openCard() ? State::Open : State::None;
  if (state == State::Open) onPause += Delegate<bool>::to<sleep>();
  return state == State::Open;
}

void close() {
  if (state == State::Open || state == State::Asleep) {
    settings().flush(), protectedSettings().flush();
    std::signal(SIGALRM, [](int) { ::_exit(1); });
    ::alarm(1);  // the sound system may hang; by now the game has saved everything
    sleep(true);
    closing.wait();
    ::alarm(0);
  }
  for (Channel& channel : channels)
    channel.tape = nullptr, channel.sound = nullptr, channel.waiting = false, channel.stopped = true;
  state = State::Unknown;
}

void play(int voice, std::shared_ptr<const Sound> sound, bool loop, Gain gain, float pitch) {
  if (!open()) return;
  stop(voice);
  current[voice] ^= 1;
  Channel& channel = channels[channelOf(voice)];
  if (state == State::Open) Mix_HaltChannel(channelOf(voice));
  channel.tape = nullptr;
  channel.sound = std::move(sound);
  channel.pitch = pitch, channel.at = 0;
  channel.loop = loop, channel.held = false, channel.waiting = channel.stopped = true;
  set(voice, gain);
  if (state == State::Open && isReady(*channel.sound)) begin(channelOf(voice));
}

void set(int voice, Gain gain) {
  Channel& channel = channels[channelOf(voice)];
  channel.wanted[0] = gain.left, channel.wanted[1] = gain.right;
}

void hold(int voice, bool held) {
  channels[channelOf(voice)].held = held;
  if (state != State::Open) return;
  held ? Mix_Pause(channelOf(voice)) : Mix_Resume(channelOf(voice));
}

void stop(int voice) {
  Channel& channel = channels[channelOf(voice)];
  channel.waiting = false;
  channel.stopped = true;
  set(voice, {0, 0});
  if (state != State::Open) return;
  channel.held ? Mix_HaltChannel(channelOf(voice)) : Mix_ExpireChannel(channelOf(voice), FadeOut);
}

void setListening(bool on) { listening = on ? 1 : 0; }
bool isListening() { return listening > 0; }

void step() {
  if (state == State::Asleep && !isHidden) sleep(false);  // the window was back before the card had closed
  if (state != State::Open) return;
  for (int i = 0; i < int(channels.size()); ++i) {
    if (channels[i].waiting && isReady(*channels[i].sound)) begin(i);
    if (channels[i].tape && channels[i].tape->ended()) Mix_HaltChannel(i);
    if (!channels[i].waiting && !Mix_Playing(i)) channels[i].tape = nullptr, channels[i].sound = nullptr;
  }
}

}  // namespace engine::speaker
