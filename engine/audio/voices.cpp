/*
 * Decides which sounds get the limited voices, and counts down how long each lasts. beginVoice()
 * returns an id that the other functions look up, so an id whose sound has ended or been replaced
 * has no effect. Once a frame, count() frees the places whose time is up and then steps the
 * speaker.
 */
#include "engine/audio/voices.h"

#include <algorithm>
#include <array>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/audio/sound.h"

namespace engine {
namespace {

struct Place {
  Playing voice = 0;
  int priority = 0;
  bool loop = false, held = false;
  double left = 0;  // seconds
};
std::array<Place, speaker::Voices> places;

int numberOf(const Place& place) { return int(&place - places.data()); }

Place* find(Playing voice) {
  Place& place = places[voice % places.size()];
  return voice != 0 && place.voice == voice ? &place : nullptr;
}

void count(float) {
  for (Place& place : places) {
    if (place.voice == 0 || place.loop || place.held) continue;
    place.left -= now().realDt;
    if (place.left < 1e-5) place.voice = 0;  // the sound card plays the tiny rest
  }
  speaker::step();
}

void endAll() {
  for (Place& place : places) place.voice = 0;
  speaker::close();
}

AT_START(fill(Step::Clock, count) && atEnd(endAll));

}  // namespace

Playing beginVoice(std::shared_ptr<const Sound> sound, int priority, bool loop, Gain gain, float pitch) {
  static Playing rounds = 0;
  // A free place comes first, then the largest priority number, then the smallest id, which is the
  // oldest.
  Place& place = *std::min_element(places.begin(), places.end(), [](const Place& a, const Place& b) {
    if ((a.voice == 0) != (b.voice == 0)) return a.voice == 0;
    return a.priority != b.priority ? a.priority > b.priority : a.voice < b.voice;
  });
  // With all places at 128, a new 200 is dropped, while a new 128 replaces the oldest.
  if (place.voice != 0 && place.priority < priority) return 0;
  // Round 3 in place 5 of 48 gives 3 * 48 + 5 = 149, and find() gets the place back as 149 % 48 =
  // 5. Rounds start at 1, so no id is 0.
  place = {++rounds * places.size() + numberOf(place), priority, loop, false, sound->seconds};
  if (!started().headless) speaker::play(numberOf(place), std::move(sound), loop, gain, pitch);
  return place.voice;
}

bool sounds(Playing voice) {
  const Place* place = find(voice);
  return place && !place->held;
}

void setGain(Playing voice, Gain gain) {
  if (const Place* place = find(voice)) speaker::set(numberOf(*place), gain);
}

void holdVoice(Playing voice, bool held) {
  if (Place* place = find(voice)) {
    place->held = held;
    speaker::hold(numberOf(*place), held);
  }
}

void endVoice(Playing voice) {
  if (Place* place = find(voice)) {
    place->voice = 0;
    speaker::stop(numberOf(*place));
  }
}

}  // namespace engine
