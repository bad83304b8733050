#include "engine/audio/source.h"

#include "engine/audio/ears.h"
#include "engine/audio/voices.h"
#include "engine/scene/object.h"

namespace engine {
namespace {

AT_START(registerComponent<Source>("sound"));

// Files leave room for peaks, and few play at once. Twice as loud, the game is as loud as others; a limiter takes the
// peaks.
constexpr float Loudness = 2;

Gain gainOf(const Source& source) {
  const float volume = source.mute ? 0 : Loudness * std::max(source.volume, 0.f);
  const Gain gain = source.placed ? heardFrom(source.object().worldPosition()) : Gain{};
  return {volume * gain.left, volume * gain.right};
}

}  // namespace

void Source::describe(Fields<Source>& f) {
  f.value(FIELDS(Source, volume, loop, priority, placed, mute)).value("clip", &Source::sound);
}

void Source::play() {
  stop();
  if (!sound || !isEnabled() || !object().active()) return;
  heard_ = sound;
  voice_ = beginVoice(sound, priority, loop, gainOf(*this), pitch);
}

void Source::pause() { holdVoice(voice_, true); }
void Source::resume() { holdVoice(voice_, false); }

void Source::stop() {
  endVoice(std::exchange(voice_, 0));
  heard_ = nullptr;
}

bool Source::playing() const { return sound == heard_ && sounds(voice_); }

void Source::late(float) {
  if (sound != heard_) stop();
  setGain(voice_, gainOf(*this));
}

void setListening(bool listening) { speaker::setListening(listening); }
bool isListening() { return speaker::isListening(); }

}  // namespace engine
