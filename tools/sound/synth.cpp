/*
 * Renders a recipe layer by layer into one buffer of samples. synthesise() cuts the text at " + ",
 * readLayer() parses one piece, and addLayer() mixes it into the sum: plan() first fixes loudness
 * and pitch at each sample, then tone() or wind() fills that course with sound. The order of
 * layers counts, because "room" echoes only what is in the sum already and the layers share one
 * random generator. At the end the whole sum is scaled once to the common loudness.
 */
#include "tools/sound/synth.h"

#include <charconv>
#include <map>
#include <numbers>
#include <stdexcept>

#include "engine/base/random.h"
#include "tools/sound/measure.h"
#include "tools/sound/notes.h"

namespace sound {
namespace {

constexpr float CommonLoudness = -18, HighestPeak = 0.95f;
constexpr float Fade = 4.6f;  // e to the power of minus this is 1 %

struct Partial {
  float ratio, level, haste;  // relative pitch; loudness; how much faster it fades than the first
};
using Timbre = std::vector<Partial>;

// Overtones of strings and pipes: multiples of the pitch; loudness falls with a power of their number.
Timbre series(int step, float power, float haste) {
  Timbre timbre;
  for (int n = 1; n < 40; n += step) timbre.push_back({float(n), std::pow(float(n), -power), 1 + haste * float(n - 1)});
  return timbre;
}

// Ratios must rise within a timbre, because tone() stops at the first one that is too high.
const std::map<std::string_view, Timbre> timbres = {
    {"sine", {{1, 1, 1}}},
    {"tri", series(2, 2, 0.1f)},
    {"saw", series(1, 1, 0.1f)},
    {"pluck", series(1, 1.2f, 0.5f)},
    // Percussive sounds: ratios of a free bar, a church bell, a tuned bar, a drinking glass and a drum skin.
    {"bell", {{1, 1, 1}, {2.76f, 0.35f, 1.8f}, {5.4f, 0.15f, 3.5f}, {8.93f, 0.05f, 6}}},
    {"toll",
     {{0.5f, 0.5f, 0.7f},
      {1, 1, 1},
      {1.19f, 0.5f, 1.2f},
      {1.5f, 0.3f, 1.5f},
      {2, 0.7f, 1.7f},
      {2.66f, 0.3f, 2.6f},
      {4.1f, 0.15f, 4}}},
    {"wood", {{1, 1, 1}, {3.93f, 0.35f, 3}, {9.2f, 0.12f, 6}}},
    {"glass", {{1, 1, 1}, {2.32f, 0.5f, 1.3f}, {4.25f, 0.3f, 1.8f}, {6.63f, 0.15f, 2.4f}, {9.38f, 0.08f, 3}}},
    {"drum", {{1, 1, 1}, {1.59f, 0.5f, 2}, {2.14f, 0.35f, 2.5f}, {2.65f, 0.2f, 3}, {3.5f, 0.1f, 4}}},
};

// `source` points into the recipe, which has to outlive the layer. Times are in ms, `tremble` is
// in Hz; `times` is a float so that readOption() can fill it like the others.
struct Layer {
  std::string_view source;
  std::vector<float> pitches{0};  // Hz, one after the other
  float glide = 1, gap = 0;       // ratio of the last pitch to the first; ms between pitches
  float length = 0, level = 1, start = 0, rise = 2, tremble = 0, drive = 0, times = 1;
};

[[noreturn]] void refuse(std::string_view word) {
  throw std::runtime_error("\"" + std::string(word) + "\" is no part of a recipe");
}

bool take(std::string_view& text, std::string_view sign) {
  if (!text.starts_with(sign)) return false;
  text.remove_prefix(sign.size());
  return true;
}

// Removes a number from the front of the text and returns it.
float number(std::string_view& text, std::string_view word) {
  // from_chars stops at the first character that doesn't fit, so "600>300" gives 600 and leaves
  // ">300". `word` serves only the error message.
  float value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc()) refuse(word);
  text.remove_prefix(end - text.data());
  return value;
}

std::string_view word(std::string_view& text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \n"), text.size()));
  const std::string_view found = text.substr(0, text.find_first_of(" \n"));
  text.remove_prefix(found.size());
  return found;
}

void readOption(Layer& layer, std::string_view option) {
  // "vib" has to come before "v", which would match its first letter and then fail on "ib9".
  const struct {
    std::string_view sign;
    float Layer::*first;
    float Layer::*second;  // after a "/"
  } options[] = {{"vib", &Layer::tremble, nullptr}, {"v", &Layer::level, nullptr},
                 {"@", &Layer::start, nullptr},     {"in", &Layer::rise, nullptr},
                 {"x", &Layer::times, &Layer::gap}, {"drive", &Layer::drive, nullptr}};
  std::string_view rest = option;
  for (const auto& known : options) {
    if (!take(rest, known.sign)) continue;
    layer.*known.first = number(rest, option);
    if (known.second) layer.*known.second = take(rest, "/") ? number(rest, option) : 0;
    // "x3" without a gap is refused, as its tones would start together.
    if (rest.empty() && (!known.second || layer.*known.second > 0)) return;
    break;
  }
  refuse(option);
}

float pitch(std::string_view& text, std::string_view word) {
  if (!text.empty() && !std::isalpha(uint8_t(text[0]))) return number(text, word);
  const std::string_view note = text.substr(0, text.find_first_of(",/>"));
  text.remove_prefix(note.size());
  // Key 69 is a4 and 12 keys double the pitch: c5, key 72, gives 440 * 2^(3/12), about 523 Hz.
  return 440 * std::pow(2.f, float(keyOf(note) - 69) / 12);
}

void readPitches(Layer& layer, std::string_view word) {
  std::string_view rest = word;
  layer.pitches = {pitch(rest, word)};
  while (take(rest, ",")) layer.pitches.push_back(pitch(rest, word));
  if (take(rest, ">")) {
    layer.glide = pitch(rest, word) / layer.pitches[0];
  } else if (take(rest, "/")) {
    layer.gap = number(rest, word);
  }
  if (!rest.empty() || !(layer.pitches[0] > 0 && layer.glide > 0)) refuse(word);
}

// The order of source, pitch and length is fixed; options may come in any order. At the end the
// list is filled up with the first pitch: c5 with x3/80 becomes three c5, which addLayer() spaces
// by the gap.
Layer readLayer(std::string_view text) {
  Layer layer;
  layer.source = word(text);
  if (layer.source != "room") readPitches(layer, word(text));
  const std::string_view length = word(text);
  std::string_view rest = length;
  layer.length = number(rest, length);
  if (!rest.empty() || layer.length <= 0) refuse(length);
  for (std::string_view option = word(text); !option.empty(); option = word(text)) readOption(layer, option);
  while (layer.pitches.size() < layer.times) layer.pitches.push_back(layer.pitches[0]);
  return layer;
}

int samples(float milliseconds) { return int(milliseconds * Rate / 1000); }

// The course of one tone or gust: loudness and pitch at every sample.
struct Course {
  Samples level, hertz;
  int rise;
};

Course plan(const Layer& layer, float from) {
  // The rise is a divisor below, so it is at least 1, and it leaves a sample or more for the fade.
  const int length = samples(layer.length), rise = std::clamp(samples(layer.rise), 1, length - 1), out = samples(2);
  Course course{Samples(length), Samples(length), rise};
  constexpr float Turn = 2 * std::numbers::pi_v<float>;
  float sum = 0;
  for (int i = 0; i < length; ++i) {
    course.level[i] = i < rise ? 0.5f - 0.5f * std::cos(Turn / 2 * float(i) / float(rise))
                               : std::exp(-Fade * float(i - rise) / float(length - rise));
    // The fade ends at 1 %, not 0; a straight ramp over the last 2 ms removes the step that would
    // click.
    course.level[i] *= std::min(1.f, float(length - 1 - i) / float(out));
    sum += course.level[i];
  }
  // The glide follows loudness, not time, since most of a struck tone is over at once.
  float heard = 0;
  for (int i = 0; i < length; ++i) {
    // Goes from 0 to 1. For 600>300, once half of the loudness has passed, the pitch is 600 *
    // 0.5^0.5, about 424 Hz.
    heard += course.level[i] / sum;
    const float wave = layer.tremble > 0 ? 1 + 0.04f * std::sin(Turn * layer.tremble * float(i) / Rate) : 1;
    // 0.4 of the rate, 17640 Hz, stays below the half at which tones fold back and the tan() in
    // wind() grows without bound.
    course.hertz[i] = std::min(from * std::pow(layer.glide, heard) * wave, 0.4f * Rate);
  }
  return course;
}

Samples tone(const Timbre& timbre, const Course& course) {
  Samples out(course.level.size());
  const float fade = -Fade / float(int(out.size()) - course.rise);
  std::vector<float> level, lose;
  for (const Partial& partial : timbre) {
    level.push_back(partial.level);
    // The course fades at haste 1 already, so this factor adds only the difference; for a haste
    // under 1 it is above 1.
    lose.push_back(std::exp(fade * (partial.haste - 1)));
  }
  double turn = 0;
  for (int i = 0; i < int(out.size()); ++i) {
    for (size_t n = 0; n < timbre.size() && course.hertz[i] * timbre[n].ratio <= 0.4f * Rate; ++n)
      out[i] += course.level[i] * level[n] * float(std::sin(turn * timbre[n].ratio));
    if (i >= course.rise)
      for (size_t n = 0; n < timbre.size(); ++n) level[n] *= lose[n];
    // Summing the steps keeps the wave unbroken while the pitch changes.
    turn += 2 * std::numbers::pi * course.hertz[i] / Rate;
  }
  return out;
}

// Two state-variable band filters in a row (Simper 2013), applied to white noise or to occasional grains.
Samples wind(bool grains, const Course& course, engine::Random& random) {
  Samples out(course.level.size());
  float state[2][2] = {};
  for (size_t i = 0; i < out.size(); ++i) {
    const float part = course.hertz[i] / Rate, g = std::tan(std::numbers::pi_v<float> * part);
    constexpr float Width = 0.7f;  // an octave wide
    float value = random.range(-1, 1);
    // About one sample in fifty is kept, at seven times its size: 0.02 * 49 is 0.98, so the mean
    // power is close to that of plain noise.
    if (grains) value = random.range(0, 1) < 0.02f ? value * 7 : 0;
    for (auto& [low, band] : state) {
      const float middle = (band + g * (value - low)) / (1 + g * (g + Width));
      const float bottom = low + g * middle;
      band = 2 * middle - band;
      low = 2 * bottom - low;
      value = Width * middle;
    }
    // An octave at four times the pitch is four times as wide and lets through four times the
    // power, hence the root.
    out[i] = course.level[i] * value * 0.42f / std::sqrt(part);  // keeps the loudness the same at any pitch
  }
  return out;
}

void add(Samples& sum, const Samples& part, int at, float level) {
  if (sum.size() < at + part.size()) sum.resize(at + part.size());
  for (size_t i = 0; i < part.size(); ++i) sum[at + i] += level * part[i];
}

// Echoes from the walls of a small garden: a few thousand, fading, each a little duller than the sound.
Samples room(const Samples& dry, int length, engine::Random& random) {
  Samples dull = dry, out(dry.size() + length);
  // Each value takes in the softened one before it, so this is a running low-pass.
  for (size_t i = 1; i < dull.size(); ++i) dull[i] = 0.5f * dull[i] + 0.5f * dull[i - 1];
  for (int at = samples(4); at < length; at += random.pick(8, 60)) {
    const float level = (random.next() & 1 ? 0.2f : -0.2f) * std::exp(-Fade * float(at) / float(length));
    for (size_t i = 0; i < dull.size(); ++i) out[at + i] += level * dull[i];
  }
  return out;
}

void addLayer(Samples& sum, const Layer& layer, engine::Random& random) {
  // room() returns the echoes alone and in a new buffer, so `sum` can grow while they are added to
  // it.
  if (layer.source == "room") return add(sum, room(sum, samples(layer.length), random), 0, layer.level);
  const auto timbre = timbres.find(layer.source);
  const bool grains = layer.source == "crackle";
  if (timbre == timbres.end() && !grains && layer.source != "noise") refuse(layer.source);

  for (size_t n = 0; n < layer.pitches.size(); ++n) {
    const Course course = plan(layer, layer.pitches[n]);
    Samples part = timbre != timbres.end() ? tone(timbre->second, course) : wind(grains, course, random);
    // 1 stays 1 while quiet samples rise: with drive 3, 0.1 becomes about 0.29.
    if (layer.drive > 0)
      for (float& value : part) value = std::tanh(layer.drive * value) / std::tanh(layer.drive);
    add(sum, part, samples(layer.start + float(n) * layer.gap), layer.level);
  }
}

}  // namespace

Samples synthesise(std::string_view recipe) {
  Samples sum;
  engine::Random random(1);
  while (!recipe.empty()) {
    const std::string_view layer = recipe.substr(0, recipe.find(" + "));
    addLayer(sum, readLayer(layer), random);
    recipe.remove_prefix(std::min(layer.size() + 3, recipe.size()));
  }
  const float highest = peak(sum);
  // Silence would lead to a division by zero below.
  if (highest == 0) throw std::runtime_error("the recipe is silent");
  // At -24 dB the first factor is about 2; with a peak of 0.6 the limit allows 0.95 / 0.6, about
  // 1.58, and wins.
  const float level = std::min(std::pow(10.f, (CommonLoudness - loudest(sum)) / 20), HighestPeak / highest);
  for (float& value : sum) value *= level;
  return sum;
}

}  // namespace sound
