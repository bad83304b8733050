#include "engine/app/beat.h"

#include <algorithm>
#include <cmath>

namespace engine {

float pictureShare = 1;

namespace {

constexpr double MostFramesInARow = 4;  // real time beyond that is dropped

// Returns the exact length that the display has, if it fits the frames of the game; else 0.
double exactly(double length) {
  constexpr double near = 0.005;  // 59.94 Hz is 60
  for (const double even : {1., 0.5, 2.}) {
    if (std::abs(length / even - 1) < near) return even;
  }
  return 0;
}

}  // namespace

Beat::Next Beat::next(double seconds) {
  constexpr int memory = 64, patience = 8;
  constexpr double quickest = 0.1;  // length of a picture on the fastest displays
  constexpr double lead = 0.05;     // share of the delay that each picture makes up for
  const double passed = std::clamp(seconds * 60, quickest, MostFramesInARow);
  double beats = std::max(std::round((late_ + passed) / length_), 1.);  // a picture that took long counts as several
  late_ += passed - beats * length_;
  missed_ = beats > 1 ? missed_ + 1 : 0;
  if (std::abs(late_) > 0.5 * length_ || missed_ > patience) {  // another display, or an irregular one
    length_ = passed, late_ = 0, heard_ = missed_ = 0, beats = 1;
  }
  heard_ = std::min(heard_ + 1, memory);
  length_ += (passed / beats - length_) / heard_;

  double end = share_;
  if (const double even = exactly(length_)) {
    end = std::round((end + beats * even) / std::min(even, 1.)) * std::min(even, 1.);
  } else {
    end += beats * length_ + lead * late_;
    late_ -= lead * late_;
  }
  constexpr double rounding = 1e-6;
  const int frames = std::max(int(std::ceil(end - rounding)) - 1, 0);
  share_ = std::clamp(end - frames, 0., 1.);
  return {frames, float(share_)};
}

}  // namespace engine
