#include "engine/audio/source.h"

#include <numbers>

#include "engine/audio/voices.h"
#include "engine/scene/object.h"

namespace engine {
namespace {

const bool known = registerComponent<Source>("sound");

struct {
  vec3 at{0};
  float reach = 10;
} ears;

// Half as loud at the upper edge of the picture, a fifth at twice that way; never to one side alone.
Gain placedGain(vec3 point) {
  const vec2 way = vec2(point.x - ears.at.x, point.z - ears.at.z) / ears.reach;  // y is the layer
  const float level = 1 / (1 + glm::dot(way, way)), turn = (1 + 0.75f * std::clamp(way.x, -1.f, 1.f)) / 4;
  const float angle = turn * std::numbers::pi_v<float>;
  return {level * std::numbers::sqrt2_v<float> * std::cos(angle),
          level * std::numbers::sqrt2_v<float> * std::sin(angle)};
}

Gain gainOf(const Source& source) {
  const float volume = source.mute ? 0 : std::max(source.volume, 0.f);
  const Gain gain = source.placed ? placedGain(source.object().worldPosition()) : Gain{};
  return {volume * gain.left, volume * gain.right};
}

}  // namespace

void Source::describe(Fields<Source>& f) {
  f.value("clip", &Source::sound).value("volume", &Source::volume).value("loop", &Source::loop);
  f.value("priority", &Source::priority).value("placed", &Source::placed).value("mute", &Source::mute);
}

void Source::play() {
  stop();
  if (!sound || !isEnabled() || !object().active()) return;
  heard_ = sound;
  voice_ = beginVoice(sound, priority, loop, gainOf(*this));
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

void listenAt(vec3 point, float reach) { ears = {point, reach}; }

}  // namespace engine
