/*
 * Turns sounds into numbers, so that they can be judged without listening. For loudness, powers()
 * weights the samples by how well people hear them and averages them in overlapping windows;
 * loudest() takes the strongest window, overall() a mean that leaves out quiet passages. For
 * pitch, centre() finds the middle of the spectrum by way of transform(). measure() gathers the
 * values for one effect, and is() compares them with a descriptive word.
 */
#include "tools/sound/measure.h"

#include <complex>
#include <numbers>
#include <numeric>
#include <stdexcept>

namespace sound {
namespace {

// A second-order filter section. The formulas give the standard's filters at any sample rate.
struct Section {
  // Already divided by a0, which therefore doesn't appear in the sum below.
  double b0, b1, b2, a1, a2;
  // The last two inputs and outputs. They belong to one signal, so each channel needs a fresh
  // Section.
  double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
  double operator()(double x) {
    const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1, x1 = x, y2 = y1, y1 = y;
    return y;
  }
};

// Lets the lowest tones through unchanged and multiplies the highest by `high`, about 10^(4/20) =
// 1.58.
Section shelf() {  // the effect of the listener's head: high tones are 4 dB louder
  const double k = std::tan(std::numbers::pi * 1681.974450955533 / Rate), q = 0.7071752369554196;
  const double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416);
  const double a0 = 1 + k / q + k * k;
  return {(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
          2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

Section cut() {  // low tones hardly count
  const double k = std::tan(std::numbers::pi * 38.13547087602444 / Rate), q = 0.5003270373238773;
  const double a0 = 1 + k / q + k * k;
  // The first three factors add up to 0, so a constant offset dies away and adds no loudness.
  return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

// Mean weighted power of each window; windows overlap by three quarters. A short sound is followed by silence.
std::vector<double> powers(const Samples& sound, int window) {
  Section high = shelf(), low = cut();
  // sums[i] is the total of the first i values, so each window takes one subtraction, however long
  // it is.
  std::vector<double> sums{0};
  for (float value : sound) sums.push_back(sums.back() + std::pow(low(high(value)), 2));
  std::vector<double> found;
  // The first window is taken even if the sound is shorter. It is still divided by the full
  // length, so a sound of half a window loses 3 dB. In longer sounds, a rest that doesn't fill a
  // window is left out.
  for (size_t at = 0; at == 0 || at + window <= sound.size(); at += window / 4)
    found.push_back((sums[std::min(at + window, sound.size())] - sums[at]) / window);
  return found;
}

// The lower limit gives silence about -120.7 dB instead of minus infinity.
float decibels(double power) { return float(-0.691 + 10 * std::log10(std::max(power, 1e-12))); }

// For the centre of the spectrum: a plain fast Fourier transform.
void transform(std::vector<std::complex<float>>& v) {
  const size_t size = v.size();
  // The size must be a power of two and at least 1, or the halving goes wrong; centre() sees to
  // that.
  if (size == 1) return;
  std::vector<std::complex<float>> even(size / 2), odd(size / 2);
  for (size_t i = 0; i < size / 2; ++i) even[i] = v[2 * i], odd[i] = v[2 * i + 1];
  transform(even), transform(odd);
  for (size_t i = 0; i < size / 2; ++i) {
    const auto turned = std::polar(1.f, -2 * std::numbers::pi_v<float> * float(i) / float(size)) * odd[i];
    // The factor for the upper half is the same with its sign changed, so one product serves two
    // results.
    v[i] = even[i] + turned, v[i + size / 2] = even[i] - turned;
  }
}

float centre(std::span<const float> part) {
  std::vector<std::complex<float>> v(part.begin(), part.end());
  size_t size = 1;
  while (size < v.size()) size *= 2;
  // Fills up with zeros: 3000 samples become 4096.
  v.resize(size);
  transform(v);
  double sum = 0, weighted = 0;
  // Leaves out entry 0, the constant offset, and the upper half, which mirrors the lower for real
  // input.
  for (size_t i = 1; i < size / 2; ++i) sum += std::norm(v[i]), weighted += std::norm(v[i]) * double(i);
  // Entry i stands for i * Rate / size Hz. Silence and an empty part give 0.
  return sum > 0 ? float(weighted / sum * Rate / double(size)) : 0;
}

}  // namespace

float loudest(const Samples& sound) {
  const auto found = powers(sound, Rate / 8);
  return decibels(*std::max_element(found.begin(), found.end()));
}

float overall(std::span<const Samples> channels) {
  std::vector<double> sum;
  for (const Samples& channel : channels) {
    const std::vector<double> one = powers(channel, Rate * 2 / 5);
    // All channels must have the same length, so that their windows match.
    sum.resize(one.size());
    for (size_t i = 0; i < sum.size(); ++i) sum[i] += one[i];
  }
  const auto mean = [&sum](double above) {
    const double total =
        std::accumulate(sum.begin(), sum.end(), 0., [=](double s, double p) { return s + (p > above) * p; });
    return total /
           double(std::max<long>(std::count_if(sum.begin(), sum.end(), [=](double p) { return p > above; }), 1));
  };
  // First the mean without near silence, then the mean of the windows above a tenth of it. Powers
  // of 0.01, 0.01 and 0.0001 give 0.0067 at first; the third is below 0.00067 and drops out, which
  // leaves 0.01, or -20.7 dB.
  return decibels(mean(mean(1e-7) / 10));
}

float peak(std::span<const float> sound) {
  float largest = 0;
  for (float value : sound) largest = std::max(largest, std::abs(value));
  return largest;
}

Measures measure(const Samples& sound) {
  const std::span<const float> all(sound);
  const size_t edge = Rate / 1000;
  Measures m{};
  m.milliseconds = float(sound.size()) * 1000 / Rate;
  m.peak = peak(all);
  m.loudness = loudest(sound);
  m.attack = float(std::find_if(sound.begin(), sound.end(), [&](float v) { return std::abs(v) >= 0.9f * m.peak; }) -
                   sound.begin()) *
             1000 / Rate;
  m.begin = std::abs(sound.front());
  // Needs at least one millisecond of sound. A whole millisecond is checked because the last
  // sample alone may happen to be near zero.
  m.end = peak(all.last(edge));
  m.pitch = centre(all);
  // Early and late are the halves by loudness, not by time, since a fading sound has little left at its end.
  double total = 0, half = 0;
  for (float v : sound) total += std::abs(v);
  // Samples of 4, 3, 2, 1 have a total of 10; the sum passes 5 at the second, so the early part is
  // 4, 3. In silence the early part is empty.
  size_t middle = 0;
  while (half < total / 2) half += std::abs(sound[middle++]);
  m.pitchEarly = centre(all.first(middle));
  m.pitchLate = centre(all.subspan(middle));
  return m;
}

// Some sounds fit neither word of a pair: 300 ms is neither short nor long, and a change of pitch
// within 5% neither rises nor falls.
bool is(std::string_view word, const Measures& m) {
  if (word == "short") return m.milliseconds <= 150;
  if (word == "long") return m.milliseconds >= 500;
  if (word == "low") return m.pitch < 400;
  if (word == "bright") return m.pitch > 1500;
  if (word == "rises") return m.pitchLate > 1.05f * m.pitchEarly;
  if (word == "falls") return m.pitchLate < 0.95f * m.pitchEarly;
  // An unknown word is an error, so a misspelt description can't pass unnoticed.
  throw std::runtime_error("\"" + std::string(word) + "\" says nothing that can be measured");
}

}  // namespace sound
